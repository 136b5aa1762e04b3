import { ApiError } from '../core/errors';
import { logger } from '../core/logger';
import { onAppActive } from '../device/appState';
import { phoneTimeZone } from '../device/timeZone';
import { withProfileTimeZone } from './deliveryRules';
import { setNotificationProfile } from './notificationsApi';

/** The quiet hours of a member are those of the place where the phone is. */

let known: { userId: string; zone: string } | null = null;

export function deviceTimeZone(): string | null {
  try {
    const zone = phoneTimeZone();
    return zone?.trim() ? zone : null;
  } catch {
    // A phone that can't say leaves the account's zone as it is.
    return null;
  }
}

export async function syncDeviceTimeZone(userId: string): Promise<void> {
  const zone = deviceTimeZone();
  if (!zone || (known?.userId === userId && known.zone === zone)) return;
  try {
    await setNotificationProfile(withProfileTimeZone({}, zone), { background: true });
    known = { userId, zone };
  } catch (error) {
    // A zone that the backend doesn't know stays unknown: it isn't sent again.
    if (error instanceof ApiError && error.status === 400) known = { userId, zone };
    logger.warn('TimeZone', 'the device zone was not saved; the next foreground return tries again', error);
  }
}

export function watchDeviceTimeZone(userId: string): () => void {
  return onAppActive(() => void syncDeviceTimeZone(userId));
}
