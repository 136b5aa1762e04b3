import { isDeviceOffline, subscribeDeviceOffline } from '../../core/api/deviceOffline';
import { monotonicNow } from '../../core/monotonicNow';
import { onAppActive } from '../../device/appState';

/**
 * A picture that could not be loaded is tried again later, without the screen's help: after growing delays, when the
 * app comes to the front and when the connection returns. One timer serves all pictures and releases a few at a time.
 */

export const IMAGE_RETRY_DELAYS_MS = [4_000, 15_000, 60_000] as const;
export const IMAGE_RETRY_JITTER_MS = 250;
export const IMAGE_RETRY_TAIL_MS = 600_000;
export const IMAGE_RETRY_LIFETIME_PASSES = 12;
export const IMAGE_RETRY_EVENT_PASSES = 3;
export const IMAGE_RETRY_EVENT_GAP_MS = 60_000;
export const IMAGE_RETRY_TICK_MS = 1_000;
export const IMAGE_RETRY_BURST = 6;
export const IMAGE_RETRY_CAP = 128;

export type LatePassState = {
  key: string;
  /** Timed passes since the last success. */
  episode: number;
  /** Timed passes of this picture in this view. */
  lifetime: number;
  /** Wake and tail passes since the last success. */
  events: number;
  lastPassAt: number;
  waiting: boolean;
  passOut: boolean;
};

export function freshPassState(key: string): LatePassState {
  return { key, episode: 0, lifetime: 0, events: 0, lastPassAt: -Infinity, waiting: false, passOut: false };
}

/** The state after a load: what counts since the last success starts anew. */
export function afterSuccess(state: LatePassState): LatePassState {
  const { waiting, episode, events, passOut } = state;
  if (!waiting && episode === 0 && events === 0 && !passOut) return state;
  return { ...state, episode: 0, events: 0, waiting: false, passOut: false };
}

export function afterRelease(state: LatePassState, timed: boolean): LatePassState {
  const pass = timed ? 1 : 0;
  return {
    ...state,
    episode: state.episode + pass,
    lifetime: state.lifetime + pass,
    events: state.events + 1 - pass,
    lastPassAt: monotonicNow(),
    waiting: false,
    passOut: true,
  };
}

type HeldLatePass = {
  due: number;
  timed: boolean;
  wakeable: boolean;
  tail: boolean;
  lastPassAt: number;
  release: (timed: boolean) => void;
};

const held = new Set<HeldLatePass>();
let timer: ReturnType<typeof setTimeout> | undefined;
let lastTick = -Infinity;
let subscriptions: (() => void)[] = [];

const jitter = () => Math.floor(Math.random() * IMAGE_RETRY_JITTER_MS);

/** Keeps a pass for the picture; the answer takes it back. */
export function holdLatePass(state: LatePassState, release: (timed: boolean) => void): () => void {
  const delay =
    state.lifetime >= IMAGE_RETRY_LIFETIME_PASSES ? undefined : IMAGE_RETRY_DELAYS_MS[state.episode];
  const pass: HeldLatePass = {
    due: monotonicNow() + (delay ?? IMAGE_RETRY_TAIL_MS) + jitter(),
    timed: delay !== undefined,
    tail: delay === undefined,
    wakeable: state.events < IMAGE_RETRY_EVENT_PASSES,
    lastPassAt: state.lastPassAt,
    release,
  };
  if (held.size >= IMAGE_RETRY_CAP) {
    const passes = [...held];
    const dropped = passes.find(({ tail }) => tail) ?? passes[0];
    if (dropped) held.delete(dropped);
  }
  held.add(pass);
  tableChanged();
  return () => {
    if (held.delete(pass)) tableChanged();
  };
}

function tableChanged(): void {
  syncLatePassSubscriptions();
  armLatePassTimer();
}

export function armLatePassTimer(): void {
  clearTimeout(timer);
  timer = undefined;
  if (isDeviceOffline() || held.size === 0) return;
  const earliest = Math.min(...[...held].map(({ due }) => due));
  const at = Math.max(earliest, lastTick + IMAGE_RETRY_TICK_MS);
  timer = setTimeout(releaseDuePasses, Math.max(0, at - monotonicNow()));
}

export function releaseDuePasses(): void {
  timer = undefined;
  if (isDeviceOffline()) return;
  const now = monotonicNow();
  const due = [...held]
    .filter((pass) => pass.due <= now)
    .sort((a, b) => a.due - b.due)
    .slice(0, IMAGE_RETRY_BURST);
  if (due.length > 0) lastTick = now;
  for (const pass of due) held.delete(pass);
  tableChanged();
  for (const pass of due) pass.release(pass.timed);
}

export function wakeLatePasses(): void {
  if (isDeviceOffline()) return;
  const now = monotonicNow();
  for (const pass of held) {
    if (!pass.wakeable) continue;
    const wake = Math.max(now, pass.lastPassAt + IMAGE_RETRY_EVENT_GAP_MS);
    if (pass.timed && pass.due <= wake + IMAGE_RETRY_JITTER_MS) continue;
    pass.due = wake + jitter();
    pass.timed = false;
  }
  armLatePassTimer();
}

export function syncLatePassSubscriptions(): void {
  if (held.size > 0 && subscriptions.length === 0) {
    subscriptions = [
      subscribeDeviceOffline((offline) => (offline ? armLatePassTimer() : wakeLatePasses())),
      onAppActive(wakeLatePasses),
    ];
  } else if (held.size === 0) {
    for (const stop of subscriptions) stop();
    subscriptions = [];
  }
}

export function resetLatePasses(): void {
  held.clear();
  lastTick = -Infinity;
  tableChanged();
}
