// Stands in for the native Compose surfaces: draws what they would show, and answers as they do.
import {
  createContext,
  use,
  useEffect,
  useImperativeHandle,
  useState,
  type ReactNode,
  type Ref,
} from 'react';
import { Pressable, Text as PlainText, View } from 'react-native';

export const Text = PlainText;

export function Host({ children, onLayoutContent }: { children?: ReactNode; onLayoutContent?: () => void }) {
  // There is no native layout to wait for, so the callback runs in an effect once the content is
  // drawn, and again if a render passes a different function.
  useEffect(() => onLayoutContent?.(), [onLayoutContent]);
  return <View>{children}</View>;
}

type SnackbarCall = { message: string; actionLabel?: string };
type Shown = SnackbarCall & { end: (result: 'actionPerformed' | 'dismissed') => void };

export function SnackbarHost({ ref }: { ref?: Ref<{ showSnackbar(call: SnackbarCall): Promise<string> }> }) {
  const [shown, setShown] = useState<Shown>();
  // The promise stays pending until the action is pressed, which resolves it with
  // `actionPerformed`. A second call replaces the message, and the first call's promise then stays
  // open.
  useImperativeHandle(ref, () => ({
    showSnackbar: (call) => new Promise((resolve) => setShown({ ...call, end: resolve })),
  }));
  if (!shown) return null;
  return (
    <View>
      <Text>{shown.message}</Text>
      {shown.actionLabel && (
        <Pressable role="button" onPress={() => shown.end('actionPerformed')}>
          <Text>{shown.actionLabel}</Text>
        </Pressable>
      )}
    </View>
  );
}

export function Snackbar() {
  return null;
}

/** Open as long as it is drawn. `fireEvent(anythingInside, 'dismissRequest')` is a swipe, or the back button. */
export function ModalBottomSheet({ ref, children }: { ref?: Ref<object>; children?: ReactNode }) {
  // These resolve at once and change nothing drawn: the sheet goes away when its parent stops
  // drawing it.
  useImperativeHandle(ref, () => ({
    hide: async () => {},
    expand: async () => {},
    partialExpand: async () => {},
  }));
  return <View>{children}</View>;
}

export function RNHostView({ children }: { children?: ReactNode }) {
  return children;
}

/** The items are there while the menu is open. */
export function DropdownMenu({ expanded, children }: { expanded?: boolean; children?: ReactNode }) {
  return <MenuOpen value={expanded === true}>{children}</MenuOpen>;
}
/**
 * Carries `expanded` from the menu down to its items. The default is false, so items outside a
 * menu draw nothing.
 */
const MenuOpen = createContext(false);
// `Slot` can be used above its own lines because function declarations are hoisted.
DropdownMenu.Trigger = Slot;
// A closed menu yields false, which React draws as nothing; the trigger doesn't read the context
// and stays visible.
DropdownMenu.Items = function Items({ children }: { children?: ReactNode }) {
  return use(MenuOpen) && children;
};

export function DropdownMenuItem({
  enabled,
  onClick,
  children,
}: {
  enabled?: boolean;
  onClick?: () => void;
  children?: ReactNode;
}) {
  // Leaving `enabled` out means enabled; an explicit false alone disables the item.
  return (
    <Pressable role="menuitem" disabled={enabled === false} onPress={onClick}>
      {children}
    </Pressable>
  );
}
DropdownMenuItem.Text = Slot;
DropdownMenuItem.LeadingIcon = Slot;
DropdownMenuItem.TrailingIcon = Slot;

function Slot({ children }: { children?: ReactNode }) {
  return children;
}

export function HorizontalDivider() {
  return null;
}

export function Icon() {
  return null;
}

export function useMaterialColors() {
  return { error: '#F2B8B5FF' };
}
