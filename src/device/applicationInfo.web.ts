import Constants from 'expo-constants';

import type { ApplicationInfo } from './applicationInfo';

const { name, version, android } = Constants.expoConfig ?? {};

/** Nothing is installed in a browser, so the build's configuration speaks. */
export const applicationInfo: ApplicationInfo = {
  name: name ?? null,
  packageName: android?.package ?? null,
  version: version ?? null,
  versionCode: android?.versionCode === undefined ? null : String(android.versionCode),
};
