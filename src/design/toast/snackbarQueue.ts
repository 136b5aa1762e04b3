import { logger } from '../../core/logger';
import type { ToastRecord } from './toaster';

const LAYOUT_WAIT_MS = 1000;
const SHORT_MS = 4000;

export type SnackbarCall = {
  message: string;
  /** Always said: without it a snackbar with an action would never leave. */
  duration: 'short' | 'long';
  withDismissAction: boolean;
  actionLabel?: string;
};

export type PlatformHost = {
  showSnackbar(call: SnackbarCall): Promise<'actionPerformed' | 'dismissed'> | undefined;
};

export type SnackbarReports = { onDone: (id: number) => void; onFailed: (toast: ToastRecord) => void };

/** Hands toasts to one platform host, in order, as soon as the host has been laid out. */
export function createSnackbarQueue({ onDone, onFailed }: SnackbarReports) {
  const pending: ToastRecord[] = [];
  let host: PlatformHost | null = null;
  let latest: ToastRecord | undefined;
  let laidOut = false;
  let mounted = false;

  const refuse = (toast: ToastRecord, what: string, failure: unknown) => {
    const said = `${what}; the in-app toast is used`;
    logger.trace('Snackbar', said);
    logger.warn(
      'Snackbar',
      said,
      failure instanceof Error
        ? { name: failure.name, message: failure.message }
        : { message: String(failure) },
    );
    if (mounted) onFailed(toast);
  };

  const send = (toast: ToastRecord) => {
    let result: ReturnType<PlatformHost['showSnackbar']>;
    try {
      result = host?.showSnackbar({
        message: toast.message,
        duration: toast.durationMs > SHORT_MS ? 'long' : 'short',
        withDismissAction: toast.tone === 'error',
        actionLabel: toast.action?.label,
      });
    } catch (failure) {
      refuse(toast, 'the show call threw', failure);
      return;
    }
    if (!result) {
      logger.trace('Snackbar', 'there is no host to call; the in-app toast is used');
      onFailed(toast);
      return;
    }
    result.then(
      (end) => {
        if (end === 'actionPerformed') toast.action?.onPress();
        if (mounted) onDone(toast.id);
      },
      (failure) => refuse(toast, 'the show call was refused', failure),
    );
  };

  const flush = () => {
    for (const toast of pending.splice(0)) send(toast);
  };

  return {
    setHost(next: PlatformHost | null) {
      host = next;
    },
    add(toast: ToastRecord) {
      if (toast.id === latest?.id) return;
      latest = toast;
      pending.push(toast);
      if (laidOut) flush();
    },
    laidOut() {
      if (laidOut) return;
      laidOut = true;
      flush();
    },
    /** Watches over the host while it is mounted: one that never lays out would swallow its toasts. */
    mount() {
      mounted = true;
      const watchdog = setTimeout(() => {
        const toast = pending.findLast(({ tone }) => tone === 'error') ?? latest;
        if (laidOut || !toast) return;
        logger.trace('Snackbar', 'the host never laid out; the in-app toast takes over one toast');
        onFailed(toast);
      }, LAYOUT_WAIT_MS);
      return () => {
        mounted = false;
        clearTimeout(watchdog);
      };
    },
  };
}
