import { use, useEffect, useLayoutEffect, useMemo, useState, type ReactNode } from 'react';
import { StyleSheet, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';

import { useAds } from '../ads/AdsRuntimeProvider';
import type { ChipSize } from '../chrome/controls/chips';
import { StatusBarBacking } from '../chrome/header/AppBar';
import { QuickReturnBlock, useQuickReturn } from '../chrome/header/quickReturn';
import { useOnScreenBlur } from '../chrome/screen/screenEvents';
import type { HomeApp } from '../core/app/homeApps';
import { useAuth } from '../core/session/authContext';
import { useContentWindowDimensions } from '../design/contentInsets';
import { designEl } from '../design/elementIds';
import { cancelPendingPrefetches } from '../design/images/prefetch';
import { LIST_AD_ROW_PX } from '../design/rows';
import { HOME_ROW_GAP_PX } from '../design/tables/metrics';
import { Spacing } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { ListAdLedgerProvider, useListAdLedgerOwner } from '../lists/ads/listAdLedger';
import { useListAdSnapshot } from '../lists/ads/listAds';
import { CatalogList, END_REACHED_VIEWPORTS } from '../lists/CatalogList';
import { cardGridMetrics } from '../lists/gridMetrics';
import { createRowMemory } from '../lists/rowMemory';
import { TopBarRow } from '../lists/TopBarRow';
import { useDrawAhead } from '../lists/useDrawAhead';
import { ItemStyleContext, useFeaturedBand } from '../titles/cards/itemStyle';
import type { ItemStyle } from '../titles/cards/itemStyles';
import { HOME_GUTTER } from '../titles/cards/posterGrid';
import type { CatalogCard } from '../titles/types';
import { homeTailLayout, type HomeTailLayout } from './feed/exploreTail';
import type { PersonalHomeRow } from './feed/homeRecords';
import { useHomeFeed } from './feed/useHomeFeed';
import { HomeChips, QuickFilters, type PickForMeChip } from './head/ChipsBar';
import { nativeHomeGenreChips, useHomeChipYear } from './head/genreChips';
import { HomeHeader, PageFailure } from './head/HomeHeader';
import { HomeSpotlight } from './head/HomeSpotlight';
import type { RenderSpotlightActions } from './head/SpotlightHero';
import { createSpotlightSight } from './head/spotlightSight';
import { isSpotlightRenderable } from './homeRules';
import { HomeSkeleton } from './HomeSkeleton';
import { HomeEntry } from './rows/HomeEntry';
import { useLibraryMarks } from './rows/libraryMarks';
import {
  HOME_AD_MARGIN_OF_VIEWPORT,
  HOME_AD_MIN_GAP_PX,
  homeCardRowAds,
  homeDrawDistance,
  homeEntryJoins,
  homeEntryKey,
  homeEntryLines,
  homeEntryType,
  homeListEntries,
  type HomeListEntry,
} from './rows/listEntries';
import { rowsWithContent, useViewerRows } from './rows/memberRows';
import { HomeTailGhosts, useHomeTailAds } from './rows/TailRows';
import { useArtAhead } from './rows/useArtAhead';

export const HOME_TOP_BAR_HEIGHT = 56;
export const HOME_TOP_BAR_CHIP_SIZE: ChipSize = 'lg';

const NO_CARDS: readonly CatalogCard[] = [];

export type HomeTopBar = { pickForMe: PickForMeChip };

export type HomeScreenProps = {
  locale: LocaleCode;
  app: HomeApp;
  /** In place of the style that the member chose. */
  presentation?: ItemStyle;
  renderContinueWatching?: (personal: PersonalHomeRow) => ReactNode;
  renderSpotlightActions?: RenderSpotlightActions;
  onScroll?: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
  topInset?: number;
  /** The screen draws its own bar with the shortcuts; without it they stand in the page. */
  topBar?: HomeTopBar;
};

/** The first screen: what is worth watching, there at once and kept fresh while it is read. */
export function HomeScreen({
  locale,
  app,
  presentation,
  renderContinueWatching,
  renderSpotlightActions,
  onScroll,
  topInset = 0,
  topBar,
}: HomeScreenProps) {
  const { feed, state, rateLimit } = useHomeFeed(app, locale);
  const { phase, cursor, tail, tailPath, pageError } = state;
  const { status } = useAuth();
  const itemStyle = presentation ?? use(ItemStyleContext).itemStyle;
  const { width, height } = useContentWindowDimensions();

  const viewerRows = useViewerRows(state.rows, { app, locale, reloads: state.reloads });
  const rows = viewerRows.filter(({ row }) => row.kind !== 'SPOTLIGHT');
  const filledRows = rowsWithContent(rows, Boolean(renderContinueWatching));
  useEffect(() => feed.fill(filledRows), [feed, state, filledRows]);
  useArtAhead(state.rows, state.fetchedAt, width, itemStyle === 'poster');
  useOnScreenBlur(cancelPendingPrefetches);

  const marks = useLibraryMarks(viewerRows, itemStyle === 'card' ? tail.cards : NO_CARDS, state);

  const wantsBand = useFeaturedBand(app);
  const hasBand = itemStyle === 'poster' && wantsBand;
  const spotlight = hasBand ? viewerRows.find(({ row }) => isSpotlightRenderable(row, app))?.row : undefined;
  const awaitsSpotlight = hasBand && phase === 'loading';
  const [sight] = useState(createSpotlightSight);

  const adsOn = useAds().listAdFor('home') !== null;
  const cardColumns = cardGridMetrics(width, HOME_GUTTER).columns;
  const flattened = itemStyle === 'card' && cardColumns === 1;
  const tailLayout = useTailLayout(width, itemStyle);
  const ledger = useListAdLedgerOwner({
    marginPx: LIST_AD_ROW_PX,
    marginOfViewport: HOME_AD_MARGIN_OF_VIEWPORT,
    minGapPx: HOME_AD_MIN_GAP_PX,
  });
  const decisions = useListAdSnapshot(ledger.store);
  useHomeTailAds(ledger, adsOn, tail.cards.length, tailLayout.columns);
  useLayoutEffect(() => {
    if (!adsOn || !flattened) return;
    const withdrawals = homeCardRowAds(rows).map(({ key, registration }) =>
      ledger.register(key, registration),
    );
    return () => withdrawals.forEach((withdraw) => withdraw());
  }, [ledger, adsOn, flattened, rows]);

  const [memory] = useState(() => createRowMemory<HomeListEntry>());
  const entries = memory.keep(
    homeListEntries({
      rows,
      flattened,
      adsOn,
      decisions,
      complete: phase !== 'loading' && cursor === null,
      invitesGuest: status === 'unauthenticated',
      tailCards: tail.cards,
      tailColumns: tailLayout.columns,
    }),
  );
  const firstRowKey = rows[0]?.row.rowKey;
  const drawDistance = useDrawAhead(homeDrawDistance(height), { firstRowsShown: entries.length > 0 });

  const genres = nativeHomeGenreChips(state.genres);
  const year = useHomeChipYear();
  const quickReturn = useQuickReturn({ expectedHeight: topInset + HOME_TOP_BAR_HEIGHT });
  const barBottom = topBar ? quickReturn.height : topInset;
  const listTop = barBottom + (spotlight || awaitsSpotlight ? Spacing.three : 0);

  const expectsMore =
    phase === 'ready' && pageError === null && (cursor !== null || (tailPath !== null && !tail.ended));
  const handleScroll = (event: NativeSyntheticEvent<NativeScrollEvent>) => {
    onScroll?.(event);
    if (topBar) quickReturn.onScroll(event);
    sight.scrolledTo(event.nativeEvent.contentOffset.y);
    // The list tells of its end once; after pages that brought nothing, the reader's next move asks again.
    const { contentOffset, contentSize, layoutMeasurement } = event.nativeEvent;
    const left = contentSize.height - contentOffset.y - layoutMeasurement.height;
    if (left < END_REACHED_VIEWPORTS * layoutMeasurement.height) feed.readNextPage();
  };

  return (
    <ListAdLedgerProvider ledger={ledger}>
      <View style={styles.fill}>
        {topBar && (
          <QuickReturnBlock
            testID="home-top-block"
            quickReturn={quickReturn}
            divider={false}
            style={{ paddingTop: topInset }}
          >
            <TopBarRow
              testID="home-top-bar"
              rowHeight={HOME_TOP_BAR_HEIGHT}
              chipSize={HOME_TOP_BAR_CHIP_SIZE}
              scrollerTestID={designEl('quickFilters')}
              scrollerLabel={t(locale, 'home.chips.label')}
            >
              <HomeChips
                locale={locale}
                genres={genres}
                year={year}
                pickForMe={topBar.pickForMe}
                size={HOME_TOP_BAR_CHIP_SIZE}
              />
            </TopBarRow>
          </QuickReturnBlock>
        )}
        <CatalogList
          testID="home-list"
          locale={locale}
          data={entries}
          keyExtractor={homeEntryKey}
          itemType={homeEntryType}
          joinsPrevious={homeEntryJoins}
          linesOf={(entry) => homeEntryLines(entry, cardColumns)}
          renderItem={(entry) => (
            <HomeEntry
              entry={entry}
              locale={locale}
              app={app}
              itemStyle={itemStyle}
              tailLayout={tailLayout}
              marks={marks}
              isFirst={entry.key === firstRowKey}
              renderContinueWatching={renderContinueWatching}
            />
          )}
          gutter={0}
          topInset={listTop}
          contentContainerStyle={styles.content}
          drawDistance={drawDistance}
          maintainPosition
          header={
            <HomeHeader
              locale={locale}
              phase={phase}
              error={state.error}
              itemStyle={itemStyle}
              rateLimit={rateLimit}
              onRetry={feed.retry}
              spotlight={
                spotlight ? (
                  <HomeSpotlight
                    locale={locale}
                    row={spotlight}
                    seed={state.spotlightSeed}
                    renderActions={renderSpotlightActions}
                    marks={marks}
                    sight={sight}
                    above={listTop}
                  />
                ) : (
                  awaitsSpotlight && <HomeSkeleton testID="home-skeleton-band" railCount={0} />
                )
              }
              quickFilters={!topBar && <QuickFilters locale={locale} genres={genres} year={year} />}
            />
          }
          footer={
            pageError === null ? undefined : (
              <PageFailure
                locale={locale}
                message={pageError}
                disabled={rateLimit.isRateLimited}
                onRetry={feed.retryPage}
              />
            )
          }
          loadingMore={expectsMore}
          footerGhost={
            cursor === null ? (
              <HomeTailGhosts layout={tailLayout} />
            ) : (
              <HomeSkeleton
                testID="home-skeleton-more"
                withBand={false}
                variant={itemStyle}
                railCount={1}
                leadBand
              />
            )
          }
          onEndReached={feed.readNextPage}
          refreshing={state.pulling}
          onRefresh={feed.pull}
          onScroll={handleScroll}
          onViewport={ledger.setViewport}
          onItemLayout={adsOn ? (entry, top) => ledger.setAnchor(entry.key, top) : undefined}
        />
        {topBar && <StatusBarBacking />}
      </View>
    </ListAdLedgerProvider>
  );
}

/** The same object while nothing changes: the list draws no row again for it. */
function useTailLayout(width: number, itemStyle: ItemStyle): HomeTailLayout {
  return useMemo(() => homeTailLayout(width, itemStyle === 'poster'), [width, itemStyle]);
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { gap: HOME_ROW_GAP_PX.nativePhone },
});
