/*
 * Draws the search field, the filter chips and one list for all that is found. The feed holds the
 * query, the phase and the pages; the screen subscribes to its store, derives the rows on each
 * render and turns presses and scrolling into feed calls. Opening a result runs the callback from
 * useFollowedSearches, which notes the query the shown page belongs to. Without rows, the list's
 * empty slot shows suggestions, a hint about the query's bounds, or the loading, error and
 * no-result states.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Keyboard, StyleSheet, Text, View } from 'react-native';

import { Chip } from '../../chrome/controls/chips';
import { FILTER_BAR_HEIGHT, FilterBar } from '../../chrome/controls/FilterBar';
import { QuickReturnBlock, useQuickReturn } from '../../chrome/header/quickReturn';
import { useChromePosture } from '../../chrome/screen/posture';
import type { HomeApp } from '../../core/app/homeApps';
import { useAuth } from '../../core/session/authContext';
import { isReplacing } from '../../core/state/pages';
import { useStore } from '../../core/state/store';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { designEl } from '../../design/elementIds';
import { LinearProgress } from '../../design/LinearProgress';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import { useRateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { searchEvent } from '../../library/activity/events';
import { enqueueActivity } from '../../library/activity/recorder';
import { CatalogList, LIST_GUTTER, type CatalogListHandle } from '../../lists/CatalogList';
import { SearchListSkeleton } from '../../lists/skeletons';
import { isSendableSearchQuery } from '../../titles/discovery/discovery';
import { useOverlayBatch } from '../../titles/marks/overlay';
import { MoreFailure } from '../MoreFailure';
import { OutlineButton } from '../OutlineButton';
import { noteRecentSearch } from '../recentSearches';
import { IdleSuggestions, type PhraseSuggestions } from './IdleSuggestions';
import { CorrectionLine, PersonHitRow, TitleHitRow, TopPersonCard } from './ResultRows';
import { SearchBox } from './SearchBox';
import { createSearchFeed, nextOffsets } from './searchFeed';
import { SearchNotice } from './SearchNotice';
import { SEARCH_CHIPS, searchRowKey, searchRows, type SearchRow } from './searchRows';

/**
 * Opacity of the rows on show while the feed is replacing them.
 */
export const SEARCH_WARM_OPACITY = 0.6;

/**
 * Only the locale is required. Account, history and recent searches are off by default, so a
 * caller opts in to each.
 */
export type CatalogSearchScreenProps = {
  locale: LocaleCode;
  initialQuery?: string;
  topInset?: number;
  account?: boolean;
  /** Keeps searches that led somewhere in the member's history. */
  recordActivity?: boolean;
  /**
   * Governs both sides: whether searches are noted and whether the noted ones are suggested under
   * an empty field.
   */
  recentSearches?: boolean;
  popularHomeApp?: HomeApp;
  phraseSuggestions?: PhraseSuggestions;
};

/** One field, and what it finds while one types. */
export function CatalogSearchScreen({
  locale,
  initialQuery = '',
  topInset = 0,
  account = false,
  recordActivity = false,
  recentSearches = false,
  popularHomeApp,
  phraseSuggestions,
}: CatalogSearchScreenProps) {
  const { colors } = useTheme();
  const { isRateLimited, retryAfter, setRateLimited, reset } = useRateLimit();
  // The initializer runs once, so one feed lives as long as the screen. A later initialQuery
  // doesn't reach it and needs a remount, by a new key for instance; a later locale is passed on
  // by the effect below.
  const [feed] = useState(() =>
    createSearchFeed(
      { locale, query: initialQuery },
      { onRateLimited: setRateLimited, onRateLimitOver: reset },
    ),
  );
  const state = useStore(feed.store);
  // close is handed over as the cleanup without its object, so it must work without this. The same
  // goes for loadMore, pull, retry and retryMore further down.
  useEffect(() => {
    feed.open();
    return feed.close;
  }, [feed]);
  // Runs on mount too, with the locale the feed was just made with.
  useEffect(() => feed.changeLocale(locale), [feed, locale]);

  const { query, chip, phase, reading, turn } = state;
  // A held page counts only in the ready phase. In the others there are no rows, and the list
  // falls back on its empty slot.
  const shown = phase === 'ready' ? state.held : null;
  const warm = isReplacing(state);
  const isSendable = isSendableSearchQuery(query);
  const rows = shown ? searchRows(shown, chip) : [];
  // The first row that is neither the correction nor the top person: with a correction, a top
  // person and a title it is 2. Without such a row it is -1, which matches no index, so no row
  // gets the results id.
  const firstHit = rows.findIndex(({ kind }) => kind !== 'corrected' && kind !== 'topPerson');
  const waitNote = isRateLimited ? t(locale, 'catalog.search.rateLimited', { seconds: retryAfter }) : null;

  const list = useRef<CatalogListHandle>(null);
  const quickReturn = useQuickReturn({ disabled: !isSendable });
  const showFromTop = useEffectEvent(() => list.current?.scrollToTop(false));
  useEffect(() => {
    // The effect also runs on mount, where a turn of 0 leaves the list alone.
    if (turn > 0) showFromTop();
  }, [turn]);
  const { reveal } = quickReturn;
  // Query and chip aren't passed to reveal; they are listed so that a change of either runs it
  // again. reveal has to keep its identity between renders, or the effect would run after each of
  // them.
  useEffect(reveal, [reveal, query, chip]);

  const marks = useSaveMarks(rows);
  // The query of the shown page, not the one in the field: while someone types on, the rows still
  // answer the earlier one.
  const follow = useFollowedSearches({
    shown: shown?.query,
    recentSearches,
    recordActivity,
    phraseSuggestions,
  });
  // For a tapped suggestion, which skips the field and its submit handler and so has to note the
  // phrase itself.
  const searchPhrase = (phrase: string) => {
    feed.search(phrase);
    if (recentSearches) noteRecentSearch(phrase);
  };

  // A new kind of row needs a case here, or its place in the list stays blank.
  const renderRow = (row: SearchRow) => {
    switch (row.kind) {
      // This row exists only with a shown page, so the query of that page is used, both as the
      // original and for the exact search.
      case 'corrected':
        return (
          <CorrectionLine
            locale={locale}
            corrected={row.corrected}
            original={shown?.query ?? query}
            onSearchExactly={() => feed.searchExactly(shown?.query ?? query)}
          />
        );
      case 'topPerson':
        return <TopPersonCard hit={row.hit} locale={locale} onFollow={follow} />;
      case 'title':
        return <TitleHitRow hit={row.hit} locale={locale} onFollow={follow} save={marks} />;
      case 'person':
        return <PersonHitRow hit={row.hit} locale={locale} onFollow={follow} />;
      // Leads on by switching to the people chip, as if it had been pressed, rather than by adding
      // rows here.
      case 'more-people':
        return (
          <View style={styles.morePeople}>
            <OutlineButton
              label={t(locale, 'catalog.search.morePeople')}
              onPress={() => feed.choose('people')}
              testID="search-more-people"
            />
          </View>
        );
    }
  };

  // The chips block lies over the list, so the list starts below it: by the measured height, by
  // FILTER_BAR_HEIGHT while that is still 0, and by 0 when the query can't be sent and no chips
  // show. extraData carries warm so that drawn rows take on the new opacity. In the empty slot the
  // empty query is tested first; otherwise a cleared field could show the bounds text instead of
  // suggestions.
  return (
    <View style={styles.fill}>
      <View
        testID="search-top-bar"
        style={[
          styles.top,
          {
            paddingTop: topInset + Spacing.half,
            backgroundColor: colors.surface,
            borderBottomColor: colors.border,
          },
        ]}
      >
        <View style={styles.box}>
          <SearchBox
            locale={locale}
            feed={feed}
            account={account}
            onSubmit={(text) => {
              // Only a sendable text is noted, but the feed gets any text and the screen then
              // explains the bounds.
              if (recentSearches && isSendableSearchQuery(text)) noteRecentSearch(text);
              feed.search(text);
            }}
          />
        </View>
        <LinearProgress active={warm || reading === 'more'} locale={locale} testID="search-progress" />
      </View>
      <View style={styles.results}>
        <QuickReturnBlock quickReturn={quickReturn} divider={isSendable} testID="search-chips-block">
          {isSendable && (
            <FilterBar
              testID="search-filter-bar"
              chipsTestID="search-filter-chips"
              held={shown?.page.degraded}
              chipsContentStyle={styles.chips}
            >
              <View accessibilityRole="radiogroup" testID={designEl('searchFilters')} style={styles.choices}>
                {SEARCH_CHIPS.map((id) => (
                  <Chip
                    key={id}
                    role="radio"
                    label={t(locale, `catalog.search.filter.${id}`)}
                    selected={id === chip}
                    onPress={() => feed.choose(id)}
                    testID={`search-chip-${id}`}
                  />
                ))}
              </View>
            </FilterBar>
          )}
        </QuickReturnBlock>
        <CatalogList
          handle={list}
          testID="search-list"
          locale={locale}
          adSurface="search"
          data={rows}
          keyExtractor={searchRowKey}
          itemType={({ kind }) => kind}
          renderItem={(row, index) => (
            <View
              testID={index === firstHit ? designEl('searchResults') : undefined}
              style={warm && styles.warm}
            >
              {renderRow(row)}
            </View>
          )}
          extraData={warm}
          divided
          topInset={isSendable ? quickReturn.height || FILTER_BAR_HEIGHT : 0}
          onScroll={quickReturn.onScroll}
          onScrollBeginDrag={Keyboard.dismiss}
          onEndReached={feed.loadMore}
          loadingMore={reading === 'more'}
          exhausted={shown ? nextOffsets(shown.page, chip) === null : undefined}
          refreshing={reading === 'pull'}
          onRefresh={feed.pull}
          refreshEnabled={isSendable}
          footer={
            state.moreError !== null && (
              <MoreFailure
                testID="search-more"
                locale={locale}
                message={state.moreError}
                waitNote={waitNote}
                onRetry={feed.retryMore}
              />
            )
          }
          empty={
            query === '' ? (
              <IdleSuggestions
                {...{ locale, recentSearches, popularHomeApp, phraseSuggestions }}
                onPhrase={searchPhrase}
              />
            ) : !isSendable ? (
              <Text style={[styles.bounds, { color: colors.textSecondary }]}>
                {t(locale, 'catalog.search.queryBounds')}
              </Text>
            ) : (
              <View style={phase === 'error' && styles.failure}>
                <AsyncBoundary
                  phase={phase}
                  locale={locale}
                  loading={<SearchListSkeleton />}
                  errorMessage={state.error}
                  retryNote={waitNote}
                  retryDisabled={isRateLimited}
                  onRetry={feed.retry}
                >
                  {shown && <SearchNotice locale={locale} page={shown.page} chip={chip} />}
                </AsyncBoundary>
              </View>
            )
          }
        />
      </View>
    </View>
  );
}

/** The member's marks on the titles found, where each can be saved. */
function useSaveMarks(rows: readonly SearchRow[]) {
  const { status } = useAuth();
  const { optimisticSave } = useChromePosture();
  // Only films and series have marks; for other rows the empty array adds nothing to the ids.
  const ids = rows.flatMap((row) =>
    row.kind === 'title' && (row.hit.type === 'MOVIE' || row.hit.type === 'SERIES') ? row.hit.publicId : [],
  );
  // Called on each render, as a hook must be, and switched off by enabled instead. A signed-out
  // visitor's rows still receive the marks object; without optimisticSave they receive undefined.
  const marks = useOverlayBatch(ids, { enabled: optimisticSave && status === 'authenticated' });
  return optimisticSave ? marks : undefined;
}

/** A search that led to a page is worth remembering. */
function useFollowedSearches({
  shown,
  recentSearches,
  recordActivity,
  phraseSuggestions,
}: { shown: string | undefined } & Pick<
  CatalogSearchScreenProps,
  'recentSearches' | 'recordActivity' | 'phraseSuggestions'
>): () => void {
  const member = useAuth().user?.userId;
  // A ref, so it outlasts renders without causing any. Opening three results of one search records
  // one event; a remounted screen starts over.
  const recorded = useRef(new Set<string>());
  return () => {
    if (shown === undefined) return;
    // Before the check for repeats, so a search followed again returns to the front of the recent
    // ones.
    if (recentSearches) noteRecentSearch(shown);
    const event = recordActivity ? searchEvent(shown) : null;
    // Stops when recording is off or no search event came back, and narrows the type so that query
    // can be read.
    if (event?.kind !== 'SEARCH' || recorded.current.has(event.query)) return;
    recorded.current.add(event.query);
    enqueueActivity(event);
    // The event is queued with or without a member, but the suggestions need an id to file the
    // query under.
    if (member) phraseSuggestions?.noteSearched(member, event.query);
  };
}

/**
 * The hidden overflow of results keeps what moves inside it from being drawn over the search bar,
 * and the zIndex puts the bar in front.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  top: { borderBottomWidth: HAIRLINE, zIndex: 10 },
  box: { paddingHorizontal: LIST_GUTTER, paddingVertical: Spacing.one },
  results: { flex: 1, overflow: 'hidden' },
  chips: { paddingHorizontal: LIST_GUTTER },
  choices: { flexDirection: 'row', gap: Spacing.two },
  warm: { opacity: SEARCH_WARM_OPACITY },
  morePeople: { paddingVertical: Spacing.three },
  failure: { paddingVertical: Spacing.five },
  bounds: { ...Type.sub, paddingVertical: Spacing.three },
});
