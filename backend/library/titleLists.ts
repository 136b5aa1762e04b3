import { Hono, type Context } from 'hono';

import type { CatalogRef } from '../../src/core/catalogRefs';
import { oneOf } from '../../src/core/narrow';
import type { LibraryEntry } from '../../src/titles/marks/libraryEntry';
import { isSeriesTitle, titleCard } from '../catalogue/cards';
import { numberedPage } from '../catalogue/paging';
import { originOf } from '../catalogue/reader';
import { catalogue } from '../data/catalogue';
import { requireMember } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, language, noBody } from '../requests';
import { marksOf, type Marks } from './marks';

const MOST_IN_BULK = 120;
const LONGEST_ID = 36;
const LONGEST_SOURCE = 32;
const KINDS = ['MOVIE', 'SERIES'] as const;

type Card = NonNullable<LibraryEntry['card']>;

/** By the time of saving the whole list is in order; by anything else only each page is. */
const SORTS = {
  addedAt: null,
  releaseDate: (a: Card, b: Card) => (b.year ?? 0) - (a.year ?? 0),
  title: (a: Card, b: Card) => a.title.localeCompare(b.title),
  score: (a: Card, b: Card) => (b.score ?? 0) - (a.score ?? 0),
};

/** The titles that a member saved, and those that they don't want to see suggested. */
export const titleLists = new Hono()
  .get('/library/watchlist', (c) => {
    const marks = marksOf(requireMember(c));
    const sort = oneOf(
      ['addedAt', 'releaseDate', 'title', 'score'] as const,
      c.req.query('sort') ?? 'addedAt',
    );
    if (!sort) throw new Refusal(400, 'This list has no such order');
    const type = c.req.query('type');
    if (type !== undefined && !oneOf(KINDS, type))
      throw new Refusal(400, `type must be one of ${KINDS.join()}`);
    const refs = [...marks.watchlist.keys()].filter((ref) => type === undefined || kindOf(ref) === type);
    const page = entryPage(c, refs, marks);
    const compare = SORTS[sort];
    if (compare) page.items.sort((a, b) => (a.card && b.card ? compare(a.card, b.card) : a.card ? -1 : 1));
    return c.json(page);
  })
  .post('/library/watchlist/bulk', async (c) => {
    const marks = marksOf(requireMember(c));
    const { add, remove, source } = await jsonBody(c);
    checkSource(source);
    const [added, removed] = [bulkRefs(add), bulkRefs(remove)];
    const results = [
      ...added.map((id) =>
        isKnown(id)
          ? { id, ok: true, ...save(marks, id) }
          : { id, ok: false, reason: 'There is no such title' },
      ),
      ...removed.map((id) => ({ id, ok: true, inWatchlist: false, changed: marks.watchlist.delete(id) })),
    ];
    return c.json({ results });
  })
  // Before the titles, whose path would take the word for a reference.
  .delete('/library/watchlist/unavailable', async (c) => {
    await noBody(c);
    const { watchlist, unavailable } = marksOf(requireMember(c));
    for (const ref of [...watchlist.keys()]) {
      if (unavailable.has(ref) || !isKnown(ref)) watchlist.delete(ref);
    }
    return c.body(null, 204);
  })
  .put('/library/watchlist/:ref', async (c) => {
    await noBody(c);
    const marks = marksOf(requireMember(c));
    checkSource(c.req.query('source'));
    return c.json(save(marks, titleRef(c)));
  })
  .delete('/library/watchlist/:ref', async (c) => {
    await noBody(c);
    const { watchlist } = marksOf(requireMember(c));
    return c.json({ inWatchlist: false, changed: watchlist.delete(c.req.param('ref')) });
  })

  .get('/library/not-interested', (c) => {
    const marks = marksOf(requireMember(c));
    return c.json(entryPage(c, [...marks.notInterested.keys()], marks));
  })
  .put('/library/not-interested/:ref', async (c) => {
    await noBody(c);
    marksOf(requireMember(c)).notInterested.set(titleRef(c), new Date().toISOString());
    return c.json({ notInterested: true });
  })
  .delete('/library/not-interested/:ref', async (c) => {
    await noBody(c);
    marksOf(requireMember(c)).notInterested.delete(c.req.param('ref'));
    return c.json({ notInterested: false });
  });

function entryPage(c: Context, refs: CatalogRef[], { unavailable }: Marks) {
  const reader = { locale: language(c), origin: originOf(c) };
  return numberedPage(c, refs.reverse(), (id): LibraryEntry => {
    const title = catalogue().titleByRef.get(id);
    return {
      id,
      card: title ? titleCard(title, reader) : null,
      available: title !== undefined && !unavailable.has(id),
    };
  });
}

function save({ watchlist }: Marks, ref: CatalogRef) {
  const changed = !watchlist.has(ref);
  if (changed) watchlist.set(ref, new Date().toISOString());
  return { inWatchlist: true, changed };
}

function kindOf(ref: CatalogRef) {
  const title = catalogue().titleByRef.get(ref);
  return title && (isSeriesTitle(title) ? 'SERIES' : 'MOVIE');
}

function isKnown(ref: CatalogRef): boolean {
  return catalogue().titleByRef.has(ref);
}

/** Seasons and episodes are marked with their series. */
function titleRef(c: Context): CatalogRef {
  const ref = c.req.param('ref') ?? '';
  if (!isKnown(ref)) throw new Refusal(404, 'There is no such title');
  return ref;
}

function checkSource(source: unknown): void {
  if (source === undefined || (typeof source === 'string' && source.length <= LONGEST_SOURCE)) return;
  throw new Refusal(400, 'The source is too long');
}

/** One entry that can't be a reference costs the whole request. */
function bulkRefs(value: unknown): CatalogRef[] {
  if (value === undefined) return [];
  const isRef = (entry: unknown) =>
    typeof entry === 'string' && entry.trim() !== '' && entry.length <= LONGEST_ID;
  if (Array.isArray(value) && value.length <= MOST_IN_BULK && value.every(isRef)) return value;
  throw new Refusal(400, 'These can not be changed together');
}
