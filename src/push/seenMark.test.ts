/*
 * Drives the seen mark through one run on a mocked clock: a skipped write, a successful one, a
 * rate-limited one, then two around a session reset. The order matters, as each step relies on the
 * wait the one before it left behind.
 */
import { trouble } from '../../tools/jest/control';
import { signIn } from '../../tools/jest/session';
import { notifySessionReset } from '../core/session/sessionReset';
import { markNotificationsSeenOnce, NOTIFICATIONS_SEEN_MIN_INTERVAL_MS } from './seenMark';

const path = '/notifications/seen';

test('the mark is written as often as the backend takes it, and another member needn’t wait', async () => {
  const clock = jest.spyOn(Date, 'now').mockReturnValue(1_000_000);
  await signIn();
  expect(await markNotificationsSeenOnce('en', 0)).toBe(false);
  expect(await markNotificationsSeenOnce('en', 3)).toBe(true);
  expect(await markNotificationsSeenOnce('en', 3)).toBe(false);

  clock.mockReturnValue(1_000_000 + NOTIFICATIONS_SEEN_MIN_INTERVAL_MS);
  await trouble({ kind: 'limited', path, times: 1, retryAfter: 120 });
  expect(await markNotificationsSeenOnce('en', 3)).toBe(false);
  // The 120 seconds asked for have one second left, so no write goes out.
  clock.mockReturnValue(1_000_000 + NOTIFICATIONS_SEEN_MIN_INTERVAL_MS + 119_000);
  expect(await markNotificationsSeenOnce('en', 3)).toBe(false);

  await trouble({ kind: 'slow', path, times: 1, delayMs: 30 });
  notifySessionReset();
  const late = markNotificationsSeenOnce('en', 3);
  // The second reset disowns the slow write; without it the next call would join that write and
  // answer false.
  notifySessionReset();
  expect(await markNotificationsSeenOnce('en', 3)).toBe(true);
  await late;
});
