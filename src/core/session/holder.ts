import { createEvent } from '../state/event';
import { createStore, patchStore, useStore } from '../state/store';

/** A guest has no id. */
type Holder = { turn: number; memberId: string | null };

const holder = createStore<Holder>({ turn: 0, memberId: null });

/** A guest's things are theirs from now on. */
export const memberArrived = createEvent<[memberId: string]>();

/**
 * Who holds the phone. Their turn lasts until they sign out or somebody else signs in; a session that ends by itself
 * leaves it to them. Whatever was begun in one turn, as a write or an action that waits for a sign-in, does nothing in
 * the next.
 */
export function currentTurn(): number {
  return holder.get().turn;
}

export function useHolder(): Holder {
  return useStore(holder);
}

/** For the one place that signs people in. A guest who does keeps the turn. Answers whether another turn ended. */
export function letIn(memberId: string): boolean {
  const isOver = holder.get().memberId !== memberId && endTurn();
  patchStore(holder, { memberId });
  memberArrived.tell(memberId);
  return isOver;
}

/** For the one place that signs people out. Answers whether there was a member to leave. */
export function endTurn(): boolean {
  const { turn, memberId } = holder.get();
  if (memberId === null) return false;
  holder.set({ turn: turn + 1, memberId: null });
  return true;
}

/** Where something of theirs lies. A guest has no id. */
export const shelfKey = (owner: string | null, place: string) => `${owner}:${place}`;

/**
 * Keeps what has an owner while the app runs: they find it there again, and nobody else does. A guest who signs in takes
 * theirs along.
 */
export function createShelf<T>() {
  const things = new Map<string, T>();
  memberArrived.listen((memberId) => {
    const ofGuest = shelfKey(null, '');
    for (const [key, thing] of [...things]) {
      if (!key.startsWith(ofGuest)) continue;
      things.delete(key);
      things.set(shelfKey(memberId, key.slice(ofGuest.length)), thing);
    }
  });
  return {
    at: (key: string) => things.get(key),
    put: (key: string, thing: T) => void things.set(key, thing),
    /** Wherever it lies by now. */
    remove(thing: T) {
      for (const [key, kept] of [...things]) if (kept === thing) things.delete(key);
    },
  };
}
