/*
 * Fills the search screen before anything is typed, with recent searches and popular titles.
 * Recent searches come from a store outside React and are drawn by PhraseRow. Popular titles come
 * from the home plan already stored for this app and language, or else from a fetch; a placeholder
 * stands in until one of them answers. The first ranked row that isn't personal is then cut to a
 * few titles, with save buttons where the posture allows them.
 */
import { useState, useSyncExternalStore } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useChromePosture } from '../../chrome/screen/posture';
import { confirmDestructive } from '../../chrome/sheets/confirm';
import type { HomeApp } from '../../core/app/homeApps';
import { useAuth } from '../../core/session/authContext';
import { useRead } from '../../core/state/useRead';
import { TextBone } from '../../design/bones';
import { CHROME_TEXT } from '../../design/chromeText';
import { GhostRegion, HIDDEN, ListGhost } from '../../design/ghosts';
import { Pressable } from '../../design/Pressable';
import { useSharedRetry } from '../../design/sharedRetry';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, MIN_TOUCH_TARGET, Spacing } from '../../design/theme/tokens';
import { fetchHomeComposition } from '../../home/feed/homeApi';
import type { HomeRow } from '../../home/feed/homeRecords';
import { HOME_VIEWPORT, homePlanKeyFor, homePlanStore } from '../../home/feed/planStore';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { kindYearMeta } from '../../titles/actions/itemTargets';
import { LibraryItemActions } from '../../titles/actions/LibraryItemActions';
import { portraitArtFor } from '../../titles/captions';
import { cardKindLabel } from '../../titles/cards/CardMetaLine';
import { TitleRow } from '../../titles/cards/TitleRow';
import { useOverlayBatch } from '../../titles/marks/overlay';
import { goToRecord } from '../../titles/titleHints';
import type { CatalogCard } from '../../titles/types';
import {
  clearRecentSearches,
  recentSearches,
  removeRecentSearch,
  subscribeRecentSearches,
} from '../recentSearches';
import { PHRASE_CHIP_HEIGHT, PHRASE_SLOP, PhraseRow, SuggestionHeading } from './PhraseRow';
import { recordHref } from './recordHref';

/**
 * Used for the placeholder as well as the real list, so both have up to the same number of rows.
 */
export const POPULAR_SEARCH_ROWS = 6;

/**
 * Lists the recent searches with a way to remove one or all. It has no check for an empty list:
 * PhraseRow then draws nothing, so the clear button vanishes along with the last phrase.
 */
export function RecentSearchesRow({
  locale,
  onPhrase,
}: {
  locale: LocaleCode;
  onPhrase: (phrase: string) => void;
}) {
  const { colors } = useTheme();
  // Redraws when the store reports a change. React compares snapshots by identity, so
  // recentSearches must return the same array until its content changes. The third argument serves
  // rendering on a server.
  const phrases = useSyncExternalStore(subscribeRecentSearches, recentSearches, recentSearches);
  // Nothing is cleared unless the prompt is confirmed. The store then notifies the subscription
  // above, so no state needs to be set here.
  const clear = async () => {
    if (await confirmDestructive(locale, 'catalog.search.clearRecentPrompt')) clearRecentSearches();
  };
  return (
    <PhraseRow
      testID="search-recent"
      title={t(locale, 'catalog.search.recentSearches')}
      phrases={phrases}
      onPhrase={onPhrase}
      onRemove={removeRecentSearch}
      removeLabel={(phrase) => t(locale, 'catalog.search.removeRecentSearch', { phrase })}
      removeTestID="search-recent-remove"
      headAction={
        <Pressable
          accessibilityRole="button"
          hitSlop={PHRASE_SLOP}
          onPress={() => void clear()}
          testID="search-recent-clear"
          style={styles.clear}
        >
          <Text {...CHROME_TEXT} numberOfLines={1} style={[styles.clearLabel, { color: colors.text }]}>
            {t(locale, 'catalog.explore.clearAll')}
          </Text>
        </Pressable>
      }
    />
  );
}

/** The first ranked row that is everybody's. */
export function firstRankedRow(rows: readonly HomeRow[]): HomeRow | null {
  // Skips empty rows, so a ranked row without items doesn't hide a filled one after it. Null means
  // that no row qualifies.
  return rows.find(({ kind, personal, items }) => kind === 'RANKED' && !personal && items.length > 0) ?? null;
}

/** What home ranks highest: from its last visit where there was one. `key` it by app and language. */
export function PopularRow({ locale, app }: { locale: LocaleCode; app: HomeApp }) {
  const row = usePopularRow(locale, app);
  // Compares with undefined strictly: null means known to be absent, and must not leave the
  // placeholder standing.
  if (row === undefined) {
    return (
      <GhostRegion locale={locale} testID="search-popular-loading">
        <View {...HIDDEN} style={styles.block}>
          <TextBone fontSize={14} width={140} />
          <ListGhost rows={POPULAR_SEARCH_ROWS} testID="search-popular-ghost" />
        </View>
      </GhostRegion>
    );
  }
  // A null row renders nothing.
  return row && <PopularRows locale={locale} row={row} />;
}

/** Undefined until it is known, null when there is none. */
function usePopularRow(locale: LocaleCode, app: HomeApp): HomeRow | null | undefined {
  // Read once per mount and then kept, so the list doesn't change under the reader when home
  // refreshes. For the same reason another app or language needs a new key on PopularRow.
  const [known] = useState(() => {
    // The key must be built from the same parts home uses, viewport included, or the stored plan
    // isn't found. A stale plan is good enough here.
    const plan = homePlanStore.readStale(homePlanKeyFor({ app, locale, viewport: HOME_VIEWPORT }));
    // Without a plan, or with a plan that has no fitting row, the result is falsy and the read
    // below takes over.
    return plan && firstRankedRow(plan.rows);
  });
  // Picks the row by the same rule as the stored plan. The signal is passed on so that the request
  // can be aborted.
  const read = async (signal: AbortSignal) =>
    firstRankedRow((await fetchHomeComposition({ app, viewport: HOME_VIEWPORT }, locale, { signal })).rows);
  // The key is null when the stored plan had a row, as there is nothing to fetch then. Otherwise
  // app and locale identify the read.
  const { phase, value, retry } = useRead(known ? null : `${app} ${locale}`, read, {
    warning: { namespace: 'CatalogSearch', message: 'popular titles unavailable' },
  });
  // Offers a retry only while the read is in error; in other phases undefined is handed over.
  useSharedRetry(phase === 'error' ? retry : undefined);
  // A stored row wins over whatever the read does. Otherwise loading gives undefined, and later
  // phases pass the value on as it is.
  return known ?? (phase === 'loading' ? undefined : value);
}

/**
 * Decides both which ids are looked up and which rows get a button, so the two can't drift apart.
 */
const canBeSaved = ({ type }: CatalogCard) => type === 'MOVIE' || type === 'SERIES';

/**
 * Draws the heading and the first titles of the row. The save button depends on optimisticSave and
 * the title's kind, not on being signed in; without an overlay it gets null.
 */
export function PopularRows({ locale, row }: { locale: LocaleCode; row: HomeRow }) {
  const { status } = useAuth();
  const { optimisticSave } = useChromePosture();
  // Cut before the overlay lookup, so marks are requested for shown titles only: a row of 20 items
  // asks for at most 6.
  const cards = row.items.slice(0, POPULAR_SEARCH_ROWS);
  // The lookup is enabled for signed-in users alone.
  const { overlays } = useOverlayBatch(
    cards.filter(canBeSaved).map(({ id }) => id),
    { enabled: status === 'authenticated' },
  );
  return (
    <View testID="search-popular">
      <SuggestionHeading>{row.mobileTitle || row.title}</SuggestionHeading>
      {cards.map((card, index) => (
        <TitleRow
          key={card.id}
          testID={`search-popular-${card.id}`}
          title={card.title}
          art={portraitArtFor(card)}
          recyclingKey={`popular-${card.id}`}
          meta={kindYearMeta(cardKindLabel(card, locale), card.year)}
          trailing={
            optimisticSave && canBeSaved(card) ? (
              <LibraryItemActions
                locale={locale}
                catalogRef={card.id}
                kind={card.type}
                layout="save"
                overlay={overlays.get(card.id) ?? null}
                testIDPrefix={`search-popular-actions-${card.id}`}
              />
            ) : null
          }
          last={index === cards.length - 1}
          onPress={() =>
            goToRecord(appRouter, recordHref(locale, { ...card, publicId: card.id }), card.title)
          }
        />
      ))}
    </View>
  );
}

/**
 * The clear button has the touch target as its minimum width, which is why vertical slop is enough
 * for it. Its label sits at the end edge, in line with the chips' margin.
 */
const styles = StyleSheet.create({
  block: { gap: Spacing.two },
  clear: {
    minWidth: MIN_TOUCH_TARGET,
    minHeight: PHRASE_CHIP_HEIGHT,
    alignItems: 'flex-end',
    justifyContent: 'center',
  },
  clearLabel: { fontFamily: FontFamily.medium, fontSize: 13 },
});
