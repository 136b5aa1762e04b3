import { useEffect, useEffectEvent } from 'react';

import { logger, type Warning } from '../logger';

type AppEvent<News extends unknown[] = []> = {
  tell(...news: News): void;
  /** Answers how to stop. */
  listen(listener: (...news: News) => void): () => void;
  isHeard(): boolean;
};

const THREW: Warning = { namespace: 'Event', message: 'a listener threw; the others still ran' };

/**
 * Something that happens at one place and that others want to know of, as every open screen does of what a member
 * changed. Telling never fails: what was saved is saved, also if a screen can't show it.
 */
export function createEvent<News extends unknown[] = []>({ namespace, message } = THREW): AppEvent<News> {
  const listeners = new Set<(...news: News) => void>();
  return {
    tell(...news) {
      for (const listener of [...listeners]) {
        try {
          listener(...news);
        } catch (error) {
          logger.warn(namespace, message, error);
        }
      }
    },
    listen(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    isHeard: () => listeners.size > 0,
  };
}

/** For an event that takes work to notice: answers its `listen`, and `follow` runs only while somebody listens. */
export function whileHeard<News extends unknown[]>(
  event: AppEvent<News>,
  follow: () => () => void,
): AppEvent<News>['listen'] {
  let stopFollowing: (() => void) | null = null;
  return (listener) => {
    const stopListening = event.listen(listener);
    stopFollowing ??= follow();
    return () => {
      stopListening();
      if (event.isHeard()) return;
      stopFollowing?.();
      stopFollowing = null;
    };
  };
}

/** Listens as long as the component is there, always with its latest listener. */
export function useOnEvent<News extends unknown[]>(
  event: AppEvent<News>,
  listener: (...news: NoInfer<News>) => void,
): void {
  const hear = useEffectEvent(listener);
  useEffect(() => event.listen((...news) => hear(...news)), [event]);
}
