import { forgetMemberOnPhone } from '../state/phoneStores';

const listeners = new Set<() => void>();

/** Called whenever the member's session has ended: whoever holds data of a member in memory forgets it then. */
export function registerOnSessionReset(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export function notifySessionReset(): void {
  forgetMemberOnPhone();
  for (const listener of [...listeners]) {
    try {
      listener();
    } catch {
      // One store that fails to forget must not keep the others from it.
    }
  }
}
