import { pauseHostIfActivityNotResumed, processToken } from '../../device/nativeCore';
import { secureStore } from '../../device/secureStore';
import { isTextInputFocused } from '../../device/textInputFocus';
import { logger } from '../logger';
import { fields, number, parsedJson, text } from '../narrow';
import { OTA_RELOAD_MARKER_FRESH_MS, OTA_RELOAD_PRESS_QUIET_MS } from './updateTimings';

/** Tells the next launch that it is a reload in the background, and where the person was. */
export type OtaReloadMarker = {
  reason: 'ota-reload';
  route: string;
  at: number;
  backgroundedAt: number;
  process?: string;
};

const MARKER_KEY = 'tavorin.ota-reload';

type Clock = () => number;

const LOOK_EVERY_MS = 100;
const FREE_LOOKS = 5;

const monotonic: Clock = () => performance.now();

/** Each hold with its deadline; Infinity holds until it is released. */
const holds = new Map<symbol, number>();
const vetoes = new Set<() => boolean>();
let lastPressAt = -Infinity;
let boot: { marker: OtaReloadMarker | null } | undefined;

/** Keeps a reload in the background away for `ms`, or until the answer is called. */
export function holdOtaReload(ms?: number, clock: Clock = monotonic): () => void {
  const hold = Symbol('hold');
  holds.set(hold, ms === undefined ? Infinity : clock() + ms);
  return () => void holds.delete(hold);
}

export function addOtaReloadVeto(veto: () => boolean): () => void {
  // Two owners may bring the same function, and each removes only its own.
  const own = () => veto();
  vetoes.add(own);
  return () => void vetoes.delete(own);
}

export function noteAppPress(clock: Clock = monotonic): void {
  lastPressAt = clock();
}

/** What a reload must wait for now, the weightiest first; null when it may run. */
export function otaReloadBlocker(
  clock: Clock = monotonic,
): 'hold' | 'veto' | 'recent-press' | 'typing' | null {
  if (isHeld(clock)) return 'hold';
  if ([...vetoes].some(objects)) return 'veto';
  if (clock() - lastPressAt < OTA_RELOAD_PRESS_QUIET_MS) return 'recent-press';
  return isTextInputFocused() ? 'typing' : null;
}

function isHeld(clock: Clock): boolean {
  const now = clock();
  for (const [hold, deadline] of holds) {
    if (now < deadline) return true;
    holds.delete(hold);
  }
  return false;
}

/**
 * For a reload that somebody waits for: ends as soon as nothing would be lost. One hold often follows another, as the
 * write for which somebody signed in follows the sheet.
 */
export async function reloadHoldsEnded(): Promise<void> {
  if (!isHeld(monotonic)) return;
  for (let free = 0; free < FREE_LOOKS; free = isHeld(monotonic) ? 0 : free + 1) {
    await new Promise((resolve) => setTimeout(resolve, LOOK_EVERY_MS));
  }
}

function objects(veto: () => boolean): boolean {
  try {
    return veto();
  } catch {
    return true;
  }
}

/** Written before the app's scripts end, so it can't wait for anything. */
export function writeOtaReloadMarker(marker: Omit<OtaReloadMarker, 'reason'>): boolean {
  try {
    secureStore.setItemNow(
      MARKER_KEY,
      JSON.stringify({ reason: 'ota-reload', ...marker }),
      'afterFirstUnlock',
    );
    return true;
  } catch (failure) {
    const message = 'the reload marker could not be written; the next cold start applies the update';
    logger.warn('Updates', message, failure);
    return false;
  }
}

export function clearOtaReloadMarker(): void {
  secureStore.removeItem(MARKER_KEY).catch((failure: unknown) => {
    logger.warn('Updates', 'the reload marker could not be cleared', failure);
  });
}

/** Reads the marker before the first screen chooses its route, and removes it: it speaks to one launch only. */
function takeOtaReloadMarker(): OtaReloadMarker | null {
  let stored: string | null = null;
  try {
    stored = secureStore.getItemNow(MARKER_KEY);
  } catch (failure) {
    logger.warn('Updates', 'the reload marker could not be read', failure);
  }
  clearOtaReloadMarker();
  return marker(parsedJson(stored));
}

function marker(value: unknown): OtaReloadMarker | null {
  const entry = fields(value);
  const route = text(entry?.route);
  const at = number(entry?.at);
  const backgroundedAt = number(entry?.backgroundedAt);
  if (entry?.reason !== 'ota-reload' || !route?.startsWith('/')) return null;
  if (at === undefined || backgroundedAt === undefined) return null;
  return {
    reason: 'ota-reload',
    route,
    at,
    backgroundedAt,
    ...(typeof entry.process === 'string' && { process: entry.process }),
  };
}

/** Names the operating system's process: a reload of the app stays in the same one. */
export function currentProcessToken(): string | null {
  return processToken();
}

/** The marker of the reload that this launch is, or null for any other launch. The store is read once. */
export function otaReloadBoot(clock: Clock = Date.now): OtaReloadMarker | null {
  if (!boot) {
    const marker = takeOtaReloadMarker();
    boot = { marker: marker && belongsToThisLaunch(marker, clock()) ? marker : null };
    if (boot.marker) void resumeBackground();
  }
  return boot.marker;
}

function belongsToThisLaunch({ process, at }: OtaReloadMarker, now: number): boolean {
  const current = currentProcessToken();
  if (process !== undefined && current !== null) return process === current;
  const age = now - at;
  return age >= 0 && age < OTA_RELOAD_MARKER_FRESH_MS;
}

/** The reload woke the app's host although nobody looks at it. */
async function resumeBackground(): Promise<void> {
  logger.trace('Updates', 'this launch is an update applied in the background');
  const paused = (await pauseHostIfActivityNotResumed()) === 'paused';
  logger.trace(
    'Updates',
    paused
      ? 'the host was paused again after the background update'
      : 'the host needed no pause after the background update',
  );
}
