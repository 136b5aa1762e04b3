/*
 * Asks the backend for the titles similar to one title and narrows the reply to a known form; pure
 * helpers then decide which rows to draw and how to head them. `fetchCatalogSimilar` clamps the
 * limit, sends the request and passes the body through `answerFrom`. The helpers work on that
 * answer and keep no state.
 */
import { apiGet } from '../../../core/api/apiClient';
import { listOf, or, shaped, text } from '../../../core/narrow';
import type { LocaleCode } from '../../../i18n/locales';
import { cardFrom, type ReadOptions } from '../../../titles/answers';
import type { CatalogCard } from '../../../titles/types';

export const SIMILAR_LIMIT_MIN = 1;
export const SIMILAR_LIMIT_MAX = 30;
export const SIMILAR_LIMIT_DEFAULT = 12;

export type SimilarEntry = { card: CatalogCard };

/** Titles that belong together, by what: a creator, a franchise. */
export type SimilarCollectionGroup<Entry = SimilarEntry> = {
  basis: string;
  name: string | null;
  personRef: string | null;
  entries: Entry[];
};

export type CatalogSimilarAnswer = {
  similar: SimilarEntry[];
  /** Titles that share a collection with this one. */
  collection: SimilarEntry[];
  collectionGroups: SimilarCollectionGroup[];
  /**
   * Unknown on purpose: `isColdSimilar` asks only whether it is there, not what it is.
   */
  generation?: unknown;
};

const entries = or(listOf(shaped<SimilarEntry>({ card: cardFrom }, {})), []);

/**
 * The lists fall back to empty ones and a group's `name` and `personRef` to null, so the helpers
 * can read lengths without checking first. A null generation becomes undefined.
 */
const answerFrom = shaped<CatalogSimilarAnswer>(
  {
    similar: entries,
    collection: entries,
    collectionGroups: or(
      listOf(
        shaped<SimilarCollectionGroup>(
          { basis: or(text, ''), name: or(text, null), personRef: or(text, null), entries },
          {},
        ),
      ),
      [],
    ),
  },
  { generation: (value) => value ?? undefined },
);

type Found = Pick<CatalogSimilarAnswer, 'similar' | 'collection'>;

export async function fetchCatalogSimilar(
  { ref, limit }: { ref: string; limit?: number | null },
  locale: LocaleCode,
  { signal }: ReadOptions = {},
): Promise<CatalogSimilarAnswer> {
  const query = new URLSearchParams({ limit: String(clampSimilarLimit(limit)), locale });
  // Encoding keeps the ref a single path segment, even if it holds a slash or a question mark.
  const path = `/catalog/similar/${encodeURIComponent(ref)}?${query}`;
  const body = await apiGet(path, { signal, locale, auth: false, expectBody: true });
  const answer = answerFrom(body);
  // Throws rather than returning an empty answer, so that a malformed reply isn't mistaken for a
  // title without neighbours.
  if (!answer) throw new TypeError('The similar titles came as something other than an object');
  return answer;
}

/**
 * Null, undefined, NaN and both infinities give the default of 12, so Infinity doesn't become 30.
 * Anything else is cut to a whole number and then clamped: 0.5 becomes 0 and then 1, 12.9 becomes
 * 12, 31 becomes 30.
 */
export function clampSimilarLimit(value?: number | null): number {
  if (typeof value !== 'number' || !Number.isFinite(value)) return SIMILAR_LIMIT_DEFAULT;
  return Math.min(SIMILAR_LIMIT_MAX, Math.max(SIMILAR_LIMIT_MIN, Math.trunc(value)));
}

/** The backend hasn't worked out this title's neighbours yet. */
export function isColdSimilar(answer: Found & { generation?: unknown }): boolean {
  // `?? null` folds undefined into null, while 0 passes as a generation. An answer that has titles
  // isn't cold, even without a generation.
  return (answer.generation ?? null) === null && !hasSimilarContent(answer);
}

export function hasSimilarContent({ similar, collection }: Found): boolean {
  return similar.length > 0 || collection.length > 0;
}

export function shouldRenderCollectionRow({ collection }: Pick<Found, 'collection'>): boolean {
  return collection.length > 0;
}

export function readCollectionGroups<Group>(value: Group[] | null | undefined): Group[] {
  return Array.isArray(value) ? value : [];
}

/** A row for each group that has titles, then one for the titles that no group took. */
export function collectionRowsFor<Entry>(
  {
    collection,
    collectionGroups,
  }: { collection: Entry[]; collectionGroups?: SimilarCollectionGroup<Entry>[] | null },
  keyOf: (entry: Entry) => unknown = (entry) => entry,
): SimilarCollectionGroup<Entry>[] {
  const groups = readCollectionGroups(collectionGroups);
  // Entries are matched by key. The default key is the entry itself, and two objects parsed apart
  // are never the same one, so a caller with cards has to pass a `keyOf` that reads something
  // stable from them.
  const grouped = new Set(groups.flatMap(({ entries }) => entries.map(keyOf)));
  // An entry whose key is null or undefined isn't left over, since nothing can tell whether a
  // group already holds it.
  const isLeftOver = (entry: Entry) => {
    const key = keyOf(entry) ?? null;
    return key !== null && !grouped.has(key);
  };
  // Without groups the collection passes whole, entries without a key included.
  const leftOver = groups.length > 0 ? collection.filter(isLeftOver) : collection;
  // The filter runs over the groups and the leftover row alike, so an empty collection without
  // groups gives no rows at all.
  return [...groups, { basis: 'FRANCHISE', name: null, personRef: null, entries: leftOver }].filter(
    ({ entries }) => entries.length > 0,
  );
}

export type SimilarHeading =
  { kind: 'collection' } | { kind: 'creator'; name: string; personRef: string | null };

export function collectionRowHeading({
  basis,
  name,
  personRef,
}: Pick<SimilarCollectionGroup, 'basis'> &
  Partial<Pick<SimilarCollectionGroup, 'name' | 'personRef'>>): SimilarHeading {
  // A creator's heading needs a name to show, so a blank one falls back to the plain collection
  // heading. ' Ida ' becomes 'Ida', and a blank `personRef` becomes null through `||`, where `??`
  // would keep the ''.
  const creator = name?.trim();
  if (basis !== 'CREATOR' || !creator) return { kind: 'collection' };
  return { kind: 'creator', name: creator, personRef: personRef?.trim() || null };
}
