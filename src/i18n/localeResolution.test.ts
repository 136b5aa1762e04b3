/*
 * Runs the language modules on pretend phones and checks which language wins and what the system
 * and the store hold afterwards. Each test begins with `start`, which prepares the phone and
 * returns the exports of both modules with a reader for the store. The `appLanguage` object is
 * shared between a test and the fake native module: what the code writes shows up in it, and a
 * test that edits it plays a change in the system's settings.
 */
import type { Locale } from 'expo-localization';

/**
 * Must equal `PENDING_RELOAD_KEY` in localeResolution.ts, which is not exported.
 */
const MARKER = 'tavorin.locale.pendingReload';

type Phone = {
  /** The device's languages: tags, or a bare language code for a locale without a tag. */
  languages?: string[];
  /** The per-app language; absent on a phone that keeps none. */
  appLanguage?: { tag: string | null; refuses?: boolean; breaks?: boolean };
  stored?: Record<string, string>;
};

/** Starts the language modules afresh on a phone of this kind. */
async function start({ languages = [], appLanguage, stored = {} }: Phone) {
  // Has to come before the imports below, so that the spies and the seeded store belong to the
  // same module copies that the language modules then import.
  jest.resetModules();
  // `globalThis` outlives the module reset, so the key is set even when `appLanguage` is
  // undefined; otherwise the previous test's phone would linger.
  Object.assign(globalThis.expo.modules, {
    TavorinNativeCore: appLanguage && {
      readAppLanguage() {
        if (appLanguage.breaks) throw new Error('no system service');
        return appLanguage.tag;
      },
      writeAppLanguage(tag: string | null) {
        if (appLanguage.breaks) throw new Error('no system service');
        if (!appLanguage.refuses) appLanguage.tag = tag;
        return !appLanguage.refuses;
      },
    },
  });
  const { Platform } = await import('react-native');
  jest.spyOn(Platform, 'Version', 'get').mockReturnValue(34);
  const localization = await import('expo-localization');
  const [first, ...others] = languages.map(deviceLanguage);
  // The list is never empty: a phone without languages reports `xx`, which the app doesn't speak,
  // so the device has no say.
  jest.spyOn(localization, 'getLocales').mockReturnValue([first ?? deviceLanguage('xx'), ...others]);
  const { asyncStore } = await import('../device/asyncStore');
  for (const [key, value] of Object.entries(stored)) await asyncStore.setItem(key, value);
  return {
    ...(await import('./localeResolution')),
    ...(await import('./appLanguage')),
    stored: (key: string) => asyncStore.getItem(key),
  };
}

/**
 * `ja-JP` gives that tag and the code `ja`; a bare `ar` gives an empty tag and the code `ar`, so
 * only the code can match.
 */
function deviceLanguage(tag: string): Locale {
  return {
    languageTag: tag.includes('-') ? tag : '',
    languageCode: tag.split('-')[0] ?? null,
    languageScriptCode: null,
    regionCode: null,
    languageRegionCode: null,
    currencyCode: null,
    currencySymbol: null,
    languageCurrencyCode: null,
    languageCurrencySymbol: null,
    decimalSeparator: null,
    digitGroupingSeparator: null,
    textDirection: 'ltr',
    measurementSystem: null,
    temperatureUnit: null,
  };
}

afterEach(() => jest.restoreAllMocks());

test('the route decides, then the stored choice, then the device, then English', async () => {
  const phone = await start({
    languages: ['sr-RS', 'pt-PT-u-nu-latn'],
    stored: { 'tavorin.locale': 'ar' },
  });
  expect(await phone.resolveLocale('DE')).toBe('de');
  expect(await phone.resolveLocale('xx')).toBe('ar');
  // The stored `ar` is out of reach without waiting, so the device decides. `sr-RS` is not spoken;
  // the next tag must lose its `-u-nu-latn` to match the alias `pt-pt`, or its first part alone
  // would give `pt`.
  expect(phone.resolveLocaleSync()).toBe('pt-PT');
  expect((await start({ languages: ['ar'] })).resolveLocaleSync()).toBe('ar');
  expect(await (await start({ languages: ['sr-RS'] })).resolveLocale()).toBe('en');
});

// The last three columns are the language resolved, what is left in the app's store, and the tag
// the system holds. The stored copy may go only once the system has a choice: when the write
// fails, clearing it would lose the choice.
test.each<[string, Phone, string, string | null, string | null]>([
  ['moves into the system', { appLanguage: { tag: null } }, 'de', null, 'de'],
  ['gives way to the system', { appLanguage: { tag: 'fr-FR' } }, 'fr', null, 'fr-FR'],
  ['stays when the system refuses', { appLanguage: { tag: null, refuses: true } }, 'de', 'de', null],
  ['stays when the system breaks', { appLanguage: { tag: null, breaks: true } }, 'de', 'de', null],
])('a choice from the app’s own store %s', async (_, kind, locale, left, tag) => {
  const phone = await start({ ...kind, stored: { 'tavorin.locale': 'de' } });
  expect(await phone.resolveLocale()).toBe(locale);
  expect(await phone.stored('tavorin.locale')).toBe(left);
  // The spread in `start` is shallow, so this is the very object that the fake module writes to.
  expect(kind.appLanguage?.tag).toBe(tag);
});

test('the system gets the tags it knows, and gives back the app’s codes', async () => {
  const appLanguage = { tag: null };
  const phone = await start({ appLanguage });
  await phone.persistLocale('pt');
  expect(appLanguage.tag).toBe('pt-BR');
  expect(phone.readPlatformLocale()).toBe('pt');
});

test('a change in the system’s settings is told once', async () => {
  const appLanguage: Phone['appLanguage'] = { tag: 'fr' };
  const phone = await start({ appLanguage, languages: ['ja-JP'] });
  // Sets the answer that later ones are compared with. Dropping the tag then hands the decision to
  // the device's `ja-JP`, hence `pinned: false`.
  phone.notePlatformAnswer('fr');
  expect(phone.takePlatformChange(phone.deviceLocale)).toBeUndefined();
  appLanguage.tag = null;
  expect(phone.takePlatformChange(phone.deviceLocale)).toEqual({ locale: 'ja', pinned: false });
  expect(phone.takePlatformChange(phone.deviceLocale)).toBeUndefined();
  await phone.recordSeenPlatformLocale(null, null);
  expect(await phone.readSeenPlatformLocale()).toEqual({ pinned: null, answer: null });
});

// With no record, or a record without an answer, there is nothing to compare, so nothing moved. A
// dropped pin counts even though the answer is still `fr`.
test('a language counts as changed while the app was closed only where something moved', async () => {
  const { seenPlatformMoved } = await start({});
  expect(seenPlatformMoved(undefined, 'fr', 'fr')).toBe(false);
  expect(seenPlatformMoved({ pinned: 'fr', answer: 'fr' }, 'fr', 'fr')).toBe(false);
  expect(seenPlatformMoved({ pinned: 'fr', answer: 'fr' }, null, 'fr')).toBe(true);
  expect(seenPlatformMoved({ pinned: null, answer: 'de' }, null, 'ja')).toBe(true);
  expect(seenPlatformMoved({ pinned: null, answer: null }, null, 'ja')).toBe(false);
});

// The limit is 120,000 ms, so 121,000 is just too old. The marker is gone afterwards even where it
// yields no language.
test.each([
  ['ar', 1_000, 'ar'],
  ['ar', 121_000, null],
  ['xx', 1_000, null],
])('a reload for %p, %p ms ago, was for %p', async (locale, age, expected) => {
  const phone = await start({ stored: { [MARKER]: `${locale}|${Date.now() - age}` } });
  expect(await phone.takePendingDirectionReload()).toBe(expected);
  expect(await phone.stored(MARKER)).toBeNull();
});

// Without a bar the age counts as 0 and the language is accepted. After `ar|` the empty time
// becomes 0, which makes the age the whole of `Date.now()`, far over the limit; `soon` becomes NaN
// and fails the finite check.
test.each([
  ['ar', 'ar'],
  ['ar|', null],
  ['ar|soon', null],
])('the broken reload marker %p means %p', async (marker, expected) => {
  const phone = await start({ stored: { [MARKER]: marker } });
  expect(await phone.takePendingDirectionReload()).toBe(expected);
});
