import { useState } from 'react';

/**
 * State of the item that a row shows. When the row is given another one, that starts anew, and what comes late for the
 * former item never changes it: `change` belongs to the item that it was drawn with.
 */
export function useItemState<T extends object>(
  itemId: string,
  start: () => T,
): [T, (change: (now: T) => Partial<T>) => void] {
  const [stored, setHeld] = useState(() => ({ itemId, state: start() }));
  let held = stored;
  if (stored.itemId !== itemId) {
    held = { itemId, state: start() };
    setHeld(held);
  }
  const change = (next: (now: T) => Partial<T>) =>
    setHeld((now) => (now.itemId === itemId ? { itemId, state: { ...now.state, ...next(now.state) } } : now));
  return [held.state, change];
}
