/*
 * Builds the readers that turn raw discovery bodies into typed pages, hits, suggestions, moods,
 * genres and surprises. Small readers are combined into larger ones, with the needed fields in the
 * first record given to shaped and the optional ones in the second. Fallbacks sit on single
 * fields, so that a gap in one part need not cost the whole answer. The exported readers are what
 * the request functions pass along with each path.
 */
import {
  fields,
  flag,
  ifAbsent,
  list,
  listOf,
  number,
  or,
  shaped,
  text,
  type Reader,
} from '../../core/narrow';
import { imageFrom } from '../../design/images/imageRecord';
import { cardFrom, cardType, genreFrom, withTitle } from '../answers';
import type {
  CatalogGenres,
  CatalogHitGroup,
  CatalogMoods,
  CatalogPersonHit,
  CatalogPersonHitTitle,
  CatalogSearchPage,
  CatalogSuggestion,
  CatalogSuggestions,
  CatalogSurprise,
  CatalogTitleHit,
  ExploreFacetValue,
  ExplorePage,
} from './discoveryTypes';
import type { DroppedFacetValue } from './facets';

const droppedValues = listOf(shaped<DroppedFacetValue>({ facet: text, value: text }, {}));
const isSet = or(flag, false);

const facetValueFrom = shaped<ExploreFacetValue>(
  { value: text, available: isSet, selected: isSet },
  { label: text },
);

/**
 * Something that is not a record counts as having no facets, so this reader gives an object in
 * each case and a page is not refused because of its facets.
 */
const facetsFrom: Reader<ExplorePage['facets']> = (value) =>
  Object.fromEntries(
    Object.entries(fields(value) ?? {}).map(([facet, values]) => [facet, list(values, facetValueFrom)]),
  );

/**
 * The zeros put in for offset and limit hide whether the server sent them, which is why
 * explorePageFrom looks at the raw value again.
 */
const explorePage = shaped<ExplorePage>(
  {
    results: ifAbsent(listOf(cardFrom), []),
    offset: or(number, 0),
    limit: or(number, 0),
    hasMore: isSet,
    facets: facetsFrom,
  },
  {
    sort: text,
    droppedValues,
    droppedValuesNotice: text,
    coldState: text,
    coldStateMessage: text,
    relaxFacet: text,
  },
);

/** The next page begins where this one ends: without that, there is none to ask for. */
export const explorePageFrom: Reader<ExplorePage> = (value) => {
  const sent = fields(value);
  const isPlaced = number(sent?.offset) !== undefined && number(sent?.limit) !== undefined;
  const page = explorePage(value);
  // A body with hasMore true and offset 24 but no limit comes out with limit 0 and hasMore false,
  // so a list does not keep asking for the same place. An unreadable page stays undefined.
  return page && { ...page, hasMore: page.hasMore && isPlaced };
};

const readTitleHit = shaped<CatalogTitleHit>(
  { publicId: text, type: cardType, title: text },
  {
    seriesTitle: text,
    seasonNumber: number,
    episodeNumber: number,
    year: number,
    score: number,
    poster: imageFrom,
    canonicalPath: text,
    hasFile: flag,
    matchedAka: text,
  },
);

/**
 * withTitle works on the raw value before the reader does, because title is among the fields a hit
 * cannot do without.
 */
const titleHitFrom: Reader<CatalogTitleHit> = (value) => readTitleHit(withTitle(value));

const personHitFrom = shaped<CatalogPersonHit>(
  { publicId: text, name: text, creditCount: or(number, 0) },
  {
    photo: imageFrom,
    knownForDepartment: text,
    matchedAka: text,
    filmography: listOf(
      shaped<CatalogPersonHitTitle>({ publicId: text, title: text, type: cardType }, { canonicalPath: text }),
    ),
    canonicalPath: text,
  },
);

/**
 * Titles and people come in the same envelope and differ only in how one hit is read, so the hit's
 * reader is the parameter.
 */
const groupOf = <T>(hitFrom: Reader<T>) =>
  shaped<CatalogHitGroup<T>>({ results: listOf(hitFrom), total: or(number, 0), offset: or(number, 0) }, {});

/**
 * One object is the fallback for both groups, so treat it as read-only: a hit pushed into its list
 * could show up in other answers.
 */
const NO_HITS = { results: [], total: 0, offset: 0 };

/**
 * Each group has its own fallback, so a search whose people cannot be read still shows its titles,
 * with people as an empty group. topPerson goes through the same reader as the hits in the list.
 */
export const searchPageFrom = shaped<CatalogSearchPage>(
  {
    titles: or(groupOf(titleHitFrom), NO_HITS),
    people: or(groupOf(personHitFrom), NO_HITS),
    degraded: isSet,
  },
  {
    topPerson: personHitFrom,
    correctedQuery: text,
    semantic: flag,
    degradedMessage: text,
    suggestions: listOf(
      shaped<NonNullable<CatalogSearchPage['suggestions']>[number]>(
        { publicId: text, title: text },
        { canonicalPath: text },
      ),
    ),
    unfilteredTotal: number,
  },
);

/**
 * The list has no fallback here, unlike in moods and genres, so an answer without one is not
 * passed off as having no suggestions.
 */
export const suggestionsFrom = shaped<CatalogSuggestions>(
  {
    suggestions: listOf(
      shaped<CatalogSuggestion>(
        { kind: text, publicId: text, label: text },
        { year: number, poster: imageFrom },
      ),
    ),
    degraded: isSet,
  },
  {},
);

export const moodsFrom = shaped<CatalogMoods>(
  { moods: ifAbsent(listOf(shaped<CatalogMoods['moods'][number]>({ id: text, label: text }, {})), []) },
  {},
);

/**
 * A body without genres becomes an empty list, which listCatalogGenres hands out but does not
 * keep.
 */
export const genresFrom = shaped<CatalogGenres>({ genres: ifAbsent(listOf(genreFrom), []) }, {});

/**
 * With no readable card the result is null and the answer still stands, so message and
 * poolExhausted can reach the screen.
 */
export const surpriseFrom = shaped<CatalogSurprise>(
  { result: or(cardFrom, null), poolExhausted: isSet },
  { message: text, droppedValues },
);
