import { Hono, type Context } from 'hono';

import type { ProfileReply } from '../../src/library/profile/profileApi';
import { ACCOUNTS } from '../auth/knownAccounts';
import { cursorPage, numberedPage } from '../catalogue/paging';
import { authorRecord, postRecord, replyRecord } from '../community/records';
import { relationshipTo } from '../community/relationships';
import {
  allPosts,
  isBy,
  isOpenTo,
  type Contribution,
  type Post,
  type Reply,
  type Writer,
} from '../community/store';
import { viewerOf } from '../community/viewer';
import { BIOS } from '../data/bios';
import { CLUBS, KNOWN_HANDLE, KNOWN_WRITER } from '../data/communityPosts';
import { PASTS } from '../data/pasts';
import { memberById, memberFor, memberNamed, type Member } from '../members';
import { Refusal } from '../refusal';
import { collectionRecord } from './collectionRecords';
import { collectionsOf, publicCollections } from './collectionStore';
import { marksOf } from './marks';

const FOUNDED = '2024-03-09T14:00:00.000Z';

/** The public pages of members and clubs. */
export const profiles = new Hono()
  .get('/library/profile/:handle', (c) => {
    const person = personAt(c);
    const viewer = viewerOf(c);
    const { handle, displayName, avatarUrl, avatarVersion } = authorRecord(person, asMember(person));
    const shownHandle = handle ?? asMember(person)?.userId ?? '';
    return c.json({
      handle: shownHandle,
      displayName,
      ...bioOf(person, shownHandle, viewer.locale),
      avatarUrl,
      avatarVersion,
      joinedAt: asMember(person)?.createdAt ?? FOUNDED,
      isOwner: person === viewer.member,
      relationship: relationshipTo(viewer.member, shownHandle),
      counts: {
        collections: collectionsBy(person, viewer.member).length,
        posts: postsBy(person, viewer.member).length,
        replies: repliesBy(person, viewer.member).length,
        ...countsForOwner(person, viewer.member),
      },
    });
  })
  .get('/library/profile/:handle/collections', (c) => {
    const viewer = viewerOf(c);
    const shown = collectionsBy(personAt(c), viewer.member);
    return c.json(
      numberedPage(c, shown, (collection) => collectionRecord(collection, viewer, viewer.member)),
    );
  })
  .get('/library/profile/:handle/posts', (c) => {
    const viewer = viewerOf(c);
    return c.json(cursorPage(c, postsBy(personAt(c), viewer.member), (post) => postRecord(post, viewer)));
  })
  .get('/library/profile/:handle/replies', (c) => {
    const viewer = viewerOf(c);
    const record = ({ post, reply }: { post: Post; reply: Reply }): ProfileReply => {
      const { id: postId, headline, author, nsfw = false, spoiler = false } = postRecord(post, viewer);
      return {
        ...replyRecord(reply, viewer),
        postId,
        parent: { headline: headline ?? null, author: author ?? null, nsfw, spoiler },
      };
    };
    return c.json(cursorPage(c, repliesBy(personAt(c), viewer.member), record));
  });

function personAt(c: Context): Writer {
  const handle = (c.req.param('handle') ?? '').toLowerCase();
  const account = Object.keys(ACCOUNTS).find((key) => ACCOUNTS[key]?.member?.username === handle);
  const known = account === undefined ? undefined : memberFor(account).member;
  const member = memberNamed(handle) ?? memberById(handle) ?? known;
  if (member && ACCOUNTS[member.email ?? '']?.isSuspended)
    throw new Refusal(404, 'This account is suspended', { errorCode: 'PROFILE_SUSPENDED' });
  const club = Object.values(CLUBS).find((each) => each.handle === handle && !('removed' in each));
  const person = member ?? club ?? (handle === KNOWN_HANDLE ? KNOWN_WRITER : undefined);
  if (person) return person;
  throw new Refusal(404, 'There is no such member', { errorCode: 'PROFILE_NOT_FOUND' });
}

function asMember(person: Writer): Member | undefined {
  return typeof person === 'object' && 'userId' in person ? person : undefined;
}

function collectionsBy(person: Writer, viewer: Member | undefined) {
  const member = asMember(person);
  if (member) return collectionsOf(member).filter(({ privacy }) => member === viewer || privacy === 'PUBLIC');
  const { handle } = authorRecord(person);
  return publicCollections().filter(({ owner }) => 'handle' in owner && owner.handle === handle);
}

const isWrittenBy = (contribution: Contribution, person: Writer) =>
  contribution.by === person || isBy(contribution, asMember(person));

/** What was taken down is there for its author alone. */
function isShown(contribution: Contribution, viewer: Member | undefined): boolean {
  return isOpenTo(contribution, viewer) && (!contribution.removed || isBy(contribution, viewer));
}

function postsBy(person: Writer, viewer: Member | undefined): Post[] {
  return allPosts().filter((post) => isWrittenBy(post, person) && isShown(post, viewer));
}

function repliesBy(person: Writer, viewer: Member | undefined): { post: Post; reply: Reply }[] {
  return allPosts()
    .filter((post) => isShown(post, viewer))
    .flatMap((post) => post.replies.map((reply) => ({ post, reply })))
    .filter(({ reply }) => isWrittenBy(reply, person) && isShown(reply, viewer) && reply.removed !== 'author')
    .sort((one, other) => other.reply.createdAt - one.reply.createdAt);
}

function countsForOwner(person: Writer, viewer: Member | undefined) {
  const member = asMember(person);
  if (!member) return {};
  const { watchlist, notInterested } = marksOf(member);
  return {
    ...(member === viewer && { watchlist: watchlist.size, notInterested: notInterested.size }),
    ...PASTS[member.email ?? '']?.counts,
  };
}

function bioOf(person: Writer, handle: string, locale: string) {
  const member = asMember(person);
  const written = BIOS[handle];
  if (member || !written) return { bio: member?.bio ?? null, bioTranslation: null };
  const { language, words } = written;
  const text = Object.entries(words).find(([spoken]) => spoken === locale && spoken !== language)?.[1];
  return { bio: words[language], bioTranslation: text ? { text, sourceLanguage: language } : null };
}
