import { useEffect, useEffectEvent } from 'react';

import { useAuth } from '../../core/session/authContext';
import { onAppActive } from '../../device/appState';

/**
 * Whether the member has a password; undefined until their record says so. A record that doesn't is read again, now and
 * whenever the person comes back to the `step` that needs it, or to the app.
 */
export function usePasswordFlag(step: string): boolean | undefined {
  const { user, refreshUser } = useAuth();
  const hasPassword = user?.hasPassword;
  const ask = useEffectEvent(() => {
    if (user && hasPassword === undefined) void refreshUser();
  });
  useEffect(() => ask(), [step]);
  useEffect(() => onAppActive(() => ask()), []);
  return hasPassword;
}
