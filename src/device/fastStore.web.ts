import { openBrowserStorage } from './browserStorage';
import type { FastStore } from './fastStore';

export function openFastStore(id: string): FastStore {
  const storage = openBrowserStorage(`fast.${id}`);
  return {
    getString: (key) => storage.get(key) ?? undefined,
    set: storage.set,
    remove: storage.remove,
    getAllKeys: storage.keys,
  };
}
