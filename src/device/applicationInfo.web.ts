import Constants from 'expo-constants';

import type { ApplicationInfo } from './applicationInfo';

const { name, version, extra } = Constants.expoConfig ?? {};

/** Nothing is installed in a browser, so the build's configuration speaks. */
export const applicationInfo: ApplicationInfo = {
  name: name ?? null,
  packageName: extra?.appPackage ?? null,
  version: version ?? null,
  versionCode: extra?.versionCode ?? null,
};
