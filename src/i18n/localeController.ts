import { wasRestoreTaken } from '../core/app/restoreTaken';
import { ApiError } from '../core/errors';
import { logger } from '../core/logger';
import { createStore } from '../core/state/store';
import {
  clearUnsyncedChoice,
  notePlatformAnswer,
  platformAnswer,
  platformOwnsLocale,
  readPlatformLocale,
  readSeenPlatformLocale,
  readUnsyncedChoice,
  recordSeenPlatformNow,
  seenPlatformMoved,
  takePlatformChange,
  writeUnsyncedChoice,
} from './appLanguage';
import { applyDirectionForLocale, switchLocaleWithReload } from './layoutDirection';
import {
  deviceLocale,
  resolveLocale,
  resolveLocaleSync,
  takePendingDirectionReload,
} from './localeResolution';
import { DEFAULT_LOCALE, type LocaleCode } from './locales';

/** Writes the language to the member's account. Null: nobody is signed in; undefined: not known yet. */
export type AccountWriter = ((locale: LocaleCode) => Promise<unknown>) | null | undefined;

export type LocaleContextValue = {
  locale: LocaleCode;
  /** True until the stored choice has been read. */
  isResolving: boolean;
  /** A person's pick. With a member signed in the account takes it first; when that fails, nothing changes. */
  setLocale: (locale: LocaleCode) => Promise<void>;
  /** Switches to what the account holds, which is no pick. */
  adoptLocale: (locale: LocaleCode) => Promise<void>;
  registerAccountWriter: (writer: AccountWriter) => void;
  readPickCount: () => number;
  /** Writes the waiting choice to the account. */
  syncUnsyncedChoice: () => Promise<'none' | 'kept' | 'synced' | 'refused'>;
  /** Drops the waiting choice: there is no account that it could go to. */
  settleUnsyncedChoice: () => Promise<void>;
  /** Keeps a choice for the account, unless the person picked another since `pickCount` was read. */
  keepChoiceForAccount: (locale: LocaleCode, pickCount: number) => Promise<void>;
  readAccountWriteCount: () => number;
};

/**
 * Decides which language the app shows. Route, store, system, account and person all have a say and answer at
 * different times: the counts tell a late answer that somebody decided meanwhile.
 */
export function createLocaleController(explicitLocale: LocaleCode | null) {
  let onLocaleApplied: (locale: LocaleCode) => void = () => {};
  let routeLocale = explicitLocale;
  let resolutions = 0;
  let switches = 0;
  let picks = 0;
  let accountWrites = 0;
  let accountWriter: AccountWriter;
  /** The language that a reload for the layout's direction was for; it wins over the route from before. */
  let reloadedFor: LocaleCode | null = null;
  let markerTake: Promise<void> | undefined;
  /** The screen was reopened by the app, so the language in its path, which may be known late, is nobody's wish. */
  let restored = wasRestoreTaken();
  let platformCheck: Promise<void> | undefined;
  let lastTask: Promise<unknown> = Promise.resolve();

  const context = createStore<LocaleContextValue>({
    locale: resolveLocaleSync(restored ? null : explicitLocale),
    isResolving: true,
    setLocale,
    adoptLocale: (locale) => switchTo(locale, { persist: true }),
    registerAccountWriter,
    readPickCount: () => picks,
    syncUnsyncedChoice,
    settleUnsyncedChoice,
    keepChoiceForAccount,
    readAccountWriteCount: () => accountWrites,
  });

  function show(locale: LocaleCode) {
    if (locale !== context.get().locale) context.set({ ...context.get(), locale });
  }

  // Resolution

  async function resolve() {
    const resolution = ++resolutions;
    const switchesBefore = switches;
    markerTake ??= takePendingDirectionReload().then((locale) => {
      if (switches === switchesBefore) reloadedFor = locale;
    });
    await markerTake;

    const overridesRoute = reloadedFor !== null || restored;
    const resolved = reloadedFor ?? (await resolveLocale(restored ? null : routeLocale));
    if (resolution !== resolutions) return;
    if (routeLocale) restored = false;
    if (switches === switchesBefore) {
      show(resolved);
      if (overridesRoute && routeLocale && routeLocale !== resolved) onLocaleApplied(resolved);
    }
    if (context.get().isResolving) finishFirstResolution();
  }

  function finishFirstResolution() {
    context.set({ ...context.get(), isResolving: false });
    // A switch that came first sees to the direction itself, reload included.
    if (switches === 0 && applyDirectionForLocale(context.get().locale)) {
      logger.debug('i18n', 'layout direction flipped at mount; a reload is needed to complete it', {
        locale: context.get().locale,
      });
    }
  }

  // Switches

  async function switchTo(locale: LocaleCode, options: { persist: boolean }) {
    switches++;
    forgetEarlierStart();
    show(locale);
    onLocaleApplied(locale);
    await switchLocaleWithReload(locale, options);
  }

  function forgetEarlierStart() {
    reloadedFor = null;
    restored = false;
  }

  async function setLocale(locale: LocaleCode) {
    const pick = ++picks;
    await inTurn(async () => {
      if (accountWriter === undefined) await writeUnsyncedChoice(locale);
      else if (accountWriter) await writeToAccount(accountWriter, locale);
    });
    if (pick === picks) await switchTo(locale, { persist: true });
  }

  /** The person may have changed the app's language in the system's settings while the app was away. */
  async function followSystem() {
    try {
      const change = takePlatformChange(deviceLocale);
      if (!change) return;
      const pick = ++picks;
      const switchesBefore = switches;
      await inTurn(() => keepSystemChoice(change.locale));
      if (pick === picks && switches === switchesBefore) await switchTo(change.locale, { persist: false });
    } catch (error) {
      logger.warn('i18n', 'could not follow the system language', error);
    }
  }

  async function keepSystemChoice(locale: LocaleCode) {
    if (accountWriter === null) return;
    try {
      if (accountWriter) return await writeToAccount(accountWriter, locale);
    } catch (error) {
      logger.warn('i18n', 'the account did not take the language chosen in the system settings', error);
      if (isPermanentRefusal(error)) return;
    }
    await writeUnsyncedChoice(locale);
  }

  // The account

  /** One account write after another: each starts when the one before has settled, whatever came of it. */
  function inTurn<T>(task: () => Promise<T>): Promise<T> {
    const result = lastTask.then(task, task);
    lastTask = result;
    return result;
  }

  async function writeToAccount(writer: NonNullable<AccountWriter>, locale: LocaleCode) {
    await writer(locale);
    accountWrites++;
    await clearUnsyncedChoice();
  }

  function registerAccountWriter(writer: AccountWriter) {
    accountWriter = writer;
  }

  async function syncUnsyncedChoice() {
    await checkPlatformOnce();
    return inTurn(async () => {
      const choice = await readUnsyncedChoice();
      if (!choice) return 'none';
      if (!accountWriter) return 'kept';
      try {
        await writeToAccount(accountWriter, choice);
        return 'synced';
      } catch (error) {
        if (!isPermanentRefusal(error)) {
          logger.warn(
            'i18n',
            'the kept language did not reach the account; kept for the next sign-in',
            error,
          );
          return 'kept';
        }
        logger.warn('i18n', 'the account refused the kept language; adopting its own', error);
        await clearUnsyncedChoice();
        return 'refused';
      }
    });
  }

  async function settleUnsyncedChoice() {
    await checkPlatformOnce();
    await inTurn(clearUnsyncedChoice);
  }

  async function keepChoiceForAccount(locale: LocaleCode, pickCount: number) {
    await checkPlatformOnce();
    await inTurn(async () => {
      if (pickCount === picks) await writeUnsyncedChoice(locale);
    });
  }

  function checkPlatformOnce(): Promise<void> {
    platformCheck ??= keepChoiceMadeWhileClosed();
    return platformCheck;
  }

  /** A language that was changed in the system's settings since the last start is a choice for the account, too. */
  async function keepChoiceMadeWhileClosed() {
    if (!platformOwnsLocale()) return;
    const pinned = readPlatformLocale();
    const answer = pinned ?? deviceLocale();
    const seen = await readSeenPlatformLocale();
    await recordSeenPlatformNow(deviceLocale);
    if (seenPlatformMoved(seen, pinned, answer)) {
      await inTurn(() => writeUnsyncedChoice(answer ?? DEFAULT_LOCALE));
    }
  }

  return {
    context,
    followSystem,
    /** What the system answers now is no change when the app next comes to the front. */
    noteSystem: () => notePlatformAnswer(platformAnswer(deviceLocale)),
    checkPlatformOnce,
    onApplied(listener: (locale: LocaleCode) => void) {
      onLocaleApplied = listener;
    },
    followRoute(locale: LocaleCode | null) {
      routeLocale = locale;
      void resolve();
    },
    followRestore() {
      if (restored) return;
      restored = true;
      void resolve();
    },
    /** A link says which language it wants; what an earlier start left behind no longer counts. */
    followLink: forgetEarlierStart,
    stop() {
      resolutions++;
    },
  };
}

/** An answer that no later try will change, as against a passing failure. */
export function isPermanentRefusal(error: unknown): boolean {
  if (!(error instanceof ApiError) || error.message.trim() === '') return false;
  return error.status >= 400 && error.status < 500 && ![401, 408, 429].includes(error.status);
}
