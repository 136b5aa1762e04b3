/*
 * Derives an activity list from the collections as they stand, without keeping a log of events.
 * Each collection yields two events, whose kinds and times follow from its place in the list and
 * its `createdAt`, so the answers stay the same until the collections change. A member is required
 * for the public variant too.
 */
import { Hono } from 'hono';

import type { CommunityActivityItem } from '../../src/community/model/records/findings';
import { COMMUNITY_ACTIVITY_VERBS } from '../../src/community/model/records/vocabulary';
import { cursorPage } from '../catalogue/paging';
import { said } from '../catalogue/reader';
import { catalogue } from '../data/catalogue';
import { collectionsOf, publicCollections, type Collection } from '../library/collectionStore';
import { requireMember } from '../members';
import { authorRecord, type Viewer } from './records';
import { viewerOf } from './viewer';

const HOUR_MS = 3_600_000;
const LATER_VERBS = COMMUNITY_ACTIVITY_VERBS.filter((verb) => verb !== 'COLLECTION_CREATED');

/** What members did with collections and lists. */
export const activity = new Hono().get('/community/activity', (c) => {
  const member = requireMember(c);
  const viewer = viewerOf(c);
  const isOwn = c.req.query('variant') === 'own';
  const collections = isOwn ? collectionsOf(member) : publicCollections();
  const items = collections.flatMap((collection, age) => eventsOf(collection, age, viewer));
  const page = cursorPage(c, items, (item) => item);
  // The newest of one's own were hidden again: there is nothing on the first page, but there are others.
  if (isOwn && c.req.query('cursor') === undefined) return c.json({ items: [], nextCursor: 'YWZ0ZXI6MA' });
  return c.json(page);
});

/** Each was created, and something else happened to it since. */
function eventsOf(collection: Collection, age: number, { locale, member }: Viewer): CommunityActivityItem[] {
  const { id, owner, title, titles, createdAt } = collection;
  const [first = ''] = titles.keys();
  const actor = authorRecord(owner, member);
  // The place in the list picks the verb in turn and wraps at the end, so a collection can change
  // its verb when others come before it.
  const later = LATER_VERBS[age % LATER_VERBS.length] ?? 'LISTED';
  // The later event goes first: place 0 is dated two hours after `createdAt`, place 1 one hour
  // after. The verb in the `id` keeps the two apart.
  return [later, 'COLLECTION_CREATED'].map((verb, place) => ({
    id: `${id}-${verb}`,
    verb,
    actor,
    occurredAt: new Date(createdAt + (2 - place) * HOUR_MS).toISOString(),
    objectPath: `/collections/${id}`,
    ...(verb === 'COLLECTION_ITEM_ADDED'
      ? { objectKind: 'CONTENT_ITEM', objectName: catalogue().titleByRef.get(first)?.title ?? null }
      : {
          objectKind: verb === 'COLLECTION_CREATED' ? 'COLLECTION' : 'COMMUNITY_LIST',
          objectName: said(title, locale),
        }),
  }));
}
