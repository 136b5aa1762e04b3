import { Hono } from 'hono';

import { catalogue } from './data/catalogue';
import { refOf } from './catalogue/reader';

/** Nobody has written anything yet, but staff have delivered an episode here and there. */
export const community = new Hono().get('/community/titles/:ref/discussion', (c) => {
  const seasons = catalogue().titleByRef.get(refOf(c))?.seasons ?? [];
  const delivered = seasons.flatMap(({ episodes }) => episodes.slice(1, 2));
  return c.json({ items: [], totalCount: 0, deliveredEpisodeIds: delivered.map(({ ref }) => ref) });
});
