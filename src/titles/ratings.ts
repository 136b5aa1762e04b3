import { groupedDigits, numberFormatter } from '../i18n/formatters';
import type { LocaleCode } from '../i18n/locales';
import type { Rendering } from './listings';
import type { CatalogRating } from './types';

/** The sources whose scores are percentages. */
export const RATING_PERCENT_SOURCES: readonly string[] = ['ROTTEN_TOMATOES'];

const PERCENT_KEY = 'catalog.rating.percent';
const OUT_OF_MAX_KEY = 'catalog.rating.outOfMax';

const SOURCE_LABELS = new Map([
  ['IMDB', 'IMDb'],
  ['TMDB', 'TMDB'],
  ['ROTTEN_TOMATOES', 'Rotten Tomatoes'],
  ['METACRITIC', 'Metacritic'],
]);

type Score = number | null | undefined;

const isPresent = (score: Score): score is number => typeof score === 'number';

export function isPublishedRating(rating: Pick<CatalogRating, 'score' | 'maxScore'>): boolean {
  return isPresent(rating.score) && isPresent(rating.maxScore);
}

export function headlineRatingSource(ratings: readonly CatalogRating[] | null | undefined): string | null {
  const sources = (ratings ?? []).filter(isPublishedRating).map(({ source }) => source);
  return sources.sort((a, b) => a.localeCompare(b))[0] ?? null;
}

/** Half a unit goes up; the small push undoes what binary fractions take from scores like 8.45. */
const roundedHalfUp = (value: number) => Math.floor(value + 0.5 + 1e-9);

export function formatRatingScore(score: number, maxScore: number): string {
  return maxScore === 10 ? (roundedHalfUp(score * 10) / 10).toFixed(1) : String(roundedHalfUp(score));
}

export function isPercentRatingSource(source: string | null | undefined): boolean {
  return RATING_PERCENT_SOURCES.includes(source?.trim().toUpperCase() ?? '');
}

export function ratingScaleLabelKey(source: string | null | undefined): string {
  return isPercentRatingSource(source) ? PERCENT_KEY : OUT_OF_MAX_KEY;
}

export function compactRatingScaleLabelKey(key: string): string {
  return key === OUT_OF_MAX_KEY ? 'catalog.rating.outOfMaxCompact' : key;
}

function rendering(key: string, score: number, maxScore: number) {
  return {
    key,
    params: { score: formatRatingScore(score, maxScore), max: String(maxScore) },
  } satisfies Rendering;
}

export function ratingRendering(
  source: string | null | undefined,
  score: Score,
  maxScore: Score,
): Rendering | null {
  if (!isPresent(score) || !isPresent(maxScore)) return null;
  return rendering(ratingScaleLabelKey(source), score, maxScore);
}

/** A card has room for the bare score only; a scale of 100 reads as a percentage, whatever its source. */
export function cardRatingRendering(score: Score, maxScore: Score): Rendering | null {
  if (!isPresent(score) || !isPresent(maxScore)) return null;
  return rendering(maxScore === 100 ? PERCENT_KEY : 'catalog.rating.compact', score, maxScore);
}

export function scoreLabelFor(source: string | null | undefined): string | null {
  const name = source?.trim();
  return name ? (SOURCE_LABELS.get(name.toUpperCase()) ?? name) : null;
}

export function compactVoteCount(count: number, locale: LocaleCode): string {
  try {
    return numberFormatter(locale, { notation: 'compact', maximumFractionDigits: 1 }).format(count);
  } catch {
    return groupedDigits(locale, count);
  }
}

/** The ratings that a row lists: none at all below `floor`, and not the one that stands elsewhere on the page. */
export function ratingsRowEntries(
  ratings: readonly CatalogRating[] | null | undefined,
  floor: number,
  options: { withholdHeadline?: boolean; enforceFloor?: boolean } = {},
): CatalogRating[] {
  const { withholdHeadline = true, enforceFloor = withholdHeadline } = options;
  const all = ratings ?? [];
  if (enforceFloor && all.filter(isPublishedRating).length < floor) return [];
  const headline = withholdHeadline ? headlineRatingSource(all) : null;
  return all.filter(
    (rating) => rating.source !== headline && (!isPresent(rating.score) || isPresent(rating.maxScore)),
  );
}
