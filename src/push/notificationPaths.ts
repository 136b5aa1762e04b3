/**
 * Gives the backend's notification addresses, as constants and as functions that put an id into
 * one. The functions build on each other: the address that marks an entry as read is the entry's
 * own address plus `/read`. The items with `{id}` in the closing list are templates to compare
 * against, not addresses to send to.
 */
export const NOTIFICATIONS_PATH = '/notifications';
export const NOTIFICATIONS_CATALOGUE_PATH = '/notifications/catalogue';
export const NOTIFICATIONS_PREFERENCES_PATH = '/notifications/preferences';
export const NOTIFICATIONS_PREFERENCES_CATEGORY_PATH = '/notifications/preferences/category';
export const NOTIFICATIONS_PREFERENCES_PROFILE_PATH = '/notifications/preferences/profile';
export const NOTIFICATIONS_READ_ALL_PATH = '/notifications/read-all';
export const NOTIFICATIONS_SEEN_PATH = '/notifications/seen';
export const NOTIFICATIONS_UNREAD_COUNT_PATH = '/notifications/unread-count';
export const NOTIFICATIONS_DEVICES_PATH = '/notifications/devices';
export const NOTIFICATIONS_VAPID_KEY_PATH = '/notifications/vapid-key';

export function notificationDeletePath(id: string): string {
  // Encoding keeps the id within one path segment: `a/b` becomes `a%2Fb` instead of adding a
  // level.
  return `${NOTIFICATIONS_PATH}/${encodeURIComponent(id)}`;
}

export function notificationReadPath(id: string): string {
  return `${notificationDeletePath(id)}/read`;
}

export function notificationDeviceDeletePath(id: string): string {
  return `${NOTIFICATIONS_DEVICES_PATH}/${encodeURIComponent(id)}`;
}

/** Every address of this part of the backend. */
export const NOTIFICATION_PATHS = [
  NOTIFICATIONS_PATH,
  '/notifications/{id}',
  '/notifications/{id}/read',
  NOTIFICATIONS_READ_ALL_PATH,
  NOTIFICATIONS_SEEN_PATH,
  NOTIFICATIONS_UNREAD_COUNT_PATH,
  NOTIFICATIONS_CATALOGUE_PATH,
  NOTIFICATIONS_PREFERENCES_PATH,
  NOTIFICATIONS_PREFERENCES_CATEGORY_PATH,
  NOTIFICATIONS_PREFERENCES_PROFILE_PATH,
  NOTIFICATIONS_DEVICES_PATH,
  '/notifications/devices/{id}',
  NOTIFICATIONS_VAPID_KEY_PATH,
] as const;
