import { inRuns } from '../../core/inRuns';
import { logger } from '../../core/logger';
import { onAppStateChange } from '../../device/appState';
import { recordActivity, type ActivityEvent, type DatedActivityEvent } from './activityApi';
import { isHistoryPaused } from './pauseLatch';

export const ACTIVITY_FLUSH_INTERVAL_MS = 10_000;
export const ACTIVITY_BATCH_MAX = 20;
export const ACTIVITY_HELD_QUEUE_MAX = 100;

export type ActivityViewer = 'loading' | 'none' | { member: string | null };
export type ActivityRecorderState = 'off' | 'holding' | 'recording' | 'dropping';

/*
 * Keeps what a member looks at until there is enough to send. Only a member has a history: while it isn't known who
 * looks, events wait; for a guest they are gone. Until somebody names a viewer, nothing is kept at all.
 */
let state: ActivityRecorderState = 'off';
let queue: DatedActivityEvent[] = [];
let member: string | null = null;
let timer: ReturnType<typeof setTimeout> | undefined;
let stopListening: (() => void) | undefined;

export function getActivityRecorderState(): ActivityRecorderState {
  return state;
}

export function setActivityViewer(viewer: ActivityViewer): void {
  if (viewer === 'loading') {
    if (state === 'off') state = 'holding';
  } else if (viewer === 'none') {
    state = 'dropping';
    forget();
  } else {
    state = 'recording';
    member = viewer.member;
    // An app in the background may not come back.
    stopListening ??= onAppStateChange((next) => {
      if (next !== 'active') void flushActivity();
    });
    if (queue.length > 0) flushLater();
  }
}

/** Whether the event was kept. */
export function enqueueActivity(event: ActivityEvent): boolean {
  if (state === 'off' || state === 'dropping') return false;
  if (state === 'recording' && isHistoryPaused(member)) return false;
  queue.push({ occurredAt: new Date().toISOString(), ...event });
  if (state === 'holding') queue = queue.slice(-ACTIVITY_HELD_QUEUE_MAX);
  else if (queue.length >= ACTIVITY_BATCH_MAX) void flushActivity();
  else flushLater();
  return true;
}

/** Sends what waits, the oldest first. What can't be sent now is dropped: a history may have gaps. */
export async function flushActivity(): Promise<void> {
  stopTimer();
  if (state !== 'recording') return;
  const waiting = queue;
  queue = [];
  for (const batch of inRuns(waiting, ACTIVITY_BATCH_MAX)) {
    try {
      await recordActivity(batch);
    } catch (err) {
      logger.warn('Activity', 'activity flush dropped', { count: batch.length, err });
    }
  }
}

export function resetActivityRecorder(): void {
  state = 'off';
  member = null;
  forget();
  stopListening?.();
  stopListening = undefined;
}

function flushLater(): void {
  timer ??= setTimeout(() => void flushActivity(), ACTIVITY_FLUSH_INTERVAL_MS);
}

function stopTimer(): void {
  clearTimeout(timer);
  timer = undefined;
}

function forget(): void {
  queue = [];
  stopTimer();
}
