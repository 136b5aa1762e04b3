/*
 * Holds the allowed transports and digest cadences, and the pure checks on quiet hours, pauses and
 * write results. The union types are derived from the same lists that the runtime checks use, so
 * the two can't drift apart. The validators return problems instead of throwing, and an empty list
 * means that the input passed. Nothing here keeps state or reads the clock: the caller passes in
 * the hour or the present time.
 */
import { oneOf } from '../core/narrow';
import type {
  NotificationProfilePatch,
  NotificationSettings,
  NotificationTypeSetting,
  TransportSetting,
} from './notificationRecords';

/** How and when notifications reach a member. */

export const NOTIFICATION_TRANSPORTS = ['email', 'sms', 'push', 'voice', 'in_app', 'webhook'] as const;
export type NotificationTransport = (typeof NOTIFICATION_TRANSPORTS)[number];
export const DIGEST_CADENCES = ['off', 'daily', 'weekly'] as const;
export type DigestCadence = (typeof DIGEST_CADENCES)[number];

export const QUIET_HOURS_MIN = 0;
export const QUIET_HOURS_MAX = 23;

export const NOTIFICATION_PROFILE_HAS_TIMEZONE = true;
export const NOTIFICATION_PROFILE_ERROR_CODES = [
  'UNKNOWN_DIGEST_CADENCE',
  'DEGENERATE_QUIET_HOURS',
  'PAUSE_END_IN_THE_PAST',
  'PAUSE_END_WITHOUT_PAUSE',
] as const;
export const NOTIFICATION_CATEGORY_ERROR_CODE = 'unknown_category';

export type QuietHours = { enabled: boolean; start: number; end: number };
export type FieldProblem = {
  field: 'quietHoursStart' | 'quietHoursEnd' | 'pausedUntil';
  code: 'out-of-range' | 'degenerate' | 'unknown' | 'in-the-past';
};

export function isKnownTransport(value: unknown): value is NotificationTransport {
  return oneOf(NOTIFICATION_TRANSPORTS, value) !== undefined;
}

export function isKnownDigestCadence(value: unknown): value is DigestCadence {
  return oneOf(DIGEST_CADENCES, value) !== undefined;
}

export function isLocked({ disableable }: Pick<NotificationTypeSetting, 'disableable'>): boolean {
  return !disableable;
}

export function isDefaulted({ explicit }: Pick<TransportSetting, 'explicit'>): boolean {
  return !explicit;
}

/**
 * A count of 0 is a success that changed nothing. NaN, Infinity, -1 and the string '3' don't count
 * as a successful write.
 */
export function isSuccessfulWrite(count: unknown): boolean {
  return typeof count === 'number' && Number.isFinite(count) && count >= 0;
}

export function didWriteChangeAnything(count: unknown): boolean {
  return isSuccessfulWrite(count) && Number(count) > 0;
}

const isHour = (value: number) =>
  Number.isInteger(value) && value >= QUIET_HOURS_MIN && value <= QUIET_HOURS_MAX;

export function validateQuietHours({ enabled, start, end }: QuietHours): FieldProblem[] {
  const problems: FieldProblem[] = [];
  if (!isHour(start)) problems.push({ field: 'quietHoursStart', code: 'out-of-range' });
  if (!isHour(end)) problems.push({ field: 'quietHoursEnd', code: 'out-of-range' });
  // Equal hours are a problem only while quiet hours are enabled, and only once both are in range:
  // 24 and 24 give two out-of-range problems and no third.
  if (enabled && problems.length === 0 && start === end)
    problems.push({ field: 'quietHoursStart', code: 'degenerate' });
  return problems;
}

/** The hours may run past midnight. */
export function isWithinQuietHours({ enabled, start, end }: QuietHours, hour: number): boolean {
  if (!enabled || start === end) return false;
  // The start hour is included and the end hour isn't. With 22 to 7, hours 23 and 6 are within and
  // 7 is not; with 9 to 17, 9 is within and 17 is not.
  return start < end ? hour >= start && hour < end : hour >= start || hour < end;
}

export function validatePause(
  {
    paused,
    currentlyPaused,
    pausedUntil,
  }: Pick<NotificationSettings, 'paused' | 'currentlyPaused' | 'pausedUntil'>,
  nowIso: string,
): FieldProblem[] {
  if (!pausedUntil) return [];
  // An explicit `paused: false` wins over `currentlyPaused: true`, because `??` falls back only on
  // null or undefined.
  if (!(paused ?? currentlyPaused)) return [{ field: 'pausedUntil', code: 'unknown' }];
  // An unreadable time is never later than another.
  return Date.parse(pausedUntil) > Date.parse(nowIso) ? [] : [{ field: 'pausedUntil', code: 'in-the-past' }];
}

export function withProfileTimeZone(
  patch: NotificationProfilePatch,
  zone: string | null | undefined,
): NotificationProfilePatch {
  const timezone = zone?.trim();
  // A missing or blank zone returns the very same patch object, not a copy.
  return timezone ? { ...patch, timezone } : patch;
}
