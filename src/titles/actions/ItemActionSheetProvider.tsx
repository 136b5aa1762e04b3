/*
 * Keeps a single action sheet beside the app's content and lets any card below it open that sheet
 * with a long press. The context carries nothing but the open function; a card's hook binds it to
 * the card's target and returns the press props. Opening stores the target, shows the sheet and
 * raises a count that is part of the content's key. Closing only clears the visible flag, so the
 * target and the mounted content stay until the next opening.
 */
import { createContext, use, useState, type ReactNode } from 'react';
import type { AccessibilityActionEvent } from 'react-native';

import { SheetErrorBoundary } from '../../chrome/screen/ErrorBoundaries';
import { useTheme } from '../../design/theme/ThemeProvider';
import { useToast } from '../../design/toast/ToastProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { hasPersonalLibrary } from '../marks/libraryApi';
import type { ItemActionTarget } from './itemTargets';
import { LibraryItemActions } from './LibraryItemActions';

export const ITEM_LONG_PRESS_MS = 420;

const OpenSheetContext = createContext<((target: ItemActionTarget) => void) | null>(null);

/** Holds the one sheet that a long press on any title opens. */
export function ItemActionSheetProvider({
  locale,
  renderAppRows,
  children,
}: {
  locale: LocaleCode;
  /** Rows of the home app, after those of the library. */
  renderAppRows?: (target: ItemActionTarget, closeSheet: () => void) => ReactNode;
  children: ReactNode;
}) {
  const { app } = useTheme();
  const toast = useToast();
  const [target, setTarget] = useState<ItemActionTarget | null>(null);
  const [visible, setVisible] = useState(false);
  // Each opening starts afresh, also on the same title.
  const [openings, setOpenings] = useState(0);

  // Pressing title A twice in a row gives the keys A#1 and A#2. The new key also replaces an error
  // boundary that has caught something, so a sheet that failed once can be opened again.
  const open = (next: ItemActionTarget) => {
    setTarget(next);
    setVisible(true);
    setOpenings((count) => count + 1);
  };

  // Without a personal library, an overlay that was left out turns into null, so the marks count
  // as unknown and aren't read. With one, undefined passes through and the sheet reads them. The
  // dismiss row needs the library too, and is left out for episodes and seasons; the kind is
  // upper-cased first, so 'season' matches as well.
  const hasLibrary = hasPersonalLibrary(app);
  return (
    <OpenSheetContext value={open}>
      {children}
      {target && (
        <SheetErrorBoundary
          key={`${target.catalogRef}#${openings}`}
          onError={() => {
            setVisible(false);
            // Content that throws before it has mounted runs no effects and so never reports by
            // itself; the card hears from here that the sheet is gone.
            target.onSheetVisibilityChange?.(false);
            toast.show(t(locale, 'errors.unexpected'), { tone: 'error' });
          }}
        >
          <LibraryItemActions
            locale={locale}
            catalogRef={target.catalogRef}
            kind={target.kind}
            layout="sheet"
            item={target.summary}
            sheetVisible={visible}
            onSheetClose={() => setVisible(false)}
            overlay={hasLibrary ? target.overlay : (target.overlay ?? null)}
            onOverlayPatch={target.onOverlayPatch}
            hideDismissControl={!hasLibrary || ['EPISODE', 'SEASON'].includes(target.kind.toUpperCase())}
            onModalVisibilityChange={target.onSheetVisibilityChange}
            testIDPrefix="item-actions"
            renderExtraMenuRows={renderAppRows && ((closeSheet) => renderAppRows(target, closeSheet))}
          />
        </SheetErrorBoundary>
      )}
    </OpenSheetContext>
  );
}

export type ItemLongPressProps = {
  onLongPress?: () => void;
  delayLongPress?: number;
  accessibilityActions?: { name: string; label: string }[];
  onAccessibilityAction?: (event: AccessibilityActionEvent) => void;
};

/** The press props of one card; none without a target, or where no provider holds the sheet. */
export function useItemLongPress(target: ItemActionTarget | null, locale: LocaleCode): ItemLongPressProps {
  return useItemLongPressFor(locale)(target);
}

/** For lists, whose rows can't each call a hook. */
export function useItemLongPressFor(
  locale: LocaleCode,
): (target: ItemActionTarget | null) => ItemLongPressProps {
  const openSheet = use(OpenSheetContext);
  return (target) => {
    if (!openSheet || !target) return {};
    const open = () => openSheet(target);
    return {
      onLongPress: open,
      delayLongPress: ITEM_LONG_PRESS_MS,
      accessibilityActions: [{ name: 'longpress', label: t(locale, 'common.moreActions') }],
      // Assistive technology sends the action by name instead of holding a finger down. The name
      // must equal the one listed in accessibilityActions; other actions on the same card are
      // ignored.
      onAccessibilityAction({ nativeEvent }) {
        if (nativeEvent.actionName === 'longpress') open();
      },
    };
  };
}
