/*
 * Answers whether the viewer may write, and which translation key explains it if not. The composer
 * state from the backend supplies the reason; the functions here map it to a refusal, to a missing
 * username or to a restriction with an end date. Comparing handles is shared by the replay after
 * sign-in and by the check whether a hit is the viewer's own. Nothing here keeps state or
 * translates.
 */
import { fields, oneOf } from '../../../core/narrow';
import { COMMUNITY_HANDLE_REQUIRED_ERROR_CODE } from '../records/codes';
import { communityLabelKey } from '../records/labels';
import { COMMUNITY_BODY_MAX_LENGTH, COMMUNITY_BODY_MAX_LENGTH_BELOW_FLOOR } from '../records/limits';
import type { CommunityRestrictions } from '../records/members';
import type { CommunityComposerState } from '../records/posts';
import {
  COMMUNITY_COMPOSABLE_FLAIRS,
  COMMUNITY_COMPOSER_REASONS,
  type CommunityComposableFlair,
} from '../records/vocabulary';

/** Who may write, and why not. */

export const COMMUNITY_COMPOSER_REASON_FALLBACK_KEY = 'community.composer.reason.unavailable';

/** Why a guest is asked to sign in. */
export const COMMUNITY_SIGN_IN_REASON_KEYS = {
  post: 'community.signIn.post',
  reply: 'community.signIn.reply',
  like: 'community.signIn.like',
  meToo: 'community.signIn.meToo',
  report: 'community.signIn.report',
  block: 'community.signIn.block',
} as const;

export function communityBodyMaxLength(belowFloor: boolean): number {
  return belowFloor ? COMMUNITY_BODY_MAX_LENGTH_BELOW_FLOOR : COMMUNITY_BODY_MAX_LENGTH;
}

/**
 * With requests switched off, only DISCUSSION can be chosen.
 */
export function communityComposableFlairs(requestsEnabled: boolean): readonly CommunityComposableFlair[] {
  return requestsEnabled ? COMMUNITY_COMPOSABLE_FLAIRS : ['DISCUSSION'];
}

export function communityComposerReasonLabelKey(reason: string): string {
  return `${communityLabelKey('composer', 'reason')}.${reason}`;
}

/** What stands in place of a composer that is closed. */
export function communityComposerRefusalKey(
  reason: string | null | undefined,
  surface: 'feed' | 'thread' = 'feed',
): string {
  // Comes before the lookup, because NOT_SIGNED_IN is also a known reason and would otherwise get
  // the general wording in a thread.
  if (reason === 'NOT_SIGNED_IN' && surface === 'thread') return 'community.thread.signInToReply';
  // A reason that the list does not contain gets the fallback key, so no key without a translation
  // is built from it.
  const known = oneOf<string>(COMMUNITY_COMPOSER_REASONS, reason);
  return known ? communityComposerReasonLabelKey(known) : COMMUNITY_COMPOSER_REASON_FALLBACK_KEY;
}

/** The backend knows best; before its first answer, whoever is known here counts as signed in. */
export function isCommunityViewerSignedIn(
  composer: CommunityComposerState | null | undefined,
  identity: string | null | undefined,
): boolean {
  // Once there is a composer state, the local identity no longer counts. Any reason other than
  // NOT_SIGNED_IN, also none, means signed in.
  return composer ? composer.reason !== 'NOT_SIGNED_IN' : Boolean(identity);
}

/** A guest who signs in as the author neither likes nor backs their own post. */
export function shouldReplayAfterSignIn(
  authorHandle: string | null | undefined,
  username: string | null | undefined,
): boolean {
  const author = comparable(authorHandle);
  // ' Usher ' and 'usher' are the same person, so nothing is replayed. An author without a handle
  // cannot be recognized, and the action goes ahead.
  return author === '' || author !== comparable(username);
}

/** Whether somebody who was found is the viewer. */
export function isCommunityHitByViewer(
  authorHandle: string | null | undefined,
  viewerHandle: string | null | undefined,
): boolean {
  // The exact opposite of the replay rule, so a hit whose author has no handle is never the
  // viewer's, even if the viewer has none either.
  return !shouldReplayAfterSignIn(authorHandle, viewerHandle);
}

const comparable = (handle: string | null | undefined) => (handle ?? '').trim().toLowerCase();

export function isCommunityHandleRequired(error: unknown): boolean {
  return fields(error)?.errorCode === COMMUNITY_HANDLE_REQUIRED_ERROR_CODE;
}

/** Nothing but a username is missing. */
export function isCommunityHandleGate(composer: CommunityComposerState | null | undefined): boolean {
  // The reason alone is not enough: if `canPost` is true, the gate stays open whatever the reason
  // says.
  return Boolean(composer) && !composer?.canPost && composer?.reason === 'HANDLE_REQUIRED';
}

export function isCommunityOnboardingViewer({
  isGuest,
  belowFloor,
}: {
  isGuest: boolean;
  belowFloor: boolean;
}): boolean {
  return isGuest || belowFloor;
}

export function isCommunityRestrictionLineReadable(
  reason: string | null | undefined,
  scopePublicId?: string | null,
): boolean {
  // A ban from a scope can only be explained where the scope is known; a ban from everywhere needs
  // none.
  return reason === 'BANNED' || (reason === 'BANNED_FROM_SCOPE' && Boolean(scopePublicId));
}

/** How long the member may not write, here or anywhere. */
export function communityRestrictionLine(
  restrictions: CommunityRestrictions | null | undefined,
  reason: string | null | undefined,
  scopePublicId?: string | null,
): { key: string; until: string | null } | null {
  if (!restrictions || !isCommunityRestrictionLineReadable(reason, scopePublicId)) return null;
  if (reason === 'BANNED') {
    const { postingRestricted, postingRestrictedPermanently, postingRestrictedUntil: until } = restrictions;
    if (!postingRestricted) return null;
    // Permanent is asked before the date, so a leftover date cannot make a permanent restriction
    // look temporary.
    if (postingRestrictedPermanently) return { key: 'community.restrictions.permanent', until: null };
    // Neither permanent nor dated gives no line, unlike a scope ban below, where a missing date
    // means permanent.
    return until ? { key: 'community.restrictions.until', until } : null;
  }
  // Only the ban for this very scope counts; bans from other scopes are passed over.
  const ban = restrictions.scopeBans?.find(({ publicId }) => publicId === scopePublicId);
  if (!ban) return null;
  return ban.until
    ? { key: 'community.restrictions.scopeUntil', until: ban.until }
    : { key: 'community.restrictions.scopePermanent', until: null };
}
