/*
 * Answers what a list of notifications needs to know about its rows and pages: the kind of a row,
 * where it leads, whether it is new and whether more can be loaded. Each function takes only the
 * fields it uses and keeps no state. `notificationSeenWatermark` boils the entries down to one
 * time, which the checks for new entries then take as their watermark.
 */
import type { NotificationEntry, NotificationPageData } from './notificationRecords';

export const NOTIFICATION_DEFAULT_PAGING_MODE = 'page';
export const NOTIFICATION_CURSOR_INVALID_CODE = 'cursor-invalid';

const LANDED_PREFIX = 'catalog.availability.';
const LANDED_SUFFIX = '.available';

/** A title that somebody waited for, an answer of the support desk, or anything else. */
export type NotificationRowKind = 'landed' | 'staffReply' | 'neutral';

export function notificationRowKind({
  type,
  sourceType,
}: Pick<NotificationEntry, 'type' | 'sourceType'>): NotificationRowKind {
  // Both ends must match: `catalog.availability.film.available` has landed,
  // `catalog.availability.film.removed` has not.
  if (type?.startsWith(LANDED_PREFIX) && type.endsWith(LANDED_SUFFIX)) return 'landed';
  return sourceType === 'support_ticket' ? 'staffReply' : 'neutral';
}

export function isTombstoned({ unavailable }: Pick<NotificationEntry, 'unavailable'>): boolean {
  return unavailable;
}

type Leading = Pick<NotificationEntry, 'navigationTarget' | 'actionUrl'>;

export function resolveNavigation({ navigationTarget, actionUrl }: Leading): string | null {
  // `||` rather than `??`, so that a blank target also falls through to the action URL, and two
  // blank ones give null.
  return navigationTarget?.trim() || actionUrl?.trim() || null;
}

export function isNavigable(entry: Leading & Pick<NotificationEntry, 'unavailable'>): boolean {
  return !entry.unavailable && resolveNavigation(entry) !== null;
}

/**
 * A missing count stands for a single event.
 */
export function isAggregated({ aggregateCount = 1 }: Pick<NotificationEntry, 'aggregateCount'>): boolean {
  return aggregateCount > 1;
}

/**
 * A missing or unreadable time becomes NaN. Each comparison with NaN is false, so the callers test
 * for it where that answer would be wrong.
 */
const timeOf = (iso: string | null | undefined) => (iso ? Date.parse(iso) : NaN);

/** The latest moment up to which the member has seen their notifications. */
export function notificationSeenWatermark(
  entries: readonly Pick<NotificationEntry, 'seenAt'>[],
): string | null {
  let latest: string | null = null;
  for (const { seenAt } of entries) {
    const time = timeOf(seenAt);
    // Keeps the entry's own string, not a reformatted one. Unreadable times are skipped, and of
    // two equal times the first stays.
    if (seenAt && !Number.isNaN(time) && (latest === null || time > timeOf(latest))) latest = seenAt;
  }
  return latest;
}

export function isNotificationNewSince(
  { createdAt }: Pick<NotificationEntry, 'createdAt'>,
  watermark: string | null,
): boolean {
  const [created, seen] = [timeOf(createdAt), timeOf(watermark)];
  if (Number.isNaN(created)) return false;
  // Without a readable watermark, whatever has a readable creation time is new. An entry created
  // exactly at the watermark is not.
  return Number.isNaN(seen) || created > seen;
}

export function isNotificationNew(
  entry: Pick<NotificationEntry, 'seenAt' | 'createdAt'>,
  watermark: string | null,
): boolean {
  // An entry that was never seen is new even when it is older than the watermark.
  return !entry.seenAt || isNotificationNewSince(entry, watermark);
}

export type NotificationPagingMode = 'page' | 'cursor';

export function pagingParamFor(mode?: NotificationPagingMode | null): NotificationPagingMode {
  return mode ?? NOTIFICATION_DEFAULT_PAGING_MODE;
}

export function pagingModeOf({ paging }: Pick<NotificationPageData, 'paging'>): NotificationPagingMode {
  return paging === 'cursor' ? 'cursor' : 'page';
}

const isKnown = (value: number | null | undefined): value is number => value !== null && value !== undefined;

export function hasPageCounters({
  page,
  totalPages,
  totalElements,
}: Pick<NotificationPageData, 'page' | 'totalPages' | 'totalElements'>): boolean {
  return [page, totalPages, totalElements].every(isKnown);
}

export function hasMore({
  nextCursor,
  page,
  totalPages,
}: Pick<NotificationPageData, 'nextCursor' | 'page' | 'totalPages'>): boolean {
  if (nextCursor) return true;
  // Pages count from 0: page 0 of 2 has more, since 1 < 2, and page 1 of 2 has not. A missing
  // counter means no more.
  return isKnown(page) && isKnown(totalPages) && page + 1 < totalPages;
}

export function isInvalidCursor(code: string | null | undefined): boolean {
  return code === NOTIFICATION_CURSOR_INVALID_CODE;
}
