/*
 * Sends the requests for notifications, their catalogue and the member's preferences. Reads go
 * through `read` and then through the readers of the records, so callers receive typed data.
 * Writes to the preferences go through `change`, which hands back the settings unparsed, while
 * marking and removing resolve to nothing. Errors aren't caught here, so each caller has to deal
 * with a failed request.
 */
import { apiDelete, apiGet, apiPatch, type ApiRequestOptions } from '../core/api/apiClient';
import { fields } from '../core/narrow';
import {
  NOTIFICATIONS_CATALOGUE_PATH,
  NOTIFICATIONS_PATH,
  NOTIFICATIONS_PREFERENCES_CATEGORY_PATH,
  NOTIFICATIONS_PREFERENCES_PATH,
  NOTIFICATIONS_PREFERENCES_PROFILE_PATH,
  NOTIFICATIONS_READ_ALL_PATH,
  NOTIFICATIONS_SEEN_PATH,
  notificationDeletePath,
  notificationReadPath,
} from './notificationPaths';
import {
  readNotificationCatalogue,
  readNotificationPage,
  readNotificationSettings,
  type NotificationCatalogue,
  type NotificationCategoryPatch,
  type NotificationPage,
  type NotificationPreferencePatch,
  type NotificationProfilePatch,
  type NotificationSettings,
} from './notificationRecords';

/**
 * `page` follows the count that `hasMore` uses, where the first page is 0.
 */
export async function fetchNotifications(
  page: number,
  size: number,
  options?: ApiRequestOptions,
): Promise<NotificationPage> {
  return readNotificationPage(await read(`${NOTIFICATIONS_PATH}?page=${page}&size=${size}`, options));
}

export async function markNotificationRead(id: string, options?: ApiRequestOptions): Promise<void> {
  // The path says it all, so the request carries undefined in place of a body.
  await apiPatch(notificationReadPath(id), undefined, options);
}

export async function markAllNotificationsRead(options?: ApiRequestOptions): Promise<void> {
  await apiPatch(NOTIFICATIONS_READ_ALL_PATH, undefined, options);
}

export async function markNotificationsSeen(options?: ApiRequestOptions): Promise<void> {
  // `changesNothing` comes after the spread, so a caller's options can't override it.
  await apiPatch(NOTIFICATIONS_SEEN_PATH, undefined, { ...options, changesNothing: true });
}

export async function removeNotification(id: string, options?: ApiRequestOptions): Promise<void> {
  await apiDelete(notificationDeletePath(id), options);
}

export async function fetchNotificationCatalogue(
  options?: ApiRequestOptions,
): Promise<NotificationCatalogue> {
  return readNotificationCatalogue(await read(NOTIFICATIONS_CATALOGUE_PATH, options));
}

export async function fetchNotificationPreferences(
  options?: ApiRequestOptions,
): Promise<NotificationSettings> {
  return readNotificationSettings(await read(NOTIFICATIONS_PREFERENCES_PATH, options));
}

export function setNotificationPreference(patch: NotificationPreferencePatch, options?: ApiRequestOptions) {
  return change(NOTIFICATIONS_PREFERENCES_PATH, patch, options);
}

export function setNotificationCategory(patch: NotificationCategoryPatch, options?: ApiRequestOptions) {
  return change(NOTIFICATIONS_PREFERENCES_CATEGORY_PATH, patch, options);
}

/**
 * A time zone goes in only if the caller has put it into the patch, for instance with
 * `withProfileTimeZone`.
 */
export function setNotificationProfile(patch: NotificationProfilePatch, options?: ApiRequestOptions) {
  return change(NOTIFICATIONS_PREFERENCES_PROFILE_PATH, patch, options);
}

function read(path: string, options?: ApiRequestOptions): Promise<unknown> {
  // Spreading undefined options adds nothing, so a call without options still expects a body.
  return apiGet(path, { ...options, expectBody: true });
}

/** Each write answers all settings as they are now. Who shows them reads them with `readNotificationSettings`. */
async function change(
  path: string,
  patch: object,
  options?: ApiRequestOptions,
): Promise<{ settings?: unknown }> {
  // When `fields` yields nothing, the caller gets an empty object, so `settings` is simply
  // undefined and reading it doesn't throw.
  return fields(await apiPatch(path, patch, { ...options, expectBody: true })) ?? {};
}
