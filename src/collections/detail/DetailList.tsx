/*
 * Puts one collection's page into a single scrolling CatalogList, whose data is either the loaded
 * members or one string row that holds the whole suggestions list. The `detail` object supplies
 * the members, selection, overlays and sheet handles, and ownership decides between plain rows
 * with controls and a read-only view. Presses here open sheets through `sheets`, and DetailSheets
 * draws them from the same object. When suggestions show, the outer list loads nothing itself:
 * reaching its end raises a counter that is passed down to the inner list.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';
import { useState } from 'react';

import { CHROME_TEXT } from '../../design/chromeText';
import { designEl } from '../../design/elementIds';
import { PlusIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { actionFill, actionLabel } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { t } from '../../i18n/translate';
import { CatalogList } from '../../lists/CatalogList';
import { BACK_TO_TOP_SIZE, FAB_SHADOW } from '../../lists/paged/BackToTop';
import { usePaneRow } from '../../lists/paged/PagedPaneScreen';
import { PaneMore } from '../../lists/paged/PaneFooter';
import { useItemStyle } from '../../titles/cards/itemStyle';
import { posterAdFloorFor } from '../../titles/cards/posterGrid';
import type { CollectionMember } from '../records';
import { MemberTileGhosts } from './CollectionDetailGhost';
import { CollectionSuggestionsList } from './CollectionSuggestionsList';
import { useMemberGrid } from './detailGrid';
import { MemberRow, MemberTile } from './MemberItem';
import type { CollectionDetail } from './useCollectionDetail';

/** A title, or the one row in which the suggestions stand. */
type Row = CollectionMember | string;

/**
 * Width and height of the round add button. The space the list keeps free at its foot and the
 * button's sideways offset are both worked out from it.
 */
const ADD_BUTTON = 56;

/** A collection's page: its header, and below it the titles or what others suggest. */
export function DetailList({
  detail,
  header,
  topInset,
  onScroll,
}: {
  /**
   * DetailSheets has to get this same object, or the sheets opened from here would not show there.
   */
  detail: CollectionDetail;
  header: ReactNode;
  topInset: number;
  onScroll?: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
}) {
  const { locale, collectionId, page, isOwner, showsSuggestions, selection, overlays, write, sheets } =
    detail;
  const { colors } = useTheme();
  const { members, copy } = page;
  // An owner gets rows even when posters are the chosen style, because selection, the menu and the
  // move and note actions hang on MemberRow; MemberTile has no place for them.
  const isPosterGrid = useItemStyle().itemStyle === 'poster' && !isOwner;
  // Called in both layouts, since a hook may not be skipped. In rows, its column count, row gap
  // and tile width go unused.
  const grid = useMemberGrid(isPosterGrid);
  const suggestions = usePaneRow();
  // A count and not a flag, so that each arrival at the end is a new value for the inner list: 0,
  // then 1, then 2. A flag would stay true after the first.
  const [endsReached, setEndsReached] = useState(0);
  const showsAddButton = isOwner && !showsSuggestions && !selection.selecting;

  // Closes over the overlays, the selection and the open menu, and is therefore also passed as
  // `extraData`: these can change while the data array stays the same, and the rows still have to
  // be drawn anew.
  const renderRow = (row: Row) => {
    // The string row is what `usePaneRow` supplies. It is measured through `onLayout`, and an
    // accepted suggestion calls `members.check`, which belongs to the titles and not to the
    // suggestions.
    if (typeof row === 'string') {
      return (
        <View onLayout={suggestions.onLayout}>
          <CollectionSuggestionsList
            locale={locale}
            collectionId={collectionId}
            endReachedSignal={endsReached}
            onAccepted={members.check}
          />
        </View>
      );
    }
    // A title without marks gives undefined from `get`; it becomes null here, the one empty value
    // that the item components accept.
    const shown = { locale, member: row, overlay: overlays.get(row.id) ?? null };
    if (isPosterGrid) return <MemberTile {...shown} tileWidth={grid.tileWidth} />;
    // One menu serves all rows, and `about` holds the id of the row it was opened for. Both tests
    // are needed, or every row would report its menu as expanded.
    const menuOpen = sheets.menu.isOpen && sheets.menu.about === row.id;
    // A second press on the same row's button closes the menu; a press on another row's button
    // opens it for that row.
    const onMenu = () => (menuOpen ? sheets.menu.close() : sheets.menu.open(row.id));
    // Null takes the menu button, the long press and selection away from the row.
    const owner = isOwner ? { selection, busy: write.busy, menuOpen, onMenu } : null;
    return <MemberRow {...shown} owner={owner} />;
  };

  // False for the owner, which React renders as nothing. The same element is used after the titles
  // and under the text of an empty list.
  const suggestBand = !isOwner && <SuggestBand detail={detail} />;
  // With suggestions showing, the outer list has its single row and no pages of its own, so it
  // counts as exhausted from the start. With titles showing, paging goes to `members`, and a
  // failed page puts a retry in the footer.
  const titlesOnly = showsSuggestions
    ? { exhausted: true, onEndReached: () => setEndsReached((count) => count + 1) }
    : {
        exhausted: members.exhausted,
        onEndReached: members.loadMore,
        loadingMore: members.loadingMore,
        footer: members.moreError !== null && (
          <PaneMore
            locale={locale}
            moreError={members.moreError}
            onRetry={members.retryMore}
            testID="collection-more"
          />
        ),
        end: suggestBand,
      };
  // Posters are set apart by gaps, rows by dividers. Pulling to refresh is off while rows are
  // being selected. `fabReserve` keeps the last row clear of the add button and falls to 0 when
  // that button is hidden. Text that has not arrived in `copy` leaves the empty state's line
  // blank.
  return (
    <>
      <CatalogList<Row>
        locale={locale}
        data={showsSuggestions ? suggestions.rows : members.items}
        keyExtractor={(row) => (typeof row === 'string' ? row : row.id)}
        renderItem={renderRow}
        extraData={renderRow}
        columns={isPosterGrid ? grid.columns : 1}
        columnGap={grid.columnGap}
        rowGap={isPosterGrid ? grid.rowGap : 0}
        divided={!isPosterGrid}
        topInset={topInset + Spacing.three}
        onScroll={onScroll}
        header={header}
        empty={
          <View>
            <Text style={[Type.sub, { color: colors.textSecondary }]}>
              {(isOwner ? copy?.emptyStateOwner : copy?.emptyStateVisitor) ?? ''}
            </Text>
            {suggestBand}
          </View>
        }
        footerGhost={
          isPosterGrid ? (
            <MemberTileGhosts count={grid.columns} tileWidth={grid.tileWidth} columnGap={grid.columnGap} />
          ) : undefined
        }
        {...titlesOnly}
        refreshing={members.refreshing}
        onRefresh={members.refresh}
        refreshEnabled={!selection.selecting}
        fabReserve={showsAddButton ? ADD_BUTTON + Spacing.three : 0}
        adSurface="sublist"
        adSlotHeight={isPosterGrid ? posterAdFloorFor(grid.tileWidth) : undefined}
      />
      {showsAddButton && <AddTitlesButton detail={detail} />}
    </>
  );
}

/** Whoever doesn't own the collection may still know what it lacks. */
function SuggestBand({ detail: { locale, signIn, sheets } }: { detail: CollectionDetail }) {
  const { colors } = useTheme();
  // While signing in is pending the button is dimmed and takes no press. Otherwise the press goes
  // through `signIn.gate`, which gets the title to show and the opening of the sheet as a
  // callback. `open(true)` carries no id, since this sheet is about the collection as a whole.
  const disabled = signIn.isPending;
  return (
    <View style={styles.band} testID={designEl('suggestBand')}>
      <Text style={[Type.small, { color: colors.textSecondary }]}>
        {t(locale, 'library.collections.suggestPrompt')}
      </Text>
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ disabled }}
        disabled={disabled}
        onPress={signIn.gate('library.signIn.suggestTitle', () => sheets.suggest.open(true))}
        style={({ pressed }) => [styles.suggest, actionFill(colors, pressed), disabled && styles.dimmed]}
      >
        <PlusIcon size={20} color={colors.background} />
        <Text {...CHROME_TEXT} style={[styles.suggestLabel, actionLabel(colors)]}>
          {t(locale, 'library.collections.suggest')}
        </Text>
      </Pressable>
    </View>
  );
}

/**
 * Floats over the list because it is absolutely placed and comes after it in the fragment. It
 * shows only an icon, so the accessibility label is its only name.
 */
function AddTitlesButton({ detail: { locale, sheets } }: { detail: CollectionDetail }) {
  const { colors } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t(locale, 'library.collections.addTitlesFab')}
      haptic="tap"
      onPress={() => sheets.addTitles.open(true)}
      style={({ pressed }) => [styles.add, actionFill(colors, pressed)]}
    >
      <PlusIcon size={26} color={colors.background} />
    </Pressable>
  );
}

/**
 * The offset of `add` takes half the difference in size off the margin. If the other button were
 * 44 wide, that would be (56 - 44) / 2 = 6, so this one would begin 6 nearer the edge and the two
 * centres would line up.
 */
const styles = StyleSheet.create({
  band: { alignItems: 'flex-start', gap: Spacing.two, marginVertical: Spacing.three },
  suggest: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.three,
    borderRadius: Radius.lg,
  },
  suggestLabel: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub },
  dimmed: { opacity: 0.5 },
  // Its centre stands over that of the button that leads back to the top.
  add: {
    position: 'absolute',
    bottom: Spacing.three,
    end: Spacing.three - (ADD_BUTTON - BACK_TO_TOP_SIZE) / 2,
    width: ADD_BUTTON,
    height: ADD_BUTTON,
    borderRadius: ADD_BUTTON / 2,
    alignItems: 'center',
    justifyContent: 'center',
    elevation: 6,
    boxShadow: `0 3px 6px ${FAB_SHADOW}`,
  },
});
