import { Hono } from 'hono';

import { list, text } from '../../src/core/narrow';
import { requireMember } from '../members';
import { Refusal } from '../refusal';
import { jsonBody } from '../requests';
import { collectionsOf } from './collectionStore';
import { marksOf } from './marks';

const MAX_IDS = 120;
const MAX_ID_LENGTH = 36;

/** The member's marks on titles: one answer for each id, in the order asked. */
export const overlay = new Hono().post('/library/overlay', async (c) => {
  const member = requireMember(c);
  const { watchlist, notInterested } = marksOf(member);
  const own = collectionsOf(member);
  const { ids } = await jsonBody(c);
  const asked = list(ids, text).filter((id) => id.trim() !== '' && id.length <= MAX_ID_LENGTH);
  if (!Array.isArray(ids) || asked.length !== ids.length || ids.length === 0 || ids.length > MAX_IDS) {
    throw new Refusal(400, `ids must be a list of 1 to ${MAX_IDS} references`);
  }
  const items = asked.map((id) => ({
    id,
    inWatchlist: watchlist.has(id),
    rating: null,
    collectionIds: own.filter(({ titles }) => titles.has(id)).map((collection) => collection.id),
    notInterested: notInterested.has(id),
    progressSeconds: null,
    completed: null,
    watchedAt: null,
    following: null,
    muted: null,
  }));
  return c.json({ items });
});
