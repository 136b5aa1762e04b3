// Packages that can't load outside a phone are mocked here, each once. The stores keep what tests write.
import { AccessibilityInfo, NativeModules } from 'react-native';

NativeModules.NitroModules = {};

jest.mock('react-native-mmkv', () => {
  const instances = new Map<string, Map<string, string>>();
  return {
    createMMKV: ({ id }: { id: string }) => {
      const values = instances.get(id) ?? new Map<string, string>();
      instances.set(id, values);
      return {
        getString: (key: string) => values.get(key),
        set: (key: string, value: string) => void values.set(key, value),
        remove: (key: string) => values.delete(key),
        getAllKeys: () => [...values.keys()],
      };
    },
  };
});

jest.mock('@react-native-async-storage/async-storage', () =>
  jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);

jest.mock('expo-secure-store', () => {
  const values = new Map<string, string>();
  return {
    WHEN_UNLOCKED_THIS_DEVICE_ONLY: 6,
    AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY: 1,
    getItem: jest.fn((key: string) => values.get(key) ?? null),
    setItem: jest.fn((key: string, value: string) => void values.set(key, value)),
    getItemAsync: jest.fn(async (key: string) => values.get(key) ?? null),
    setItemAsync: jest.fn(async (key: string, value: string) => void values.set(key, value)),
    deleteItemAsync: jest.fn(async (key: string) => void values.delete(key)),
  };
});

jest.mock('@react-native-community/netinfo', () =>
  jest.requireActual('@react-native-community/netinfo/jest/netinfo-mock'),
);

jest.mock('expo-web-browser', () => ({
  openBrowserAsync: jest.fn(async () => ({ type: 'opened' })),
  openAuthSessionAsync: jest.fn(async () => ({ type: 'dismiss' })),
  getCustomTabsSupportingBrowsersAsync: jest.fn(async () => ({ browserPackages: ['com.android.chrome'] })),
}));

jest.mock('expo-intent-launcher', () => ({ startActivityAsync: jest.fn(async () => ({ resultCode: -1 })) }));

jest.mock('expo-sharing', () => ({ shareAsync: jest.fn(async () => {}) }));

jest.mock('expo-image-picker', () => ({
  launchImageLibraryAsync: jest.fn(async () => ({ canceled: true, assets: null })),
}));

// Nobody is asked, and no message comes; what a test needs more of it brings itself.
jest.mock('expo-notifications', () => ({
  setNotificationHandler: jest.fn(),
  getPermissionsAsync: jest.fn(async () => ({ status: 'undetermined', canAskAgain: true })),
  requestPermissionsAsync: jest.fn(async () => ({ status: 'denied', canAskAgain: true })),
  getDevicePushTokenAsync: jest.fn(async () => ({ data: 'device-token' })),
  setNotificationChannelAsync: jest.fn(async () => null),
  addPushTokenListener: jest.fn(() => ({ remove() {} })),
  addNotificationResponseReceivedListener: jest.fn(() => ({ remove() {} })),
  getLastNotificationResponse: jest.fn(() => null),
  clearLastNotificationResponse: jest.fn(),
}));

jest.mock('expo-updates', () => ({
  ...jest.requireActual('expo-updates'),
  isEnabled: true,
  reloadAsync: jest.fn(async () => {}),
}));

jest.mock('expo-crypto', () => {
  const { createHash, randomBytes, randomUUID } =
    jest.requireActual<typeof import('node:crypto')>('node:crypto');
  return {
    CryptoDigestAlgorithm: { SHA256: 'sha256' },
    CryptoEncoding: { HEX: 'hex', BASE64: 'base64' },
    randomUUID,
    getRandomBytesAsync: async (count: number) => new Uint8Array(randomBytes(count)),
    digestStringAsync: async (name: string, text: string, { encoding }: { encoding: 'hex' | 'base64' }) =>
      createHash(name).update(text).digest(encoding),
  };
});

jest.mock('@expo/ui/jetpack-compose', () => jest.requireActual('./composeSurfaces'));
// Starts a timer when it is loaded, which keeps a finished test run from ending; only traces need it.
jest.mock('@sentry/react-native/dist/js/tracing/timeToDisplayFallback', () => ({}));

// Unanswered, the question keeps waiting bones still: their shine would redraw every loading screen after its test.
jest.mocked(AccessibilityInfo.isReduceMotionEnabled).mockReturnValue(new Promise(() => {}));

// Nothing is laid out in a test: a list sees a phone's window and rows of one height.
jest.mock('@shopify/flash-list/dist/recyclerview/utils/measureLayout', () => ({
  ...jest.requireActual('@shopify/flash-list/dist/recyclerview/utils/measureLayout'),
  measureParentSize: () => ({ x: 0, y: 0, width: 400, height: 800 }),
  measureFirstChildLayout: () => ({ x: 0, y: 0, width: 400, height: 800 }),
  measureItemLayout: () => ({ x: 0, y: 0, width: 400, height: 100 }),
}));

// A phone's form takes a file by its address; the stand-in backend gets one with its name and type.
const { append } = FormData.prototype;
FormData.prototype.append = function (field: string, value: unknown) {
  const file = value as { uri: string; name: string; type: string };
  append.call(this, field, file.uri ? new File([file.uri], file.name, { type: file.type }) : (value as Blob));
};
