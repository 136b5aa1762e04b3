import { useCallback, useEffect, useEffectEvent, useRef } from 'react';

import { resetAccountSuspendedGuard } from '../../core/api/accessGuards';
import { useAuth } from '../../core/session/authContext';

/**
 * Whoever slips away from a gate is looked at again at once: who still owes what it demands comes back to it. The
 * gate's own ways out call `markExiting` first and look for themselves.
 */
export function useGateLeave(kind: 'forced' | 'suspended'): { markExiting: () => void } {
  const { readLiveAuth, clearForcedAction, revalidateSession } = useAuth();
  const exiting = useRef(false);
  const markExiting = useCallback(() => {
    exiting.current = true;
  }, []);

  const leave = useEffectEvent((left: typeof kind) => {
    const { status, forcedAction } = readLiveAuth();
    if (exiting.current || status !== 'authenticated') return;
    if (left === 'suspended') {
      resetAccountSuspendedGuard();
    } else {
      if (!forcedAction) return;
      clearForcedAction();
    }
    void revalidateSession();
  });
  useEffect(() => () => leave(kind), [kind]);

  return { markExiting };
}
