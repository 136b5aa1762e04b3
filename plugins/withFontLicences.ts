import { copyFileSync, mkdirSync } from 'node:fs';
import { join } from 'node:path';

import { type ConfigPlugin, withDangerousMod } from 'expo/config-plugins';

/** Fonts may be passed on only with the texts of their licences: they lie beside them in the package, too. */
export const withFontLicences: ConfigPlugin<Readonly<Record<string, string>>> = (config, texts) =>
  withDangerousMod(config, [
    'android',
    (mod) => {
      const { platformProjectRoot, projectRoot } = mod.modRequest;
      const folder = join(platformProjectRoot, 'app/src/main/assets/fonts');
      mkdirSync(folder, { recursive: true });
      for (const [font, text] of Object.entries(texts)) {
        copyFileSync(require.resolve(text, { paths: [projectRoot] }), join(folder, `${font}-LICENSE.txt`));
      }
      return mod;
    },
  ]);
