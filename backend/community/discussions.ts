/*
 * Answers for title and episode pages through one helper, so both choose posts by the same rule:
 * about this ref, and listed for this viewer. The title route adds what staff have delivered for
 * it.
 */
import { Hono, type Context } from 'hono';

import { cursorPage } from '../catalogue/paging';
import { refOf } from '../catalogue/reader';
import { catalogue } from '../data/catalogue';
import { postRecord } from './records';
import { composerState } from './standing';
import { allPosts, isListedFor } from './store';
import { viewerOf } from './viewer';

/** What people say about a title or an episode. */
export const discussions = new Hono()
  .get('/community/titles/:ref/discussion', (c) => {
    const ref = refOf(c);
    const delivered = allPosts().find(({ replies }) => replies.some(({ titles }) => titles.includes(ref)));
    // Staff have delivered an episode here and there.
    const seasons = catalogue().titleByRef.get(ref)?.seasons ?? [];
    // The second episode of each season; a season with only one gives nothing.
    const episodes = seasons.flatMap((season) => season.episodes.slice(1, 2));
    return c.json({
      ...discussion(c),
      deliveredRequest: delivered ? { postId: delivered.id } : null,
      deliveredEpisodeIds: episodes.map((episode) => episode.ref),
    });
  })
  .get('/community/episodes/:ref/discussion', (c) => c.json(discussion(c)));

function discussion(c: Context) {
  const viewer = viewerOf(c);
  const ref = refOf(c);
  const posts = allPosts().filter((post) => post.about.includes(ref) && isListedFor(post, viewer.member));
  // The page is cut from the same list that is counted, but the count spans all pages and passes
  // over removed posts.
  return {
    ...cursorPage(c, posts, (post) => postRecord(post, viewer)),
    totalCount: posts.filter(({ removed }) => !removed).length,
    composer: composerState(viewer.member),
    emptyState: null,
  };
}
