import type { FastStore } from '../../device/fastStore';
import { fields, parsedJson } from '../narrow';

export type EarlyFatal = { name: string; message: string; frame: string };

export const EARLY_FATAL_MMKV_ID = 'lumora.early-fatal';

const KEY = 'fatal';

type OpenStash = () => FastStore;
type ErrorHandler = (error: unknown, isFatal?: boolean) => void;
type UncaughtErrors = {
  getGlobalHandler(): ErrorHandler | undefined;
  setGlobalHandler(handler: ErrorHandler): void;
};

let trackingStarted = false;

/** The store is loaded when it is needed: this file runs before anything else, in builds that may lack it. */
const openStash: OpenStash = () => {
  const { openFastStore }: typeof import('../../device/fastStore') = require('../../device/fastStore');
  return openFastStore(EARLY_FATAL_MMKV_ID);
};

export function describeFatal(thrown: unknown): EarlyFatal {
  if (!(thrown instanceof Error))
    return { name: typeof thrown, message: cut(String(thrown), 300), frame: '' };
  const lines = (thrown.stack ?? '').split('\n').map((line) => line.trim());
  return {
    name: cut(thrown.name || 'Error', 80),
    message: cut(thrown.message, 300),
    frame: cut(lines.find((line) => line.startsWith('at ')) ?? '', 200),
  };
}

/** Keeps an error that ends the process before error reporting is up, so that the next launch can tell of it. */
export function installEarlyFatalTrap(
  handlers: UncaughtErrors | undefined = typeof ErrorUtils === 'undefined' ? undefined : ErrorUtils,
  open: OpenStash = openStash,
): void {
  if (!handlers) return;
  const next = handlers.getGlobalHandler();
  handlers.setGlobalHandler((error, isFatal) => {
    if (isFatal === true && !trackingStarted) keep(error, open);
    next?.(error, isFatal);
  });
}

export function markErrorTrackingStarted(): void {
  trackingStarted = true;
}

/** What ended an earlier launch; it is handed out once. */
export function takeEarlyFatal(open: OpenStash = openStash): EarlyFatal | null {
  try {
    const stash = open();
    const stored = stash.getString(KEY);
    if (stored === undefined) return null;
    stash.remove(KEY);
    const record = fields(parsedJson(stored));
    if (typeof record?.name !== 'string' || typeof record.message !== 'string') return null;
    const frame = typeof record.frame === 'string' ? record.frame : '';
    return { name: record.name, message: record.message, frame };
  } catch {
    return null;
  }
}

function keep(error: unknown, open: OpenStash): void {
  try {
    open().set(KEY, JSON.stringify(describeFatal(error)));
  } catch {
    // The process is ending; the platform's own handler still runs.
  }
}

function cut(text: string, length: number): string {
  return text.length > length ? `${text.slice(0, length)}...` : text;
}

installEarlyFatalTrap();
