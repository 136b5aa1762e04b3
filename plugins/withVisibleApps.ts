import { isDeepStrictEqual } from 'node:util';

import { type ConfigPlugin, withAndroidManifest } from 'expo/config-plugins';

type VisibleApps = { packages: readonly string[]; schemes: readonly string[] };

/** Android hides other apps from this one unless the manifest names them: by package, or by a link that they open. */
export const withVisibleApps: ConfigPlugin<VisibleApps> = (config, { packages, schemes }) =>
  withAndroidManifest(config, (mod) => {
    const { queries } = mod.modResults.manifest;
    const own = {
      package: packages.map((name) => ({ $: { 'android:name': name } })),
      intent: schemes.map((scheme) => ({
        action: [{ $: { 'android:name': 'android.intent.action.VIEW' } }],
        data: [{ $: { 'android:scheme': scheme } }],
      })),
    };
    if (!queries.some((known) => isDeepStrictEqual(known, own))) queries.push(own);
    return mod;
  });
