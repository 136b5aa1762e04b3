/*
 * Answers searches, suggestions while typing, and a fixed list of trending searches. A search
 * looks for titles and people by name, then tries a corrected spelling, and turns to a search by
 * meaning if names gave nothing or the request wants it. Filters and paging come last, so the
 * answer can still tell how much was found before them. The helpers below turn index hits into the
 * shapes that the app reads.
 */
import { Hono } from 'hono';

import type {
  CatalogPersonHit,
  CatalogSearchPage,
  CatalogSuggestions,
  CatalogTitleHit,
} from '../../src/titles/discovery/discoveryTypes';
import { decodeCatalogFacets } from '../../src/titles/discovery/facets';
import type { CatalogCard } from '../../src/titles/types';
import type { Person } from '../data/model';
import { Refusal } from '../refusal';
import { episodeCard, knownFor, personPath, photoOf, titleCard } from './cards';
import { DEGRADED_SEARCH } from './notices';
import { readerOf, said, wholeNumber, type Reader } from './reader';
import { filmographyOf } from './records';
import { corrected, findByMeaning, findPeople, findTitles, isFullName, type FoundTitle } from './searchIndex';
import { takeOne } from './switches';
import { plainWords } from './wordMatch';

const TRENDING = ['nosferatu', 'buster keaton', 'serials', 'metropolis', 'haunted house', 'musidora'];

export const search = new Hono()
  .get('/catalog/search', (c) => {
    const reader = readerOf(c);
    const asked = plainWords(queryOf(c.req.query('q'), 200));
    const facets = decodeCatalogFacets(new URL(c.req.url).searchParams);
    const titleOffset = wholeNumber(c, 'titleOffset', { or: 0 });
    const titleLimit = wholeNumber(c, 'titleLimit', { min: 1, max: 50, or: 20 });
    const personOffset = wholeNumber(c, 'personOffset', { or: 0 });
    const personLimit = wholeNumber(c, 'personLimit', { min: 1, max: 50, or: 10 });

    // The offset is 0 here, whatever the request asked for.
    const empty = { results: [], total: 0, offset: 0 };
    // Comes after the parameters are read, so a malformed request gets its 400 even when search is
    // degraded.
    if (takeOne('degradedSearches')) {
      const degradedMessage = said(DEGRADED_SEARCH, reader.locale);
      return c.json({
        titles: empty,
        people: empty,
        degraded: true,
        degradedMessage,
      } satisfies CatalogSearchPage);
    }

    // Correction is on unless autocorrect is exactly "false" or keystroke is exactly "true".
    const mayCorrect = c.req.query('autocorrect') !== 'false' && c.req.query('keystroke') !== 'true';
    const hasHits = findTitles(asked).length > 0 || findPeople(asked).length > 0;
    // Null means that no correction was tried or that none was found; in both cases the words stay
    // as they were asked.
    const better = hasHits || !mayCorrect ? null : corrected(asked);
    const query = better ?? asked;
    // Searched again with the final words, so that titles and people belong to the same query even
    // after a correction.
    const named = findTitles(query);
    const people = findPeople(query);
    // "true" forces the search by meaning and "false" forbids it. Otherwise it runs only when
    // neither titles nor people were found by name. People always come from the search by name.
    const byMeaning =
      c.req.query('semantic') === 'true' ||
      (c.req.query('semantic') !== 'false' && named.length === 0 && people.length === 0);
    const found = byMeaning ? findByMeaning(query) : named;

    // Cards are built for all hits, before paging, because the filters on type and year read the
    // card: an episode is judged by its own card, not by that of its series.
    const cards = found.map((hit) => ({ card: cardOf(hit, reader), hit }));
    const fitting = cards.filter(
      ({ card }) =>
        (!facets.type || facets.type.includes(card.type)) &&
        (!facets.year || facets.year.includes(String(card.year))),
    );
    // Taken from the whole list, not from the page, so topPerson doesn't change with personOffset.
    const [first] = people;
    // Judged before the filters. If 12 titles were found and none fits, unfilteredTotal says 12
    // and no suggestions are made; those are for searches that found neither titles nor people.
    const nothing = found.length === 0 && people.length === 0;
    return c.json({
      titles: {
        results: fitting
          .slice(titleOffset, titleOffset + titleLimit)
          .map(({ card, hit }) => titleHit(card, hit.matchedAka)),
        total: fitting.length,
        offset: titleOffset,
      },
      people: {
        results: people
          .slice(personOffset, personOffset + personLimit)
          .map((person) => personHit(person, reader)),
        total: people.length,
        offset: personOffset,
      },
      topPerson: first && isFullName(query, first) ? personHit(first, reader) : null,
      correctedQuery: better?.join(' ') ?? null,
      semantic: byMeaning,
      degraded: false,
      degradedMessage: null,
      suggestions: nothing ? likelyMeant(asked, reader) : [],
      unfilteredTotal: fitting.length === 0 && found.length > 0 ? found.length : null,
    } satisfies CatalogSearchPage);
  })
  .get('/catalog/search/suggest', (c) => {
    const reader = readerOf(c);
    const query = plainWords(queryOf(c.req.query('q'), 100));
    const limit = wholeNumber(c, 'limit', { min: 1, max: 20, or: 8 });
    const known = findTitles(query);
    // The corrected spelling is tried only when the words as typed find no title.
    const found = known.length > 0 ? known : findTitles(corrected(query) ?? []);
    const suggestions = found.slice(0, limit).map((hit) => {
      const { id, title, year, poster, seriesPoster } = cardOf(hit, reader);
      return { kind: 'title', publicId: id, label: title, year, poster: poster ?? seriesPoster };
    });
    return c.json({ suggestions, degraded: false } satisfies CatalogSuggestions);
  })
  .get('/catalog/search/trending', (c) => c.json({ searches: TRENDING.map((query) => ({ query })) }));

function queryOf(sent: string | undefined, max: number): string {
  const query = sent ?? '';
  // Outer space is refused, not trimmed. A missing q counts as empty and fails on its length.
  if (query !== query.trim() || query.length < 2 || query.length > max) {
    throw new Refusal(400, `q must have 2 to ${max} characters, without space around them`);
  }
  return query;
}

function cardOf({ title, season, episode }: FoundTitle, reader: Reader): CatalogCard {
  // An episode card needs both season and episode; any other hit shows the title.
  return season && episode ? episodeCard(title, season, episode, reader) : titleCard(title, reader);
}

function titleHit(card: CatalogCard, matchedAka: string | null): CatalogTitleHit {
  const { id, type, title, seriesTitle, seasonNumber, episodeNumber, year, score, canonicalPath, hasFile } =
    card;
  // Only an explicit false means that there is no file; a card that doesn't say counts as having
  // one. An alternative name equal to the shown title is dropped.
  return {
    publicId: id,
    type,
    title,
    seriesTitle,
    seasonNumber,
    episodeNumber,
    year,
    score,
    poster: card.poster ?? card.seriesPoster,
    canonicalPath,
    hasFile: hasFile !== false,
    matchedAka: matchedAka === title ? null : matchedAka,
  };
}

function personHit(person: Person, reader: Reader): CatalogPersonHit {
  // Ordered by votes, so the ten films below are the best known, while creditCount covers them
  // all.
  const titles = filmographyOf(person);
  return {
    publicId: person.ref,
    name: person.name,
    photo: photoOf(person, reader),
    knownForDepartment: knownFor(person),
    matchedAka: null,
    creditCount: titles.length,
    filmography: titles.slice(0, 10).map(({ title }) => {
      const { id, title: name, type, canonicalPath } = titleCard(title, reader);
      return { publicId: id, title: name, type, canonicalPath };
    }),
    canonicalPath: personPath(person),
  };
}

/** Titles that begin like the words did. Nonsense gets none. */
function likelyMeant(query: readonly string[], reader: Reader) {
  // Each word is cut to its first three letters, so a misspelt "metropolos" is looked up as "met".
  // At most three titles come back.
  return findTitles(query.map((word) => word.slice(0, 3)))
    .slice(0, 3)
    .map((hit) => {
      const { id, title, canonicalPath } = cardOf(hit, reader);
      return { publicId: id, title, canonicalPath };
    });
}
