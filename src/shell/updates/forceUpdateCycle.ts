import { subscribeDeviceOffline } from '../../core/api/deviceOffline';
import { FORCE_CHECK_MS } from '../../core/app/updateTimings';
import { onAppActive } from '../../device/appState';
import type { ForceUpdateCheckResult } from './forceUpdateRule';

/** When the backend is asked for the rule: at the start, back in front after a while, and back online. */
export function startForceUpdateCycle({
  ask,
  onResult,
  onStillFresh,
}: {
  ask: (signal: AbortSignal) => Promise<ForceUpdateCheckResult>;
  onResult: (result: ForceUpdateCheckResult) => void;
  /** Back in front, but asked too recently to ask again. */
  onStillFresh: () => void;
}): { check(): void; stop(): void } {
  let running: AbortController | null = null;
  let isOwed = false;
  let lastCheckAt = 0;
  let stopped = false;

  function check(): void {
    if (running || stopped) return;
    const token = new AbortController();
    running = token;
    lastCheckAt = Date.now();
    void ask(token.signal).then((result) => {
      running = null;
      if (token.signal.aborted) return;
      const again = isOwed && result.kind === 'failed' && result.unreachable;
      isOwed = false;
      onResult(result);
      if (again) check();
    });
  }

  const stopOffline = subscribeDeviceOffline((offline) => {
    if (offline) return;
    if (running) isOwed = true;
    else check();
  });
  const stopActive = onAppActive(() => {
    const since = Date.now() - lastCheckAt;
    if (since >= 0 && since < FORCE_CHECK_MS) onStillFresh();
    else check();
  });
  check();

  return {
    check,
    stop() {
      stopped = true;
      stopOffline();
      stopActive();
      running?.abort();
    },
  };
}
