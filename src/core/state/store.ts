import { useSyncExternalStore } from 'react';

import { createEvent } from './event';

export type Store<T> = {
  get(): T;
  set(next: T): void;
  subscribe(listener: () => void): () => void;
};

/** State that several screens share: listeners run at once, and only on a real change. */
export function createStore<T>(initial: T): Store<T> {
  let value = initial;
  const changed = createEvent();
  return {
    get: () => value,
    set(next) {
      if (Object.is(next, value)) return;
      value = next;
      changed.tell();
    },
    subscribe: changed.listen,
  };
}

/** Changes some fields of a stored record. */
export function patchStore<T extends object>(store: Store<T>, change: Partial<T>): void {
  const now = store.get();
  const next = { ...now, ...change };
  if (Object.keys(change).some((field) => !Object.is(Reflect.get(now, field), Reflect.get(next, field))))
    store.set(next);
}

export function useStore<T>(store: Store<T>): T {
  return useSyncExternalStore(store.subscribe, store.get, store.get);
}
