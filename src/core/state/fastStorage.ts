import type { FastStore } from '../../device/fastStore';
import { loadMMKV } from '../../device/optionalModules';
import { reportStorageFailure } from '../reporting/onceReports';

export type FastStorage = {
  read(key: string): string | null;
  write(key: string, value: string): void;
  remove(key: string): void;
  /** Whether values outlive the process. */
  isDurable(): boolean;
};

/** Texts in the fast store. What the store can't take is kept until the process ends. */
export function createFastStorage(id: string, tag: string): FastStorage {
  const unstored = new Map<string, string>();
  let opened: FastStore | null = null;

  // Early in a start the store isn't loaded yet, so every use tries again.
  const store = () => (opened ??= loadMMKV(id));

  return {
    read: (key) => unstored.get(key) ?? store()?.getString(key) ?? null,
    write(key, value) {
      unstored.set(key, value);
      try {
        const instance = store();
        if (!instance) return;
        instance.set(key, value);
        unstored.delete(key);
      } catch (err) {
        reportStorageFailure(tag, 'could not persist a value; kept for this session', { key, err });
      }
    },
    remove(key) {
      unstored.delete(key);
      try {
        store()?.remove(key);
      } catch (err) {
        reportStorageFailure(tag, 'could not remove a stored value', { key, err });
      }
    },
    isDurable: () => store() !== null,
  };
}
