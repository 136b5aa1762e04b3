import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';

import { useColdStartHold } from '../../ads/coldStartHold';
import { logger } from '../../core/logger';
import { useAuth, type AuthStatus } from '../../core/session/authContext';
import { useToast } from '../../design/toast/ToastProvider';
import { currentAppState, onAppStateChange } from '../../device/appState';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { t } from '../../i18n/translate';
import {
  hasSessionTransferLauncher,
  hasSessionTransferReturn,
  receiveSessionTransferReturns,
  takeAllSessionTransferReturns,
} from '../../navigation/sessionTransferLinks';
import { takeTransferReturns } from './transferReturns';
import { startSessionTransfer } from './transferStart';
import { clearPendingTransfer, markTransferDone } from './transferStore';

const LOG = 'SessionTransfer';

/** Of this run of the app, also when the component is made anew. */
const run = {
  /** The older app is not asked any more. */
  isDecided: false,
  isDoneMarked: false,
  firstStatus: null as AuthStatus | null,
  isRedeeming: false,
};

/** Carries the session of the maker's older app over, for people who have never signed in here. */
export function SessionTransferRunner() {
  const { status, readLiveAuth, completeLogin } = useAuth();
  const { held } = useColdStartHold();
  const locale = useAppLocale();
  const toast = useToast();
  const isActive = useIsActive();
  const [returnCount, setReturnCount] = useState(0);
  const lookAgain = () => setReturnCount((count) => count + 1);

  const takeReturns = useEffectEvent(async () => {
    if (run.isRedeeming || !hasSessionTransferReturn() || readLiveAuth().status === 'loading') return;
    run.isRedeeming = true;
    try {
      const returns = takeAllSessionTransferReturns();
      const outcome = await takeTransferReturns(returns, { readLiveAuth, completeLogin });
      if (outcome !== 'ignored') run.isDecided = true;
      if (outcome === 'signedIn') toast.show(t(locale, 'auth.sessionTransfer.signedIn'), { tone: 'success' });
    } finally {
      run.isRedeeming = false;
      lookAgain();
    }
  });

  const considerStart = useEffectEvent(async () => {
    if (status === 'loading') return;
    run.firstStatus ??= status;
    if (status !== 'unauthenticated') run.isDecided = true;
    const isGuestFromStart = run.firstStatus === 'unauthenticated';
    if (run.isDecided || !isGuestFromStart || !hasSessionTransferLauncher()) return;
    if (hasSessionTransferReturn() || run.isRedeeming || held || !isActive) return;

    run.isDecided = true;
    const isStillWanted = () =>
      readLiveAuth().status === 'unauthenticated' &&
      currentAppState() === 'active' &&
      !hasSessionTransferReturn() &&
      !run.isRedeeming;
    try {
      logger.trace(LOG, `start: ${await startSessionTransfer(isStillWanted)}`);
    } catch (failure) {
      logger.warn(LOG, 'carry-over start failed', failure);
    }
  });

  const noteSignIn = useEffectEvent(async () => {
    if (status !== 'authenticated' || !hasSessionTransferLauncher()) return;
    await clearPendingTransfer();
    if (run.isDoneMarked) return;
    run.isDoneMarked = true;
    run.isDoneMarked = await markTransferDone();
  });

  useEffect(() => receiveSessionTransferReturns(lookAgain), []);
  useEffect(() => void noteSignIn(), [status]);
  useEffect(() => void takeReturns(), [status, returnCount]);
  useEffect(() => void considerStart(), [status, held, isActive, returnCount]);
  return null;
}

function useIsActive(): boolean {
  return useSyncExternalStore(onAppStateChange, () => currentAppState() === 'active');
}
