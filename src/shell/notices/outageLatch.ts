import { probeReachability } from '../../core/api/reachability';
import {
  registerTransportListener,
  type TransportFailure,
  type TransportListener,
} from '../../core/api/transportListener';
import { msSinceLaunch } from './outageEvent';

export const UNREACHABLE_STREAK_WINDOW_MS = 30_000;
export const UNREACHABLE_STREAK_FAILURES = 3;
export const UNREACHABLE_STREAK_PATHS = 2;
/** Right after the launch requests fail for many passing reasons. */
export const UNREACHABLE_COLD_START_GRACE_MS = 10_000;
export const UNREACHABLE_RECOVERY_SUCCESSES = 2;
export const UNREACHABLE_RECOVERY_SETTLE_MS = 1_000;

const KEPT_FAILURES = 5;

type Timer = ReturnType<typeof setTimeout>;

type Outage = {
  isOffline: () => boolean;
  /** Regions wait for a retry: one success alone then says too little. */
  isAwaited: () => boolean;
  onBegin: (failures: readonly TransportFailure[]) => void;
  /** Every failure during the outage, the one that began it included. */
  onFailure: () => void;
  onEnd: () => void;
};

/**
 * Tells an outage of the backend from a single bad request: several failures on different paths, confirmed by a
 * question of its own. It ends as carefully as it begins.
 */
export function createOutageLatch({ isOffline, isAwaited, onBegin, onFailure, onEnd }: Outage) {
  let listening = false;
  let latched = false;
  let probing = false;
  let successes = 0;
  let recoveries = 0;
  let streak: { at: number; path: string }[] = [];
  let failures: TransportFailure[] = [];
  let grace: Timer | undefined;
  let settle: Timer | undefined;

  function start(): () => void {
    listening = true;
    registerTransportListener(hear);
    return () => {
      listening = false;
      registerTransportListener(null);
      clearTimeout(grace);
      clearTimeout(settle);
      grace = undefined;
    };
  }

  const hear: TransportListener = (outcome, failure) => {
    clearTimeout(settle);
    if (outcome === 'success') hearSuccess();
    else if (failure && !isOffline()) hearFailure(failure);
  };

  function hearSuccess(): void {
    successes += 1;
    if (!latched) {
      streak = [];
      return;
    }
    recoveries += 1;
    if (recoveries >= UNREACHABLE_RECOVERY_SUCCESSES) end();
    else settle = setTimeout(() => latched && !isAwaited() && end(), UNREACHABLE_RECOVERY_SETTLE_MS);
  }

  function hearFailure(failure: TransportFailure): void {
    const now = Date.now();
    const isRecent = ({ at }: { at: number }) => now >= at && now - at < UNREACHABLE_STREAK_WINDOW_MS;
    recoveries = 0;
    failures = [...failures, failure].slice(-KEPT_FAILURES);
    streak = [...streak.filter(isRecent), { at: now, path: failure.path }];
    if (latched) onFailure();
    else checkStreak();
  }

  function checkStreak(): void {
    const paths = new Set(streak.map(({ path }) => path));
    if (streak.length < UNREACHABLE_STREAK_FAILURES || paths.size < UNREACHABLE_STREAK_PATHS || probing)
      return;

    const age = msSinceLaunch();
    const graceLeft = UNREACHABLE_COLD_START_GRACE_MS - age;
    if (age < 0 || graceLeft <= 0) return void probe();
    grace ??= setTimeout(() => {
      grace = undefined;
      if (!latched) checkStreak();
    }, graceLeft);
  }

  async function probe(): Promise<void> {
    const before = successes;
    probing = true;
    const answered = await probeReachability();
    probing = false;
    if (!listening || latched) return;
    // The probe's own answer counts among the successes, and has emptied the streak then.
    if (successes !== before) checkStreak();
    else if (answered) streak = [];
    else begin();
  }

  function begin(): void {
    latched = true;
    onBegin(failures);
    onFailure();
  }

  function end(): void {
    latched = false;
    recoveries = 0;
    streak = [];
    onEnd();
  }

  return { start };
}
