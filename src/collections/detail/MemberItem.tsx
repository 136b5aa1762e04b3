/*
 * Draws one member of a collection, either as a poster tile with no owner controls or as a row
 * that can carry them. Outside selection, an owner's row has a menu button, and a long press on
 * its card enters selection. Once selecting, the same content is wrapped in a SelectableRow that
 * takes the presses, and the row's own controls go away. The selection is handed in from above, so
 * the rows hold no state of their own about it.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View, type AccessibilityActionEvent } from 'react-native';

import { MoreIcon } from '../../design/icons';
import { Pressable, type AppPressableProps } from '../../design/Pressable';
import { selectedFill } from '../../design/rows';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { SelectionCheck } from '../../lists/paged/SelectionTopBar';
import { selectionRowProps, type ListSelection } from '../../lists/paged/selection';
import { ITEM_LONG_PRESS_MS } from '../../titles/actions/ItemActionSheetProvider';
import { LibraryItemActions } from '../../titles/actions/LibraryItemActions';
import { LibraryRow } from '../../titles/cards/LibraryRow';
import { HomeTitleCard } from '../../titles/cards/TitleCard';
import type { LibraryOverlay } from '../../titles/marks/overlayApi';
import type { CollectionMember } from '../records';

/**
 * Drawn size of the menu button, smaller than the least size a touch target should have.
 */
const MENU = 34;
/**
 * Makes up the difference on each side through `hitSlop`. If the minimum were 44, this would be
 * (44 - 34) / 2 = 5.
 */
const MENU_REACH = (MIN_TOUCH_TARGET - MENU) / 2;

type MemberProps = {
  locale: LocaleCode;
  member: CollectionMember;
  /** Null when nobody knows the viewer's marks. */
  overlay: LibraryOverlay | null;
};

/** A title of a collection as its poster, for those who only look. */
export function MemberTile({ locale, member, overlay, tileWidth }: MemberProps & { tileWidth: number }) {
  const { colors } = useTheme();
  // `card` may be missing, and the bare id then stands in its place. `available` is compared with
  // false, so a member that doesn't say counts as available. The actions work on the card's id,
  // while the list's keys and overlays go by the member's.
  const { id, card, available } = member;
  return (
    <View style={[{ width: tileWidth }, available === false && styles.gone]}>
      {card ? (
        <HomeTitleCard
          card={card}
          locale={locale}
          variant="poster"
          tileWidth={tileWidth}
          sheetMarks={{ overlay }}
          actions={
            <LibraryItemActions
              locale={locale}
              catalogRef={card.id}
              kind={card.type}
              overlay={overlay}
              layout="chip"
              onArt
            />
          }
        />
      ) : (
        <Text style={[Type.caption, { color: colors.textSecondary }]}>{id}</Text>
      )}
      {available === false && (
        <View style={[styles.badge, { borderColor: colors.border, backgroundColor: colors.surface }]}>
          <Text style={[Type.caption, { color: colors.textSecondary }]}>
            {t(locale, 'library.common.unavailable')}
          </Text>
        </View>
      )}
      <Note member={member} />
    </View>
  );
}

/** What the owner can do with a row. */
type OwnerControls = {
  selection: ListSelection;
  /**
   * Something is being saved; the menu button takes no press meanwhile.
   */
  busy: boolean;
  /**
   * True for the one row whose menu is showing; screen readers hear it as expanded.
   */
  menuOpen: boolean;
  onMenu: () => void;
};

/** A title of a collection as a row; its owner can select it, and has a menu for it. */
export function MemberRow({ locale, member, overlay, owner }: MemberProps & { owner: OwnerControls | null }) {
  const { colors } = useTheme();
  const { id, card, available = true } = member;
  // Without an owner the chain gives undefined, and the comparison turns that into false, so a
  // visitor's row is never in selection.
  const selecting = owner?.selection.selecting === true;
  // Selecting removes the menu button and the card's actions, and empties the long press, so
  // nothing inside competes with the press that toggles the row.
  const title = (
    <LibraryRow
      locale={locale}
      available={available}
      action={owner && !selecting && <MenuButton locale={locale} {...owner} />}
    >
      {card ? (
        <HomeTitleCard
          card={card}
          locale={locale}
          last
          actionsInsetPx={0}
          sheetMarks={{ overlay }}
          longPressOverride={owner ? selectingPress(owner.selection, id, locale) : undefined}
          actions={
            !selecting && (
              <LibraryItemActions
                locale={locale}
                catalogRef={card.id}
                kind={card.type}
                overlay={overlay}
                layout="chip"
              />
            )
          }
        />
      ) : (
        <Text style={[Type.caption, styles.bare, { color: colors.textSecondary }]}>{id}</Text>
      )}
    </LibraryRow>
  );
  // The note belongs to the row, so in selection it lies inside the pressable area and under its
  // fill.
  const row = (
    <View>
      {title}
      <Note member={member} />
    </View>
  );
  if (!owner || !selecting) return row;
  return <SelectableRow {...{ locale, member, selection: owner.selection }}>{row}</SelectableRow>;
}

/** The owner's long press selects; while rows are being selected, the row around the card takes all presses. */
function selectingPress(selection: ListSelection, id: string, locale: LocaleCode): AppPressableProps {
  // The card still gets an override here, but an empty one: no long press and no extra
  // accessibility action.
  if (selection.selecting) return {};
  return {
    onLongPress: () => selection.enter(id),
    delayLongPress: ITEM_LONG_PRESS_MS,
    accessibilityActions: [{ name: 'longpress', label: t(locale, 'library.watchlist.select') }],
    // A screen reader user can't easily hold a finger on the card, so the same step is offered as
    // a named action. Other action names are ignored.
    onAccessibilityAction: ({ nativeEvent }: AccessibilityActionEvent) => {
      if (nativeEvent.actionName === 'longpress') selection.enter(id);
    },
  };
}

function SelectableRow({
  locale,
  member: { id, card },
  selection,
  children,
}: {
  locale: LocaleCode;
  member: CollectionMember;
  selection: ListSelection;
  children: ReactNode;
}) {
  const { colors } = useTheme();
  const on = selection.isSelected(id);
  // Serves both the tap and the long press, so holding a row during selection toggles it too.
  const toggle = () => selection.toggle(id);
  // The row is one control to a screen reader, named after the card's title or, without a card, as
  // unavailable. The content is therefore hidden from it, and `pointerEvents: 'none'` lets touches
  // fall through to the Pressable.
  return (
    <Pressable
      {...selectionRowProps(selection, id, card?.title ?? t(locale, 'library.common.unavailable'))}
      onPress={toggle}
      onLongPress={toggle}
      delayLongPress={ITEM_LONG_PRESS_MS}
      style={[styles.selectable, on && { backgroundColor: selectedFill(colors) }]}
    >
      <SelectionCheck on={on} />
      <View aria-hidden style={styles.untouched}>
        {children}
      </View>
    </Pressable>
  );
}

/**
 * Stays in place while busy but is disabled, so the row doesn't shift during a save.
 */
function MenuButton({ locale, busy, menuOpen, onMenu }: OwnerControls & { locale: LocaleCode }) {
  const { colors } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t(locale, 'common.moreActions')}
      accessibilityState={{ expanded: menuOpen, disabled: busy }}
      disabled={busy}
      hitSlop={MENU_REACH}
      onPress={onMenu}
      style={[styles.menu, { borderColor: colors.border, backgroundColor: colors.surfaceElevated }]}
    >
      <MoreIcon size={18} color={colors.text} />
    </Pressable>
  );
}

/**
 * An empty note counts as none, so no padded blank line is left under the title.
 */
function Note({ member: { note } }: { member: CollectionMember }) {
  const { colors } = useTheme();
  return note ? <Text style={[styles.note, { color: colors.textSecondary }]}>{note}</Text> : null;
}

/**
 * In `selectable` the negative margin cancels the padding: the fill reaches beyond the row on both
 * sides while the content keeps its edge. `minWidth: 0` lets long titles shrink beside the check
 * instead of pushing the row wider.
 */
const styles = StyleSheet.create({
  gone: { opacity: 0.7 },
  badge: {
    position: 'absolute',
    top: Spacing.one,
    start: Spacing.one,
    paddingHorizontal: Spacing.one,
    paddingVertical: Spacing.half,
    borderWidth: 1,
    borderRadius: Radius.sm,
  },
  bare: { paddingVertical: Spacing.three },
  note: { ...Type.caption, paddingBottom: Spacing.two },
  selectable: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: Spacing.two,
    marginHorizontal: -Spacing.two,
    borderRadius: Radius.md,
  },
  untouched: { flex: 1, minWidth: 0, pointerEvents: 'none' },
  menu: {
    width: MENU,
    height: MENU,
    borderRadius: MENU / 2,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
