import { useEffect, useState, type ReactNode } from 'react';

import { AuthContext } from '../core/session/authContext';
import { useStore } from '../core/state/store';
import { onAppActive } from '../device/appState';
import { useOptionalLocaleContext } from '../i18n/LocaleProvider';
import type { LocaleCode } from '../i18n/locales';
import { useAccountLanguage } from './accountLanguage';
import { createAuthSession } from './authSession';

/** Failed attempts to reach the backend at the start from which on the app speaks of an outage. */
export const OUTAGE_VISIBLE_ATTEMPTS = 2;

type Props = {
  children: ReactNode;
  locale: LocaleCode;
  /** Opens a route. */
  navigate: (path: string) => void;
};

const noWrites = () => 0;

/** The one owner of the member's sign-in state. */
export function AuthProvider({ children, locale, navigate }: Props) {
  const readAccountWriteCount = useOptionalLocaleContext()?.readAccountWriteCount ?? noWrites;
  const [session] = useState(() => createAuthSession({ locale, navigate, readAccountWriteCount }));
  const auth = useStore(session.context);
  const memberId = auth.status === 'authenticated' ? auth.user?.userId : undefined;

  useEffect(
    () => session.moveTo({ locale, navigate, readAccountWriteCount }),
    [session, locale, navigate, readAccountWriteCount],
  );
  useEffect(() => {
    session.start();
    return session.stop;
  }, [session]);
  useEffect(() => onAppActive(session.recheckAfterAbsence), [session]);
  useAccountLanguage(session, auth.status, memberId);

  return <AuthContext.Provider value={auth}>{children}</AuthContext.Provider>;
}
