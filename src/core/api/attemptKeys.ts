import { useMemo } from 'react';

import { randomId } from '../../device/randomId';
import { ApiError } from '../errors';
import { createStore, type Store } from '../state/store';

export const IDEMPOTENCY_HEADER = 'Idempotency-Key';
const IN_FLIGHT_CODE = 'IDEMPOTENCY_IN_FLIGHT';
const KEYS_HELD = 20;

/** The keys by which the backend knows the same post, sent twice, for one. */
export type AttemptKeys = {
  /** The same text has the same key until its attempt is over. */
  keyFor(payload: string): string;
  /** Told once after each write; without an error it has succeeded. */
  settle(error?: unknown): void;
};

/** Sent and not decided on yet: each payload with its key. */
export type OpenAttempts = Pick<Store<readonly (readonly [payload: string, key: string])[]>, 'get' | 'set'>;

export function createAttemptKeys(
  makeKey: () => string = randomId,
  open: OpenAttempts = createStore<ReturnType<OpenAttempts['get']>>([]),
): AttemptKeys {
  let asked: string | undefined;
  return {
    keyFor(payload) {
      asked = payload;
      const keys = new Map(open.get());
      const key = keys.get(payload) ?? makeKey();
      open.set([...keys.set(payload, key)].slice(-KEYS_HELD));
      return key;
    },
    settle(error) {
      if (attemptSettledBy(error)) open.set(open.get().filter(([payload]) => payload !== asked));
    },
  };
}

/** Those of a screen; with `open`, they outlive it. */
export function useAttemptKeys(open?: OpenAttempts): AttemptKeys {
  return useMemo(() => createAttemptKeys(undefined, open), [open]);
}

/** Whether the backend has decided. Otherwise the text may have arrived all the same, and is sent under its old key. */
export function attemptSettledBy(error: unknown): boolean {
  if (!(error instanceof ApiError)) return error === undefined || error === null;
  return error.status >= 400 && error.status < 500 && error.errorCode !== IN_FLIGHT_CODE;
}

export function withAttemptKey<Options extends { headers?: Record<string, string> }>(
  options: Options | undefined,
  key: string | null | undefined,
): Options | { headers: Record<string, string> } | undefined {
  return key?.trim() ? { ...options, headers: { ...options?.headers, [IDEMPOTENCY_HEADER]: key } } : options;
}
