import type { AsyncStore } from './asyncStore';
import { openBrowserStorage } from './browserStorage';

const storage = openBrowserStorage('async');

export const asyncStore: AsyncStore = {
  getItem: async (key) => storage.get(key),
  setItem: async (key, value) => storage.set(key, value),
  removeItem: async (key) => storage.remove(key),
};
