import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import {
  compactRatingScaleLabelKey,
  headlineRatingSource,
  isPercentRatingSource,
  ratingRendering,
} from '../../../titles/ratings';
import type { CatalogRating } from '../../../titles/types';

/** The one rating that stands for all of them beside a title's other facts. */
export function headlineRating(ratings: readonly CatalogRating[]): CatalogRating | null {
  const source = headlineRatingSource(ratings);
  return ratings.find((rating) => rating.source === source) ?? null;
}

/** Beside other facts a scale of ten needs no saying: "7.8", "85/100", "91%". */
export function headlineScoreText(locale: LocaleCode, rating: CatalogRating): string | null {
  const rendering = ratingRendering(rating.source, rating.score, rating.maxScore);
  if (!rendering) return null;
  const bare = !isPercentRatingSource(rating.source) && rating.maxScore !== 100;
  return t(
    locale,
    bare ? 'catalog.rating.compact' : compactRatingScaleLabelKey(rendering.key),
    rendering.params,
  );
}
