import { getInstallReferrerAsync } from 'expo-application';

/** What the store noted when this app was installed from a link. */
export function readInstallReferrer(): Promise<string | null> {
  return getInstallReferrerAsync();
}
