import { fields, number, parsedJson } from '../core/narrow';
import { reportStorageFailure } from '../core/reporting/onceReports';
import { phoneStore, recalled, type PhoneStoreId } from '../core/state/phoneStores';

/** First pages of lists, kept across launches: a screen shows the last known answer while it asks again. */

export const PAGE_CACHE_SCHEMA = 1;
export const PAGE_CACHE_MAX_AGE_MS = 15 * 60_000;
export const PAGE_CACHE_FRESH_MS = 30_000;
export const PAGE_CACHE_MAX_ENTRIES = 12;

export type PageStorage = {
  read(key: string): string | null;
  write(key: string, value: string): void;
  remove(key: string): void;
  /** All of them are pages: the storage belongs to one cache alone. */
  keys(): string[];
};

export type CachedPage<T> = { value: T; ageMs: number; revalidate: boolean; stale: boolean };

export type PageCache<T> = {
  /** Old pages come too: what to do with them is the caller's choice. */
  read(key: string, now?: number): CachedPage<T> | null;
  write(key: string, value: T, at?: number): void;
  clear(): void;
};

export type PageCacheOptions = {
  maxEntries?: number;
  maxAgeMs?: number;
  freshMs?: number;
  /** A new number makes the pages of an older form unreadable. */
  shape?: number;
} & ({ id: PhoneStoreId; storage?: undefined } | { id?: PhoneStoreId; storage: PageStorage });

export function createPageCache<T>({
  maxEntries = PAGE_CACHE_MAX_ENTRIES,
  maxAgeMs = PAGE_CACHE_MAX_AGE_MS,
  freshMs = PAGE_CACHE_FRESH_MS,
  shape = 1,
  ...place
}: PageCacheOptions): PageCache<T> {
  const storage = place.storage ? place.storage : layeredPageStorage(fastPageStorage(place.id));

  /** What this cache wrote comes back in the form in which it went in. */
  const isOwnRecord = (record: unknown): record is { at: number; value: T } => {
    const known = fields(record);
    return (
      known?.v === PAGE_CACHE_SCHEMA &&
      (known.s ?? 1) === shape &&
      number(known.at) !== undefined &&
      'value' in known
    );
  };
  const recordOf = (key: string) => {
    const record = parsedJson(storage.read(key));
    return isOwnRecord(record) ? record : null;
  };

  return {
    read(key, now = Date.now()) {
      const record = recordOf(key);
      if (!record) return null;
      const ageMs = Math.max(0, now - record.at);
      return { value: record.value, ageMs, revalidate: ageMs > freshMs, stale: ageMs > maxAgeMs };
    },
    write(key, value, at = Date.now()) {
      storage.write(key, JSON.stringify({ v: PAGE_CACHE_SCHEMA, s: shape, at, value }));
      const others = storage
        .keys()
        .filter((other) => other !== key)
        .map((other) => ({ key: other, at: recordOf(other)?.at ?? -Infinity }))
        .sort((a, b) => (a.at === b.at ? 0 : b.at - a.at));
      others.forEach((other, place) => {
        if (place >= maxEntries - 1 || other.at === -Infinity) storage.remove(other.key);
      });
    },
    clear() {
      for (const key of storage.keys()) storage.remove(key);
    },
  };
}

/** Lies over a storage that may be missing for now; what it can't take lives as long as the process. */
export function layeredPageStorage(durable: () => PageStorage | null): PageStorage {
  const memory = new Map<string, string>();
  return {
    read: (key) => durable()?.read(key) ?? memory.get(key) ?? null,
    write(key, value) {
      const kept = durable();
      if (kept) kept.write(key, value);
      else memory.set(key, value);
    },
    remove(key) {
      durable()?.remove(key);
      memory.delete(key);
    },
    keys: () => [...new Set([...(durable()?.keys() ?? []), ...memory.keys()])],
  };
}

function fastPageStorage(id: PhoneStoreId): () => PageStorage | null {
  const store = phoneStore(id);
  const attempt = (complaint: string, key: string, change: () => void) => {
    try {
      change();
    } catch (err) {
      reportStorageFailure('PageCache', complaint, { id, key, err });
    }
  };
  const storage: PageStorage = {
    read: (key) => recalled('PageCache', () => store()?.getString(key)) ?? null,
    write: (key, value) => attempt('could not persist a page', key, () => store()?.set(key, value)),
    remove: (key) => attempt('could not remove a stored page', key, () => store()?.remove(key)),
    keys: () => recalled('PageCache', () => store()?.getAllKeys()) ?? [],
  };
  return () => store() && storage;
}
