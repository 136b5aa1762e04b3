import { useImperativeHandle, useRef, useState, type ReactNode, type Ref } from 'react';
import type { ColorValue, ImageSourcePropType, StyleProp, ViewStyle } from 'react-native';

export type MenuAction = {
  /** The title stands in for a missing id. */
  id?: string;
  title: string;
  state?: 'on' | 'off';
  attributes?: { destructive?: boolean; disabled?: boolean; hidden?: boolean };
  /** The name of a system icon, which other platforms have, draws nothing. */
  image?: ImageSourcePropType | string;
  imageColor?: ColorValue;
  titleColor?: ColorValue;
  subactions?: MenuAction[];
  /** Between two dividers instead of in a menu of their own. */
  displayInline?: boolean;
};

export type MenuChoice = { nativeEvent: { event: string } };

export type MenuViewHandle = { show(): void };

export type MenuViewProps = {
  ref?: Ref<MenuViewHandle>;
  actions: readonly MenuAction[];
  colorScheme?: 'dark' | 'light';
  onPressAction?: (choice: MenuChoice) => void;
  onOpenMenu?: () => void;
  onCloseMenu?: () => void;
  shouldOpenOnLongPress?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
  testID?: string;
};

export function actionId({ id, title }: MenuAction): string {
  return id ?? title;
}

/** Opens and closes a menu, and tells of each change once. */
export function useMenuState({ ref, onOpenMenu, onCloseMenu }: MenuViewProps) {
  const [expanded, setExpanded] = useState(false);
  // Two presses may come before the menu is drawn.
  const isOpen = useRef(false);

  const change = (open: boolean) => {
    if (isOpen.current === open) return;
    isOpen.current = open;
    setExpanded(open);
    (open ? onOpenMenu : onCloseMenu)?.();
  };
  const open = () => change(true);
  const close = () => change(false);
  useImperativeHandle(ref, () => ({ show: open }));

  return { expanded, open, close };
}
