import { entryOf } from '../../core/narrow';
import { countryName, languageName } from '../../i18n/codeNames';
import type { LocaleCode } from '../../i18n/locales';
import type { CatalogCard } from '../types';
import type { ExploreFacetValue, ExplorePage } from './discoveryTypes';

/** How facet values read and in which order they stand, and how pages of the explore read follow each other. */

export const TYPE_LABEL_KEYS: Readonly<Record<string, string>> = {
  MOVIE: 'catalog.explore.value.type.movie',
  TV_MOVIE: 'catalog.explore.value.type.tvMovie',
  SHORT: 'catalog.explore.value.type.short',
  SPECIAL: 'catalog.explore.value.type.special',
  SERIES: 'catalog.explore.value.type.series',
  MINI_SERIES: 'catalog.explore.value.type.miniSeries',
  SEASON: 'catalog.explore.value.type.season',
  EPISODE: 'catalog.explore.value.type.episode',
};

export const LENGTH_LABEL_KEYS: Readonly<Record<string, string>> = {
  'under-90': 'catalog.explore.value.length.under90',
  '90-120': 'catalog.explore.value.length.from90to120',
  '120-150': 'catalog.explore.value.length.from120to150',
  'over-150': 'catalog.explore.value.length.over150',
  // Older links still carry these.
  short: 'catalog.explore.value.length.short',
  standard: 'catalog.explore.value.length.standard',
  feature: 'catalog.explore.value.length.feature',
  epic: 'catalog.explore.value.length.epic',
};

/** So many values of a facet show until its group is expanded. */
export const FACET_CHIP_CAP = 10;
/** So many empty pages in a row are skipped in one go. */
export const EXPLORE_EMPTY_WINDOW_RUN = 3;

const FOUR_DIGITS = /^[0-9]{4}$/;

/** Gives the key itself back where no text exists for it. */
type Lookup = (locale: LocaleCode, key: string, params?: Record<string, string>) => string;

export function catalogFacetValueLabel(
  facet: string,
  value: string,
  serverLabel: string | null | undefined,
  locale: LocaleCode,
  lookup: Lookup,
): string {
  const worded = (key: string | undefined, params?: Record<string, string>) => {
    const text = key && lookup(locale, key, params);
    return text && text !== key ? text : value;
  };
  if (serverLabel) return serverLabel;
  switch (facet) {
    case 'type':
      return worded(entryOf(TYPE_LABEL_KEYS, value));
    case 'length':
      return worded(entryOf(LENGTH_LABEL_KEYS, value));
    case 'country':
      return (/^[a-z]{2}$/i.test(value) && countryName(value, locale)) || value;
    case 'language':
      return languageName(value, locale) ?? value;
    case 'decade':
      if (!FOUR_DIGITS.test(value)) return value;
      return inHarmony(value, worded('catalog.explore.value.decade', { decade: value }), locale);
    default:
      return value;
  }
}

/** A Turkish ending takes its vowel from the last word of the spoken number: 1980'ler, but 1990'lar. */
function inHarmony(decade: string, text: string, locale: LocaleCode): string {
  return locale === 'tr' && /[13469]0$/.test(decade) ? text.replace("'ler", "'lar") : text;
}

/** Years and decades stand newest first, and what isn't one after them. */
export function orderedFacetValues<T extends Pick<ExploreFacetValue, 'value'>>(
  facet: string,
  values: readonly T[],
): readonly T[] {
  if (facet !== 'year' && facet !== 'decade') return values;
  const dated = values.filter(({ value }) => FOUR_DIGITS.test(value));
  if (dated.length === 0) return values;
  return [
    ...dated.sort((a, b) => Number(b.value) - Number(a.value)),
    ...values.filter(({ value }) => !FOUR_DIGITS.test(value)),
  ];
}

/** A selected value is never hidden. */
export function visibleFacetValues<T extends Pick<ExploreFacetValue, 'selected'>>(
  values: readonly T[],
  expanded: boolean,
): readonly T[] {
  if (expanded || values.length <= FACET_CHIP_CAP) return values;
  return values.filter(({ selected }, index) => index < FACET_CHIP_CAP || selected);
}

export function nextExploreOffset({ offset, limit }: Pick<ExplorePage, 'offset' | 'limit'>): number {
  return offset + limit;
}

/** The catalogue may move between two reads and repeat a card: it keeps its first place. */
export function appendNewCards(shown: readonly CatalogCard[], page: readonly CatalogCard[]): CatalogCard[] {
  const known = new Set(shown.map(({ id }) => id));
  const fresh = page.filter(({ id }) => !known.has(id) && known.add(id));
  return [...shown, ...fresh];
}

/** A card that comes again unchanged stays the same record, so that its row needn't be drawn again. */
export function withKnownCards(known: readonly CatalogCard[], page: readonly CatalogCard[]): CatalogCard[] {
  const before = new Map(known.map((card) => [card.id, card]));
  return page.map((card) => {
    const held = before.get(card.id);
    return held && JSON.stringify(held) === JSON.stringify(card) ? held : card;
  });
}
