import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { FILTER_BAR_HEIGHT } from '../chrome/controls/FilterBar';
import { StatusBarBacking } from '../chrome/header/AppBar';
import { QuickReturnBlock, useQuickReturn } from '../chrome/header/quickReturn';
import { useAuth } from '../core/session/authContext';
import { isReplacing } from '../core/state/pages';
import { AsyncBoundary } from '../design/AsyncBoundary';
import { useContentWindowDimensions } from '../design/contentInsets';
import { designEl } from '../design/elementIds';
import { ListGhost } from '../design/ghosts';
import { LIST_AD_ROW_PX } from '../design/rows';
import { sizeForWidth } from '../design/tables/metrics';
import { EXPLORE_RESULTS_HEAD } from '../design/tables/surfaces';
import { useTheme } from '../design/theme/ThemeProvider';
import { Spacing, Type } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { CatalogList, LIST_GUTTER, type CatalogListHandle } from '../lists/CatalogList';
import { DRAW_AHEAD_PX, useDrawAhead } from '../lists/useDrawAhead';
import { browseGridMetrics } from '../lists/gridMetrics';
import { BrowseGridSkeleton } from '../lists/skeletons';
import { itemSummaryForCard } from '../titles/actions/itemTargets';
import { LibraryItemActions } from '../titles/actions/LibraryItemActions';
import { useItemStyle } from '../titles/cards/itemStyle';
import { posterAdFloorFor } from '../titles/cards/posterGrid';
import { relaxFacetToStateKey } from '../titles/discovery/facets';
import { useOverlayBatch } from '../titles/marks/overlay';
import type { CatalogCard } from '../titles/types';
import { exploreContextHeading } from './contextHeading';
import { shownResults, sortInForce, type ExploreFeed, type ExploreState } from './exploreFeed';
import { CardTile, ResultRow, SurpriseShuffle } from './ExploreResults';
import { ExploreTopBar, type ExploreShortcuts } from './ExploreTopBar';
import { FilterDrawer } from './FilterDrawer';
import type { ExpandedFacets } from './FilterGroups';
import { MoreFailure } from './MoreFailure';
import { NoResults } from './NoResults';
import { offeredValues, selectionCount } from './offeredValues';
import { ResultsHead } from './ResultsHead';
import { useSurpriseDraw } from './useSurpriseDraw';
import { useGenres, useMoods } from './vocabularies';

const REPLACED_OPACITY = 0.45;
const { shadow } = EXPLORE_RESULTS_HEAD;
/** The block's shadow reaches this far below it, and leaves the screen with it. */
const SHADOW_REACH = (shadow.offsetYPx + shadow.blurPx) / 2;

type ExploreLayoutProps = {
  locale: LocaleCode;
  topInset: number;
  feed: ExploreFeed;
  state: ExploreState;
  /** 0 unless the backend wants to be left alone. */
  waitSeconds: number;
  pinnedGenre?: string;
  linkToRecords: boolean;
  libraryActions: boolean;
  shortcuts: ExploreShortcuts;
  accountGuest: 'icon' | 'pill';
};

/** The results under a head that leaves while they are read. */
export function ExploreLayout({
  locale,
  topInset,
  feed,
  state,
  waitSeconds,
  pinnedGenre,
  linkToRecords,
  libraryActions,
  shortcuts,
  accountGuest,
}: ExploreLayoutProps) {
  const { facets, draft, phase, held: page, reading, turn, isNamed } = state;
  const { colors } = useTheme();
  const { width } = useContentWindowDimensions();
  const posterMode = useItemStyle().itemStyle === 'poster';
  const isPhone = sizeForWidth(width) === 'mobile';
  const grid = useResultGrid(posterMode);
  const asRows = isPhone && !posterMode;

  const results = shownResults(state);
  const count = selectionCount(facets, pinnedGenre);
  const facetValues = offeredValues(page, facets, { genres: useGenres(locale), moods: useMoods(locale) });
  const waitNote = waitSeconds > 0 ? t(locale, 'home.rows.rateLimited', { seconds: waitSeconds }) : null;

  const { status } = useAuth();
  const { overlays } = useOverlayBatch(
    results.map(({ id }) => id),
    { enabled: status === 'authenticated' && libraryActions },
  );

  const list = useRef<CatalogListHandle>(null);
  const drawDistance = useDrawAhead(DRAW_AHEAD_PX, { firstRowsShown: results.length > 0 });
  const quickReturn = useQuickReturn({ extra: SHADOW_REACH });
  const headHeight = quickReturn.height || topInset + (count > 0 ? 3 : 2) * FILTER_BAR_HEIGHT;
  const showFromTop = useEffectEvent(() => {
    quickReturn.reveal();
    list.current?.scrollToTop(false);
  });
  useEffect(() => {
    if (turn > 0) showFromTop();
  }, [turn]);

  const surprise = useSurpriseDraw(locale);
  const [expandedFacets, setExpandedFacets] = useState<ExpandedFacets>({});

  const renderResult = (card: CatalogCard, index: number) => {
    const overlay = overlays.get(card.id) ?? null;
    const actions = libraryActions && (
      <LibraryItemActions
        overlay={overlay}
        locale={locale}
        catalogRef={card.id}
        kind={card.type}
        layout={posterMode ? 'chip' : 'save'}
        onArt={posterMode}
        item={itemSummaryForCard(card, locale)}
        testIDPrefix={`explore-actions-${card.id}`}
      />
    );
    const shared = { card, locale, linkToRecords, actions, sheetMarks: { overlay } };
    const result = asRows ? (
      <ResultRow {...shared} />
    ) : (
      <CardTile {...shared} tileWidth={grid.tileWidth} posterMode={posterMode} />
    );
    return index === 0 ? <View testID={designEl('resultsGrid')}>{result}</View> : result;
  };

  const ghost = (rows: number) =>
    asRows ? (
      <ListGhost rows={rows} trailing={libraryActions ? 'disc' : undefined} />
    ) : (
      <BrowseGridSkeleton posterMode={posterMode} horizontalPadding={LIST_GUTTER} />
    );

  return (
    <View style={styles.fill}>
      <QuickReturnBlock
        quickReturn={quickReturn}
        divider={false}
        testID="explore-top-block"
        style={[styles.head, { paddingTop: topInset }]}
      >
        <ExploreTopBar
          locale={locale}
          isPhone={isPhone}
          heading={
            isNamed
              ? exploreContextHeading(
                  locale,
                  facets,
                  (facet, value) => facetValues(facet).find((offered) => offered.value === value)?.label,
                )
              : null
          }
          shortcuts={shortcuts}
          accountGuest={accountGuest}
          drawing={surprise.busy}
          onSurprise={() => {
            quickReturn.reveal();
            surprise.draw(facets);
          }}
        />
        <ResultsHead
          locale={locale}
          facets={facets}
          facetValues={facetValues}
          count={count}
          sort={sortInForce(state)}
          onSort={feed.chooseSort}
          drawerOpen={draft !== null}
          onOpenDrawer={feed.openDrawer}
          onFacets={feed.applyFacets}
          onClear={feed.clearFacets}
          pinnedGenre={pinnedGenre}
          droppedNotice={phase === 'ready' ? page?.droppedValuesNotice : null}
        />
      </QuickReturnBlock>
      {surprise.busy && (
        <View style={[styles.shuffle, { top: headHeight, backgroundColor: colors.background }]}>
          <SurpriseShuffle locale={locale} />
        </View>
      )}
      <StatusBarBacking />
      <CatalogList
        handle={list}
        testID="explore-list"
        backToTopTestID={designEl('backToTop')}
        locale={locale}
        adSurface="explore"
        adSlotHeight={posterMode ? posterAdFloorFor(grid.tileWidth) : LIST_AD_ROW_PX}
        data={results}
        keyExtractor={cardKey}
        renderItem={renderResult}
        drawDistance={drawDistance}
        columns={asRows ? 1 : grid.columns}
        columnGap={grid.columnGap}
        rowGap={asRows ? 0 : grid.rowGap}
        divided={asRows}
        topInset={headHeight + (asRows ? 0 : Spacing.two)}
        contentContainerStyle={isReplacing(state) && styles.replaced}
        onScroll={quickReturn.onScroll}
        onEndReached={feed.loadMore}
        loadingMore={reading === 'more'}
        footerGhost={ghost(3)}
        exhausted={results.length > 0 && state.moreError === null ? page?.hasMore === false : undefined}
        end={
          <Text testID="explore-end-of-results" style={[Type.small, styles.end, { color: colors.textMuted }]}>
            {t(locale, 'catalog.explore.endOfResults')}
          </Text>
        }
        footer={
          state.moreError !== null && (
            <MoreFailure
              testID="explore-more"
              locale={locale}
              message={state.moreError}
              waitNote={waitNote}
              onRetry={feed.retryMore}
            />
          )
        }
        refreshing={reading === 'pull'}
        onRefresh={feed.pull}
        empty={
          <View style={phase === 'error' && styles.failure}>
            <AsyncBoundary
              phase={phase}
              locale={locale}
              loading={ghost(8)}
              errorMessage={state.error}
              retryNote={waitNote}
              retryDisabled={waitNote !== null}
              onRetry={feed.retry}
            >
              {page && (
                <NoResults
                  locale={locale}
                  page={page}
                  hasFilters={count > 0}
                  onClear={feed.clearFacets}
                  onFirstPage={feed.backToFirstPage}
                  onRelax={(name) => {
                    const facet = relaxFacetToStateKey(name);
                    if (facet) feed.applyFacets({ ...facets, [facet]: undefined });
                  }}
                />
              )}
            </AsyncBoundary>
          </View>
        }
      />
      <FilterDrawer
        locale={locale}
        open={draft !== null}
        onClose={feed.closeDrawer}
        facets={draft ?? facets}
        facetValues={facetValues}
        expandedFacets={expandedFacets}
        setExpandedFacets={setExpandedFacets}
        updateFacets={feed.changeDraft}
        selectionCount={selectionCount(draft ?? facets, pinnedGenre)}
        onClear={feed.clearDraft}
      />
    </View>
  );
}

/** The same object for as long as the window keeps its width: results in sight are drawn again for another one. */
function useResultGrid(posterMode: boolean) {
  const { width } = useContentWindowDimensions();
  return browseGridMetrics(width, posterMode, LIST_GUTTER);
}

const cardKey = ({ id }: CatalogCard) => id;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  head: {
    elevation: 8,
    boxShadow: `0 ${shadow.offsetYPx}px ${shadow.blurPx}px -16px ${shadow.rgba}`,
  },
  shuffle: { position: 'absolute', left: 0, right: 0, zIndex: 8 },
  replaced: { opacity: REPLACED_OPACITY },
  failure: { paddingVertical: Spacing.five },
  end: { textAlign: 'center', paddingVertical: Spacing.four },
});
