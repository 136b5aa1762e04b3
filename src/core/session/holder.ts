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
  let hadAnother = false;
  if (holder.get().memberId !== memberId) hadAnother = endTurn();
  patchStore(holder, { memberId });
  memberArrived.tell(memberId);
  return hadAnother;
}

/** For the one place that signs people out. Answers whether there was a member to leave. */
export function endTurn(): boolean {
  const { turn, memberId } = holder.get();
  if (memberId === null) return false;
  holder.set({ turn: turn + 1, memberId: null });
  return true;
}

/** Where something of theirs lies. A guest has no id. */
export type Spot = { owner: string | null; place: string };

export const isSameSpot = (one: Spot, other: Spot) => one.owner === other.owner && one.place === other.place;

/**
 * Keeps what has an owner while the app runs: they find it there again, and nobody else does. A guest who signs in takes
 * theirs along, on top of what they had left there as a member.
 */
export function createShelf<T>() {
  let things: readonly { spot: Spot; thing: T }[] = [];
  memberArrived.listen((memberId) => {
    const ofGuest = things.filter(({ spot }) => spot.owner === null);
    const theirs = ofGuest.map(({ spot, thing }) => ({ spot: { ...spot, owner: memberId }, thing }));
    things = [...things.filter(({ spot }) => spot.owner !== null), ...theirs];
  });
  /** Wherever it lies by now. */
  const remove = (thing: T) => void (things = things.filter((kept) => kept.thing !== thing));
  return {
    /** What lies on top comes last. */
    at: (spot: Spot) => things.filter((kept) => isSameSpot(kept.spot, spot)).map(({ thing }) => thing),
    put(spot: Spot, thing: T) {
      remove(thing);
      things = [...things, { spot, thing }];
    },
    remove,
  };
}
