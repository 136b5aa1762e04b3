import { createStore } from '../../core/state/store';

export type ToastTone = 'info' | 'success' | 'error';
export type ToastAction = { label: string; onPress: () => void };
export type ToastOptions = { tone?: ToastTone; durationMs?: number; action?: ToastAction };

export type ToastRecord = {
  id: number;
  message: string;
  tone: ToastTone;
  durationMs: number;
  action?: ToastAction;
};

const TOAST_MS = 4000;
/** An undo needs time to be read and reached. */
export const ACTION_TOAST_MS = 10000;

type Show = (message: string, options?: ToastOptions) => void;

type Shown = { toast: ToastRecord; inApp: boolean };

/**
 * One toast at a time. The platform's snackbar shows it and says when it has ended; where there is none, or it fails,
 * the app draws the toast itself for its own duration.
 */
export function createToaster(hasPlatformHost: boolean) {
  const shown = createStore<Shown | null>(null);
  let lastId = 0;
  let latest: ToastRecord | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let showBelow: Show | null = null;

  const end = (id: number) => {
    if (shown.get()?.toast.id === id) shown.set(null);
  };

  const draw = (toast: ToastRecord, inApp: boolean) => {
    clearTimeout(timer);
    latest = toast;
    shown.set({ toast, inApp });
    if (inApp) timer = setTimeout(() => end(toast.id), toast.durationMs);
  };

  return {
    shown,
    show(message: string, options: ToastOptions = {}) {
      if (showBelow) return showBelow(message, options);
      const { tone = 'info', action, durationMs } = options;
      lastId += 1;
      const duration = durationMs ?? (action ? ACTION_TOAST_MS : TOAST_MS);
      draw({ id: lastId, message, tone, durationMs: duration, ...(action && { action }) }, !hasPlatformHost);
    },
    hide() {
      clearTimeout(timer);
      shown.set(null);
    },
    done: end,
    failed(toast: ToastRecord) {
      // An error is never lost to a later message of less weight; anything else that is old stays gone.
      const outranks = toast.tone === 'error' && latest?.tone !== 'error';
      if (toast.id === latest?.id || outranks) draw(toast, true);
    },
    /** With a place below to pass them on to, it shows none itself. */
    passOn(below: Show | null) {
      clearTimeout(timer);
      showBelow = below;
    },
  };
}
