import { setDeviceOffline } from '../../core/api/deviceOffline';
import type { TransportFailure } from '../../core/api/transportListener';
import { logger } from '../../core/logger';
import type { AuthContextValue } from '../../core/session/authContext';
import { createStore } from '../../core/state/store';
import type { NoticeControls } from '../../design/noticeContext';
import type { NetState } from '../../device/netInfo';
import { loadNetInfo } from '../../device/optionalModules';
import { isTextInputFocused } from '../../device/textInputFocus';
import type { LocaleCode } from '../../i18n/locales';
import { offlineNotice, unreachableNotice } from './noticeCatalogue';
import { outageEventFields } from './outageEvent';
import { createOutageLatch } from './outageLatch';
import type { SharedRetries } from './sharedRetries';

const OUTAGE_RETRY_DELAYS_MS = [5_000, 10_000, 20_000, 30_000];
const TYPING_LOOK_MS = 1_000;

type Surroundings = { locale: LocaleCode; auth: Pick<AuthContextValue, 'status' | 'retryAuth'> };

type Watch = Pick<NoticeControls, 'show' | 'close'> & { retries: SharedRetries; surroundings: Surroundings };

/** Follows the device's network and the backend's answers, and says when one of them is gone. */
export function createReachabilityWatch({ show, close, retries, surroundings }: Watch) {
  const offline = createStore(false);
  let reachable = false;
  let outage = false;
  let noticeRaised = false;
  let nextRetry: ReturnType<typeof setTimeout> | undefined;
  let nextLook: ReturnType<typeof setTimeout> | undefined;

  const latch = createOutageLatch({
    isOffline: offline.get,
    isAwaited: () => !retries.isEmpty(),
    onBegin(failures) {
      outage = true;
      followOutage();
      if (!offline.get() && reachable) void reportOutage(failures);
    },
    onFailure: raiseNotice,
    onEnd() {
      outage = false;
      noticeRaised = false;
      followOutage();
      close('unreachable');
    },
  });

  function start(): () => void {
    const stopListening = latch.start();
    const stopNetwork = loadNetInfo()?.addEventListener(hearNetwork);
    return () => {
      stopNetwork?.();
      stopListening();
      clearTimeout(nextRetry);
      clearTimeout(nextLook);
    };
  }

  function hearNetwork({ isConnected, isInternetReachable }: NetState): void {
    const nowOffline = isConnected === false;
    reachable = !nowOffline && isInternetReachable !== false;
    setDeviceOffline(nowOffline);
    if (nowOffline === offline.get()) return;
    offline.set(nowOffline);
    followOutage();
    clearTimeout(nextLook);
    if (nowOffline) return sayOffline();
    close('offline');
    if (surroundings.auth.status === 'loading') surroundings.auth.retryAuth();
    retries.runAll();
  }

  /** Whoever types is left alone until they have done: the tab bar says it already. */
  function sayOffline(): void {
    if (isTextInputFocused()) nextLook = setTimeout(sayOffline, TYPING_LOOK_MS);
    else show(offlineNotice(surroundings.locale, { onRetry: retries.runAll }));
  }

  function raiseNotice(): void {
    if (noticeRaised || offline.get()) return;
    noticeRaised = true;
    const onRetry = () => {
      // If what is tried again fails too, that is worth a new notice; without anything to try there is no news.
      noticeRaised = retries.isEmpty();
      retries.runAll();
    };
    show(unreachableNotice(surroundings.locale, { id: 'unreachable', onRetry }));
  }

  /** While the backend is gone, regions that wait for it try again by themselves, ever more rarely. */
  function followOutage(): void {
    clearTimeout(nextRetry);
    if (outage && !offline.get()) retryAfterDelay(0);
  }

  function retryAfterDelay(step: number): void {
    const last = OUTAGE_RETRY_DELAYS_MS.length - 1;
    nextRetry = setTimeout(() => {
      retryAfterDelay(step + 1);
      retries.runAll();
    }, OUTAGE_RETRY_DELAYS_MS[Math.min(step, last)]);
  }

  return {
    offline,
    start,
    /** What the notices are written in and who is signed in, from now on. */
    moveTo(next: Surroundings): void {
      surroundings = next;
    },
  };
}

/** An outage counts only where the network itself reaches the internet. */
async function reportOutage(failures: readonly TransportFailure[]): Promise<void> {
  const fields = outageEventFields(failures);
  const network = await freshNetworkState();
  if (network?.isInternetReachable === false) return;
  logger.error(
    'Notice',
    'server unreachable (outage latched)',
    { ...fields, networkType: network?.type ?? 'unknown' },
    { userImpact: 'shown' },
  );
}

async function freshNetworkState(): Promise<NetState | undefined> {
  try {
    return await loadNetInfo()?.fetch();
  } catch {
    return undefined; // the report says that the network is unknown
  }
}
