/**
 * Loaded before tests run: a release's settings, in the environment or in a file, never reach them. Their screens would
 * ask the real backend, and show other texts.
 */
const OF_A_RELEASE =
  /^(EXPO_PUBLIC|RELEASE|UPDATES|SENTRY)_|^(APP_PACKAGE|GOOGLE_SERVICES_FILE|ADMOB_APP_ID)$/;

for (const name of Object.keys(process.env)) if (OF_A_RELEASE.test(name)) delete process.env[name];
process.env.EXPO_NO_DOTENV = '1';
