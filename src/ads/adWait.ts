import { onAppStateChange } from '../device/appState';
import { onBackPress } from '../device/backPress';
import { routeMoveCount } from './adGates';
import type { AdCancelReason } from './runtime';

/** One wait for an ad, which ends when the person does something else. */
export type AdWait = {
  cancelled(): boolean;
  /** Never settles for a wait that ended by itself. */
  whenCancelled: Promise<void>;
  reason(): AdCancelReason | null;
  dispose(): void;
};

export function startAdWait(): AdWait {
  const movesBefore = routeMoveCount();
  let reason: AdCancelReason | null = null;
  let disposed = false;
  let tell = () => {};
  const whenCancelled = new Promise<void>((resolve) => {
    tell = resolve;
  });

  const cancel = (why: AdCancelReason) => {
    if (reason) return;
    reason = why;
    tell();
  };
  const noticeMove = () => {
    if (!disposed && routeMoveCount() !== movesBefore) cancel('move');
  };

  // Later presses are taken too: they are meant for the wait, not for the screen under it.
  const stopBack = onBackPress(() => {
    cancel('back');
    return true;
  });
  const stopState = onAppStateChange((state) => {
    if (state === 'background') cancel('background');
  });

  return {
    cancelled() {
      noticeMove();
      return reason !== null;
    },
    whenCancelled,
    reason: () => reason,
    dispose() {
      if (disposed) return;
      noticeMove();
      disposed = true;
      stopBack();
      stopState();
    },
  };
}
