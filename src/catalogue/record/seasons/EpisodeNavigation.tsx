/*
 * Leads from an episode's page to its series, its lists of episodes and the episodes beside it,
 * and supplies the page's header text. Plain functions work out the header, the guide addresses
 * and the menu rows from one episode record, and leave out what needs a parent the record lacks.
 * Neighbours are opened through goSideways, the series through goUp and the lists through
 * goForward. A hook reads the parent series' own record separately.
 */
import { createContext } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useRead } from '../../../core/state/useRead';
import {
  ArrowUpIcon,
  BookmarksIcon,
  ChevronBackIcon,
  ChevronForwardIcon,
  LibraryIcon,
} from '../../../design/icons';
import { Pressable } from '../../../design/Pressable';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Spacing, Type } from '../../../design/theme/tokens';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { appRouter } from '../../../navigation/routerBinding';
import { goForward, goSideways, goUp } from '../../../navigation/verbs';
import type { ItemActionRow } from '../../../titles/actions/itemActionSheet';
import { catalogRecordRoute } from '../../../titles/links';
import { fetchCatalogRecord } from '../../../titles/records';
import { titleWithGivenYear } from '../../../titles/titleWithYear';
import type {
  CatalogEpisodeNeighbour,
  CatalogEpisodeRecord,
  CatalogTitleRecord,
} from '../../../titles/types';
import { RECORD_RHYTHM } from '../rhythm';
import { RecordEpisodeStepCards } from './EpisodeStepCards';

/** Closes the page's menu, for rows that a page adds to it. */
export const RecordMoreSheetContext = createContext<(() => void) | null>(null);

/** An episode's page is headed by its series. */
export function episodeHeaderTitle(
  locale: LocaleCode,
  { parentSeries, summary: { card } }: CatalogEpisodeRecord,
): { title: string; subtitle: string | null } | null {
  // A missing series and a blank title are treated alike: null tells the caller that there is no
  // series heading to show.
  if (!parentSeries?.title.trim()) return null;
  const { seasonNumber: season, episodeNumber: episode } = card;
  // Season 0 counts as numbered; one missing number drops the whole subtitle.
  const isNumbered = typeof season === 'number' && typeof episode === 'number';
  return {
    title: titleWithGivenYear(locale, parentSeries.title, parentSeries.year),
    subtitle: isNumbered ? t(locale, 'catalog.episode.subheader', { season, episode }) : null,
  };
}

/** Where the episodes around this one are listed. */
export function episodeGuideTargets(
  locale: LocaleCode,
  { parentSeason, parentSeries }: CatalogEpisodeRecord,
): { season: string | null; allSeasons: string | null } {
  // The ref is encoded so that a slash or question mark in it can't change the path: 'a/b' at
  // level 'season' in 'en' gives /en/season/a%2Fb/episodes.
  const guide = (level: string, ref: string) => `/${locale}/${level}/${encodeURIComponent(ref)}/episodes`;
  return {
    season: parentSeason ? guide('season', parentSeason.id) : null,
    allSeasons: parentSeries ? guide('series', parentSeries.id) : null,
  };
}

/** The ways from an episode to its series, first in the page's menu. */
export function episodeSeriesMenuRows(
  locale: LocaleCode,
  record: CatalogEpisodeRecord,
  closeMenu: () => void,
): ItemActionRow[] {
  const { parentSeries, parentSeason, summary } = record;
  if (!parentSeries) return [];
  const guides = episodeGuideTargets(locale, record);
  // The parent season's own number comes first, and the card's number stands in when that is null
  // or undefined.
  const season = parentSeason?.seasonNumber ?? summary.card.seasonNumber;
  // Wraps a row's navigation so that the menu is closed before the page changes.
  const going = (go: () => void) => () => {
    closeMenu();
    go();
  };

  const rows: ItemActionRow[] = [
    {
      key: 'go-to-series',
      label: t(locale, 'catalog.episode.goToSeries'),
      hint: titleWithGivenYear(locale, parentSeries.title, parentSeries.year),
      Icon: ArrowUpIcon,
      testID: 'record-menu-go-to-series',
      onPress: going(() => goUp(appRouter, catalogRecordRoute(locale, parentSeries.canonicalPath))),
    },
  ];
  // Appends to rows, so the order of the calls below is the order in the menu.
  const addGuide = (key: string, label: string, Icon: ItemActionRow['Icon'], href: string) =>
    rows.push({
      key,
      label,
      Icon,
      testID: `record-menu-${key}`,
      onPress: going(() => goForward(appRouter, href)),
    });
  // Both are needed: the address comes from the parent season, and the number is part of the
  // label. With parentSeason null this row is left out, even if the card has a season number.
  if (guides.season !== null && typeof season === 'number') {
    addGuide(
      'season-episodes',
      t(locale, 'catalog.episode.seasonEpisodes', { season }),
      LibraryIcon,
      guides.season,
    );
  }
  if (guides.allSeasons !== null) {
    addGuide('all-seasons', t(locale, 'catalog.filter.allSeasons'), BookmarksIcon, guides.allSeasons);
  }
  return rows;
}

type EpisodeNavProps = { locale: LocaleCode; data: CatalogEpisodeRecord };

export function RecordEpisodeNav({
  variant = 'links',
  ...nav
}: EpisodeNavProps & { variant?: 'links' | 'cards' }) {
  // Both forms take the same locale and record; links are the default.
  return variant === 'cards' ? <RecordEpisodeStepCards {...nav} /> : <RecordEpisodeLinks {...nav} />;
}

export function RecordEpisodeLinks({ locale, data: { previousEpisode, nextEpisode } }: EpisodeNavProps) {
  if (!previousEpisode && !nextEpisode) return null;
  // Both halves are rendered even when one is empty, so a lone next link stays in the second half
  // instead of moving to the start.
  return (
    <View style={styles.links}>
      <View style={styles.half}>
        {previousEpisode && <EpisodeLink locale={locale} side="previous" episode={previousEpisode} />}
      </View>
      <View style={styles.half}>
        {nextEpisode && <EpisodeLink locale={locale} side="next" episode={nextEpisode} />}
      </View>
    </View>
  );
}

function EpisodeLink({
  locale,
  side,
  episode: { title, canonicalPath },
}: {
  locale: LocaleCode;
  side: 'previous' | 'next';
  episode: CatalogEpisodeNeighbour;
}) {
  const { colors } = useTheme();
  const chevron = { size: 18, color: colors.accent };
  // The translation key depends on the title: for the next side it is catalog.link.nextEpisode
  // with a title and catalog.link.nextEpisodeLabel without one.
  return (
    <Pressable
      accessibilityRole="link"
      onPress={() => goSideways(appRouter, catalogRecordRoute(locale, canonicalPath))}
      style={[styles.link, side === 'next' && styles.atEnd]}
      testID={`episode-link-${side}`}
    >
      {side === 'previous' && <ChevronBackIcon {...chevron} />}
      <Text numberOfLines={2} style={[styles.linkText, { color: colors.accent }]}>
        {t(locale, `catalog.link.${side}Episode${title ? '' : 'Label'}`, { title })}
      </Text>
      {side === 'next' && <ChevronForwardIcon {...chevron} />}
    </Pressable>
  );
}

/** An episode without a picture of its own borrows one of its series. */
export function useParentSeriesRecord(
  ref: string | null,
  locale: LocaleCode,
): { series: CatalogTitleRecord | null; pending: boolean } {
  // A null ref asks for nothing and resolves to null. An answer other than ok also becomes null,
  // so the caller sees a missing series instead of an error.
  const read = async (signal: AbortSignal) => {
    const answer = ref === null ? null : await fetchCatalogRecord('series', ref, locale, { signal });
    return answer?.kind === 'ok' ? answer.data : null;
  };
  // The locale is part of the key because the record is read for one language.
  const series = useRead(ref && `${ref} ${locale}`, read, {
    warning: { namespace: 'catalog', message: 'could not load the series record for the episode page' },
  });
  // Without a ref there is nothing to wait for, so pending is false whatever the phase.
  return { series: series.value, pending: ref !== null && series.phase === 'loading' };
}

const styles = StyleSheet.create({
  links: {
    flexDirection: 'row',
    gap: Spacing.three,
    marginTop: RECORD_RHYTHM.attachedStrip,
    paddingHorizontal: RECORD_RHYTHM.gutter,
  },
  half: { flex: 1, minWidth: 0 },
  link: { flexDirection: 'row', alignItems: 'center', gap: Spacing.one, minHeight: MIN_TOUCH_TARGET },
  atEnd: { justifyContent: 'flex-end' },
  linkText: { ...Type.small, flexShrink: 1 },
});
