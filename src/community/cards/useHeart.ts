import { useEffect, useEffectEvent, useRef } from 'react';

import { useNotice } from '../../chrome/sheets/notice';
import { ApiError, isAbortError, rateLimitWait } from '../../core/errors';
import { logger } from '../../core/logger';
import { useAuth } from '../../core/session/authContext';
import { useToast } from '../../design/toast/ToastProvider';
import { useRateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CommunityReactionResult, Maybe } from '../model/records/posts';
import { COMMUNITY_SIGN_IN_REASON_KEYS, shouldReplayAfterSignIn } from '../model/rules/composing';
import type { RequireSignIn } from '../screen/signIn';
import { useItemState } from './itemState';

export type CommunityReactionProps = {
  locale: LocaleCode;
  /** The viewer's like and the number of likes as the backend last said. */
  reacted: boolean;
  count: number;
  onReact: () => Promise<CommunityReactionResult>;
  onUnreact: () => Promise<CommunityReactionResult>;
  /** Called after each write, so that the item is read again. */
  onReconcile?: () => void;
  /** The viewer may not like now, but may take a like back. */
  disabled?: boolean;
  /** Given for guests. */
  onRequireSignIn?: RequireSignIn;
  locked?: boolean;
  ownPost?: boolean;
  removed?: boolean;
  authorHandle?: Maybe<string>;
  dense?: boolean;
  itemId: string;
};

type Heart = {
  filled: boolean;
  /** What the host last passed: a new value wins over what is shown. */
  reacted: boolean;
  busy: boolean;
  /** The viewer took back a like of their own post, which can't be pressed any more. */
  tookOwnBack: boolean;
  /** A guest pressed it, and is asked to sign in. */
  wanted: boolean;
};

/** What a heart shows and does. A press shows at once; the backend's answer settles it, and a failure takes it back. */
export function useHeart({
  locale,
  itemId,
  reacted,
  onReact,
  onUnreact,
  onReconcile,
  disabled = false,
  onRequireSignIn,
  ownPost = false,
  authorHandle,
}: CommunityReactionProps) {
  const { user } = useAuth();
  const { parkAction } = useNotice();
  const toast = useToast();
  const rateLimit = useRateLimit();
  const [heart, change] = useItemState<Heart>(itemId, () => ({
    filled: reacted,
    reacted,
    busy: false,
    tookOwnBack: false,
    wanted: false,
  }));
  if (heart.reacted !== reacted) change(() => ({ reacted, filled: reacted }));
  // Two presses can come before the next drawing.
  const running = useRef<string | null>(null);

  const write = async (like: boolean) => {
    if (running.current === itemId) return;
    running.current = itemId;
    // Whoever takes back a like of their own post would see the heart vanish before it is certain.
    change(() => ({ busy: true, ...((like || !ownPost) && { filled: like }) }));
    try {
      const answer = await (like ? onReact() : onUnreact());
      const filled = answer.reacted ?? like;
      settle(() => ({ filled, tookOwnBack: ownPost && !filled }));
      onReconcile?.();
    } catch (error) {
      settle((now) => ({ filled: now.reacted === reacted ? !like : now.reacted }));
      if (isAbortError(error)) return;
      logger.warn('CommunityParts', 'write failed', error);
      tell(error, () => void write(like));
    }
  };
  const settle = (next: (now: Heart) => Partial<Heart>) => {
    if (running.current === itemId) running.current = null;
    change((now) => ({ busy: false, ...next(now) }));
  };
  const tell = (error: unknown, again: () => void) => {
    const wait = rateLimitWait(error);
    if (error instanceof ApiError && error.isUnauthorized) parkAction(again);
    else if (wait !== null) rateLimit.setRateLimited(wait);
    else {
      const message = (error instanceof ApiError && error.message) || t(locale, 'community.error.react');
      toast.show(message, { tone: 'error' });
    }
  };

  const likeAsWanted = useEffectEvent(() => {
    change(() => ({ wanted: false }));
    if (!ownPost && !reacted && shouldReplayAfterSignIn(authorHandle, user?.username)) void write(true);
  });
  const isMember = user !== null;
  useEffect(() => {
    if (heart.wanted && isMember) likeAsWanted();
  }, [heart.wanted, isMember]);

  const refused = !onRequireSignIn && disabled && !heart.filled;
  return {
    filled: heart.filled,
    tookOwnBack: heart.tookOwnBack,
    refused,
    disabled: !onRequireSignIn && (refused || heart.busy || rateLimit.isRateLimited),
    rateLimit,
    press() {
      if (onRequireSignIn)
        onRequireSignIn(
          () => change(() => ({ wanted: true })),
          t(locale, COMMUNITY_SIGN_IN_REASON_KEYS.like),
        );
      else if (!refused && !rateLimit.isRateLimited) void write(!heart.filled);
    },
  };
}
