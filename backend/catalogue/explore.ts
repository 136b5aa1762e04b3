/*
 * Answers the browsing side of the catalogue: filtered lists, moods, genres and a random pick.
 * Explore and surprise read their filters from the query through selectionOf, which sets unknown
 * values aside, and find titles through matching. Explore then sorts and cuts out one window,
 * while surprise narrows the matches further and draws one. When nothing is found, explore also
 * says why and which filter to relax.
 */
import { Hono } from 'hono';

import { SUPPORTED_LOCALES } from '../../src/i18n/locales';
import type {
  CatalogGenres,
  CatalogMoods,
  CatalogSurprise,
  ExplorePage,
} from '../../src/titles/discovery/discoveryTypes';
import {
  type CatalogExploreSort,
  type CatalogFacetState,
  isCatalogExploreSort,
  isEmptyFacetState,
} from '../../src/titles/discovery/facets';
import { catalogue, GENRES, MOODS } from '../data/catalogue';
import type { Title } from '../data/model';
import { Refusal } from '../refusal';
import { titleCard } from './cards';
import { facetToRelax, facetValues, matching, selectionOf } from './facetRules';
import { DROPPED_VALUES, NO_MATCH, NOTHING_LEFT, NOTHING_OF_THIS_TYPE } from './notices';
import { readerOf, said, wholeNumber } from './reader';
import { takeOne } from './switches';

/**
 * Equal years and equal scores are settled by votes. A missing year or score counts as 0 and so
 * lands at the end. The alphabet follows the catalogue's title in English order, whatever the
 * reader's language.
 */
const BY: Record<CatalogExploreSort, (a: Title, b: Title) => number> = {
  newest: (a, b) => (b.year ?? 0) - (a.year ?? 0) || b.votes - a.votes,
  rating: (a, b) => (b.score ?? 0) - (a.score ?? 0) || b.votes - a.votes,
  popularity: (a, b) => b.votes - a.votes,
  alphabetical: (a, b) => a.title.localeCompare(b.title, 'en'),
};

/**
 * Counts characters of the raw query value, commas included, not the number of refs.
 */
const MAX_EXCLUDE_LENGTH = 3000;

export const explore = new Hono()
  .get('/catalog/explore', (c) => {
    const reader = readerOf(c);
    const { state, dropped } = selectionOf(new URL(c.req.url).searchParams);
    const sort = c.req.query('sort') ?? 'newest';
    if (!isCatalogExploreSort(sort)) throw new Refusal(400, 'There is no such sort');
    const offset = wholeNumber(c, 'offset', { or: 0 });
    const limit = wholeNumber(c, 'limit', { min: 1, max: 60, or: 24 });

    // The sort reorders the array that matching returns, so that array must not be one that others
    // rely on.
    const found = matching(state).sort(BY[sort]);
    // takeOne stands last so that the switch is used up only by a later window with more titles
    // after it. With 2000 found, offset 1200 and limit 60 qualify; the first window, at offset 0,
    // doesn't.
    const isEmptyWindow = offset > 0 && offset + limit < found.length && takeOne('emptyWindows');
    const results = isEmptyWindow ? [] : found.slice(offset, offset + limit);
    // Worked out only when nothing matches at all. An offset past the end gives an empty page but
    // no cold state, and the three cold fields stay null together.
    const cold = found.length > 0 ? null : coldness(state, dropped.length > 0);
    return c.json({
      results: results.map((title) => titleCard(title, reader)),
      offset,
      limit,
      hasMore: offset + limit < found.length,
      sort,
      facets: facetValues(state, reader),
      droppedValues: dropped,
      droppedValuesNotice: dropped.length > 0 ? said(DROPPED_VALUES, reader.locale) : null,
      coldState: cold && cold.state,
      coldStateMessage: cold && said(cold.message, reader.locale),
      relaxFacet: cold && facetToRelax(state),
    } satisfies ExplorePage);
  })
  .get('/catalog/moods', (c) => {
    const { locale } = readerOf(c);
    return c.json({
      moods: MOODS.map(({ id, name }) => ({ id, label: said(name, locale) })),
    } satisfies CatalogMoods);
  })
  .get('/catalog/genres', (c) => {
    // The reachability probe asks here, and names no language.
    const locale = SUPPORTED_LOCALES.find((code) => code === c.req.query('locale')) ?? 'en';
    const { titles } = catalogue();
    // Counts over the whole catalogue, so the filters of the explore page have no bearing on these
    // numbers.
    const genres = GENRES.map(({ id, name }) => ({
      slug: id,
      name: said(name, locale),
      titleCount: titles.filter((title) => title.genres.includes(id)).length,
    }));
    return c.json({ genres } satisfies CatalogGenres);
  })
  .get('/catalog/surprise', (c) => {
    const reader = readerOf(c);
    const { state, dropped } = selectionOf(new URL(c.req.url).searchParams);
    const exclude = c.req.query('exclude') ?? '';
    if (exclude.length > MAX_EXCLUDE_LENGTH) throw new Refusal(400, 'exclude is too long');

    // A draw offers only titles that have a file and a score, so it can come up empty where
    // explore still lists something.
    const candidates = matching(state).filter(({ hasFile, score }) => hasFile && score !== null);
    const fresh = candidates.filter(({ ref }) => !exclude.split(',').includes(ref));
    // Tells a pool that was used up from one that never held anything; only the first counts as
    // exhausted.
    const poolExhausted = candidates.length > 0 && fresh.length === 0;
    // Once everything was seen, the draw starts over with all candidates, so a title still comes
    // back together with the notice.
    const pool = poolExhausted ? candidates : fresh;
    // An empty pool gives index 0 and so undefined, which becomes a null result.
    const pick = pool[Math.floor(Math.random() * pool.length)];
    // NO_MATCH is said only when filters were set, since otherwise there is no choice to blame.
    const message = poolExhausted ? NOTHING_LEFT : pick || isEmptyFacetState(state) ? null : NO_MATCH;
    return c.json({
      result: pick ? titleCard(pick, reader) : null,
      message: message && said(message, reader.locale),
      droppedValues: dropped,
      poolExhausted,
    } satisfies CatalogSurprise);
  });

/** Why there is nothing to show. */
function coldness({ type }: CatalogFacetState, hasDropped: boolean) {
  // Comes first, because a filter value that was dropped explains the empty page before the
  // remaining filters do.
  if (hasDropped) return { state: 'STALE_FACET_VALUE', message: NO_MATCH };
  // Matches again by type alone: if even that finds nothing, loosening the other filters would not
  // help.
  if (matching({ type }).length === 0)
    return { state: 'CATALOG_EMPTY_FOR_TYPE', message: NOTHING_OF_THIS_TYPE };
  return { state: 'NO_MATCH', message: NO_MATCH };
}
