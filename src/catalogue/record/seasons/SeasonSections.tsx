/*
 * Draws two parts of a season's page: the strip that steps between neighbouring seasons, and the
 * list of episodes. The list reads through useRead and readSeasonEpisodes, and shows a
 * placeholder, a failure with a retry, or the loaded rows under one heading. Loaded ids are
 * reported to the caller, who can take over the presses and name one episode as busy. That busy id
 * goes down to each row, which works out for itself whether it must wait.
 */
import { useEffect, useEffectEvent } from 'react';
import { ActivityIndicator, StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { textLinkInBoundsBox, textLinkPressedStyle } from '../../../chrome/controls/textLinks';
import { errorMessage } from '../../../core/errors';
import { useRead } from '../../../core/state/useRead';
import { Bone, TextBone, textLineHeight } from '../../../design/bones';
import { useReduceMotion } from '../../../design/deviceSignals';
import { designEl } from '../../../design/elementIds';
import { GhostRegion, repeat } from '../../../design/ghosts';
import { ChevronBackIcon, ChevronForwardIcon } from '../../../design/icons';
import { Pressable } from '../../../design/Pressable';
import { ListDivider } from '../../../design/rows';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../../design/theme/tokens';
import type { LocaleCode } from '../../../i18n/locales';
import { formatCount } from '../../../i18n/numbers';
import { t } from '../../../i18n/translate';
import { appRouter } from '../../../navigation/routerBinding';
import { goForward, goSideways } from '../../../navigation/verbs';
import { isNotAvailableYet } from '../../../titles/availability';
import { catalogRecordRoute } from '../../../titles/links';
import { catalogSeasonDisplayTitleKey } from '../../../titles/listings';
import type { CatalogCard, CatalogSeasonNeighbour, CatalogSeasonRecord } from '../../../titles/types';
import { RECORD_RHYTHM } from '../rhythm';
import { SECTION_TITLE_PX, SectionHeading } from '../sections/SectionHeading';
import { SectionLink } from '../sections/SectionLink';
import { readSeasonEpisodes, type SeasonEpisode, type SeasonEpisodes } from './seasonEpisodes';

export const SEASON_PART_CODE_FONT = 12;
export const SEASON_PART_TITLE_FONT = 14;

/**
 * The drawn size of a step button; its hit slop makes up the rest of the touch target.
 */
const STEP_PX = 34;
const GHOST_ROWS = 3;
/** Titles start in one line, whatever their numbers. */
const CODE_COLUMN_PX = 44;

/** Which of its series' seasons this is, between the ways to its neighbours. */
export function SeasonNeighbourRow({ locale, data }: { locale: LocaleCode; data: CatalogSeasonRecord }) {
  const { colors } = useTheme();
  const { previousSeason, nextSeason, seasonTotal, parentSeries, summary } = data;
  const { seasonNumber } = summary.card;
  // The ordinal needs both numbers; one missing number hides the text but not the step buttons.
  const isCounted = typeof seasonNumber === 'number' && typeof seasonTotal === 'number';
  // Returns before the strip is drawn, so that an empty one doesn't leave its margin behind.
  if (!previousSeason && !nextSeason && !isCounted) return null;

  const step = (side: 'previous' | 'next', season: CatalogSeasonNeighbour) => {
    // The name is built from the series title and the season number where that gives a key, and is
    // otherwise the neighbour's own title. An empty result falls back to the general wording for a
    // previous or next season, so the icon-only button isn't left unnamed.
    const title = catalogSeasonDisplayTitleKey(parentSeries?.title, season.seasonNumber);
    const label = title ? t(locale, title.key, title.params) : season.title;
    const Chevron = side === 'previous' ? ChevronBackIcon : ChevronForwardIcon;
    // The slop is half the missing size on each side: a minimum target of 44 would give (44 - 34)
    // / 2 = 5.
    return (
      <Pressable
        accessibilityRole="link"
        accessibilityLabel={label || t(locale, `catalog.episodeNav.${side}Season`)}
        hitSlop={(MIN_TOUCH_TARGET - STEP_PX) / 2}
        onPress={() => goSideways(appRouter, catalogRecordRoute(locale, season.canonicalPath))}
        style={[styles.step, { borderColor: colors.border, backgroundColor: colors.surface }]}
        testID={`season-step-${side}`}
      >
        <Chevron size={20} color={colors.text} />
      </Pressable>
    );
  };
  return (
    <View testID={designEl('seasonSwitcher')} style={styles.strip}>
      {previousSeason && step('previous', previousSeason)}
      {isCounted && (
        <Text style={[styles.ordinal, { color: colors.textSecondary }]}>
          {t(locale, 'catalog.episode.seasonOf', {
            season: formatCount(locale, seasonNumber),
            total: formatCount(locale, seasonTotal),
          })}
        </Text>
      )}
      {nextSeason && step('next', nextSeason)}
    </View>
  );
}

/** What a press on an episode is about. */
export type EpisodePressTarget = Pick<
  CatalogCard,
  'id' | 'canonicalPath' | 'title' | 'hasFile' | 'type' | 'seriesTitle' | 'seasonNumber' | 'episodeNumber'
>;

type SeasonEpisodeListProps = {
  locale: LocaleCode;
  /**
   * Identifies the season both for the read and for the link to its full list.
   */
  seasonRef: string;
  /** In place of opening the episode's page. */
  onEpisodePress?: (episode: EpisodePressTarget) => void;
  /**
   * Gives episodes that aren't available yet a badge, and lets them be pressed while another
   * episode is busy.
   */
  markUnavailable?: boolean;
  episodeHint?: string;
  /** The episode whose press is being worked on; the others wait. */
  busyEpisodeId?: string | null;
  /**
   * Gets the ids in list order once a read has a value, which may be a list that was cut short.
   */
  onLoaded?: (episodeIds: string[]) => void;
  /**
   * Handed on in the press target; the rows don't show it.
   */
  seriesTitle?: string | null;
};

/** The episodes of a season, read page by page. */
export function SeasonEpisodeList({ locale, seasonRef, onLoaded, ...rows }: SeasonEpisodeListProps) {
  // Keyed by season and locale together, since the episodes are read for one language.
  const read = useRead(`${seasonRef} ${locale}`, (signal) => readSeasonEpisodes(seasonRef, locale, signal));
  const season = read.value;
  // An effect event sees the latest onLoaded without being a dependency, so a caller that passes a
  // new function on each render doesn't set off another report.
  const tellLoaded = useEffectEvent(({ episodes }: SeasonEpisodes) =>
    onLoaded?.(episodes.map(({ id }) => id)),
  );
  // Reports again only when the read gives another value, and stays silent while there is none.
  useEffect(() => {
    if (season) tellLoaded(season);
  }, [season]);

  // Stands after the hooks, which must run on every render. While nothing is loaded this compares
  // undefined with 0, so the heading stays for the placeholder or the failure; a season known to
  // be empty loses its heading too.
  if (season?.episodes.length === 0) return null;
  // A truncated read keeps the rows it has and ends with a link to the full list. The divider goes
  // before each row but the first, so 3 rows have 2 dividers.
  return (
    <View testID={designEl('episodeList')} style={styles.section}>
      <SectionHeading fontSize={SECTION_TITLE_PX}>{t(locale, 'catalog.section.episodes')}</SectionHeading>
      {read.phase === 'loading' && <EpisodeRowsGhost locale={locale} />}
      {read.phase === 'error' && (
        <Failure locale={locale} message={errorMessage(read.error, locale)} onRetry={read.retry} />
      )}
      {season?.episodes.map((episode, index) => (
        <View key={episode.id}>
          {index > 0 && <ListDivider />}
          <EpisodeRow locale={locale} episode={episode} {...rows} />
        </View>
      ))}
      {season?.truncated && (
        <SectionLink
          label={t(locale, 'catalog.action.allEpisodes')}
          href={`/${locale}/season/${encodeURIComponent(seasonRef)}/episodes`}
          fontSize={SEASON_PART_TITLE_FONT}
          testID="season-all-episodes"
        />
      )}
    </View>
  );
}

/**
 * The row keeps no press state of its own and derives it from the busy id. With 'a' busy, row a is
 * busy and disabled, row b is disabled and faded, and a marked row c without a file can still be
 * pressed.
 */
function EpisodeRow({
  locale,
  episode,
  onEpisodePress,
  markUnavailable = false,
  episodeHint,
  busyEpisodeId = null,
  seriesTitle = null,
}: Omit<SeasonEpisodeListProps, 'seasonRef' | 'onLoaded'> & { episode: SeasonEpisode }) {
  const { colors } = useTheme();
  const { fontScale } = useWindowDimensions();
  const reduceMotion = useReduceMotion();
  const { id, title, canonicalPath, hasFile, seasonNumber, episodeNumber, runtimeMinutes } = episode;
  // An unnumbered row still renders an empty code column, so that its title lines up with the
  // others.
  const isNumbered = typeof seasonNumber === 'number' && typeof episodeNumber === 'number';
  // Asking for a missing episode doesn't wait for another one's press.
  const isUnavailable = markUnavailable && isNotAvailableYet(episode);
  // An unavailable row doesn't show as busy, even if its id is the busy one.
  const busy = !isUnavailable && busyEpisodeId === id;
  // The busy row is disabled along with the others, so the same episode can't be asked for twice
  // at once.
  const disabled = !isUnavailable && busyEpisodeId !== null;

  const press = () => {
    // Without a handler the row is a plain link to the episode's page; with one, the handler
    // replaces the navigation.
    if (!onEpisodePress) return void goForward(appRouter, catalogRecordRoute(locale, canonicalPath));
    const type = 'EPISODE';
    // The series title comes from the list's caller, not from the episode.
    onEpisodePress({ id, canonicalPath, title, hasFile, type, seriesTitle, seasonNumber, episodeNumber });
  };
  const small = [styles.small, { color: colors.textMuted }];
  // The code column grows with the system font size: at a scale of 1.5 it is 44 * 1.5 = 66 wide.
  // The busy row keeps its full opacity while the waiting ones fade to 0.6. The runtime is tested
  // by type because a bare 0 left by a truthiness test would be rendered outside a Text.
  return (
    <Pressable
      accessibilityRole="link"
      accessibilityHint={episodeHint}
      accessibilityState={{ busy, disabled }}
      disabled={disabled}
      onPress={press}
      style={[styles.row, disabled && !busy && styles.waiting]}
      testID={`season-episode-${id}`}
    >
      <Text style={[small, styles.code, { minWidth: CODE_COLUMN_PX * fontScale }]}>
        {isNumbered
          ? t(locale, 'catalog.unit.episodeCode', { season: seasonNumber, episode: episodeNumber })
          : ''}
      </Text>
      <View style={styles.titleAndBadge}>
        <Text numberOfLines={2} style={[styles.title, { color: colors.text }]}>
          {title}
        </Text>
        {isUnavailable && (
          <Text style={[small, styles.badge, { borderColor: colors.border }]}>
            {t(locale, 'library.handoff.unavailable.badge')}
          </Text>
        )}
      </View>
      {typeof runtimeMinutes === 'number' && (
        <Text style={small}>{t(locale, 'catalog.unit.minutes', { minutes: runtimeMinutes })}</Text>
      )}
      {busy && !reduceMotion && <ActivityIndicator size="small" color={colors.textSecondary} />}
    </Pressable>
  );
}

/**
 * The retry is the read's own, so a press repeats it for the same season and locale. With the
 * ripple off, the pressed style is what answers the touch.
 */
function Failure({ locale, message, onRetry }: { locale: LocaleCode; message: string; onRetry: () => void }) {
  const { colors } = useTheme();
  return (
    <View style={styles.failure}>
      <Text style={[Type.small, { color: colors.textSecondary }]}>{message}</Text>
      <Pressable
        accessibilityRole="button"
        ripple="none"
        onPress={onRetry}
        style={({ pressed }) => [
          styles.retry,
          textLinkInBoundsBox(textLineHeight(SEASON_PART_TITLE_FONT)),
          textLinkPressedStyle(pressed),
        ]}
      >
        <Text style={[styles.retryLabel, { color: colors.accent }]}>{t(locale, 'common.retry')}</Text>
      </Pressable>
    </View>
  );
}

/**
 * Uses the row style and dividers of the real list, so that both have the same minimum row height.
 * The title widths alternate, 62%, 48% and 62% for the three rows, like titles of different
 * lengths.
 */
function EpisodeRowsGhost({ locale }: { locale: LocaleCode }) {
  return (
    <GhostRegion locale={locale}>
      {repeat(GHOST_ROWS, (index) => (
        <View key={index}>
          {index > 0 && <ListDivider />}
          <View style={styles.row}>
            <View style={{ minWidth: CODE_COLUMN_PX }}>
              <Bone width={28} height={SEASON_PART_CODE_FONT} />
            </View>
            <View style={styles.ghostTitle}>
              <TextBone fontSize={SEASON_PART_TITLE_FONT} width={index % 2 === 0 ? '62%' : '48%'} />
            </View>
          </View>
        </View>
      ))}
    </GhostRegion>
  );
}

/**
 * A step's radius is half its size, 17 of 34, which makes it a circle. Tabular figures give the
 * digits of the codes one width, so that they line up from row to row.
 */
const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginTop: RECORD_RHYTHM.blockToControl,
    paddingHorizontal: RECORD_RHYTHM.gutter,
  },
  step: {
    width: STEP_PX,
    height: STEP_PX,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: STEP_PX / 2,
  },
  ordinal: { ...Type.small, flexShrink: 1 },
  section: { marginTop: RECORD_RHYTHM.section, paddingHorizontal: RECORD_RHYTHM.gutter },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: MIN_TOUCH_TARGET,
    paddingVertical: Spacing.two,
  },
  waiting: { opacity: 0.6 },
  small: { fontFamily: FontFamily.regular, fontSize: SEASON_PART_CODE_FONT },
  code: { fontVariant: ['tabular-nums'] },
  ghostTitle: { flex: 1 },
  // A badge that has no room beside the title goes below it.
  titleAndBadge: {
    flex: 1,
    minWidth: 0,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: Spacing.two,
    rowGap: Spacing.half,
  },
  title: { flexShrink: 1, fontFamily: FontFamily.medium, fontSize: SEASON_PART_TITLE_FONT },
  badge: { paddingHorizontal: 6, paddingVertical: 1, borderWidth: 1, borderRadius: Radius.full },
  failure: { gap: Spacing.two, alignItems: 'flex-start' },
  retry: { justifyContent: 'center', minWidth: MIN_TOUCH_TARGET },
  retryLabel: { fontFamily: FontFamily.medium, fontSize: SEASON_PART_TITLE_FONT },
});
