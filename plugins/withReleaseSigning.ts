import { type ConfigPlugin, withAppBuildGradle } from 'expo/config-plugins';

import { neededSettings } from './releaseSettings';

/** The template signs releases with a key that everybody has: anybody could make an update that Android accepts. */
const TEMPLATE_KEY = /(release \{[^}]*?signingConfig signingConfigs\.)debug/;
const KEYS = '    signingConfigs {\n';

const OWN_KEY = `        release {
            def keystore = System.getenv('RELEASE_KEYSTORE')
            if (keystore) storeFile rootDir.parentFile.toPath().resolve(keystore).toFile()
            storePassword System.getenv('RELEASE_KEYSTORE_PASSWORD')
            keyAlias System.getenv('RELEASE_KEY_ALIAS')
            keyPassword System.getenv('RELEASE_KEY_PASSWORD')
        }
`;

const KEY_SETTINGS = ['KEYSTORE', 'KEYSTORE_PASSWORD', 'KEY_ALIAS', 'KEY_PASSWORD'].map(
  (name) => `RELEASE_${name}`,
);

/** The project itself holds some of the settings, so they have to be there when it is written, too. */
function releaseCheck(): string {
  const needed = neededSettings();
  const list = (names: readonly string[]) => `[${names.map((name) => `'${name}'`).join(', ')}]`;
  return `
// Told before the build begins, not minutes later.
gradle.taskGraph.whenReady { graph ->
    def unknownToProject = ${list(needed.filter((name) => !process.env[name]))}
    def missing = ${list([...KEY_SETTINGS, ...needed])}.findAll { !System.getenv(it) || it in unknownToProject }
    def releases = ['packageRelease', 'packageReleaseBundle']
    if (missing && graph.allTasks.any { it.project == project && it.name in releases }) {
        throw new GradleException('A release needs its settings: set ' + missing.join(', ') +
            ', and write the Android project anew. See docs/release.md.')
    }
}
`;
}

/** The environment of the build names the key, so that nothing of it lies in the project; without it there is no release. */
export const withReleaseSigning: ConfigPlugin = (config) =>
  withAppBuildGradle(config, (mod) => {
    const { contents } = mod.modResults;
    if (contents.includes(OWN_KEY)) return mod;
    if (!TEMPLATE_KEY.test(contents) || !contents.includes(KEYS)) {
      throw new Error('The Android build has changed its form: a release finds no key to be signed with');
    }
    mod.modResults.contents =
      contents.replace(TEMPLATE_KEY, '$1release').replace(KEYS, KEYS + OWN_KEY) + releaseCheck();
    return mod;
  });
