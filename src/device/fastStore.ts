import { createMMKV } from 'react-native-mmkv';

export type FastStore = {
  getString(key: string): string | undefined;
  set(key: string, value: string): void;
  remove(key: string): void;
  getAllKeys(): string[];
};

/** The synchronous store. Go through `loadMMKV`: a build may lack the native half, and this file then fails to load. */
export function openFastStore(id: string): FastStore {
  return createMMKV({ id });
}
