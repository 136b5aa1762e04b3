import { type ConfigPlugin, withAppBuildGradle } from 'expo/config-plugins';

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

const CHECK = `
// Told before the build begins, not minutes later.
gradle.taskGraph.whenReady { graph ->
    def missing = ['KEYSTORE', 'KEYSTORE_PASSWORD', 'KEY_ALIAS', 'KEY_PASSWORD']
        .collect { 'RELEASE_' + it }
        .findAll { !System.getenv(it) }
    def releases = ['packageRelease', 'packageReleaseBundle']
    if (missing && graph.allTasks.any { it.project == project && it.name in releases }) {
        throw new GradleException("A release needs the app's own key: set " + missing.join(', ') + '. See docs/release.md.')
    }
}
`;

/** The environment of the build names the key, so that nothing of it lies in the project. */
export const withReleaseSigning: ConfigPlugin = (config) =>
  withAppBuildGradle(config, (mod) => {
    const { contents } = mod.modResults;
    if (contents.includes(OWN_KEY)) return mod;
    if (!TEMPLATE_KEY.test(contents) || !contents.includes(KEYS)) {
      throw new Error('The Android build has changed its form: a release finds no key to be signed with');
    }
    mod.modResults.contents =
      contents.replace(TEMPLATE_KEY, '$1release').replace(KEYS, KEYS + OWN_KEY) + CHECK;
    return mod;
  });
