import type { CatalogRef } from '../../src/core/catalogRefs';
import type { CommunityReferenceSpan } from '../../src/community/model/records/posts';
import {
  CLUBS,
  COMMUNITY_POSTS,
  KNOWN_HANDLE,
  KNOWN_WRITER,
  type ClubName,
  type Language,
  type PostSeed,
  type ReplySeed,
  type Written,
} from '../data/communityPosts';
import type { Member } from '../members';
import { Refusal } from '../refusal';
import { resettable } from '../state';
import { hasBlocked, hasMuted } from './relationships';

const HOUR_MS = 3_600_000;

/** Whoever wrote something: one of the clubs, a member who is here, or one who has yet to sign in. */
export type Writer = (typeof CLUBS)[ClubName] | Member | typeof KNOWN_WRITER;

/** What posts and replies have in common. */
export type Contribution = {
  id: string;
  by: Writer;
  language: Language;
  body: Written;
  /** As a member's app sent them; for the others they are found in the text. */
  references?: CommunityReferenceSpan[];
  createdAt: number;
  likesElsewhere: number;
  likedBy: Set<Member>;
  marks: Set<string>;
  removed: 'author' | string | null;
};

export type Reply = Contribution & { event: ReplySeed['event'] | null; titles: CatalogRef[] };

export type Request = NonNullable<PostSeed['request']> & { joinedBy: Set<Member> };

export type Post = Contribution & {
  flair: 'DISCUSSION' | 'REQUEST' | 'ANNOUNCEMENT';
  headline: Written | null;
  about: CatalogRef[];
  request: Request | null;
  replies: Reply[];
};

/** Made at the first use, so that its times fit to it. */
const store = resettable(() => ({ posts: null as Post[] | null }));

/** The newest first. */
export function allPosts(): Post[] {
  return (store.current.posts ??= COMMUNITY_POSTS.map(planted).sort((a, b) => b.createdAt - a.createdAt));
}

export function postById(id: string): Post {
  const post = allPosts().find((each) => each.id === id);
  if (!post) throw new Refusal(404, 'There is no such post');
  return post;
}

export function replyById(id: string): { post: Post; reply: Reply } {
  for (const post of allPosts()) {
    const reply = post.replies.find((each) => each.id === id);
    if (reply) return { post, reply };
  }
  throw new Refusal(404, 'There is no such reply');
}

export function isBy({ by }: Contribution, viewer: Member | undefined): boolean {
  return viewer !== undefined && (by === viewer || by === viewer.email);
}

/** What is under review is there for its author alone, and nothing is there of those whom the viewer has blocked. */
export function isOpenTo(contribution: Contribution, viewer: Member | undefined): boolean {
  if (isBy(contribution, viewer)) return true;
  return !contribution.marks.has('held') && !hasBlocked(viewer, handleOf(contribution.by));
}

/** What muted members write is there for who looks for it, and in no list that everybody gets. */
export function isListedFor(contribution: Contribution, viewer: Member | undefined): boolean {
  return isOpenTo(contribution, viewer) && !hasMuted(viewer, handleOf(contribution.by));
}

function handleOf(by: Writer): string | null {
  if (by === KNOWN_WRITER) return KNOWN_HANDLE;
  return 'userId' in by ? by.username : by.handle;
}

function writerNamed(name: PostSeed['by']): Writer {
  return name === KNOWN_WRITER ? name : CLUBS[name];
}

function planted({ by, hoursAgo, request, replies = [], ...seed }: PostSeed): Post {
  const createdAt = Date.now() - hoursAgo * HOUR_MS;
  return {
    id: seed.id,
    by: writerNamed(by),
    language: seed.language ?? 'en',
    body: seed.body,
    createdAt,
    likesElsewhere: seed.likes ?? 0,
    likedBy: new Set(),
    marks: new Set(seed.marks),
    removed: seed.removed ?? null,
    flair: request ? 'REQUEST' : seed.announcement ? 'ANNOUNCEMENT' : 'DISCUSSION',
    headline: seed.headline ?? null,
    about: seed.about ?? [],
    request: request ? { ...request, joinedBy: new Set() } : null,
    replies: replies.map((reply, place) => ({
      ...plantedReply(reply, `${seed.id}-${place + 1}`),
      createdAt: createdAt + ((Date.now() - createdAt) * (place + 1)) / (replies.length + 1),
    })),
  };
}

function plantedReply(seed: ReplySeed, id: string): Omit<Reply, 'createdAt'> {
  return {
    id,
    by: writerNamed(seed.by),
    language: seed.language ?? 'en',
    body: seed.body ?? {},
    likesElsewhere: seed.likes ?? 0,
    likedBy: new Set(),
    marks: new Set(),
    removed: null,
    event: seed.event ?? null,
    titles: seed.titles ?? [],
  };
}
