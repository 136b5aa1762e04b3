import { appendFileSync } from 'node:fs';
import { join } from 'node:path';

import { type ConfigPlugin, withDangerousMod, withGradleProperties } from 'expo/config-plugins';

/** Releases leave out the code and the resources that nothing uses. Names stay, so that crash reports can be read. */
export const withShrinking: ConfigPlugin = (config) =>
  withDangerousMod(
    withGradleProperties(config, (mod) => {
      for (const what of ['Minify', 'ShrinkResources']) {
        mod.modResults.push({ type: 'property', key: `android.enable${what}InReleaseBuilds`, value: 'true' });
      }
      return mod;
    }),
    [
      'android',
      (mod) => {
        appendFileSync(
          join(mod.modRequest.platformProjectRoot, 'app/proguard-rules.pro'),
          '\n-dontobfuscate\n',
        );
        return mod;
      },
    ],
  );
