/** What the phone's script engine lacks, kept here to compare our own answers with. */
const { PluralRules, ListFormat } = Intl;
const MISSING_ON_PHONES = ['PluralRules', 'DisplayNames', 'ListFormat', 'RelativeTimeFormat'] as const;
/**
 * Whole descriptors are kept, not just values, so that each constructor returns with the
 * attributes it had.
 */
const kept = MISSING_ON_PHONES.map((name) => Object.getOwnPropertyDescriptor(Intl, name));

// Runs after the lines above have taken their own PluralRules and ListFormat, which is why the
// tests can still compare with them.
beforeAll(() => MISSING_ON_PHONES.forEach((name) => Reflect.deleteProperty(Intl, name)));
afterAll(() =>
  MISSING_ON_PHONES.forEach((name, i) => Object.defineProperty(Intl, name, kept[i] ?? { value: undefined })),
);

/** Loaded after the constructors are gone, as on a phone. */
async function onPhone(nativeCore?: object) {
  // Without this, a second call in the same test would get the modules already loaded, set up
  // before the native core was swapped.
  jest.resetModules();
  Object.assign(globalThis.expo.modules, { TavorinNativeCore: nativeCore });
  return {
    ...(await import('./codeNames')),
    ...(await import('./dates')),
    ...(await import('./lists')),
    ...(await import('./locales')),
    ...(await import('./plurals')),
  };
}

test('every language has its own plurals and lists', async () => {
  const { SUPPORTED_LOCALES, pluralCategory, joinList } = await onPhone();
  // 11 and 111 stand beside 1, 21 and 101 because some languages, Russian among them, treat the
  // teens differently. A fraction, a negative and a million have rules of their own in places.
  const numbers = [0, 1, 2, 3, 5, 10, 11, 21, 22, 100, 101, 111, 1.5, -1, 1_000_000];
  const lists = [[], ['A'], ['A', 'B'], ['A', 'B', 'C', 'D']];
  for (const locale of SUPPORTED_LOCALES) {
    const rules = new PluralRules(locale);
    const platform = new ListFormat(locale);
    // The locale sits in both arrays so that a failure names the language.
    expect([locale, ...numbers.map((n) => pluralCategory(locale, n))]).toEqual([
      locale,
      ...numbers.map((n) => rules.select(n)),
    ]);
    expect(lists.map((list) => joinList(list, locale))).toEqual(lists.map((list) => platform.format(list)));
  }
  const spanish = new ListFormat('es');
  // Spanish "y" turns into "e" before an i sound, as in "A e Italia" and "A e historia", but stays
  // before "hielo" and "Hungría".
  for (const last of ['Italia', 'hielo', 'Irán', 'Hungría', 'historia', 'Islandia']) {
    expect(joinList(['A', last], 'es')).toBe(spanish.format(['A', last]));
  }
});

test('languages and countries are named by the phone, else by what the app knows itself', async () => {
  const names: Record<string, string> = { 'language fr': 'Französisch', 'region FR': 'Frankreich' };
  const displayName = (code: string, kind: string) => names[`${kind} ${code}`] ?? code;
  const phone = await onPhone({ displayName });
  expect([phone.languageName('fr', 'de'), phone.countryName('fr', 'de')]).toEqual([
    'Französisch',
    'Frankreich',
  ]);
  // The fake phone hands back a code it can't name, and that must not pass for a name: 'zh' falls
  // to the app's own 中文, 'QX' to null.
  expect([phone.languageName('zh', 'de'), phone.countryName('QX', 'de')]).toEqual(['中文', null]);

  const bare = await onPhone();
  expect([
    bare.languageName('pt', 'de'),
    bare.languageName('xx', 'de'),
    bare.countryName('FR', 'de'),
  ]).toEqual(['Português', null, null]);
});

test('a bare date is the same day in every time zone, a moment is not', async () => {
  const { formatDate } = await onPhone();
  const west = { dateStyle: 'medium', timeZone: 'America/Los_Angeles' } as const;
  expect(formatDate('2021-03-01', 'en', west)).toBe('Mar 1, 2021');
  // One in the morning UTC is still 17:00 on the day before in Los Angeles.
  expect(formatDate('2021-03-01T01:00:00Z', 'en', west)).toBe('Feb 28, 2021');
  expect(formatDate('soon', 'en')).toBe('soon');
});
