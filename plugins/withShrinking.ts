import { appendFileSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

import {
  AndroidConfig,
  type ConfigPlugin,
  withDangerousMod,
  withGradleProperties,
} from 'expo/config-plugins';

const KEEP_NAMES = '\n-dontobfuscate\n';

/** Releases leave out the code and the resources that nothing uses. Names stay, so that crash reports can be read. */
export const withShrinking: ConfigPlugin = (config) =>
  withDangerousMod(
    withGradleProperties(config, (mod) => {
      for (const what of ['Minify', 'ShrinkResources']) {
        const name = `android.enable${what}InReleaseBuilds`;
        AndroidConfig.BuildProperties.updateAndroidBuildProperty(mod.modResults, name, 'true');
      }
      return mod;
    }),
    [
      'android',
      (mod) => {
        const rules = join(mod.modRequest.platformProjectRoot, 'app/proguard-rules.pro');
        if (!readFileSync(rules, 'utf8').includes(KEEP_NAMES)) appendFileSync(rules, KEEP_NAMES);
        return mod;
      },
    ],
  );
