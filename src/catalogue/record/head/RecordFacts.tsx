import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { designEl } from '../../../design/elementIds';
import { FactsRow } from '../../../design/FactsRow';
import { frozen } from '../../../design/tables/frozen';
import { RECORD_HERO } from '../../../design/tables/surfaces';
import type { ThemeColors } from '../../../design/theme/palettes';
import { FontFamily, MIN_TOUCH_TARGET, Radius, Spacing } from '../../../design/theme/tokens';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { formatChildCounts } from '../../../titles/captions';
import { cardScoreColor } from '../../../titles/cards/CardMetaLine';
import {
  compactRatingScaleLabelKey,
  compactVoteCount,
  ratingRendering,
  ratingsRowEntries,
  scoreLabelFor,
} from '../../../titles/ratings';
import type { CatalogRating, CatalogTitleRecord } from '../../../titles/types';
import { RECORD_RHYTHM } from '../rhythm';
import { SectionHeading } from '../sections/SectionHeading';
import { headlineRating, headlineScoreText } from './headlineRating';

/** The size of a page's head: beside wide art, or beside a poster. */
export type RecordHeroArm = 'card' | 'mobilePoster';

const { facts, genrePill, ratingsRowMinSources, episode } = RECORD_HERO;

/** What is missing on each side to reach the least touch height. */
const slopFor = (drawnHeight: number) => Math.max(0, Math.ceil((MIN_TOUCH_TARGET - drawnHeight) / 2));
const LINE_FACTOR = 1.3;
const BORDERS = 2;
const pillSlop = (arm: RecordHeroArm) =>
  slopFor(genrePill.fontSizePx[arm] * LINE_FACTOR + 2 * genrePill.paddingVerticalPx[arm] + BORDERS);

export const GENRE_PILL_HIT_SLOP: Readonly<Record<RecordHeroArm, number>> = frozen({
  card: pillSlop('card'),
  mobilePoster: pillSlop('mobilePoster'),
});
export const PARENT_TITLE_HIT_SLOP = slopFor(episode.parentTitle.fontSizePx * LINE_FACTOR);

type RecordPartProps = { data: CatalogTitleRecord; locale: LocaleCode; colors: ThemeColors };

/** One line on what the title is: year, score, age rating, length. */
export function RecordFacts({ data, locale, colors, arm }: RecordPartProps & { arm: RecordHeroArm }) {
  const { card, certifications } = data.summary;
  const fontSize = facts.fontSizePx[arm];
  const plain = [styles.fact, { fontSize, color: colors.textSecondary }];
  const rating = headlineRating(data.ratings);
  const maturity = certifications[0]?.certification;
  const lengths =
    typeof card.runtimeMinutes === 'number'
      ? [t(locale, 'catalog.unit.minutes', { minutes: card.runtimeMinutes })]
      : formatChildCounts(card.type, card.episodeCount, data.totalEpisodeCount, (key, params) =>
          t(locale, key, params),
        );

  const items: ReactNode[] = [
    typeof card.year === 'number' && (
      <Text key="year" style={[styles.bold, { fontSize, color: colors.text }]}>
        {card.year}
      </Text>
    ),
    rating && (
      <HeadlineScore key="score" rating={rating} locale={locale} colors={colors} fontSize={fontSize} />
    ),
    maturity && (
      <Text key="maturity" style={[plain, styles.maturity]}>
        {maturity}
      </Text>
    ),
    ...lengths.map((length) => (
      <Text key={length} style={plain}>
        {length}
      </Text>
    )),
  ].filter(Boolean);
  if (items.length === 0) return null;

  return (
    <FactsRow
      gapPx={facts.gapPx}
      dot={{ 'aria-hidden': true, style: { fontSize, color: colors.textMuted } }}
      style={styles.facts}
      testID={designEl('factsLine')}
    >
      {items}
    </FactsRow>
  );
}

function HeadlineScore({
  rating,
  locale,
  colors,
  fontSize,
}: Omit<RecordPartProps, 'data'> & { rating: CatalogRating; fontSize: number }) {
  const { source, score, maxScore } = rating;
  const color = cardScoreColor(score, maxScore, colors) ?? colors.textSecondary;
  return (
    <View accessible style={styles.score}>
      <Text style={[styles.scoreLabel, { color: colors.textSecondary }]}>{scoreLabelFor(source)}</Text>
      <Text style={[styles.bold, { fontSize, color }]}>{headlineScoreText(locale, rating)}</Text>
    </View>
  );
}

/** Every rating of the title, each by its source. A single one stands in the facts line already. */
export function RecordRatingsRow({
  data,
  locale,
  colors,
  attached = false,
}: RecordPartProps & { attached?: boolean }) {
  const entries = ratingsRowEntries(data.ratings, ratingsRowMinSources, {
    withholdHeadline: false,
    enforceFloor: true,
  });
  if (entries.length === 0) return null;
  return (
    <View
      testID={designEl('ratingsRow')}
      style={[styles.ratings, { marginTop: attached ? RECORD_RHYTHM.attachedStrip : RECORD_RHYTHM.section }]}
    >
      <SectionHeading>{t(locale, 'catalog.section.ratings')}</SectionHeading>
      <View style={styles.chips}>
        {entries.map((rating, index) => (
          <View key={index} accessible style={[styles.chip, { borderColor: colors.border }]}>
            <Text style={[styles.chipLabel, { color: colors.textSecondary }]}>
              {scoreLabelFor(rating.source)}
            </Text>
            <Text style={[styles.chipValue, { color: colors.text }]}>{chipValue(locale, rating)}</Text>
            {typeof rating.voteCount === 'number' && (
              <Text style={[styles.chipVotes, { color: colors.textMuted }]}>
                {t(locale, 'catalog.rating.votes', {
                  n: rating.voteCount,
                  count: compactVoteCount(rating.voteCount, locale),
                })}
              </Text>
            )}
          </View>
        ))}
      </View>
    </View>
  );
}

function chipValue(locale: LocaleCode, { source, score, maxScore }: CatalogRating): string {
  const rendering = ratingRendering(source, score, maxScore);
  return rendering
    ? t(locale, compactRatingScaleLabelKey(rendering.key), rendering.params)
    : t(locale, 'catalog.rating.notEnough');
}

const styles = StyleSheet.create({
  facts: { rowGap: Spacing.half },
  fact: { fontFamily: FontFamily.regular },
  bold: { fontFamily: FontFamily.bold },
  maturity: { fontFamily: FontFamily.medium, letterSpacing: 0.5 },
  score: { flexDirection: 'row', alignItems: 'baseline', gap: facts.scoreLabelGapPx },
  scoreLabel: {
    fontFamily: FontFamily.medium,
    fontSize: facts.scoreLabelSizePx.mobile,
    letterSpacing: facts.scoreLabelSizePx.mobile * facts.scoreLabelTrackingEm,
  },
  ratings: { paddingHorizontal: RECORD_RHYTHM.gutter },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.two },
  chip: {
    flexDirection: 'row',
    alignItems: 'baseline',
    gap: 6,
    paddingVertical: 6,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: Radius.full,
  },
  chipLabel: { fontFamily: FontFamily.medium, fontSize: 12 },
  chipValue: { fontFamily: FontFamily.bold, fontSize: 13 },
  chipVotes: { fontFamily: FontFamily.regular, fontSize: 11.5 },
});
