import { Hono, type Context } from 'hono';

import type { CommunitySearchHit, CommunitySearchPage } from '../../src/community/model/records/findings';
import { COMMUNITY_SEARCH_MAX_OFFSET } from '../../src/community/model/records/limits';
import { COMMUNITY_SEARCH_FILTER_TYPES } from '../../src/community/model/records/vocabulary';
import { said, wholeNumber } from '../catalogue/reader';
import { plainWords, wordScore } from '../catalogue/wordMatch';
import { catalogue } from '../data/catalogue';
import { publicCollections, type Collection } from '../library/collectionStore';
import { Refusal } from '../refusal';
import { resettable } from '../state';
import { authorRecord, postRecord, type Viewer } from './records';
import { allPosts, isOpenTo, type Post } from './store';
import { viewerOf } from './viewer';

/** Searches that are past their second page: the next one is incomplete at first. */
const troubled = resettable(() => new Set<string>());
const TROUBLE_AT = 40;

const TIPS = ['Metropolis', 'Nosferatu'];

type Found = { words: string[]; at: number; hit: () => CommunitySearchHit };

/** What anybody can find in the community, the best first. */
export const communitySearch = new Hono().get('/community/search', (c) => {
  const query = plainWords(c.req.query('q') ?? '');
  if (query.length === 0) throw new Refusal(400, 'There is nothing to search for');
  const offset = wholeNumber(c, 'offset', { max: COMMUNITY_SEARCH_MAX_OFFSET, or: 0 });
  const size = wholeNumber(c, 'size', { min: 1, max: 50, or: 20 });
  const found = candidates(c, viewerOf(c))
    .map((candidate) => ({ ...candidate, score: wordScore(query, candidate.words) }))
    .filter(({ score }) => score > 0)
    .sort((one, other) => other.score - one.score || other.at - one.at);
  const page: CommunitySearchPage = {
    hits: found.slice(offset, offset + size).map(({ hit }) => hit()),
    total: found.length,
    degraded: isTroubled(query.join(' '), offset),
    suggestions: found.length === 0 ? TIPS : [],
  };
  return c.json(page);
});

function candidates(c: Context, viewer: Viewer): Found[] {
  const type = c.req.query('type');
  if (type !== undefined && !COMMUNITY_SEARCH_FILTER_TYPES.some((known) => known === type))
    throw new Refusal(400, 'There is no such type');
  const posts = allPosts()
    .filter((post) => !post.removed && isOpenTo(post, viewer.member))
    .filter(({ flair }) => type === undefined || (flair === 'REQUEST') === (type === 'REQUEST'))
    .map((post) => foundPost(post, viewer));
  return type ? posts : [...posts, ...publicCollections().map((each) => foundCollection(each, viewer))];
}

/** A post is found by the names of its titles, too: not everybody who writes about a film names it. */
function foundPost(post: Post, viewer: Viewer): Found {
  const written = [post.headline, post.body].flatMap((words) => Object.values(words ?? {}));
  const names = post.about.flatMap((ref) => {
    const title = catalogue().titleByRef.get(ref);
    return title ? [title.title, title.originalTitle] : [];
  });
  return {
    words: plainWords([...written, ...names].join(' ')),
    at: post.createdAt,
    hit() {
      const { id, flair, headline, body, translation, author, createdAt, nsfw, spoiler } = postRecord(
        post,
        viewer,
      );
      // The app covers a text that gives something away, but no title.
      const isOwnTitle = headline === null && !nsfw && !spoiler;
      const shownTitle = translation && (isOwnTitle ? translation.body : translation.headline);
      return {
        id,
        type: 'POST',
        flair,
        title: isOwnTitle ? body : headline,
        titleTranslation: shownTitle
          ? { text: shownTitle, sourceLanguage: translation.sourceLanguage }
          : null,
        snippet: isOwnTitle ? null : (translation?.body ?? body),
        author,
        createdAt,
        nsfw,
        spoiler,
      };
    },
  };
}

function foundCollection(
  { id, title, description, owner, createdAt }: Collection,
  { locale, member }: Viewer,
): Found {
  return {
    words: plainWords([title, description].flatMap((words) => Object.values(words ?? {})).join(' ')),
    at: createdAt,
    hit: () => ({
      id,
      type: 'COLLECTION',
      title: said(title, locale),
      snippet: description && said(description, locale),
      author: authorRecord(owner, member),
      createdAt: new Date(createdAt).toISOString(),
    }),
  };
}

function isTroubled(query: string, offset: number): boolean {
  if (offset !== TROUBLE_AT || troubled.current.has(query)) return false;
  troubled.current.add(query);
  return true;
}
