/*
 * Shows the episodes of a series or a season, grouped under season headings, with a bar to pick
 * one season. Three reads run side by side: the parent record for headings, the season strip for
 * the bar and the counts, and the episode pages for the list. Pages are fetched one after another
 * until the cursor is null or the reading stalls, after which a button takes over. Picking a
 * season scrolls up, drops the pages held and reads under a new key.
 */
import { useEffect, useMemo, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Chip } from '../../chrome/controls/chips';
import { useScreenTitle } from '../../chrome/header/ScreenHeader';
import { useRead } from '../../core/state/useRead';
import { useContentWindowDimensions } from '../../design/contentInsets';
import { sizeForWidth } from '../../design/tables/metrics';
import { EPISODE_ROW } from '../../design/tables/surfaces';
import { Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CatalogListHandle } from '../../lists/CatalogList';
import { useItemLongPressFor } from '../../titles/actions/ItemActionSheetProvider';
import { itemTargetForCard } from '../../titles/actions/itemTargets';
import { isNotAvailableYet } from '../../titles/availability';
import { CATALOG_LIST_SIZE_MAX } from '../../titles/listingPaths';
import { groupEpisodesBySeason } from '../../titles/listings';
import { useCursorPages } from '../../titles/pages/cursorPages';
import { PagesBoundary } from '../../titles/pages/PagesBoundary';
import { fetchCatalogEpisodes, fetchCatalogSeasons } from '../../titles/records';
import { titleWithGivenYear, titleWithYear } from '../../titles/titleWithYear';
import type { CatalogEpisodeEntry, CatalogSeasonRecord, CatalogTitleRecord } from '../../titles/types';
import { useParentRecord } from '../parentRecord';
import { RecordSublist } from '../RecordSublist';
import { useDeliveredEpisodeIds } from './deliveredEpisodes';
import { episodeRowHeight, EpisodeRow, EpisodeRowGhosts, SeasonHead, SeasonHeadGhost } from './EpisodeRow';
import { usePageDrain } from './pageDrain';
import { SeasonBar, SeasonBarGhost } from './SeasonBar';
import type { SeasonChoice } from './SeasonList';

const NAMESPACE = 'catalog';
/**
 * Multiplied by the font scale before it is compared: at a scale of 1.5 a window under 480 counts
 * as narrow, since larger text needs more room.
 */
const NARROW_BELOW = 320;
/**
 * The phone entry is replaced by a width meant for native phones; the other sizes stay as the
 * table has them.
 */
const STILL_WIDTH = { ...EPISODE_ROW.still.widthPx, mobile: EPISODE_ROW.still.nativePhoneWidthPx };

export type EpisodesScreenProps = {
  locale: LocaleCode;
  recordRef: string;
  kind: 'series' | 'season';
  /**
   * Called for each row as it renders. The series title is undefined until the parent record is
   * there.
   */
  renderEpisodeAction?: (episode: CatalogEpisodeEntry, about: { seriesTitle?: string }) => ReactNode;
  /**
   * Called whenever a season heading renders, with the episodes read so far. The list can still
   * grow, so anything that needs the whole season has to look at `complete`.
   */
  renderSeasonAction?: (season: {
    seasonNumber: number | null;
    firstEpisode?: CatalogEpisodeEntry;
    episodes: readonly CatalogEpisodeEntry[];
    /** All its episodes are there. */
    complete: boolean;
  }) => ReactNode;
  /**
   * These two should take the room of the real actions, or the rows shift when the episodes
   * arrive.
   */
  seasonActionGhost?: ReactNode;
  episodeActionGhost?: ReactNode;
  /**
   * Without it the rows offer neither a press nor a long press.
   */
  onEpisodePress?: (episode: CatalogEpisodeEntry) => void;
  episodeHint?: string;
  /** Marks episodes that staff delivered on request. */
  deliveryEnabled?: boolean;
  /** Says of episodes without a file that they have none. */
  markUnavailable?: boolean;
  topInset?: number;
};

type SeasonGroup = { seasonNumber: number | null; episodes: CatalogEpisodeEntry[] };
/**
 * Headings and episodes lie in one flat list; `type` tells them apart and doubles as the list's
 * item type.
 */
type GuideRow =
  | { type: 'season'; key: string; group: SeasonGroup; complete: boolean }
  | { type: 'episode'; key: string; episode: CatalogEpisodeEntry; first: boolean };

/** The episode guide of a series or a season. It reads itself to the end, so that any season can be jumped to. */
export function EpisodesScreen({
  locale,
  recordRef,
  kind,
  renderEpisodeAction,
  renderSeasonAction,
  seasonActionGhost,
  episodeActionGhost,
  onEpisodePress,
  episodeHint,
  deliveryEnabled = false,
  markUnavailable = false,
  topInset = 0,
}: EpisodesScreenProps) {
  const { width, fontScale } = useContentWindowDimensions();
  const stillWidth = STILL_WIDTH[sizeForWidth(width)];
  const list = useRef<CatalogListHandle>(null);
  const longPressFor = useItemLongPressFor(locale);

  const record = useParentRecord(kind, recordRef, locale, {
    namespace: NAMESPACE,
    message: 'could not load the parent record for the episode guide',
  });
  const strip = useSeasonStrip(kind, recordRef, locale);
  const { season, pick, pages, stalled, readByHand } = useGuidePages(locale, recordRef);
  const { items, lastPage, cursor } = pages;
  // A null cursor means there are no further pages, which makes the last season complete as well.
  const rows = useMemo(() => guideRows(items, cursor === null), [items, cursor]);

  const parentSeries = record && 'parentSeries' in record ? record.parentSeries : null;
  // Deliveries are looked up by series. A season has to wait for its record to learn the series
  // id, so the id is undefined at first.
  const delivered = useDeliveredEpisodeIds(kind === 'series' ? recordRef : parentSeries?.id, deliveryEnabled);

  // The list goes to the top before the rows change, so the new season starts at its first row and
  // not at the old scroll position.
  const pickSeason = (next: number | null) => {
    list.current?.scrollToTop(false);
    pick(next);
  };

  const { title, seriesTitle, subtitle, hasSeasonCount } = headingOf(locale, kind, record);
  useScreenTitle(title, subtitle, { titleLines: 2 });

  // Decides whether a placeholder bar is worth showing. An unknown count, undefined or null, is
  // taken as possibly many; 1 and 0 rule the bar out.
  const mayHaveSeasons = record?.seasonCount === undefined || (record.seasonCount ?? 2) > 1;
  // One season leaves nothing to pick, so the bar needs at least two.
  const seasonBar =
    strip.seasons.length > 1 ? (
      <SeasonBar
        locale={locale}
        seasons={strip.seasons}
        totalEpisodeCount={record?.totalEpisodeCount ?? null}
        season={season}
        onPick={pickSeason}
      />
    ) : (
      strip.isLoading && mayHaveSeasons && <SeasonBarGhost />
    );

  // When the list holds a single season, the page's total is that season's count. Across all
  // seasons the total covers the whole guide: with three seasons of 10 it is 30, so each heading
  // takes its 10 from the strip. The certification comes from the parent record and is the same
  // under every heading.
  const seasonMeta = ({ seasonNumber }: SeasonGroup): string[] => {
    const isWhole = kind === 'season' || season !== null;
    const count = isWhole
      ? lastPage?.total
      : strip.seasons.find((entry) => entry.seasonNumber === seasonNumber)?.episodeCount;
    const certification = record?.summary.certifications[0]?.certification;
    return [
      ...(typeof count === 'number' ? [t(locale, 'catalog.unit.episodes', { count })] : []),
      ...(certification ? [certification] : []),
    ];
  };

  const renderRow = (row: GuideRow) => {
    if (row.type === 'season') {
      const { seasonNumber, episodes } = row.group;
      return (
        <SeasonHead
          locale={locale}
          seasonNumber={seasonNumber}
          metaParts={seasonMeta(row.group)}
          action={renderSeasonAction?.({
            seasonNumber,
            firstEpisode: episodes[0],
            episodes,
            complete: row.complete,
          })}
        />
      );
    }
    // The long press gets null as its target when rows can't be opened. `first` is true once per
    // season group, not once per list.
    const { episode, first } = row;
    const { card } = episode.summary;
    return (
      <EpisodeRow
        locale={locale}
        episode={episode}
        stillWidth={stillWidth}
        narrow={width < NARROW_BELOW * fontScale}
        delivered={delivered.has(card.id)}
        unavailable={markUnavailable && isNotAvailableYet(card)}
        action={renderEpisodeAction?.(episode, { seriesTitle })}
        onPress={onEpisodePress && (() => onEpisodePress(episode))}
        hint={episodeHint}
        longPress={longPressFor(onEpisodePress ? itemTargetForCard(card, locale) : null)}
        listMark={first}
      />
    );
  };

  // Filters are expected just for a series, because the strip isn't read for a season. The button
  // needs both a stall and a remaining cursor, so it goes away once the guide is complete. The
  // subject leaves out the turn, so picking the same season again doesn't bring back filters that
  // slid away.
  return (
    <RecordSublist
      locale={locale}
      parent={record}
      heading={{
        title: title ?? t(locale, 'catalog.section.episodes'),
        subLine: hasSeasonCount ? subtitle : ' ',
      }}
      filters={seasonBar}
      expectsFilters={kind === 'series'}
      subject={`${recordRef} ${season}`}
      topInset={topInset}
      handle={list}
      adSurface="sublist"
      adSlotHeight={episodeRowHeight(stillWidth)}
      data={rows}
      keyExtractor={({ key }) => key}
      itemType={({ type }) => type}
      renderItem={renderRow}
      loadingMore={pages.loadingMore}
      footerGhost={<EpisodeRowGhosts rows={3} stillWidth={stillWidth} action={episodeActionGhost} />}
      exhausted={cursor === null}
      footer={
        stalled &&
        cursor !== null && (
          <View style={styles.more}>
            <Chip
              kind="assist"
              label={t(locale, 'catalog.list.loadMore')}
              busy={pages.loadingMore}
              onPress={readByHand}
              testID="episodes-load-more"
            />
          </View>
        )
      }
      empty={
        <PagesBoundary
          pages={pages}
          locale={locale}
          loading={
            <View>
              <SeasonHeadGhost action={seasonActionGhost} />
              <EpisodeRowGhosts
                rows={8}
                stillWidth={stillWidth}
                action={episodeActionGhost}
                testID="episodes-ghost"
              />
            </View>
          }
        />
      }
    />
  );
}

/** The guide's pages for the chosen season, or for all. Choosing the same one again reads it anew. */
function useGuidePages(locale: LocaleCode, recordRef: string) {
  const [{ season, turn }, choose] = useState<{ season: number | null; turn: number }>({
    season: null,
    turn: 0,
  });
  // The turn makes the key differ even when the same season is picked again: null,0 becomes
  // null,1.
  const pages = useCursorPages(JSON.stringify([locale, recordRef, season, turn]), {
    read: (cursor, signal) =>
      fetchCatalogEpisodes(recordRef, locale, { season, cursor, size: CATALOG_LIST_SIZE_MAX }, { signal }),
    locale,
    log: {
      namespace: NAMESPACE,
      first: 'could not load the episode guide',
      next: 'could not load the next episode page',
    },
    // The same id that guideRows uses as row key, so an episode has one identity in the pages and
    // in the list.
    keyOf: ({ summary }) => summary.card.id,
  });

  const { firstPage } = pages;
  // Kept in a ref because counting pages needn't cause a render. A new first page marks a new
  // read, so the count starts over. This effect stands before usePageDrain, as effects of one
  // component run in the order they are declared.
  const drainedPagesRef = useRef(0);
  useEffect(() => {
    drainedPagesRef.current = 0;
  }, [firstPage]);
  // Once a page failed, or too many came, the others wait for the person until the guide is read anew.
  const [handFed, feedByHand] = useState<typeof firstPage>(null);
  // Holding the page itself and not a flag lets the stall end without a reset: a new read brings
  // another first page, which no longer matches. The null test matters before anything is loaded,
  // when both sides are null and would count as equal.
  const stalled = pages.moreError !== null || (handFed !== null && handFed === firstPage);
  usePageDrain({
    ready: pages.phase === 'ready',
    stalled,
    loadingMore: pages.loadingMore,
    nextCursor: pages.cursor,
    drainedPagesRef,
    setStalled: () => feedByHand(firstPage),
    loadMore: pages.loadMore,
  });

  const pick = (next: number | null) => {
    pages.clear();
    choose({ season: next, turn: turn + 1 });
  };
  // The first page is marked before the retry. Otherwise the stall would end as soon as the error
  // is cleared, and the automatic reading would start again.
  const readByHand = () => {
    feedByHand(firstPage);
    pages.retryMore();
  };
  return { season, pick, pages, stalled, readByHand };
}

/**
 * A season has no strip, so its key is null and isLoading stays false whatever the phase says. An
 * answer that isn't ok becomes an empty list: the bar is missing then, but the guide still works.
 */
function useSeasonStrip(kind: EpisodesScreenProps['kind'], recordRef: string, locale: LocaleCode) {
  const read = async (signal: AbortSignal) => {
    const answer = await fetchCatalogSeasons(recordRef, locale, { signal });
    return answer.kind === 'ok' ? answer.data.seasons.flatMap(choiceOf) : [];
  };
  const strip = useRead(kind === 'series' ? recordRef : null, read, {
    again: locale,
    warning: { namespace: NAMESPACE, message: 'could not load the season strip' },
  });
  return { seasons: strip.value ?? [], isLoading: kind === 'series' && strip.phase === 'loading' };
}

/**
 * Returns a list so that flatMap can drop entries without a season number. Season 0 passes the
 * type test and is kept, and a missing episode count becomes null.
 */
function choiceOf({ summary: { card } }: { summary: CatalogEpisodeEntry['summary'] }): SeasonChoice[] {
  const { seasonNumber, episodeCount = null } = card;
  return typeof seasonNumber === 'number' ? [{ seasonNumber, episodeCount }] : [];
}

/**
 * A season counts as complete once another group follows it, or when the guide is read to its end.
 * Three groups with pages still to come give true, true, false. The index in the heading's key
 * keeps keys apart should a season number head two groups.
 */
function guideRows(items: readonly CatalogEpisodeEntry[], isWhole: boolean): GuideRow[] {
  const groups = groupEpisodesBySeason(items, ({ summary }) => summary.card.seasonNumber);
  return groups.flatMap((group, index): GuideRow[] => [
    {
      type: 'season',
      key: `season-${group.seasonNumber}-${index}`,
      group,
      complete: isWhole || index < groups.length - 1,
    },
    ...group.episodes.map((episode, position) => ({
      type: 'episode' as const,
      key: episode.summary.card.id,
      episode,
      first: position === 0,
    })),
  ]);
}

function headingOf(
  locale: LocaleCode,
  kind: EpisodesScreenProps['kind'],
  record: CatalogTitleRecord | CatalogSeasonRecord | null,
) {
  // A null or missing count is treated as 0. The subtitle is then the plain episodes label, and
  // hasSeasonCount tells the page heading to leave its sub line blank.
  const seasonCount = record?.seasonCount ?? 0;
  const hasSeasonCount = seasonCount > 0;
  const subtitle = hasSeasonCount
    ? t(locale, 'catalog.episodes.subheader', { count: seasonCount })
    : t(locale, 'catalog.section.episodes');
  const about = { subtitle, hasSeasonCount };

  if (record && kind === 'series') {
    const { card } = record.summary;
    return { ...about, seriesTitle: card.title, title: titleWithYear(locale, card.title, card) };
  }
  // A season is headed by its series' title and year. Until the record is there, or if it names no
  // series, the title is null and the screen falls back to a general label.
  const parent = record && 'parentSeries' in record ? record.parentSeries : null;
  if (!parent) return { ...about, title: null, seriesTitle: undefined };
  return {
    ...about,
    seriesTitle: parent.title,
    title: titleWithGivenYear(locale, parent.title, parent.year),
  };
}

const styles = StyleSheet.create({
  more: { alignItems: 'center', paddingVertical: Spacing.three },
});
