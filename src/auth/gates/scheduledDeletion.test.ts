/*
 * Checks how long a scheduled deletion is kept, announced and counted down. The record is module
 * state that carries over between tests, so their order counts: the first must leave it empty for
 * the second.
 */
import { notifySessionReset } from '../../core/session/sessionReset';
import {
  claimScheduledDeletionAnnouncement,
  currentScheduledDeletion,
  forgetScheduledDeletionAfterSignIn,
  recordScheduledDeletion,
  refreshScheduledDeletionDays,
} from './scheduledDeletion';

const scheduledFor = '2026-06-30T12:00:00.000Z';
const time = Date.parse(scheduledFor);
const HOUR = 3_600_000;

test('a scheduled deletion outlives the sign-out that follows it, and no other', () => {
  recordScheduledDeletion({ scheduledFor, days: 30 });
  // No reset has happened yet, so this changes nothing.
  forgetScheduledDeletionAfterSignIn();
  notifySessionReset();
  expect(currentScheduledDeletion()).toEqual({ scheduledFor, days: 30 });
  notifySessionReset();
  expect(currentScheduledDeletion()).toBeNull();

  recordScheduledDeletion({ scheduledFor, days: 30 });
  notifySessionReset();
  forgetScheduledDeletionAfterSignIn();
  expect(currentScheduledDeletion()).toBeNull();
});

test('each deletion is read out once', () => {
  expect(claimScheduledDeletionAnnouncement()).toBe(false);
  recordScheduledDeletion({ scheduledFor, days: 30 });
  expect([claimScheduledDeletionAnnouncement(), claimScheduledDeletionAnnouncement()]).toEqual([true, false]);
});

// The days are rounded up and stop at zero: 36 hours are 1.5 days and give 2, one millisecond
// gives 1, and an hour too late gives 0.
test.each([
  [time - 36 * HOUR, 2],
  [time - 1, 1],
  [time + HOUR, 0],
])('at %s there are %s days left', (now, days) => {
  recordScheduledDeletion({ scheduledFor, days: 30 });
  refreshScheduledDeletionDays(now);
  expect(currentScheduledDeletion()?.days).toBe(days);
});
