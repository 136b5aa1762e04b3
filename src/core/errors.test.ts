/*
 * Checks how failures are classified and worded: which refusals demand an action or mean a blocked
 * address, how long a rate limit lasts, what is worth repeating and which text is shown. Errors
 * are built directly from answer bodies, so no request is made.
 */
import { setDeviceOffline } from './api/deviceOffline';
import {
  ApiError,
  errorMessage,
  isIpBlockedError,
  isTransientFailure,
  NetworkError,
  SessionPersistenceError,
  type ApiErrorBody,
} from './errors';

/**
 * The body is spread last, so a row can replace the 403 with a status of its own, as the last row
 * does with 400.
 */
const refused = (body: ApiErrorBody) => new ApiError({ status: 403, ...body });
const field = (name: string) => ({ field: name, message: `${name}?` });

// Each row gives a label, the body, the expected forced action and whether it counts as an IP
// block. The password wins over an email listed before it, because the order of the app's own
// field list decides. A forced action also rules out a block, even beside the code IP_BLOCKED.
test.each<[string, ApiErrorBody, string | null, boolean]>([
  [
    'a code',
    { metadata: { errorCode: 'consent.acceptance.required' } },
    'consent.acceptance.required',
    false,
  ],
  [
    'fields, the password first',
    { errors: [field('email'), field('password')] },
    'auth.password.change.required',
    false,
  ],
  [
    'a demand beside a block',
    { metadata: { errorCode: 'IP_BLOCKED' }, errors: [field('password')] },
    'auth.password.change.required',
    false,
  ],
  ['a block by code', { metadata: { errorCode: 'IP_BLOCKED' } }, null, true],
  ['a block by its text', { message: 'Your IP address has been blocked' }, null, true],
  ['a text that only looks so', { message: 'Shipping blocked' }, null, false],
  ['a suspension', { message: 'IP blocked', metadata: { errorCode: 'ACCOUNT_SUSPENDED' } }, null, false],
  ['no refusal', { status: 400, metadata: { errorCode: 'consent.acceptance.required' } }, null, false],
])('a refusal by %s', (_, body, forcedAction, ipBlocked) => {
  const error = refused(body);
  expect([error.forcedActionCode, isIpBlockedError(error)]).toEqual([forcedAction, ipBlocked]);
});

test('only a rate limit says how long to wait', () => {
  const wait = (status: number, metadata: Record<string, unknown> | null) =>
    new ApiError({ status, metadata }).retryAfter;
  // A 429 without a number falls back to 60 seconds, and a 503 gives null although its metadata
  // names 30.
  expect([wait(429, null), wait(429, { retryAfter: 30 }), wait(503, { retryAfter: 30 })]).toEqual([
    60,
    30,
    null,
  ]);
});

test('what may succeed a little later', () => {
  // Not called NetworkError, yet one by kind.
  class IdentityUnavailable extends NetworkError {
    /**
     * The changed name shows that the check goes by class and not by name.
     */
    override name = 'IdentityUnavailable';
  }
  const failures = [500, 429, 404].map((status) => new ApiError({ status }));
  const all = [...failures, new IdentityUnavailable(), new SessionPersistenceError(), null];
  expect(all.map(isTransientFailure)).toEqual([true, true, false, true, false, false]);
});

test('a failure is told in the words of the backend, or in ours', () => {
  expect(errorMessage(new ApiError({ status: 400, message: 'Too short' }), 'en')).toBe('Too short');
  expect(errorMessage(new ApiError({ status: 500 }), 'en')).toBe('An unexpected error occurred');
  expect(errorMessage(new NetworkError(), 'en')).toBe(
    "Couldn't connect. Check your connection and try again.",
  );
  // The text is chosen when errorMessage runs, so the flag has to change after the online check
  // above. Nothing here sets it back, and a later test in this file would start offline.
  setDeviceOffline(true);
  expect(errorMessage(new NetworkError(), 'en')).toBe("You're offline. Saved pages still work.");
});
