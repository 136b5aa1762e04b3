/*
 * Draws the steps to the previous and next episode as pressable boxes. The row works out which
 * neighbours exist and tells each step whether it is alone: a pair becomes two cards of stacked
 * lines, a single one a wide bar. The wording comes from episodeStepText, which compares the
 * neighbour's season with the current one, and its three pieces feed both the accessibility label
 * and the chosen layout. The card's styles and its exported placeholder height share the same
 * measurements, so a change to one carries over to the other.
 */
import { StyleSheet, Text, View } from 'react-native';

import { textLineHeight } from '../../../design/bones';
import { ChevronBackIcon, ChevronForwardIcon } from '../../../design/icons';
import { Pressable } from '../../../design/Pressable';
import { HAIRLINE } from '../../../design/sharedStyles';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius } from '../../../design/theme/tokens';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { appRouter } from '../../../navigation/routerBinding';
import { goSideways } from '../../../navigation/verbs';
import { catalogRecordRoute } from '../../../titles/links';
import type { CatalogEpisodeNeighbour, CatalogEpisodeRecord } from '../../../titles/types';
import { RECORD_RHYTHM } from '../rhythm';

export const EPISODE_STEP_ROW_GAP = 12;
export const EPISODE_STEP_LINE_HEIGHT = 52;

const KICKER_PX = 12;
const CODE_PX = 14;
/**
 * The kicker line is as high as the taller of its text and this chevron, which the placeholder
 * height takes into account.
 */
const CARD_CHEVRON_PX = 14;
const CHEVRON_MARGIN = 4;
const PADDING_Y = 10;
/**
 * Three lines have two gaps, so the placeholder adds 2 * 10 of padding and 2 * 2 of gaps, 24 in
 * all, to the heights of the lines.
 */
const LINE_GAP = 2;

/** The height of a card in its usual three lines. */
export const EPISODE_STEP_CARD_GHOST_PX = Math.max(
  MIN_TOUCH_TARGET,
  2 * PADDING_Y +
    Math.max(textLineHeight(KICKER_PX), CARD_CHEVRON_PX) +
    textLineHeight(CODE_PX) +
    textLineHeight(FontSize.small) +
    2 * LINE_GAP,
);

type Side = 'previous' | 'next';

/** The way to the episodes around this one: two cards, or one bar where there is only one of them. */
export function RecordEpisodeStepCards({ locale, data }: { locale: LocaleCode; data: CatalogEpisodeRecord }) {
  const { previousEpisode: previous, nextEpisode: next } = data;
  const season = data.summary.card.seasonNumber;
  // A missing neighbour leaves a falsy entry, which the filter drops before the length is tested.
  const steps = [
    previous && (
      <Step key="previous" {...{ locale, season }} side="previous" episode={previous} alone={!next} />
    ),
    next && <Step key="next" {...{ locale, season }} side="next" episode={next} alone={!previous} />,
  ].filter(Boolean);
  // With no neighbour the result is false, which React renders as nothing, so the row's margin
  // disappears as well.
  return steps.length > 0 && <View style={styles.row}>{steps}</View>;
}

function Step({
  locale,
  side,
  episode,
  season,
  alone,
}: {
  locale: LocaleCode;
  side: Side;
  episode: CatalogEpisodeNeighbour;
  /**
   * The season of the open episode, not of the neighbour.
   */
  season: number | null | undefined;
  alone: boolean;
}) {
  const { colors } = useTheme();
  const text = episodeStepText(locale, side, episode, season);
  // Both layouts take the same props, so one element below serves either.
  const Layout = alone ? StepLine : StepCard;
  // Empty pieces are dropped from the label so that it has no stray commas: it reads 'Next, S1 ·
  // E2, The Ring' with a code and 'Next, The Ring' without one.
  return (
    <Pressable
      accessibilityRole="link"
      accessibilityLabel={[text.kicker, text.code, text.title].filter(Boolean).join(', ')}
      onPress={() => goSideways(appRouter, catalogRecordRoute(locale, episode.canonicalPath))}
      style={[styles.step, alone ? styles.line : styles.card, { borderColor: colors.border }]}
      testID={`episode-step-${side}`}
    >
      <Layout side={side} {...text} />
    </Pressable>
  );
}

/**
 * The code is null when either number is unknown, while the title may be an empty string.
 */
type StepText = { kicker: string; code: string | null; title: string };

function StepCard({ side, kicker, code, title }: StepText & { side: Side }) {
  const { colors } = useTheme();
  const chevron = { size: CARD_CHEVRON_PX, color: colors.accent };
  // False for the previous side, which a style array skips, so those lines keep their place at the
  // start.
  const toItsSide = side === 'next' && styles.atEnd;
  return (
    <>
      <View style={[styles.kickerRow, toItsSide, side === 'next' ? styles.flushEnd : styles.flushStart]}>
        {side === 'previous' && <ChevronBackIcon {...chevron} />}
        <Text numberOfLines={1} style={[styles.kicker, { color: colors.accent }]}>
          {kicker}
        </Text>
        {side === 'next' && <ChevronForwardIcon {...chevron} />}
      </View>
      {code !== null && (
        <Text numberOfLines={1} style={[styles.code, toItsSide, { color: colors.text }]}>
          {code}
        </Text>
      )}
      {title !== '' && (
        <Text numberOfLines={1} style={[styles.title, toItsSide, { color: colors.textMuted }]}>
          {title}
        </Text>
      )}
    </>
  );
}

/**
 * The code sits inside the title's Text, so both share one line and are cut off together; in a
 * card each has a line of its own.
 */
function StepLine({ side, kicker, code, title }: StepText & { side: Side }) {
  const { colors } = useTheme();
  return (
    <>
      {side === 'previous' && <ChevronBackIcon size={18} color={colors.accent} />}
      <View style={styles.words}>
        <Text numberOfLines={1} style={[styles.kicker, { color: colors.accent }]}>
          {kicker}
        </Text>
        <Text numberOfLines={1} style={[styles.title, { color: colors.textMuted }]}>
          {code !== null && <Text style={[styles.code, { color: colors.text }]}>{`${code}  `}</Text>}
          {title}
        </Text>
      </View>
      {side === 'next' && <ChevronForwardIcon size={18} color={colors.textMuted} />}
    </>
  );
}

export function episodeStepText(
  locale: LocaleCode,
  side: Side,
  episode: CatalogEpisodeNeighbour,
  currentSeason: number | null | undefined,
): StepText {
  const { title, seasonNumber: season, episodeNumber } = episode;
  // From season 2, a previous episode in season 1 gives the key previousSeason, while one in
  // season 2 gives previous.
  const key = isSeasonEdge(episode, currentSeason) ? `${side}Season` : side;
  // Both numbers are needed; 0 is accepted, so a special reads 'S0 · E1'.
  const hasCode = typeof season === 'number' && typeof episodeNumber === 'number';
  return {
    kicker: t(locale, `catalog.episodeNav.${key}`),
    code: hasCode ? t(locale, 'catalog.unit.episodeCodeSpaced', { season, episode: episodeNumber }) : null,
    title,
  };
}

export function isSeasonEdge(
  { seasonNumber }: Pick<CatalogEpisodeNeighbour, 'seasonNumber'>,
  currentSeason: number | null | undefined,
): boolean {
  // An unknown season on either side is no edge, so the wording stays neutral. Just the difference
  // is checked; the direction comes from the side that episodeStepText is given.
  return (
    typeof currentSeason === 'number' && typeof seasonNumber === 'number' && seasonNumber !== currentSeason
  );
}

/**
 * The step's flex of 1 lets two cards share the row evenly and a lone bar fill it.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: EPISODE_STEP_ROW_GAP,
    marginTop: RECORD_RHYTHM.episodeStripToNav,
    paddingHorizontal: RECORD_RHYTHM.gutter,
  },
  step: {
    flex: 1,
    minWidth: 0,
    justifyContent: 'center',
    paddingHorizontal: 12,
    borderWidth: HAIRLINE,
    borderRadius: Radius.lg,
    overflow: 'hidden',
  },
  card: { minHeight: MIN_TOUCH_TARGET, paddingVertical: PADDING_Y, gap: LINE_GAP },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: EPISODE_STEP_LINE_HEIGHT,
    paddingVertical: 6,
    gap: 10,
  },
  atEnd: { alignSelf: 'flex-end' },
  // The chevron's own margin would set it off from the lines below.
  flushStart: { marginStart: -CHEVRON_MARGIN },
  flushEnd: { marginEnd: -CHEVRON_MARGIN },
  kickerRow: { flexDirection: 'row', alignItems: 'center', maxWidth: '100%' },
  words: { flex: 1, minWidth: 0 },
  kicker: { flexShrink: 1, fontFamily: FontFamily.medium, fontSize: KICKER_PX },
  code: { fontFamily: FontFamily.medium, fontSize: CODE_PX },
  title: { fontFamily: FontFamily.regular, fontSize: FontSize.small },
});
