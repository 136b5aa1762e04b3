/*
 * Runs the "me too" of a request: joining, leaving after a confirmation, and joining late once a
 * guest has signed in or a member has a username. A member's press goes through `toggle` to
 * `write`, which shows the new state first and lets `settle` correct it from the answer or the
 * failure. A guest's press only starts the sign-in; its callback sets `ready`, and an effect then
 * joins. The ref `running` holds the id of the request being handled, and must be released on
 * every way out.
 */
import { useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';

import { confirmChoice } from '../../chrome/sheets/confirm';
import { useNotice } from '../../chrome/sheets/notice';
import { ApiError, errorMessage, isAbortError, rateLimitWait } from '../../core/errors';
import { logger } from '../../core/logger';
import { useOnEvent } from '../../core/state/event';
import { useToast } from '../../design/toast/ToastProvider';
import { useRateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { joinCommunityRequest, leaveCommunityRequest, requestBacked } from '../model/client/writes';
import type { CommunityPost } from '../model/records/posts';
import {
  COMMUNITY_SIGN_IN_REASON_KEYS,
  communityComposerReasonLabelKey,
  isCommunityHandleRequired,
} from '../model/rules/composing';
import { useAuthorGuardedSignIn, type RequireHandle, type RequireSignIn } from '../screen/signIn';
import { useItemState } from './itemState';

export type CommunityMeTooProps = {
  locale: LocaleCode;
  post: CommunityPost;
  isMine: boolean;
  /** A member may back requests now. */
  canJoin: boolean;
  /** Given for guests. */
  onRequireSignIn?: RequireSignIn;
  onRequireHandle?: RequireHandle;
  /** Called after each write, so that the post is read again. */
  onChanged?: () => void;
  hostRateLimited?: boolean;
  /** Whether it is certain by now who looks. */
  viewerKnown?: boolean;
  dense?: boolean;
};

const LOG = 'CommunityMeToo';

type Backing = {
  joined: boolean;
  busy: boolean;
  /**
   * True from the moment a username is asked for until the member gives up, or the join is tried
   * again.
   */
  choosingHandle: boolean;
  /** What the request waited for before it can be backed. */
  ready: 'signedIn' | 'named' | null;
  isGuest: boolean;
  /** The copy that `joined` was taken from. The next one may know better, unless the member has pressed since. */
  copy: CommunityPost | null;
};

/** What "me too" shows and does. A press shows at once; the answer settles it, and a failure takes it back. */
export function useMeToo({
  locale,
  post,
  onRequireSignIn,
  onRequireHandle,
  onChanged,
}: Pick<CommunityMeTooProps, 'locale' | 'post' | 'onRequireSignIn' | 'onRequireHandle' | 'onChanged'>) {
  const { id, viewerJoined: known = false } = post;
  const { parkAction } = useNotice();
  const toast = useToast();
  const rateLimit = useRateLimit();
  const signInFirst = useAuthorGuardedSignIn(onRequireSignIn);

  const isGuest = onRequireSignIn !== undefined;
  // A guest gets no `copy`, so newer copies of the post change nothing until `isGuest` flips and
  // the state is taken from the post afresh.
  const fromPost = { isGuest, joined: known, copy: isGuest ? null : post };
  const [backing, change] = useItemState<Backing>(id, () => ({
    ...fromPost,
    busy: false,
    choosingHandle: false,
    ready: null,
  }));
  // State is corrected while rendering, so the outdated value is never drawn. Only one newer copy
  // is accepted: it sets `copy` to null, which closes this branch for those that follow.
  if (backing.isGuest !== isGuest) change(() => fromPost);
  else if (backing.copy && backing.copy !== post) change(() => ({ joined: known, copy: null }));
  // Clearing `copy` keeps a post read earlier from overwriting what the event has just reported.
  useOnEvent(requestBacked, (postId, joined) => {
    if (postId === id) change(() => ({ joined, copy: null }));
  });

  // Two presses can come before the next drawing.
  const running = useRef<string | null>(null);
  const shownId = useRef(id);
  // `write` compares this with its own `id` after waiting, as the view may show another post by
  // then. `void` keeps the id from being returned to React as a cleanup.
  useLayoutEffect(() => void (shownId.current = id), [id]);

  // Sends one join or leave. `mayAskForHandle` says whether a missing username may open the
  // question for one, or is reported like other failures.
  const write = async (join: boolean, mayAskForHandle: boolean) => {
    running.current = id;
    change(() => ({ busy: true, joined: join, choosingHandle: false, copy: null }));
    try {
      const answer = await (join ? joinCommunityRequest(id) : leaveCommunityRequest(id));
      // The backend's word wins over the press; the pressed value stands in only when the answer
      // leaves `joined` out.
      const joined = answer.joined ?? join;
      settle(joined);
      if (!join && !joined) toast.show(t(locale, 'community.request.left'), { tone: 'success' });
      // `changed` keeps the thanks from appearing when the member had already joined.
      if (join && joined && answer.changed)
        toast.show(t(locale, 'community.request.joinedToast'), { tone: 'success' });
      onChanged?.();
    } catch (error) {
      // Goes back to the state before the press: a failed join (`join` true) settles on false. It
      // comes before the abort check, so that an aborted write also frees the lock.
      settle(!join);
      if (isAbortError(error)) return;
      const canAsk = mayAskForHandle && onRequireHandle && shownId.current === id;
      if (isCommunityHandleRequired(error) && canAsk) askForHandle(onRequireHandle);
      else if (error instanceof ApiError && error.isUnauthorized) {
        logger.warn(LOG, 'me-too met a 401; parked for replay after sign-in');
        // Replays `write` with the same direction rather than `toggle`, so a confirmed leave is
        // not confirmed twice. It is dropped if this request is already being written.
        parkAction(() => {
          if (running.current !== id) void write(join, mayAskForHandle);
        });
      } else tell(error);
    }
  };
  // Clears the lock only if it still belongs to this post, since a write for another post may have
  // taken it meanwhile.
  const release = () => {
    if (running.current === id) running.current = null;
  };
  const settle = (joined: boolean) => {
    release();
    change(() => ({ busy: false, joined }));
  };
  const askForHandle = (requireHandle: NonNullable<typeof onRequireHandle>) => {
    logger.warn(LOG, 'join needs a username; asking for one');
    change(() => ({ choosingHandle: true }));
    requireHandle(
      () => change(() => ({ ready: 'named' })),
      t(locale, communityComposerReasonLabelKey('HANDLE_REQUIRED')),
      () => change(() => ({ choosingHandle: false })),
    );
  };
  const tell = (error: unknown) => {
    const wait = rateLimitWait(error);
    if (wait !== null) {
      logger.warn(LOG, 'me-too rate limited');
      rateLimit.setRateLimited(wait);
      return;
    }
    logger.error(LOG, 'me-too failed', error, { userImpact: 'shown' });
    toast.show(errorMessage(error, locale), { tone: 'error' });
  };

  const toggle = async (mayAskForHandle: boolean) => {
    if (running.current === id || rateLimit.isRateLimited) return;
    if (backing.joined) {
      // The lock is taken before the dialog opens, so a second press can't open another one. Any
      // answer but 'confirm' has to give it back.
      running.current = id;
      const answer = await confirmChoice(locale, {
        title: t(locale, 'community.request.leaveConfirmTitle'),
        body: t(locale, 'community.request.leaveConfirmBody'),
        confirmLabel: t(locale, 'community.request.leaveConfirm'),
      });
      if (answer !== 'confirm') return release();
    }
    await write(!backing.joined, mayAskForHandle);
  };

  const joinNow = useEffectEvent(() => {
    change(() => ({ ready: null, choosingHandle: false }));
    // After 'signedIn' a username may still be asked for; after 'named' it may not, which prevents
    // asking in a loop. `backing` is this rendering's copy, so `ready` is still readable although
    // it was just cleared. Someone who has joined already is left alone, as `toggle` would offer
    // to leave.
    if (!backing.joined) void toggle(backing.ready === 'signedIn');
  });
  useEffect(() => {
    if (backing.ready) joinNow();
  }, [backing.ready]);

  return {
    ...backing,
    rateLimit,
    press() {
      if (!isGuest) void toggle(true);
      else
        signInFirst(
          () => change(() => ({ ready: 'signedIn' })),
          t(locale, COMMUNITY_SIGN_IN_REASON_KEYS.meToo),
          post.author?.handle,
        );
    },
  };
}
