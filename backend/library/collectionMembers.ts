import { Hono } from 'hono';

import type { CatalogRef } from '../../src/core/catalogRefs';
import { catalogue } from '../data/catalogue';
import { Refusal } from '../refusal';
import { jsonBody, noBody } from '../requests';
import { LIMITS } from './collectionLimits';
import { ownCollection, withdrawIfTooSmall, type Collection } from './collectionStore';

/** The titles of a member's own collections. */
export const collectionMembers = new Hono()
  .put('/library/collections/:id/members/:ref', async (c) => {
    await noBody(c);
    const collection = ownCollection(c);
    const ref = c.req.param('ref');
    const { ok, reason, ...answer } = put(collection, ref, checkedNote(c.req.query('note') ?? null));
    if (!ok) throw new Refusal(409, reason ?? '');
    return c.json({ ...answer, withdrewFromPublic: false });
  })
  .delete('/library/collections/:id/members/:ref', async (c) => {
    await noBody(c);
    const collection = ownCollection(c);
    const changed = collection.titles.delete(c.req.param('ref'));
    return c.json({ member: false, changed, withdrewFromPublic: withdrawIfTooSmall(collection) });
  })
  .patch('/library/collections/:id/members/:ref', async (c) => {
    const { titles } = ownCollection(c);
    const ref = c.req.param('ref');
    const { note } = await jsonBody(c);
    if (!titles.has(ref)) throw new Refusal(404, 'The title isn’t in this collection');
    titles.set(ref, checkedNote(note));
    return c.body(null, 204);
  })
  .post('/library/collections/:id/members/bulk', async (c) => {
    const collection = ownCollection(c);
    const { add, remove } = await jsonBody(c);
    const added = bulkRefs(add).map((ref) => put(collection, ref));
    const removed = bulkRefs(remove).map((id) => {
      const changed = collection.titles.delete(id);
      return { id, ok: true, member: false, changed, reason: null };
    });
    return c.json({ results: [...added, ...removed], withdrewFromPublic: withdrawIfTooSmall(collection) });
  })
  .put('/library/collections/:id/order', async (c) => {
    const collection = ownCollection(c);
    const order = refsFrom((await jsonBody(c)).order);
    const { titles } = collection;
    const isWhole = new Set(order).size === titles.size && order.every((ref) => titles.has(ref));
    if (order.length > LIMITS.titles || order.length !== titles.size || !isWhole) {
      throw new Refusal(409, 'The order must name every title of the collection once');
    }
    collection.titles = new Map(order.map((ref) => [ref, titles.get(ref) ?? null]));
    return c.body(null, 204);
  });

/** One entry that can't be a reference costs the whole request. */
export function refsFrom(value: unknown): CatalogRef[] {
  const isRef = (entry: unknown): entry is CatalogRef =>
    typeof entry === 'string' && entry.trim() !== '' && entry.length <= LIMITS.reference;
  if (Array.isArray(value) && value.every(isRef)) return value;
  throw new Refusal(400, 'A list of titles must hold references only');
}

function bulkRefs(value: unknown): CatalogRef[] {
  const refs = value === undefined ? [] : refsFrom(value);
  if (refs.length > LIMITS.titlesAtOnce) throw new Refusal(400, 'These are too many titles at once');
  return refs;
}

function put({ titles }: Collection, id: CatalogRef, note: string | null = null) {
  const { titleByRef, seasonByRef } = catalogue();
  const changed = !titles.has(id);
  const refuse = (reason: string) => ({ id, ok: false, member: false, changed: false, reason });
  if (!titleByRef.has(id) && !seasonByRef.has(id)) return refuse('There is no such title');
  if (changed && titles.size >= LIMITS.titles) return refuse('The collection is full');
  if (changed || note !== null) titles.set(id, note);
  return { id, ok: true, member: true, changed, reason: null };
}

function checkedNote(note: unknown): string | null {
  if (note === null) return null;
  if (typeof note !== 'string') throw new Refusal(400, 'A note must be a text, or null');
  if (note.length > LIMITS.note) throw new Refusal(400, 'The note is too long');
  return note.trim() || null;
}
