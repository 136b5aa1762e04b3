/*
 * Turns a title's record into three groups of labelled facts, about its production, release and
 * audience, worded for one locale. A fact is built even when there is nothing to tell, with an
 * empty value, and one filter at the end drops such facts and then the groups left bare. The order
 * in the literal is therefore the order of the result. Names are joined by a list format that is
 * made once per locale and kept, with `enumerate` standing in where there is none.
 */
import { oneOf } from '../../../core/narrow';
import { factLine } from '../../../design/factLine';
import { countryName, languageName } from '../../../i18n/codeNames';
import { formatDate } from '../../../i18n/dates';
import { enumerate } from '../../../i18n/lists';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import type { CatalogAwards, CatalogTitleRecord } from '../../../titles/types';

/**
 * `value` holds one text and `chips` a row of short ones. Both are optional because a fact exists
 * before it is known whether it says anything; `saysSomething` decides that.
 */
export type DetailFact = { key: string; label: string; value?: string | null; chips?: string[] };
export type DetailGroup = { key: string; title: string; facts: DetailFact[] };

/** An unknown status is none. */
const STATUSES = ['AIRING', 'ENDED', 'RELEASED', 'UPCOMING'] as const;

/** What is known about how a title was made, shown and received. Whatever says nothing is left out. */
export function detailGroups(locale: LocaleCode, data: CatalogTitleRecord): DetailGroup[] {
  const { summary, production, awards } = data;
  const { originalTitle, originalLanguage, certifications } = summary;
  const status = oneOf(STATUSES, summary.status);
  // The summary's date wins, and production's counts only where the summary has null or undefined.
  const firstAired = summary.firstAirDate ?? production?.firstAirDate;
  const lastAired = summary.lastAirDate ?? production?.lastAirDate;
  // Tests the length, because `??` would let an empty production list hide the countries that the
  // summary has.
  const countries = production?.countries.length ? production.countries : summary.countries;
  // Drops repeated codes, so ['US', 'US'] names the country once. A Set made from undefined is
  // empty, so a missing production gives [].
  const origin = [...new Set(production?.originCountry)];
  const spoken = production?.spokenLanguages ?? [];

  const text = (values: readonly string[]) => listText(values, locale);
  // A code that has no name in this locale is dropped rather than shown raw.
  const named = (codes: readonly string[], nameOf: typeof countryName) =>
    text(codes.map((code) => nameOf(code, locale)).filter((name) => name !== null));
  const day = (date: string | null | undefined) => (date ? formatDay(date, locale) : null);
  const fact = (key: string, labelKey: string, value: string | null | undefined): DetailFact => ({
    key,
    label: t(locale, labelKey),
    value,
  });

  // Two facts give way when they would repeat another: the original title when it equals the
  // card's title, and the origin when it names the same countries as the line above it.
  const groups: DetailGroup[] = [
    {
      key: 'production',
      title: t(locale, 'catalog.section.production'),
      facts: [
        fact(
          'original-title',
          'catalog.detail.originalTitle',
          originalTitle === summary.card.title ? null : originalTitle,
        ),
        fact('companies', 'catalog.detail.companies', text(production?.companies ?? [])),
        fact('networks', 'catalog.detail.networks', text(production?.networks ?? [])),
        fact('countries', 'catalog.detail.countries', named(countries, countryName)),
        fact(
          'origin',
          'catalog.detail.origin',
          isSameSet(origin, countries) ? null : named(origin, countryName),
        ),
      ],
    },
    {
      key: 'release',
      title: t(locale, 'catalog.detail.group.release'),
      facts: [
        fact('status', 'catalog.detail.status', status && t(locale, `catalog.status.${status}`)),
        fact('first-aired', 'catalog.detail.firstAirDate', day(firstAired)),
        fact('last-aired', 'catalog.detail.lastAirDate', day(lastAired)),
        fact('awards', 'catalog.section.awards', awards && awardsText(locale, awards)),
      ],
    },
    {
      key: 'audience',
      title: t(locale, 'catalog.detail.group.audience'),
      facts: [
        {
          key: 'certification',
          label: t(locale, 'catalog.detail.certification'),
          chips: certifications.map(({ country, certification }) => `${country} ${certification}`),
        },
        fact(
          'original-language',
          'catalog.detail.originalLanguage',
          originalLanguage && languageName(originalLanguage, locale),
        ),
        fact(
          'spoken-languages',
          'catalog.detail.spokenLanguages',
          isSameSet(spoken, [originalLanguage]) ? null : named(spoken, languageName),
        ),
      ],
    },
  ];
  // Facts go first and groups second: the other way round, a group whose facts all turn out empty
  // would leave its title standing over nothing.
  return groups
    .map((group) => ({ ...group, facts: group.facts.filter(saysSomething) }))
    .filter(({ facts }) => facts.length > 0);
}

/**
 * An empty text counts as nothing, which matters because a list format makes '' of an empty list.
 * An empty `chips` array counts as nothing too.
 */
export function saysSomething({ value, chips }: Pick<DetailFact, 'value' | 'chips'>): boolean {
  return Boolean(value || chips?.length);
}

/** Having won nothing is no news. */
function awardsText(locale: LocaleCode, { totalWins, totalNominations }: CatalogAwards): string {
  // A count of 0 stops at the `&&`, so no phrase about zero wins or nominations is made.
  return factLine([
    totalWins && t(locale, 'catalog.detail.wins', { count: totalWins }),
    totalNominations && t(locale, 'catalog.detail.nominations', { count: totalNominations }),
  ]);
}

/**
 * Compares members, whatever their order or repeats: the union must be no larger than either side.
 * ['FR', 'GB'] and ['GB', 'FR', 'FR'] give 2, 2 and 2, so they match; ['FR'] and ['FR', 'GB'] have
 * a union of 2 against 1, so they don't. Two empty lists match.
 */
function isSameSet<T>(some: readonly T[], others: readonly T[]): boolean {
  const { size } = new Set([...some, ...others]);
  return size === new Set(some).size && size === new Set(others).size;
}

/** A day is the same day in every time zone. */
export function formatDay(text: string, locale: LocaleCode): string {
  // JavaScript reads a bare date as midnight UTC, so a zone west of Greenwich would show the day
  // before.
  return formatDate(text, locale, { dateStyle: 'medium', timeZone: 'UTC' });
}

/**
 * Null is a remembered answer as well, meaning that this locale has no usable format. Only
 * undefined means that it hasn't been tried.
 */
const listFormats = new Map<LocaleCode, Intl.ListFormat | null>();

/** Null where the platform can't join lists, as on every phone, or forgets the commas: a browser writes 法国英国. */
export function listFormatFor(locale: LocaleCode): Intl.ListFormat | null {
  const known = listFormats.get(locale);
  if (known !== undefined) return known;
  const made = typeof Intl.ListFormat === 'function' ? listFormat(locale) : null;
  listFormats.set(locale, made);
  return made;
}

function listFormat(locale: LocaleCode): Intl.ListFormat | null {
  try {
    const format = new Intl.ListFormat(locale, { type: 'unit', style: 'short' });
    // Three items, so that a separator shows between the first two, and digits, so that
    // punctuation can come from the joining alone. '1, 2, 3' passes and '123' doesn't.
    return /\p{P}/u.test(format.format(['1', '2', '3'])) ? format : null;
  } catch {
    // The constructor throws on a malformed locale tag, and that ends in the same fallback as a
    // missing API.
    return null;
  }
}

function listText(values: readonly string[], locale: LocaleCode): string {
  // `??` falls through on null alone, so the '' of an empty list stays as it is.
  return listFormatFor(locale)?.format(values) ?? enumerate(values, locale);
}
