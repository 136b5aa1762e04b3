import { Hono, type Context } from 'hono';

import { originOf } from '../catalogue/reader';
import { catalogue } from '../data/catalogue';
import { EDITORS_COLLECTIONS } from '../data/collections';
import { collectionRecord } from '../home/rows';
import { requireMember } from '../members';
import { Refusal } from '../refusal';
import { language } from '../requests';

const PAGE_SIZE = 20;

/** Collections of titles. Members have none of their own yet. */
export const collections = new Hono()
  .get('/library/collections/containing/:ref', (c) => {
    const ref = titleOf(c);
    const reader = { locale: language(c), origin: originOf(c) };
    const holding = EDITORS_COLLECTIONS.filter(({ titles }) => titles.some((title) => title.ref === ref));
    return c.json(page(holding.map((collection) => collectionRecord(collection, reader))));
  })
  .get('/library/collections/mine/containing/:ref', (c) => {
    requireMember(c);
    titleOf(c);
    return c.json(page([]));
  });

/** Seasons can stand in a collection as well. */
function titleOf(c: Context): string {
  const ref = c.req.param('ref') ?? '';
  const { titleByRef, seasonByRef } = catalogue();
  if (!titleByRef.has(ref) && !seasonByRef.has(ref)) throw new Refusal(404, 'There is no such title');
  return ref;
}

function page<T>(items: T[]) {
  return {
    items: items.slice(0, PAGE_SIZE),
    page: 0,
    totalPages: Math.max(1, Math.ceil(items.length / PAGE_SIZE)),
    totalElements: items.length,
  };
}
