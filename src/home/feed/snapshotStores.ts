/*
 * Keeps timed values per key in memory and in storage, in one store per namespace, and empties all
 * three stores when the session resets. Reads fall back from memory to storage and drop what is
 * too old. A generation counter, raised by each clear, lets a caller tie a late write to the
 * session in which its request began.
 */
import { fields, number, parsedJson } from '../../core/narrow';
import { registerOnSessionReset } from '../../core/session/sessionReset';
import type { LibraryOverlay } from '../../titles/marks/overlayApi';
import type { LibraryHome } from './homeRecords';
import { homeStorage, keepForNextVisit, type HomeKeyValueStorage } from './homeStorage';
import { HOME_PLAN_MAX_AGE_MS } from './planStore';

/** What home last showed of the member's own. It goes with the session. */

export type HomeSnapshot<T> = { value: T; fetchedAt: number };
export type HomeSnapshotStore<T> = ReturnType<typeof createHomeSnapshotStore<T>>;

export function createHomeSnapshotStore<T>({
  namespace,
  schema,
  storage,
  maxAgeMs = HOME_PLAN_MAX_AGE_MS,
}: {
  namespace: string;
  schema: number;
  storage: HomeKeyValueStorage;
  maxAgeMs?: number;
}) {
  // The closing bar keeps one namespace from matching another that merely begins with the same
  // letters.
  const prefix = `home-snapshot|${namespace}|`;
  const memory = new Map<string, HomeSnapshot<T>>();
  let generation = 0;

  function load(key: string): HomeSnapshot<T> | null {
    const known = memory.get(key);
    if (known) return known;
    const text = storage.read(prefix + key);
    if (text === null) return null;
    const stored = fields(parsedJson(text));
    const fetchedAt = number(stored?.fetchedAt);
    if (stored?.v !== schema || fetchedAt === undefined) {
      storage.remove(prefix + key);
      return null;
    }
    // This store wrote the value under its own schema number.
    const snapshot = { value: stored.value as T, fetchedAt };
    memory.set(key, snapshot);
    return snapshot;
  }

  return {
    read(key: string, now = Date.now()): HomeSnapshot<T> | null {
      const snapshot = load(key);
      if (!snapshot) return null;
      const age = now - snapshot.fetchedAt;
      // Unlike a home plan, a snapshot from the future is dropped at once, as is one past
      // maxAgeMs; an age of exactly maxAgeMs still counts.
      if (age >= 0 && age <= maxAgeMs) return snapshot;
      memory.delete(key);
      storage.remove(prefix + key);
      return null;
    },
    /** A write that names an older generation comes from before a sign-out and is dropped. */
    write(key: string, value: T, fetchedAt: number, writtenFor?: number): void {
      // A caller notes generation() before its request, say 3. If a clear makes it 4 meanwhile,
      // the answer is dropped instead of bringing the old member's data back. Without writtenFor
      // there is no such check.
      if (writtenFor !== undefined && writtenFor !== generation) return;
      memory.set(key, { value, fetchedAt });
      keepForNextVisit(storage, prefix + key, { v: schema, value, fetchedAt });
    },
    clear(): void {
      generation += 1;
      // Only this namespace's keys go, because the plans and the other snapshots live in the same
      // storage.
      for (const key of storage.keys()) if (key.startsWith(prefix)) storage.remove(key);
      memory.clear();
    },
    generation: () => generation,
  };
}

/**
 * One schema number serves all three stores, so raising it here discards the stored records of
 * each as they are read.
 */
const shared = { schema: 1, storage: homeStorage };

export const memberHomeSnapshots = createHomeSnapshotStore<LibraryHome>({
  namespace: 'member-home',
  ...shared,
});
export const memberOverlaySnapshots = createHomeSnapshotStore<Record<string, LibraryOverlay>>({
  namespace: 'member-overlay',
  ...shared,
});
export const communityHomeSnapshots = createHomeSnapshotStore<unknown>({
  namespace: 'community-home',
  ...shared,
});

export function memberHomeKey(userId: string, locale: string): string {
  return `${userId}|${locale}`;
}

// Registered as the module loads, so the reset reaches these stores only once something has
// imported it.
registerOnSessionReset(() => {
  memberHomeSnapshots.clear();
  memberOverlaySnapshots.clear();
  communityHomeSnapshots.clear();
});
