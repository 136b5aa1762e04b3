/*
 * Checks which preferences travel to the backend, which values are accepted from it, and how one
 * switch on the screen maps to several fields. The first test signs a member in and compares the
 * update's result with the member's record and a later read; the others call the mapping functions
 * directly.
 */
import { signIn } from '../../tools/jest/session';
import { bundleIsOn, bundlePatch, PREFERENCE_BUNDLES } from './preferenceBundles';
import { readPreferences } from './preferences';
import { fetchUserPreferences, updateUserPreferences } from './preferencesApi';

test('a change sends what may be written this way, and nothing else', async () => {
  const member = await signIn();
  // Of these five, two are sent: `reducedMotion` and `contentLanguage`, whose `null` counts as a
  // value. `undefined` counts as not given, `effectiveTheme` is read-only and `language` has its
  // own address.
  const updated = await updateUserPreferences({
    reducedMotion: true,
    contentLanguage: null,
    currency: undefined,
    effectiveTheme: 'light',
    language: 'de',
  });
  expect(updated).toMatchObject({ reducedMotion: true, contentLanguage: null, effectiveTheme: 'dark' });
  expect(member.preferences).toMatchObject({ reducedMotion: true });
  expect(await fetchUserPreferences()).toEqual(updated);

  // The count is taken first, so that the rejection below can be shown to come without a request.
  const sent = jest.mocked(fetch).mock.calls.length;
  await expect(updateUserPreferences({ language: 'de', historyPaused: true })).rejects.toMatchObject({
    name: 'PreferencesContractError',
  });
  expect(jest.mocked(fetch).mock.calls).toHaveLength(sent);
});

// `sepia` isn't among the theme words, `yes` isn't a boolean and `later` isn't a known field.
// `currency` is free text, so any string passes.
test('a value that this app does not know is left out', () => {
  const answer = { theme: 'sepia', timeFormat: '12h', dataSaver: 'yes', currency: 'EUR', later: 1 };
  expect(readPreferences(answer)).toEqual({ timeFormat: '12h', currency: 'EUR' });
});

// Turning off isn't always the mirror of turning on: marketing appears only in the off patch.
// Fields whose on value is `false`, such as `dataSaver`, become `true` when the switch goes off.
test.each([
  [
    'notifications',
    { notificationsEmail: true, notificationsPush: true },
    { notificationsEmail: false, notificationsPush: false, notificationsMarketing: false },
  ],
  [
    'autoplayPreviews',
    {
      autoplayNext: true,
      autoplayPreviews: true,
      showOriginalTitles: true,
      spoilerSuppression: false,
      dataSaver: false,
    },
    {
      autoplayNext: false,
      autoplayPreviews: false,
      showOriginalTitles: false,
      spoilerSuppression: true,
      dataSaver: true,
    },
  ],
])('the switch for %s turns several fields', (key, on, off) => {
  const bundle = PREFERENCE_BUNDLES.find((candidate) => candidate.key === key);
  if (!bundle) throw new Error(`no switch for ${key}`);
  expect([bundlePatch(bundle, true), bundlePatch(bundle, false)]).toEqual([on, off]);
  expect([bundleIsOn(on, bundle), bundleIsOn(off, bundle), bundleIsOn(null, bundle)]).toEqual([
    true,
    false,
    false,
  ]);
});

// With `reflects` set, the other fields of the bundle aren't looked at; otherwise the `false` for
// presence would turn the switch off.
test('the switch for privacy shows the public profile alone', () => {
  const bundle = PREFERENCE_BUNDLES.find(({ key }) => key === 'privacy');
  expect(bundle && bundleIsOn({ privacyProfilePublic: true, presenceEnabled: false }, bundle)).toBe(true);
});
