/*
 * Ties push messages to the signed-in member: it registers them, sends the time zone, and watches
 * both for changes. It draws nothing.
 */
import { useEffect } from 'react';

import { useAuth } from '../../core/session/authContext';
import type { LocaleCode } from '../../i18n/locales';
import { syncPushChannel, syncPushRegistration, watchPushTokenRotation } from '../../push/registration';
import { syncDeviceTimeZone, watchDeviceTimeZone } from '../../push/timeZone';

/** Keeps the backend in step with where a member's messages go and when they may come. */
export function PushRegistration({ locale }: { locale: LocaleCode }) {
  const { status, user } = useAuth();
  // Undefined unless somebody is signed in, which stops the watchers.
  const memberId = status === 'authenticated' ? user?.userId : undefined;

  useEffect(() => syncPushChannel(locale), [locale]);
  useEffect(() => {
    if (!memberId) return;
    void syncPushRegistration(memberId);
    void syncDeviceTimeZone(memberId);
    const stopToken = watchPushTokenRotation(memberId);
    const stopZone = watchDeviceTimeZone(memberId);
    // Runs before the next member's effect, so no watcher goes on reporting for the last one.
    return () => {
      stopToken();
      stopZone();
    };
  }, [memberId]);
  return null;
}
