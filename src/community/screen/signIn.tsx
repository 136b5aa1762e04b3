import { useCallback, useEffect, useEffectEvent, useRef, useState, type ReactNode } from 'react';

import { AuthModal } from '../../auth/AuthModal';
import { useAuth } from '../../core/session/authContext';
import type { LocaleCode } from '../../i18n/locales';
import { shouldReplayAfterSignIn } from '../model/rules/composing';

type Action = () => void;
export type RequireSignIn = (retry: Action | undefined, reason: string) => void;
export type RequireHandle = (retry: Action, reason: string, onCancel?: Action) => void;

type Prompt = { retry?: Action; reason: string; mode: 'auth' | 'handle'; onCancel?: Action };

/**
 * One sign-in sheet for a screen of the community. What somebody wanted to do when they were asked to sign in, or to
 * choose a username, is done once they have. The screen has to draw `sheet`.
 */
export function useCommunitySignIn(locale: LocaleCode): {
  requireSignIn: RequireSignIn;
  requireHandle: RequireHandle;
  sheet: ReactNode;
} {
  const { status, user } = useAuth();
  const [prompt, setPrompt] = useState<Prompt | null>(null);
  // The sheet reports its success and closes in one go, before this screen is drawn again.
  const succeeded = useRef(false);

  // Both keep their identity: every post of a list gets them.
  const open = useCallback((next: Prompt) => {
    succeeded.current = false;
    setPrompt(next);
  }, []);
  const requireSignIn = useCallback<RequireSignIn>(
    (retry, reason) => open({ retry, reason, mode: 'auth' }),
    [open],
  );
  const isMember = status === 'authenticated';
  const hasHandle = Boolean(user?.username?.trim());
  const requireHandle = useCallback<RequireHandle>(
    (retry, reason, onCancel) => {
      if (isMember && hasHandle) retry();
      else open({ retry, reason, mode: isMember ? 'handle' : 'auth', onCancel });
    },
    [open, isMember, hasHandle],
  );

  const sheet = (
    <AuthModal
      locale={locale}
      visible={prompt !== null}
      reason={prompt?.reason}
      mode={prompt?.mode ?? 'auth'}
      onAuthenticated={() => {
        succeeded.current = true;
        setPrompt(null);
        prompt?.retry?.();
      }}
      onClose={() => {
        setPrompt(null);
        if (!succeeded.current) prompt?.onCancel?.();
      }}
    />
  );
  return { requireSignIn, requireHandle, sheet };
}

/**
 * Asks a guest to sign in for something that they want to do with a member's content, and does it afterwards, unless
 * they turn out to be that member.
 */
export function useAuthorGuardedSignIn(
  requireSignIn: RequireSignIn | undefined,
): (retry: Action | undefined, reason: string, notForHandle?: string | null) => void {
  const { user } = useAuth();
  const [replay, setReplay] = useState<{ retry: Action; notForHandle?: string | null } | null>(null);

  const run = useEffectEvent(({ retry, notForHandle }: NonNullable<typeof replay>) => {
    if (shouldReplayAfterSignIn(notForHandle, user?.username)) retry();
  });
  // The sheet may close before the member is known here.
  const handled = useRef(replay);
  const isKnown = user !== null;
  useEffect(() => {
    if (!replay || !isKnown || handled.current === replay) return;
    handled.current = replay;
    run(replay);
  }, [replay, isKnown]);

  return useCallback(
    (retry, reason, notForHandle) =>
      requireSignIn?.(retry && (() => setReplay({ retry, notForHandle })), reason),
    [requireSignIn],
  );
}
