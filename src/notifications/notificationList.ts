import { appendUniqueRows } from '../lists/paged/pagedListEngine';
import type { NotificationEntry } from '../push/notificationRecords';

/** The list under its day headings. */

export type NotificationDayBucket = 'today' | 'yesterday' | 'earlier';
export type NotificationListItem =
  { kind: 'head'; bucket: NotificationDayBucket } | { kind: 'row'; row: NotificationEntry };

const BUCKETS: readonly NotificationDayBucket[] = ['today', 'yesterday', 'earlier'];

export function isSameLocalDay(a: Date, b: Date): boolean {
  return a.getFullYear() === b.getFullYear() && a.getMonth() === b.getMonth() && a.getDate() === b.getDate();
}

export function notificationItemKey(item: NotificationListItem): string {
  return item.kind === 'head' ? `section-${item.bucket}` : item.row.id;
}

export function appendNotificationRows(
  rows: readonly NotificationEntry[],
  page: readonly NotificationEntry[],
): NotificationEntry[] {
  return appendUniqueRows(rows, page, ({ id }) => id);
}

function bucketOf({ createdAt }: NotificationEntry, now: Date): NotificationDayBucket | null {
  const created = new Date(createdAt ?? NaN);
  if (Number.isNaN(created.getTime())) return null;
  const yesterday = new Date(now);
  yesterday.setDate(now.getDate() - 1);
  if (isSameLocalDay(created, now)) return 'today';
  return isSameLocalDay(created, yesterday) ? 'yesterday' : 'earlier';
}

/** Headings only go back in time, each once: a row that stands out of order stays under the one above it. */
export function notificationListItems(
  rows: readonly NotificationEntry[],
  now: number,
): NotificationListItem[] {
  const today = new Date(now);
  const buckets = rows.map((row) => bucketOf(row, today));
  let heading: NotificationDayBucket | null = null;
  return rows.flatMap((row, index) => {
    const bucket: NotificationDayBucket =
      buckets[index] ?? heading ?? buckets.find((each) => each !== null) ?? 'today';
    const isLater = heading === null || BUCKETS.indexOf(bucket) > BUCKETS.indexOf(heading);
    const item = { kind: 'row', row } as const;
    if (!isLater) return [item];
    heading = bucket;
    return [{ kind: 'head', bucket }, item];
  });
}
