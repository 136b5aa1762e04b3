import { useState } from 'react';

import type { ApiRequestOptions } from '../../../core/api/apiClient';
import { ApiError } from '../../../core/errors';
import { randomId } from '../../../device/randomId';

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

export function createAttemptKeys(makeKey: () => string = randomId): AttemptKeys {
  const keys = new Map<string, string>();
  let asked: string | undefined;
  return {
    keyFor(payload) {
      asked = payload;
      const key = keys.get(payload) ?? makeKey();
      keys.set(payload, key);
      const [oldest] = keys.keys();
      if (oldest !== undefined && keys.size > KEYS_HELD) keys.delete(oldest);
      return key;
    },
    settle(error) {
      if (asked !== undefined && attemptSettledBy(error)) keys.delete(asked);
    },
  };
}

export function useAttemptKeys(): AttemptKeys {
  return useState(() => createAttemptKeys())[0];
}

/** Whether the backend has decided. Otherwise the text may have arrived all the same, and is sent under its old key. */
export function attemptSettledBy(error: unknown): boolean {
  if (error === undefined || error === null) return true;
  return error instanceof ApiError && error.status < 500 && error.errorCode !== IN_FLIGHT_CODE;
}

export function withAttemptKey(
  options: ApiRequestOptions | undefined,
  key: string | null | undefined,
): ApiRequestOptions | undefined {
  return key?.trim() ? { ...options, headers: { ...options?.headers, [IDEMPOTENCY_HEADER]: key } } : options;
}
