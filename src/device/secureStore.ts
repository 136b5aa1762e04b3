import * as SecureStore from 'expo-secure-store';

/** When the device's key store gives a value out. Neither kind ever leaves the device with a backup. */
export type Protection = 'whileUnlocked' | 'afterFirstUnlock';

export type SecureStorage = {
  getItem(key: string): Promise<string | null>;
  setItem(key: string, value: string, protection: Protection): Promise<void>;
  removeItem(key: string): Promise<void>;
  /** For what must be known before the first screen, or written before the app's scripts end. */
  getItemNow(key: string): string | null;
  setItemNow(key: string, value: string, protection: Protection): void;
};

const options = (protection: Protection): SecureStore.SecureStoreOptions => ({
  keychainAccessible:
    protection === 'whileUnlocked'
      ? SecureStore.WHEN_UNLOCKED_THIS_DEVICE_ONLY
      : SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
});

export const secureStore: SecureStorage = {
  getItem: (key) => SecureStore.getItemAsync(key),
  setItem: (key, value, protection) => SecureStore.setItemAsync(key, value, options(protection)),
  removeItem: (key) => SecureStore.deleteItemAsync(key),
  getItemNow: (key) => SecureStore.getItem(key),
  setItemNow: (key, value, protection) => SecureStore.setItem(key, value, options(protection)),
};
