/*
 * Plays launches of the app against the language controller, with a scripted system language and a
 * reload that is only recorded. `start` loads the modules anew, fills the store, wires a
 * controller and lets its first resolution finish; the tests then act through the context, as
 * screens do, or through the controller, as navigation does. Where a test starts twice, the second
 * start is the next launch, and the test itself hands over what survived the first.
 */
import type { LocaleCode } from './locales';

type Start = {
  route?: LocaleCode | null;
  stored?: Record<string, string>;
  /** The system's per-app language; absent on a phone that keeps none. */
  appLanguage?: { tag: string | null };
};

/**
 * Both must match the keys that the app writes; a key renamed there makes the expectations on
 * stored values fail.
 */
const MARKER = 'tavorin.locale.pendingReload';
const UNSYNCED = 'tavorin.locale.unsyncedChoice';

/** Starts the app's language on a fresh phone, and waits until it is resolved. */
async function start({ route = 'en', stored = {}, appLanguage }: Start = {}) {
  // Module state such as `lastApplied` in `layoutDirection.ts` would otherwise leak from one start
  // into the next. The imports below must follow this call, so that they share the controller's
  // instances.
  jest.resetModules();
  // Without `appLanguage` the entry becomes undefined, which also removes the module that an
  // earlier start put there.
  Object.assign(globalThis.expo.modules, {
    TavorinNativeCore: appLanguage && {
      // Reads the test's own object at each call, so setting `tag` later plays a change in the
      // system's settings.
      readAppLanguage: () => appLanguage.tag,
      writeAppLanguage: (tag: string | null) => ((appLanguage.tag = tag), true),
    },
  });
  const { I18nManager, Platform } = await import('react-native');
  jest.spyOn(Platform, 'Version', 'get').mockReturnValue(34);
  const forceRTL = jest.spyOn(I18nManager, 'forceRTL');
  const reload = jest.mocked((await import('expo-updates')).reloadAsync);

  const { asyncStore } = await import('../device/asyncStore');
  // The store is filled before the controller exists, because its first resolution reads from it.
  for (const [key, value] of Object.entries(stored)) await asyncStore.setItem(key, value);

  const { createLocaleController } = await import('./localeController');
  // Taken from the same fresh modules as the controller: its `instanceof` check would not know a
  // class loaded before the reset.
  const { ApiError } = await import('../core/errors');
  const controller = createLocaleController(route);
  const moved = jest.fn();
  // The listener and the system's present answer come before `followRoute`, which starts the first
  // resolution. `noteSystem` sets the baseline that `followSystem` compares with later.
  controller.onApplied(moved);
  controller.noteSystem();
  controller.followRoute(route);
  await settled();
  return {
    controller,
    moved,
    forceRTL,
    reload,
    ApiError,
    // Asked anew each time, because the controller replaces the context's value on a change; a
    // value held on to would show the old language.
    app: () => controller.context.get(),
    stored: (key: string) => asyncStore.getItem(key),
  };
}

/**
 * `followRoute` and `followRestore` return no promise, so a short wait lets their work run out.
 */
const settled = () => new Promise((done) => setTimeout(done, 20));

afterEach(() => jest.restoreAllMocks());

test('the account takes a pick first, and when it refuses nothing changes', async () => {
  const { app, stored } = await start();
  const account = jest.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(undefined);
  app().registerAccountWriter(account);
  await expect(app().setLocale('de')).rejects.toThrow('offline');
  expect([app().locale, await stored('tavorin.locale')]).toEqual(['en', null]);

  // Two picks at once: both reach the account in order, but only the later one is still the latest
  // pick when its write ends, so only German is shown and stored.
  await Promise.all([app().setLocale('fr'), app().setLocale('de')]);
  expect(account.mock.calls).toEqual([['de'], ['fr'], ['de']]);
  expect([app().locale, await stored('tavorin.locale')]).toEqual(['de', 'de']);
  // The refused write isn't counted: three calls, two successes.
  expect(app().readAccountWriteCount()).toBe(2);
});

// Only a lasting refusal drops the choice. A 400 with a message is one; a 400 with a blank message
// and a 429 count as passing failures, so `de` stays for another try.
test.each([
  ['synced', undefined, null],
  ['refused', { status: 400, message: 'No such language' }, null],
  ['kept', { status: 400, message: ' ' }, 'de'],
  ['kept', { status: 429, message: 'Slow down' }, 'de'],
])('a pick from before the sign-in is %s when the account answers %j', async (outcome, refusal, left) => {
  const { app, stored, ApiError } = await start();
  await app().setLocale('de');
  // No writer is registered yet, which means that the account is not known, so the pick waits in
  // the store.
  expect(await app().syncUnsyncedChoice()).toBe('kept');
  app().registerAccountWriter(async () => {
    if (refusal) throw new ApiError({ timestamp: '', error: '', path: '/me', ...refusal });
  });
  expect(await app().syncUnsyncedChoice()).toBe(outcome);
  expect(await stored(UNSYNCED)).toBe(left);
});

test('a pick since then outdates a choice that is kept for a new account', async () => {
  const { app } = await start();
  // Null means that nobody is signed in, so the pick of French leaves no waiting choice of its
  // own. It does raise the pick count from 0 to 1, and English, kept with count 0, is dropped.
  app().registerAccountWriter(null);
  const count = app().readPickCount();
  await app().setLocale('fr');
  await app().keepChoiceForAccount('en', count);
  expect(await app().syncUnsyncedChoice()).toBe('none');
});

test('Arabic turns the layout round and reloads; afterwards it wins over the old route, until a link comes', async () => {
  const before = await start();
  await before.app().setLocale('ar');
  expect(before.moved).toHaveBeenCalledWith('ar');
  expect(before.forceRTL).toHaveBeenCalledWith(true);
  expect(before.reload).toHaveBeenCalledTimes(1);

  // Only the marker is carried over, without the stored choice, so Arabic in the second start can
  // come from nowhere else.
  const marker = await before.stored(MARKER);
  const after = await start({ route: 'en', stored: { [MARKER]: marker ?? '' } });
  expect(after.app().locale).toBe('ar');
  expect(after.moved).toHaveBeenCalledWith('ar');

  after.controller.followRoute('de');
  await settled();
  expect(after.app().locale).toBe('ar');

  // Until here the language of the reload outranks any route; the link clears it, and the same
  // route now counts.
  after.controller.followLink();
  after.controller.followRoute('de');
  await settled();
  expect(after.app().locale).toBe('de');
  expect(await after.stored('tavorin.locale')).toBeNull();
});

test('a refused reload leaves no marker behind', async () => {
  const { app, reload, stored } = await start();
  reload.mockRejectedValue(new Error('not now'));
  await app().setLocale('ar');
  // A marker left behind would let Arabic win over the route at the next launch.
  expect([app().locale, await stored(MARKER)]).toEqual(['ar', null]);
});

test('a first start in Arabic sets the direction for the next one, without a reload', async () => {
  const { app, forceRTL, reload } = await start({ route: null, stored: { 'tavorin.locale': 'ar' } });
  expect(app().locale).toBe('ar');
  expect(forceRTL).toHaveBeenCalledWith(true);
  expect(reload).not.toHaveBeenCalled();
});

// The reopened screen's route is ignored once, whether it is there at the start or arrives late as
// `en`. The next route, `de`, is a wish again.
test.each([
  ['known from the start', 'en', []],
  ['known only after the stored choice', null, ['en']],
] as const)('a reopened screen has no say in the language, %s', async (_, route, later) => {
  const { app, controller, moved } = await start({ route, stored: { 'tavorin.locale': 'fr' } });
  controller.followRestore();
  await settled();
  for (const locale of later) controller.followRoute(locale);
  await settled();
  expect(app().locale).toBe('fr');
  expect(moved).toHaveBeenCalledWith('fr');

  controller.followRoute('de');
  await settled();
  expect(app().locale).toBe('de');
});

test('the app follows the system’s settings, while it runs and after', async () => {
  const appLanguage: { tag: string | null } = { tag: 'en' };
  const running = await start({ appLanguage });
  const account = jest.fn().mockResolvedValue(undefined);
  running.app().registerAccountWriter(account);
  appLanguage.tag = 'ja';
  await running.controller.followSystem();
  // The second call finds the answer already taken, so the account hears of Japanese once.
  await running.controller.followSystem();
  expect([running.app().locale, account.mock.calls]).toEqual(['ja', [['ja']]]);

  appLanguage.tag = 'ko';
  // The system says `ko` while the store last saw `ja`: a change made while the app was closed,
  // which the sync first keeps and then sends.
  const next = await start({ appLanguage, stored: { 'tavorin.locale.platformSeen': 'ja' } });
  next.app().registerAccountWriter(account);
  expect(await next.app().syncUnsyncedChoice()).toBe('synced');
  expect(account).toHaveBeenLastCalledWith('ko');
});
