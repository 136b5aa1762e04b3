/*
 * Draws the controls for one title in the layout the caller picks, from a lone save chip to a
 * whole menu sheet. The outer component checks the ref and the kind and chooses a key; the inner
 * one gets the marks and the handlers from useTitleActions and shares them among the buttons and
 * TitleMenu. State flows down through that one actions object, and a press goes back up through
 * its handlers. Whichever layout is drawn, the sheets that the actions bring along are rendered
 * beside it, or a press that opens one would show nothing.
 */
import { useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { StyleSheet, Text, View, type AccessibilityState } from 'react-native';

import { useSheet } from '../../chrome/sheets/useSheet';
import { toBareCatalogRef, type CatalogRef } from '../../core/catalogRefs';
import { CheckIcon, CollectionMarkIcon, MoreIcon, PlusIcon, type NamedIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { selectedFill, selectedInk } from '../../design/rows';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { LibraryOverlay } from '../marks/overlayApi';
import { isWatchlistSavableKind } from '../marks/watchlist';
import { CARD_CLUSTER_CIRCLE_PX, CARD_CLUSTER_HIT_SLOP, CLUSTER_GAP } from './clusters';
import type { ItemActionRow, ItemSummary } from './itemActionSheet';
import { RecordRowAction } from './RecordRowAction';
import { DISC_BORDER_PX, SaveChip, SavedFill, SaveDisc } from './SaveControls';
import { GLYPH_PX } from './saveMorph';
import { TitleMenu } from './TitleMenu';
import { useTitleActions } from './useTitleActions';

/**
 * 'chip' and 'save' consist of the save control alone, so they draw nothing for a kind that can't
 * go on the watchlist. The other layouts just leave that control out.
 */
export type LibraryActionsLayout = 'row' | 'chip' | 'save' | 'record' | 'cluster' | 'sheet';

export type LibraryItemActionsProps = {
  locale: LocaleCode;
  /**
   * Reduced to its bare form before use. When that gives null, no control is drawn at all.
   */
  catalogRef: string;
  kind: string | null | undefined;
  layout?: LibraryActionsLayout;
  /** The member's marks. Null when nobody knows them; left out, they are read here. */
  overlay?: LibraryOverlay | null;
  /** For a caller that does more than to show the new mark, which every open screen does by itself. */
  onOverlayPatch?: (patch: Partial<LibraryOverlay>) => void;
  onUndoRemove?: () => void;
  /**
   * Drops the button in the 'row' layout and the row in the menu; the other controls don't look at
   * it.
   */
  hideDismissControl?: boolean;
  onArt?: boolean;
  item?: ItemSummary;
  testIDPrefix?: string;
  /**
   * 'disc' takes the collection row out of the menu, and the 'cluster' layout then shows a circle
   * for it. 'record' has no such circle, so it keeps the menu row with either value.
   */
  collectionControl?: 'menu' | 'disc';
  /**
   * Receives the function that closes the menu. TitleMenu puts these rows first and doesn't wrap
   * their handlers, so a row that should close the menu has to call it.
   */
  leadingMenuRows?: (closeMenu: () => void) => ItemActionRow[];
  renderExtraMenuRows?: (closeMenu: () => void) => ReactNode;
  renderAfterSave?: () => ReactNode;
  /** Layout "record": the page's own actions. */
  middle?: ReactNode;
  /** Layout "sheet": */
  sheetVisible?: boolean;
  onSheetClose?: () => void;
  onModalVisibilityChange?: (open: boolean) => void;
};

/** What can be done with a title from its card, its row, its page or its own sheet. */
export function LibraryItemActions(props: LibraryItemActionsProps) {
  const ref = toBareCatalogRef(props.catalogRef);
  const { layout = 'row', kind } = props;
  const isSavable = isWatchlistSavableKind(kind);
  const onlySaves = layout === 'chip' || layout === 'save';
  // Must run before the early return below, since a hook can't be skipped in some renders when a
  // recycled card gets a ref that comes out as null.
  const { life, noteUse } = useLife(ref);
  if (ref === null || (onlySaves && !isSavable)) return null;
  return <Controls key={life} {...props} {...{ layout, isSavable, noteUse }} catalogRef={ref} />;
}

/**
 * A list that scrolls draws its rows again with other titles, and most controls are never pressed: only those that were
 * start afresh with the next title.
 */
function useLife(ref: CatalogRef | null) {
  const [{ life, of, isUsed }, setState] = useState({ life: 0, of: ref, isUsed: false });
  // Setting state while rendering makes React run this component again before it draws the
  // children, so the old life never reaches the screen; the comparison stops the loop. Starting at
  // life 0 with title A, an untouched card that moves to B stays at 0 and keeps its Controls. If B
  // is then pressed, moving on to C gives life 1, and the new key throws away B's menu and pending
  // state.
  if (of !== ref) setState({ life: isUsed ? life + 1 : life, of: ref, isUsed: false });
  return { life, noteUse: () => setState((now) => ({ ...now, isUsed: true })) };
}

function Controls({
  layout,
  isSavable,
  hideDismissControl = false,
  onArt = false,
  testIDPrefix = 'library-actions',
  collectionControl = 'menu',
  leadingMenuRows,
  renderExtraMenuRows,
  renderAfterSave,
  middle,
  sheetVisible = false,
  onSheetClose,
  onModalVisibilityChange,
  noteUse,
  ...title
}: LibraryItemActionsProps & { catalogRef: CatalogRef; isSavable: boolean; noteUse: () => void }) {
  const { locale, catalogRef, item } = title;
  const { colors } = useTheme();
  // The remaining props, such as the kind, the overlay and its patch callback, go through as they
  // came. Only 'row' asks for failures in place, being the layout that has a text for
  // actions.error.
  const actions = useTitleActions({ ...title, noteUse, failsInPlace: layout === 'row' });
  const ownMenu = useSheet<true>();
  const isMenuOpen = layout === 'sheet' ? sheetVisible : ownMenu.isOpen;
  // Both kinds of sheet count as one. When the menu closes in the same update that opens a sheet
  // of the actions, the value stays true and the caller hears no false in between.
  useVisibilityReport(actions.isSheetOpen || isMenuOpen, onModalVisibilityChange);

  const { inWatchlist, notInterested, disabled, sheets } = actions;
  // The spoken label stays the same whether or not the title is saved, and the selected state
  // carries the difference. A mark of null becomes undefined there, so an unknown mark isn't
  // announced as unsaved.
  const save = {
    Icon: inWatchlist === true ? CheckIcon : PlusIcon,
    accessibilityLabel: t(locale, 'library.watchlist.save'),
    accessibilityState: { selected: inWatchlist ?? undefined, disabled },
    disabled,
    onPress: actions.toggleSaved,
    testID: `${testIDPrefix}-watchlist`,
  };
  const more = {
    Icon: MoreIcon,
    accessibilityLabel: t(locale, 'common.moreActions'),
    accessibilityState: { expanded: isMenuOpen, disabled },
    disabled,
    muted: notInterested === true,
    // Opening the menu counts as use even if nothing in it is chosen, so that the next title drawn
    // in this card doesn't inherit an open menu.
    onPress: () => {
      noteUse();
      if (isMenuOpen) ownMenu.close();
      else ownMenu.open(true);
    },
    testID: `${testIDPrefix}-menu`,
  };
  // Outside the 'sheet' layout the menu isn't built until its button has opened it, which spares a
  // long list one hidden sheet per card. Closing clears the last error first, then goes to whoever
  // holds the open state: the caller for 'sheet', this component otherwise.
  const menu = (ownMenu.about || layout === 'sheet') && (
    <TitleMenu
      {...{
        locale,
        catalogRef,
        actions,
        item,
        isSavable,
        leadingMenuRows,
        renderExtraMenuRows,
        testIDPrefix,
      }}
      visible={isMenuOpen}
      onClose={() => {
        actions.clearError();
        if (layout === 'sheet') onSheetClose?.();
        else ownMenu.close();
      }}
      hasCollectionRow={collectionControl !== 'disc' || layout === 'record'}
      hasDismissRow={!hideDismissControl}
    />
  );

  switch (layout) {
    case 'chip':
      return (
        <>
          <SaveChip {...{ locale, actions, testIDPrefix, onArt }} />
          {sheets}
        </>
      );
    case 'save':
      return (
        <>
          <SaveDisc {...{ locale, actions, testIDPrefix }} />
          {sheets}
        </>
      );
    // Has no button of its own. The caller shows and hides it through sheetVisible and must act on
    // onSheetClose, or the menu stays open.
    case 'sheet':
      return (
        <>
          {menu}
          {sheets}
        </>
      );
    case 'record':
      return (
        <>
          {isSavable && <RecordRowAction {...save} />}
          {middle}
          <RecordRowAction {...more} />
          {menu}
          {sheets}
        </>
      );
    case 'cluster':
      return (
        <View style={styles.cluster} testID={`${testIDPrefix}-cluster`}>
          {isSavable && (
            <Circle {...save}>
              {inWatchlist === true && (
                <SavedFill diameter={CARD_CLUSTER_CIRCLE_PX} testIDPrefix={testIDPrefix} />
              )}
            </Circle>
          )}
          {renderAfterSave?.()}
          {collectionControl === 'disc' && (
            <Circle
              Icon={CollectionMarkIcon}
              accessibilityLabel={t(locale, 'library.collections.addTo')}
              accessibilityState={{ disabled }}
              disabled={disabled}
              onPress={actions.addToCollection}
              testID={`${testIDPrefix}-add-to-collection`}
            />
          )}
          <Circle {...more} />
          {menu}
          {sheets}
        </View>
      );
    // This is 'row', also the layout when none is given. The visible text switches between doing
    // and undoing, while the spoken label stays fixed next to its selected state.
    default:
      return (
        <View style={styles.row}>
          {isSavable && (
            <TextButton
              {...save}
              label={t(locale, inWatchlist === true ? 'library.watchlist.remove' : 'library.watchlist.save')}
              isOn={inWatchlist === true}
            />
          )}
          {!hideDismissControl && (
            <TextButton
              label={t(
                locale,
                notInterested === true ? 'library.notInterested.undo' : 'library.notInterested.dismiss',
              )}
              accessibilityLabel={t(locale, 'library.notInterested.dismiss')}
              accessibilityState={{ selected: notInterested ?? undefined, disabled }}
              disabled={disabled}
              onPress={actions.toggleNotInterested}
              testID={`${testIDPrefix}-not-interested`}
            />
          )}
          {actions.error !== null && (
            <Text accessibilityLiveRegion="polite" style={[styles.error, { color: colors.danger }]}>
              {actions.error}
            </Text>
          )}
          <TextButton
            label={t(locale, 'library.collections.addTo')}
            accessibilityLabel={t(locale, 'library.collections.addTo')}
            accessibilityState={{ disabled }}
            disabled={disabled}
            onPress={actions.addToCollection}
            testID={`${testIDPrefix}-add-to-collection`}
          />
          {sheets}
        </View>
      );
  }
}

type ControlProps = {
  accessibilityLabel: string;
  accessibilityState: AccessibilityState;
  disabled: boolean;
  onPress: () => void;
  testID: string;
};

/**
 * The children come before the icon and therefore lie beneath it, which is how the saved fill ends
 * up behind the check mark.
 */
function Circle({
  Icon,
  muted = false,
  children,
  ...control
}: ControlProps & { Icon: NamedIcon; muted?: boolean; children?: ReactNode }) {
  const { colors } = useTheme();
  return (
    <Pressable
      {...control}
      haptic="tap"
      accessibilityRole="button"
      hitSlop={CARD_CLUSTER_HIT_SLOP}
      style={[
        styles.circle,
        { borderColor: muted ? colors.textSecondary : colors.border, backgroundColor: colors.surface },
      ]}
    >
      {children}
      <Icon size={GLYPH_PX} color={muted ? colors.textSecondary : colors.text} />
    </Pressable>
  );
}

/**
 * When on, the border turns transparent instead of going away, so the button keeps its size and
 * its neighbours don't move.
 */
function TextButton({ label, isOn = false, ...control }: ControlProps & { label: string; isOn?: boolean }) {
  const { colors } = useTheme();
  return (
    <Pressable
      {...control}
      haptic="tap"
      accessibilityRole="button"
      style={[
        styles.button,
        isOn
          ? { borderColor: 'transparent', backgroundColor: selectedFill(colors) }
          : { borderColor: colors.border, backgroundColor: colors.surface },
      ]}
    >
      <Text style={[styles.label, { color: isOn ? selectedInk(colors) : colors.textSecondary }]}>
        {label}
      </Text>
    </Pressable>
  );
}

/** Tells whether a sheet is open: at first, after each change, and that it is gone with its card. */
function useVisibilityReport(open: boolean, report?: (open: boolean) => void) {
  // Reads the newest callback at the time of the call. A caller may pass a new inline function on
  // every render without setting off another report.
  const tell = useEffectEvent((now: boolean) => report?.(now));
  useEffect(() => tell(open), [open]);
  // The empty list keeps this cleanup for the unmount alone. A fresh start under a new key passes
  // here as well: the old controls report false, then the new ones report their own state.
  useEffect(() => () => tell(false), []);
}

const styles = StyleSheet.create({
  cluster: { flexDirection: 'row', alignItems: 'center', gap: CLUSTER_GAP },
  circle: {
    width: CARD_CLUSTER_CIRCLE_PX,
    height: CARD_CLUSTER_CIRCLE_PX,
    borderRadius: CARD_CLUSTER_CIRCLE_PX / 2,
    borderWidth: DISC_BORDER_PX,
    alignItems: 'center',
    justifyContent: 'center',
  },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: Spacing.two },
  button: {
    minHeight: MIN_TOUCH_TARGET,
    justifyContent: 'center',
    borderWidth: DISC_BORDER_PX,
    borderRadius: Radius.md,
    paddingHorizontal: Spacing.three,
  },
  label: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
  error: { fontFamily: FontFamily.regular, fontSize: FontSize.small },
});
