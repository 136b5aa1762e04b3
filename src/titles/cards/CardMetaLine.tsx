import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { FactsRow } from '../../design/FactsRow';
import { CARD_META, cardTypeLabelKey } from '../../design/tables/metrics';
import type { ThemeColors } from '../../design/theme/palettes';
import { FontFamily } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { seasonCardCaption } from '../captions';
import { cardRatingRendering, scoreLabelFor } from '../ratings';
import type { CatalogCard } from '../types';
import { weekLineText } from './weekLine';

const EPISODE_CODE_SCALE = 0.92;
const SCORE_LABEL_SCALE = 0.88;
const WEEK_LINE_SCALE = 0.92;
const WEEK_LINE_MIN_PX = 9;

type MetaCard = Pick<CatalogCard, 'type'> &
  Partial<
    Pick<
      CatalogCard,
      | 'seriesTitle'
      | 'seasonNumber'
      | 'seasonNumberTo'
      | 'episodeNumber'
      | 'year'
      | 'score'
      | 'maxScore'
      | 'scoreSource'
      | 'homePublishedAt'
      | 'homeNewEpisodeCount'
    >
  >;

type CardMetaLineProps = {
  card: MetaCard;
  locale: LocaleCode;
  colors: ThemeColors;
  fontSizePx?: number;
  gapPx?: number;
  suppressEpisodeTag?: boolean;
  /** Adds the day on which the home screen got the card, and its new episodes. */
  weekMeta?: boolean;
  blockAlign?: 'start' | 'center';
  hideScoreLabel?: boolean;
  lines?: 1 | 2;
  split?: 'identity' | 'score';
  testID?: string;
};

/** The small facts under a card's name: what it is, its year and its score. */
export function CardMetaLine({
  card,
  locale,
  colors,
  fontSizePx = CARD_META.fontSizePx,
  gapPx = CARD_META.gapPx,
  suppressEpisodeTag = false,
  weekMeta = false,
  blockAlign = 'start',
  hideScoreLabel = false,
  lines = 1,
  split = 'identity',
  testID,
}: CardMetaLineProps) {
  const code = suppressEpisodeTag ? null : episodeCode(card, locale);
  const kind = card.type && card.type !== 'EPISODE' ? cardKindLabel(card, locale) : null;
  const rating = cardRatingRendering(card.score, card.maxScore);
  const score = rating && t(locale, rating.key, rating.params);
  const source = scoreLabelFor(card.scoreSource);
  const base = { fontSize: fontSizePx, color: colors.text };

  const codeText = code && (
    <Text
      key="code"
      numberOfLines={1}
      style={[
        base,
        styles.semiBold,
        { color: colors.textMuted, fontSize: fontSizePx * (lines === 2 ? 1 : EPISODE_CODE_SCALE) },
      ]}
    >
      {code}
    </Text>
  );
  const kindText = kind && (
    <Text
      key="kind"
      numberOfLines={1}
      style={[base, styles.semiBold, styles.shrinks, { color: colors.textSecondary }]}
    >
      {kind}
    </Text>
  );
  const yearText = typeof card.year === 'number' && (
    <Text key="year" style={[base, styles.semiBold]}>
      {card.year}
    </Text>
  );
  const scoreText = score && (
    <View key="score" style={styles.score}>
      {source && !hideScoreLabel && (
        <Text style={[styles.regular, { color: colors.textMuted, fontSize: fontSizePx * SCORE_LABEL_SCALE }]}>
          {source}
        </Text>
      )}
      <Text
        accessibilityLabel={source && hideScoreLabel ? `${source} ${score}` : undefined}
        style={[
          styles.bold,
          {
            color: cardScoreColor(card.score, card.maxScore, colors) ?? colors.textSecondary,
            fontSize: fontSizePx,
          },
        ]}
      >
        {score}
      </Text>
    </View>
  );

  const rows = metaRows([codeText, kindText], yearText, scoreText, lines === 2 ? split : null);
  const weekLine = weekMeta ? weekLineText(card, locale) : null;
  const centred = blockAlign === 'center';
  const isOneRow = rows.length === 1 && weekLine === null;
  const drawnRows = rows.map((parts, index) => (
    <FactsRow
      key={index}
      gapPx={gapPx}
      dot={{ style: [styles.regular, { fontSize: fontSizePx, color: colors.textMuted }] }}
      testID={isOneRow ? testID : undefined}
      // In large text, the kind of a single row would shrink to nothing.
      style={rows.length > 1 && [styles.oneLine, centred && styles.centredRow]}
    >
      {parts}
    </FactsRow>
  ));
  if (isOneRow) return drawnRows;
  return (
    <View testID={testID} style={centred && styles.centredBlock}>
      {drawnRows}
      {weekLine !== null && (
        <Text
          numberOfLines={2}
          style={[
            styles.weekLine,
            centred && styles.centredText,
            { color: colors.textMuted, fontSize: Math.max(WEEK_LINE_MIN_PX, fontSizePx * WEEK_LINE_SCALE) },
          ]}
        >
          {weekLine}
        </Text>
      )}
    </View>
  );
}

/** The kind word of a card; a season's is its number. */
export function cardKindLabel(card: MetaCard, locale: LocaleCode): string {
  const caption = seasonCardCaption(card, (key, params) => t(locale, key, params));
  return caption?.season ?? t(locale, cardTypeLabelKey(card.type));
}

/** Gold or green for a high score, null for the others. */
export function cardScoreColor(
  score: number | null | undefined,
  maxScore: number | null | undefined,
  colors: Pick<ThemeColors, 'ratingGold' | 'ratingGreen'>,
): string | null {
  if (typeof score !== 'number' || !maxScore) return null;
  const tint = CARD_META.tint.find(({ minNormalised }) => score / maxScore >= minNormalised);
  if (!tint) return null;
  return tint.token === 'rating-gold' ? colors.ratingGold : colors.ratingGreen;
}

function episodeCode(card: MetaCard, locale: LocaleCode): string | null {
  const { seasonNumber: season, episodeNumber: episode } = card;
  if (card.type !== 'EPISODE' || typeof season !== 'number' || typeof episode !== 'number') return null;
  return t(locale, 'catalog.unit.episodeCode', { season, episode });
}

const drawn = (parts: ReactNode[]) => parts.filter(Boolean);

/** A line breaks in two only where something stands on both sides of the break. */
function metaRows(
  identity: ReactNode[],
  year: ReactNode,
  score: ReactNode,
  split: 'identity' | 'score' | null,
) {
  const [head, tail] = split === 'score' ? [[...identity, year], [score]] : [identity, [year, score]];
  const rows = [drawn(head), drawn(tail)];
  return split !== null && rows.every((row) => row.length > 0) ? rows : [rows.flat()];
}

const styles = StyleSheet.create({
  score: { flexDirection: 'row', alignItems: 'baseline', gap: CARD_META.scoreLabelGapPx },
  oneLine: { flexWrap: 'nowrap', maxWidth: '100%' },
  centredRow: { justifyContent: 'center' },
  centredBlock: { alignItems: 'center' },
  centredText: { textAlign: 'center' },
  weekLine: { marginTop: 2, fontFamily: FontFamily.regular },
  shrinks: { flexShrink: 1 },
  semiBold: { fontFamily: FontFamily.semibold },
  bold: { fontFamily: FontFamily.bold },
  regular: { fontFamily: FontFamily.regular },
});
