import { author, feedPageFrom, reply } from '../../community/model/client/postAnswers';
import type { CommunityAuthor, CommunityPost, CommunityReply } from '../../community/model/records/posts';
import { apiGet, type ApiRequestOptions } from '../../core/api/apiClient';
import { withQuery } from '../../core/api/query';
import { ApiError } from '../../core/errors';
import { fields, flag, number, text } from '../../core/narrow';
import {
  profilePath,
  profilePostsPath,
  profileRepliesPath,
  sendableProfileHandle,
} from '../../core/routes/profilePaths';
import { entriesFrom } from '../../core/state/paging';
import { clampLibraryPageSize } from '../../titles/marks/libraryApi';
import type { CursorPage } from '../../titles/types';

const COUNTS = [
  'watchlist',
  'collections',
  'history',
  'posts',
  'replies',
  'notInterested',
  'privateWatch',
  'availabilityAlerts',
] as const;
export type MemberCounts = { [Name in (typeof COUNTS)[number]]?: number };

/** What a member's public page says of them. */
export type MemberProfile = {
  handle: string;
  displayName: string | null;
  bio: string | null;
  bioTranslation: { text: string; sourceLanguage: string } | null;
  avatarUrl: string | null;
  avatarVersion: number | null;
  joinedAt: string | null;
  /** The viewer is this member. */
  isOwner: boolean;
  /** Absent where the viewer can neither block nor mute. */
  relationship?: { blocked: boolean | null; muted: boolean | null };
  counts: MemberCounts;
};

/** A reply, with what it needs to be understood outside its thread. */
export type ProfileReply = CommunityReply & {
  postId: string;
  parent: { headline: string | null; author: CommunityAuthor | null; nsfw: boolean; spoiler: boolean };
};

export type CursorQuery = { cursor?: string | null; size?: number };

export async function fetchProfile(handle: string, options: ApiRequestOptions = {}): Promise<MemberProfile> {
  const sendable = sendableProfileHandle(handle);
  if (sendable === null) throw notFound();
  const answer = await apiGet(profilePath(sendable), { ...options, expectBody: true });
  return profileFrom(answer, sendable);
}

export async function fetchProfilePosts(
  handle: string,
  query: CursorQuery = {},
  options: ApiRequestOptions = {},
): Promise<CursorPage<CommunityPost>> {
  const path = withQuery(profilePostsPath(checkedHandle(handle)), cursorParams(query));
  return feedPageFrom(await apiGet(path, { ...options, expectBody: true }));
}

export async function fetchProfileReplies(
  handle: string,
  query: CursorQuery = {},
  options: ApiRequestOptions = {},
): Promise<CursorPage<ProfileReply>> {
  const path = withQuery(profileRepliesPath(checkedHandle(handle)), cursorParams(query));
  const answer = await apiGet(path, { ...options, expectBody: true });
  return {
    items: entriesFrom(answer, 'items', profileReply),
    nextCursor: text(fields(answer)?.nextCursor) ?? null,
  };
}

/** These two would lead to another path, however they are written. */
export function checkedHandle(handle: string): string {
  if (handle === '.' || handle === '..') throw notFound();
  return handle;
}

function cursorParams({ cursor, size }: CursorQuery) {
  return { cursor: cursor || undefined, size: size === undefined ? undefined : clampLibraryPageSize(size) };
}

/** As the backend answers for a member whom it doesn't know. */
function notFound(): ApiError {
  return new ApiError({
    timestamp: new Date().toISOString(),
    status: 404,
    error: 'Not Found',
    message: '',
    path: '/library/profile',
    errors: [],
    metadata: { errorCode: 'PROFILE_NOT_FOUND' },
  });
}

function profileFrom(answer: unknown, handle: string): MemberProfile {
  const profile = fields(answer);
  const translation = fields(profile?.bioTranslation);
  const relationship = fields(profile?.relationship);
  const counts = fields(profile?.counts);
  return {
    handle: text(profile?.handle) ?? handle,
    displayName: text(profile?.displayName) ?? null,
    bio: text(profile?.bio) ?? null,
    bioTranslation: translation
      ? { text: text(translation.text) ?? '', sourceLanguage: text(translation.sourceLanguage) ?? '' }
      : null,
    avatarUrl: text(profile?.avatarUrl) ?? null,
    avatarVersion: number(profile?.avatarVersion) ?? null,
    joinedAt: text(profile?.joinedAt) ?? null,
    isOwner: profile?.isOwner === true,
    ...(relationship && {
      relationship: { blocked: flag(relationship.blocked) ?? null, muted: flag(relationship.muted) ?? null },
    }),
    counts: Object.fromEntries(
      COUNTS.flatMap((name) => {
        const count = number(counts?.[name]);
        return count === undefined ? [] : [[name, count]];
      }),
    ),
  };
}

function profileReply(value: unknown): ProfileReply | undefined {
  const written = reply(value);
  const sent = fields(value);
  const postId = text(sent?.postId);
  if (!written || !postId) return undefined;
  const parent = fields(sent?.parent);
  return {
    ...written,
    postId,
    parent: {
      headline: text(parent?.headline) ?? null,
      author: author(parent?.author) ?? null,
      nsfw: parent?.nsfw === true,
      spoiler: parent?.spoiler === true,
    },
  };
}
