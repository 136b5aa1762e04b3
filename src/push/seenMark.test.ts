import { backend } from '../../backend/app';
import { signIn } from '../../tools/jest/session';
import { notifySessionReset } from '../core/session/sessionReset';
import { markNotificationsSeenOnce, NOTIFICATIONS_SEEN_MIN_INTERVAL_MS } from './seenMark';

const fail = (fault: object) =>
  backend.request('/__control/faults', {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ path: '/notifications/seen', times: 1, ...fault }),
  });

test('the mark is written as often as the backend takes it, and another member needn’t wait', async () => {
  const clock = jest.spyOn(Date, 'now').mockReturnValue(1_000_000);
  await signIn();
  expect(await markNotificationsSeenOnce('en', 0)).toBe(false);
  expect(await markNotificationsSeenOnce('en', 3)).toBe(true);
  expect(await markNotificationsSeenOnce('en', 3)).toBe(false);

  clock.mockReturnValue(1_000_000 + NOTIFICATIONS_SEEN_MIN_INTERVAL_MS);
  await fail({ kind: 'limited', retryAfter: 120 });
  expect(await markNotificationsSeenOnce('en', 3)).toBe(false);
  clock.mockReturnValue(1_000_000 + NOTIFICATIONS_SEEN_MIN_INTERVAL_MS + 119_000);
  expect(await markNotificationsSeenOnce('en', 3)).toBe(false);

  await fail({ kind: 'slow', delayMs: 30 });
  notifySessionReset();
  const late = markNotificationsSeenOnce('en', 3);
  notifySessionReset();
  expect(await markNotificationsSeenOnce('en', 3)).toBe(true);
  await late;
});
