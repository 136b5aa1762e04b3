import * as Application from 'expo-application';

export type ApplicationInfo = {
  name: string | null;
  packageName: string | null;
  version: string | null;
  versionCode: string | null;
};

/** What the installed application says of itself. */
export const applicationInfo: ApplicationInfo = {
  name: Application.applicationName,
  packageName: Application.applicationId,
  version: Application.nativeApplicationVersion,
  versionCode: Application.nativeBuildVersion,
};
