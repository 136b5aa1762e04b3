import { apiDelete, apiPatch, apiPost, apiPut, type ApiRequestOptions } from '../../../core/api/apiClient';
import { withAttemptKey } from '../../../core/api/attemptKeys';
import { fields, text } from '../../../core/narrow';
import { ownPageChanged } from '../../../core/session/ownPage';
import { createEvent } from '../../../core/state/event';
import type { CommunityReportReceipt, CommunityRequestReceipt } from '../records/members';
import type {
  CommunityPost,
  CommunityReactionResult,
  CommunityReferenceSpan,
  CommunityThreadPage,
  Maybe,
} from '../records/posts';
import { reportReceiptFrom, requestReceiptFrom } from './otherAnswers';
import {
  COMMUNITY_ME_BIO_PATH,
  COMMUNITY_POSTS_PATH,
  COMMUNITY_REPORTS_PATH,
  COMMUNITY_REQUESTS_PATH,
  communityPostPath,
  communityPostReactionPath,
  communityPostRepliesPath,
  communityReplyPath,
  communityReplyReactionPath,
  communityRequestJoinPath,
} from './paths';
import { signallingPolicy } from './policySignal';
import { postFrom, reactionFrom, threadFrom } from './postAnswers';

type References = Maybe<CommunityReferenceSpan[]>;

export type CommunityPostInput = {
  flair: string;
  headline: string | null;
  body: string;
  spoiler: boolean;
  references: References;
  idempotencyKey?: string;
};

export type CommunityReplyInput = {
  body: string;
  references?: References;
  /** A title that staff attach to a request. */
  attachContentItemId?: string;
  idempotencyKey?: string;
};

export type CommunityRequestInput = {
  headline: string | null;
  body: string | null;
  targetFreeText: string | null;
  targetContentItemId: string | null;
  targetImdbId: string | null;
  targetTmdbId: string | null;
};

export type CommunityReportInput = {
  targetKind: 'POST' | 'REPLY';
  targetId: string;
  reason: string;
  note: string | null;
};

export type CommunityPostPatch = { body?: string; headline?: string; spoiler?: boolean };

export async function createCommunityPost(
  { flair, headline, body, spoiler, references, idempotencyKey }: CommunityPostInput,
  options?: ApiRequestOptions,
): Promise<CommunityPost> {
  const title = headline?.trim();
  const post = {
    flair,
    body,
    ...(title && { headline: title }),
    ...(spoiler && { spoiler: true }),
    ...given(references),
  };
  const written = await signallingPolicy(async () =>
    postFrom(await apiPost(COMMUNITY_POSTS_PATH, post, attempt(options, idempotencyKey))),
  );
  ownPageChanged.tell('posts');
  return written;
}

export async function editCommunityPost(
  postId: string,
  patch: CommunityPostPatch,
  options?: ApiRequestOptions,
): Promise<unknown> {
  return signallingPolicy(() => apiPatch(communityPostPath(postId), patch, options));
}

export async function withdrawCommunityPost(postId: string, options?: ApiRequestOptions): Promise<void> {
  await apiDelete(communityPostPath(postId), options);
  ownPageChanged.tell('posts');
}

/** An answer that can't be read says nothing about the text: under its key, it may be sent again. */
function attempt(options: ApiRequestOptions | undefined, key: string | undefined): ApiRequestOptions {
  return { ...withAttemptKey(options, key), expectBody: true };
}

/** Answers the whole thread, with the new reply in it. */
export async function replyToCommunityPost(
  postId: string,
  { idempotencyKey, references, ...reply }: CommunityReplyInput,
  options?: ApiRequestOptions,
): Promise<CommunityThreadPage> {
  const path = communityPostRepliesPath(postId);
  const thread = await signallingPolicy(async () =>
    threadFrom(await apiPost(path, { ...reply, ...given(references) }, attempt(options, idempotencyKey))),
  );
  ownPageChanged.tell('replies');
  return thread;
}

export async function editCommunityReply(
  replyId: string,
  body: string,
  options?: ApiRequestOptions,
): Promise<void> {
  await signallingPolicy(() => apiPatch(communityReplyPath(replyId), { body }, options));
}

export async function withdrawCommunityReply(replyId: string, options?: ApiRequestOptions): Promise<void> {
  await apiDelete(communityReplyPath(replyId), options);
  ownPageChanged.tell('replies');
}

export async function reactToCommunityPost(
  postId: string,
  options?: ApiRequestOptions,
): Promise<CommunityReactionResult> {
  return turnOn(communityPostReactionPath(postId), options);
}

export async function unreactToCommunityPost(
  postId: string,
  options?: ApiRequestOptions,
): Promise<CommunityReactionResult> {
  return turnOff(communityPostReactionPath(postId), options);
}

export async function reactToCommunityReply(
  replyId: string,
  options?: ApiRequestOptions,
): Promise<CommunityReactionResult> {
  return turnOn(communityReplyReactionPath(replyId), options);
}

export async function unreactToCommunityReply(
  replyId: string,
  options?: ApiRequestOptions,
): Promise<CommunityReactionResult> {
  return turnOff(communityReplyReactionPath(replyId), options);
}

export async function createCommunityRequest(
  input: CommunityRequestInput,
  options?: ApiRequestOptions,
): Promise<CommunityRequestReceipt> {
  const receipt = await signallingPolicy(async () =>
    requestReceiptFrom(await apiPost(COMMUNITY_REQUESTS_PATH, input, { ...options, mustBeWhole: true })),
  );
  ownPageChanged.tell('posts');
  return receipt;
}

/** Told when the member begins or ends to back a request, which may be shown in several places. */
export const requestBacked = createEvent<[postId: string, joined: boolean]>();

/** The member wants the requested title too. */
export async function joinCommunityRequest(
  postId: string,
  options?: ApiRequestOptions,
): Promise<CommunityReactionResult> {
  const answer = await turnOn(communityRequestJoinPath(postId), options);
  requestBacked.tell(postId, answer.joined ?? true);
  return answer;
}

export async function leaveCommunityRequest(
  postId: string,
  options?: ApiRequestOptions,
): Promise<CommunityReactionResult> {
  const answer = await turnOff(communityRequestJoinPath(postId), options);
  requestBacked.tell(postId, answer.joined ?? false);
  return answer;
}

export async function reportCommunityContent(
  input: CommunityReportInput,
  options?: ApiRequestOptions,
): Promise<CommunityReportReceipt> {
  return reportReceiptFrom(await apiPost(COMMUNITY_REPORTS_PATH, input, { ...options, expectBody: true }));
}

/** The bio as it was saved; none where the member took it away. */
export async function updateCommunityBio(
  bio: string,
  options?: ApiRequestOptions,
): Promise<{ bio: string | null }> {
  const answer = fields(await apiPut(COMMUNITY_ME_BIO_PATH, { bio }, { ...options, mustBeWhole: true }));
  ownPageChanged.tell('bio');
  return { bio: text(answer?.bio) ?? null };
}

async function turnOn(path: string, options?: ApiRequestOptions): Promise<CommunityReactionResult> {
  return signallingPolicy(async () => reactionFrom(await apiPut(path, undefined, options)));
}

async function turnOff(path: string, options?: ApiRequestOptions): Promise<CommunityReactionResult> {
  return reactionFrom(await apiDelete(path, options));
}

function given(references: References): { references?: CommunityReferenceSpan[] } {
  return references?.length ? { references } : {};
}
