import { reportStorageFailure } from '../../core/reporting/onceReports';
import { phoneStore, recalled } from '../../core/state/phoneStores';

export type HomeKeyValueStorage = {
  read(key: string): string | null;
  write(key: string, value: string): void;
  remove(key: string): void;
  keys(): string[];
};

const store = phoneStore('tavorin.home');

/** What home keeps between visits. A failed write is reported once and costs only the next start. */
export const homeStorage: HomeKeyValueStorage = {
  read: (key) => recalled('HomePlanStore', () => store()?.getString(key)) ?? null,
  write(key, value) {
    try {
      store()?.set(key, value);
    } catch (err) {
      reportStorageFailure('HomePlanStore', 'could not persist the home plan', { key, err });
    }
  },
  remove(key) {
    try {
      store()?.remove(key);
    } catch (err) {
      reportStorageFailure('HomePlanStore', 'could not remove a stored home plan', { key, err });
    }
  },
  keys: () => recalled('HomePlanStore', () => store()?.getAllKeys()) ?? [],
};

/** Keeps a value for the next visit. Its owner has it in hand, and does without the copy where there is no room. */
export function keepForNextVisit(storage: HomeKeyValueStorage, key: string, value: unknown): void {
  try {
    storage.write(key, JSON.stringify(value));
  } catch {
    // The next visit asks the backend instead.
  }
}
