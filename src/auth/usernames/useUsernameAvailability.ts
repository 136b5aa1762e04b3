import { useEffect, useEffectEvent, useState } from 'react';

import { ApiError, isAbortError } from '../../core/errors';
import { logger } from '../../core/logger';
import { fields, flag, text } from '../../core/narrow';
import { useRateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import { checkUsernameAvailability } from '../account/profile';
import { normalizeUsername, validateUsernameFormat, type UsernameErrorKey } from './usernameRules';

export const USERNAME_CHECK_DEBOUNCE_MS = 500;
const DEFAULT_WAIT_S = 60;

export type UsernameCheck = {
  status: 'idle' | 'checking' | 'available' | 'taken' | 'invalid' | 'error';
  /** The backend's own sentence. */
  message: string | null;
  /** What is wrong with the name itself. */
  validationErrorKey: UsernameErrorKey | null;
  isRateLimited: boolean;
  retryAfter: number;
  /** The name on screen, once the backend said that it is free. */
  confirmedFor: string | null;
  retry: () => void;
  /** The backend is asked anew about this name: a save showed that its answer no longer holds. */
  forget: (name: string) => void;
};

type Answer = { available: boolean; message: string | null };
type Failure = { name: string; message: string | null; isRateLimit: boolean };

type Options = {
  /** The member's present name is never looked up. */
  currentUsername?: string | null;
  debounceMs?: number;
  locale?: LocaleCode;
};

/** Looks a name up while it is typed, each one once. */
export function useUsernameAvailability(
  typed: string,
  { currentUsername = null, debounceMs = USERNAME_CHECK_DEBOUNCE_MS, locale }: Options = {},
): UsernameCheck {
  const [settled, setSettled] = useState(typed);
  const [answers, setAnswers] = useState<ReadonlyMap<string, Answer>>(new Map());
  const [failure, setFailure] = useState<Failure | null>(null);
  const [retries, setRetries] = useState(0);
  const { isRateLimited, retryAfter, setRateLimited } = useRateLimit();

  useEffect(() => {
    const timer = setTimeout(() => {
      setSettled(typed);
      // A failure is no answer: whoever comes back to the name has it looked up again.
      setFailure((last) => (last?.name === normalizeUsername(typed) ? last : null));
    }, debounceMs);
    return () => clearTimeout(timer);
  }, [typed, debounceMs]);

  const name = normalizeUsername(settled);
  const typedName = normalizeUsername(typed);
  const isKept = (candidate: string) => !candidate || candidate === normalizeUsername(currentUsername);
  const validationErrorKey = isKept(name) ? null : validateUsernameFormat(name).errorKey;
  const answer = isKept(name) ? undefined : answers.get(name);
  const due = !isKept(name) && !validationErrorKey && !answer;

  const keep = useEffectEvent((found: Answer) => {
    setAnswers((known) => new Map(known).set(name, found));
    setFailure(null);
  });
  const fail = useEffectEvent((error: unknown) => {
    if (isAbortError(error)) return;
    logger.warn('Username', 'availability check failed', error);
    const refusal = error instanceof ApiError ? error : null;
    if (refusal?.isRateLimited) setRateLimited(refusal.retryAfter ?? DEFAULT_WAIT_S);
    setFailure({ name, message: refusal?.message || null, isRateLimit: refusal?.isRateLimited ?? false });
  });
  useEffect(() => {
    if (!due || isRateLimited) return;
    const token = new AbortController();
    const { signal } = token;
    lookUp(name, { signal, locale }).then(
      (found) => signal.aborted || keep(found),
      (error) => signal.aborted || fail(error),
    );
    return () => token.abort();
  }, [due, name, isRateLimited, retries, locale]);

  // When the wait is over, the name is looked up again by itself.
  const failed = failure?.name === name && (!failure.isRateLimit || isRateLimited) ? failure : null;
  const status = (): UsernameCheck['status'] => {
    if (typedName !== name) return isKept(typedName) ? 'idle' : 'checking';
    if (isKept(name)) return 'idle';
    if (validationErrorKey) return 'invalid';
    if (answer) return answer.available ? 'available' : 'taken';
    return failed || isRateLimited ? 'error' : 'checking';
  };
  const now = status();
  const isAnswered = now === 'available' || now === 'taken';
  return {
    status: now,
    message: (isAnswered ? answer?.message : now === 'error' && failed?.message) || null,
    validationErrorKey: now === 'invalid' ? validationErrorKey : null,
    isRateLimited,
    retryAfter,
    confirmedFor: now === 'available' ? name : null,
    retry: () => {
      setFailure(null);
      setRetries((count) => count + 1);
    },
    forget: (forgotten) =>
      setAnswers((known) => {
        const left = new Map(known);
        left.delete(normalizeUsername(forgotten));
        return left;
      }),
  };
}

async function lookUp(name: string, options: { signal: AbortSignal; locale?: LocaleCode }): Promise<Answer> {
  const answer = fields(await checkUsernameAvailability(name, options));
  const available = flag(answer?.available);
  if (available === undefined) throw new Error('the answer does not say whether the name is free');
  return { available, message: text(answer?.message) ?? null };
}

/** Only a name that is free as it stands on screen may be saved. */
export function usernameSubmitAllowed(check: Pick<UsernameCheck, 'confirmedFor'>, typed: string): boolean {
  return check.confirmedFor !== null && check.confirmedFor === normalizeUsername(typed);
}
