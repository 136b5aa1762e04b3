import type { FastStore } from '../../device/fastStore';
import { reportStorageFailure } from '../reporting/onceReports';
import { registerOnSessionReset } from '../session/sessionReset';
import { phoneStore, staysAtSignOut, type PhoneStoreId } from './phoneStores';

export type FastStorage = {
  read(key: string): string | null;
  write(key: string, value: string): void;
  remove(key: string): void;
  /** Whether values outlive the process. */
  isDurable(): boolean;
};

/**
 * Texts in the fast store. What the store can't take or give back is kept until the process ends. With `carriesOver`,
 * what was written before the store could be opened moves in then, unless the store holds something there already.
 */
export function createFastStorage(
  id: PhoneStoreId,
  tag: string,
  { carriesOver = false }: { carriesOver?: boolean } = {},
): FastStorage {
  const unstored = new Map<string, string>();
  const open = phoneStore(id);
  let isCarryDue = carriesOver;
  let isUnreadable = false;

  const store = () => {
    const instance = open();
    if (instance && isCarryDue) {
      isCarryDue = false;
      carryOver(instance);
    }
    return instance;
  };

  registerOnSessionReset(() => {
    for (const key of unstored.keys()) if (!staysAtSignOut(id, key)) unstored.delete(key);
  });

  function carryOver(instance: FastStore) {
    try {
      for (const [key, value] of unstored) {
        if (instance.getString(key) === undefined) instance.set(key, value);
        unstored.delete(key);
      }
    } catch (err) {
      reportStorageFailure(tag, 'could not carry the session values into the store', err);
    }
  }

  return {
    read(key) {
      const instance = store();
      const held = unstored.get(key);
      if (held !== undefined || !instance) return held ?? null;
      try {
        return instance.getString(key) ?? null;
      } catch (err) {
        isUnreadable = true;
        reportStorageFailure(tag, 'could not read a stored value', { key, err });
        return null;
      }
    },
    write(key, value) {
      const instance = store();
      unstored.set(key, value);
      if (!instance) return;
      try {
        instance.set(key, value);
        // Whoever answers a question would be asked again at once.
        if (!isUnreadable) unstored.delete(key);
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
