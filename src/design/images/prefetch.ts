import { logger } from '../../core/logger';
import { fetchPicture } from '../../device/picture';

/** Warms pictures that are about to be seen, a few at a time so that those on the screen come first. */

export const PREFETCH_CONCURRENCY = 6;
export const PREFETCH_SEEN_CAP = 2_000;

let queue: string[] = [];
let running = 0;
/** Asked for and not failed since; the latest asked for comes last. */
const warmed = new Set<string>();

export function prefetchAppImages(urls: readonly unknown[]): void {
  const wanted = urls.filter((url): url is string => typeof url === 'string' && url !== '');
  for (const url of wanted) {
    const known = warmed.has(url);
    rememberWarmed(url);
    if (!known) queue.push(url);
  }
  if (wanted.length > 0) pumpPrefetches();
}

export function rememberWarmed(url: string): void {
  warmed.delete(url);
  warmed.add(url);
  for (const oldest of warmed) {
    if (warmed.size <= PREFETCH_SEEN_CAP) break;
    warmed.delete(oldest);
  }
}

export function pumpPrefetches(): void {
  while (running < PREFETCH_CONCURRENCY) {
    const url = queue.shift();
    if (url === undefined) return;
    running += 1;
    const finish = (cached: boolean) => {
      if (!cached) warmed.delete(url);
      running -= 1;
      pumpPrefetches();
    };
    let fetching: Promise<boolean>;
    try {
      fetching = fetchPicture(url);
    } catch (error) {
      logger.warn('AppImage', 'prefetch unavailable', error);
      running -= 1;
      warmed.delete(url);
      cancelPendingPrefetches();
      return;
    }
    fetching.then(finish, (error: unknown) => {
      logger.warn('AppImage', 'prefetch failed', error);
      finish(false);
    });
  }
}

export function cancelPendingPrefetches(): void {
  for (const url of queue) warmed.delete(url);
  queue = [];
}

export function resetPrefetchQueue(): void {
  queue = [];
  warmed.clear();
  running = 0;
}
