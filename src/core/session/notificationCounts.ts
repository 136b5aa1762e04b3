import { currentAppState, onAppStateChange } from '../../device/appState';
import { apiGet, type ApiRequestOptions } from '../api/apiClient';
import { logger } from '../logger';
import { fields, number } from '../narrow';
import { createEvent, whileHeard } from '../state/event';
import { shownInDoubt } from '../state/inDoubt';
import { registerOnSessionReset } from './sessionReset';

/** `unseen` ones arrived since the member last opened the notifications. */
export type UnreadCounts = { count: number; unseenCount: number };

export const NOTIFICATION_POLL_INTERVAL_MS = 60_000;

export async function fetchUnreadNotificationCount(options: ApiRequestOptions = {}): Promise<UnreadCounts> {
  const answer = fields(
    await apiGet('/notifications/unread-count', { ...options, suppressUnauthorized: true, expectBody: true }),
  );
  return { count: number(answer?.count) ?? 0, unseenCount: number(answer?.unseenCount) ?? 0 };
}

/** One poll for everybody who shows the counts; it rests in the background and while nobody listens. */
const countsRead = createEvent<[UnreadCounts]>({
  namespace: 'notifications',
  message: 'a counts listener threw; the others still ran',
});
let timer: ReturnType<typeof setInterval> | undefined;
let inBackground = false;
let reading = false;
let readAgain = false;
/** A read that began in an earlier generation tells of a past that no longer holds. */
let generation = 0;

async function read(): Promise<void> {
  if (reading) return;
  reading = true;
  const began = generation;
  try {
    const counts = await fetchUnreadNotificationCount({ background: true });
    if (began === generation) countsRead.tell(counts);
  } catch (error) {
    logger.warn('notifications', 'could not read the unread notification count', error);
  }
  reading = false;
  if (!readAgain) return;
  readAgain = false;
  if (countsRead.isHeard()) void read();
}

function startPolling(): void {
  timer ??= setInterval(() => void read(), NOTIFICATION_POLL_INTERVAL_MS);
}

function stopPolling(): void {
  clearInterval(timer);
  timer = undefined;
}

const listen = whileHeard(countsRead, () => {
  inBackground = currentAppState() === 'background';
  if (!inBackground) startPolling();
  const stopAppState = onAppStateChange((state) => {
    if (state === 'background') {
      inBackground = true;
      stopPolling();
    } else if (state === 'active' && inBackground) {
      inBackground = false;
      startPolling();
      void read();
    }
  });
  const stopDoubt = shownInDoubt.listen(notifyNotificationCountsChanged);
  return () => {
    stopPolling();
    stopAppState();
    stopDoubt();
    generation += 1;
    readAgain = false;
  };
});

export function subscribeToNotificationCounts(listener: (counts: UnreadCounts) => void): () => void {
  const stop = listen(listener);
  void read();
  return stop;
}

/** For whoever has just read, marked or deleted notifications. */
export function notifyNotificationCountsChanged(): void {
  generation += 1;
  if (reading) readAgain = true;
  else void read();
}

export function resetNotificationCounts(): void {
  generation += 1;
  readAgain = false;
}

registerOnSessionReset(resetNotificationCounts);
