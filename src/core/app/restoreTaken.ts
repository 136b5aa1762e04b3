import { createStore } from '../state/store';

/** Whether this start reopened an earlier screen: the language and the launch link then follow that screen. */
export const restoreTaken = createStore(false);

export function wasRestoreTaken(): boolean {
  return restoreTaken.get();
}

/** Calls `listener` at the restore, at once when it has happened already. */
export function subscribeRestoreTaken(listener: () => void): () => void {
  const stop = restoreTaken.subscribe(() => {
    if (restoreTaken.get()) listener();
  });
  if (restoreTaken.get()) listener();
  return stop;
}
