import { openBrowserStorage } from './browserStorage';
import type { SecureStorage } from './secureStore';

/** A browser has no key store: the simulated phone keeps its secrets beside the rest. */
const storage = openBrowserStorage('secure');

export const secureStore: SecureStorage = {
  getItem: async (key) => storage.get(key),
  setItem: async (key, value) => storage.set(key, value),
  removeItem: async (key) => storage.remove(key),
  getItemNow: storage.get,
  setItemNow: (key, value) => storage.set(key, value),
};
