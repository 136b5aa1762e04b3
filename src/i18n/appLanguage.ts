import { asyncStore } from '../device/asyncStore';
import { isAppLanguageAvailable, readAppLanguage, writeAppLanguage } from '../device/nativeCore';
import { attempt, attemptNow } from './attempt';
import { normalizeLocale, type LocaleCode } from './locales';

/**
 * Since version 13, Android keeps a language for each app, which the person can also change in the system's own
 * settings. There it is the stored choice, and this module tells what changed behind the app's back.
 */

const SEEN_KEY = 'tavorin.locale.platformSeen';
const UNSYNCED_KEY = 'tavorin.locale.unsyncedChoice';
const FOLLOWS_DEVICE = 'system:';

export const ANDROID_LOCALE_TAGS: Readonly<Record<LocaleCode, string>> = {
  en: 'en',
  zh: 'zh-CN',
  'zh-TW': 'zh-TW',
  es: 'es',
  pt: 'pt-BR',
  'pt-PT': 'pt-PT',
  hi: 'hi',
  ar: 'ar',
  ru: 'ru',
  ja: 'ja',
  de: 'de',
  ko: 'ko',
  fr: 'fr',
  tr: 'tr',
  it: 'it',
  vi: 'vi',
  th: 'th',
};

type DeviceLocale = () => LocaleCode | null;

/** What the system answered when the app last looked: the app's own language, and the one that came out. */
export type SeenPlatformLocale = { pinned: LocaleCode | null; answer: LocaleCode | null };

let notedAnswer: LocaleCode | null = null;
let seenWrites: Promise<void> = Promise.resolve();

export function platformOwnsLocale(): boolean {
  return isAppLanguageAvailable();
}

/** The app's language in the system's settings; a failing system reads as one where none is set. */
export function readPlatformLocale(): LocaleCode | null {
  const tag = attemptNow('warn', 'could not read the per-app language', readAppLanguage);
  return tag ? normalizeLocale(withoutExtensions(tag)) : null;
}

/** `pt-PT-u-nu-latn` → `pt-PT` */
export function withoutExtensions(tag: string): string {
  return tag.replace(/-[ux]-.*$/i, '');
}

export function platformAnswer(deviceLocale: DeviceLocale): LocaleCode | null {
  return readPlatformLocale() ?? deviceLocale();
}

export function notePlatformAnswer(answer: LocaleCode | null): void {
  notedAnswer = answer;
}

/** The language that the system's settings ask for, when it isn't the one last noted. */
export function takePlatformChange(
  deviceLocale: DeviceLocale,
): { locale: LocaleCode; pinned: boolean } | undefined {
  if (!platformOwnsLocale()) return undefined;
  const pinned = readPlatformLocale();
  const answer = pinned ?? deviceLocale();
  if (answer === null || answer === notedAnswer) return undefined;
  notedAnswer = answer;
  void recordSeenPlatformLocale(pinned, answer);
  return { locale: answer, pinned: pinned !== null };
}

/** Sets the app's language in the system's settings, or clears it with null. False when the system didn't take it. */
export function writePlatformLocale(locale: LocaleCode | null, fallback: LocaleCode | null = null): boolean {
  if (!platformOwnsLocale()) return false;
  const taken = attemptNow('warn', 'could not set the per-app language', () =>
    writeAppLanguage(locale && ANDROID_LOCALE_TAGS[locale]),
  );
  if (!taken) return false;
  if (locale) notedAnswer = locale;
  void recordSeenPlatformLocale(locale, fallback);
  return true;
}

export async function readSeenPlatformLocale(): Promise<SeenPlatformLocale | undefined> {
  const seen = await attempt('debug', 'could not read the last-seen per-app language', () =>
    asyncStore.getItem(SEEN_KEY),
  );
  if (seen === null || seen === undefined) return undefined;
  if (seen.startsWith(FOLLOWS_DEVICE)) {
    return { pinned: null, answer: normalizeLocale(seen.slice(FOLLOWS_DEVICE.length)) };
  }
  const pinned = normalizeLocale(seen);
  return { pinned, answer: pinned };
}

export function recordSeenPlatformLocale(
  pinned: LocaleCode | null,
  answer: LocaleCode | null,
): Promise<void> {
  return recordSeen(() => pinned ?? FOLLOWS_DEVICE + (answer ?? ''));
}

/** Records what the system answers when the write's turn comes, not when it was asked for. */
export function recordSeenPlatformNow(deviceLocale: DeviceLocale): Promise<void> {
  return recordSeen(() => readPlatformLocale() ?? FOLLOWS_DEVICE + (deviceLocale() ?? ''));
}

/** One write after another, so that the last one asked for is the one that stays. */
function recordSeen(text: () => string): Promise<void> {
  seenWrites = seenWrites.then(() =>
    attempt('debug', 'could not record the last-seen per-app language', () =>
      asyncStore.setItem(SEEN_KEY, text()),
    ),
  );
  return seenWrites;
}

/** Whether the person changed the language in the system's settings since the app last looked. */
export function seenPlatformMoved(
  seen: SeenPlatformLocale | undefined,
  pinnedNow: LocaleCode | null,
  answerNow: LocaleCode | null,
): boolean {
  if (!seen) return false;
  if (seen.pinned !== pinnedNow) return true;
  return pinnedNow === null && seen.answer !== null && answerNow !== null && seen.answer !== answerNow;
}

/** A choice that waits for an account to be written to. */
export async function readUnsyncedChoice(): Promise<LocaleCode | null> {
  const choice = await attempt('debug', 'could not read the unsynced language choice', () =>
    asyncStore.getItem(UNSYNCED_KEY),
  );
  return normalizeLocale(choice);
}

export async function writeUnsyncedChoice(locale: LocaleCode): Promise<void> {
  await attempt(
    'warn',
    'could not keep the language choice for the account; the next sign-in adopts the stored one',
    () => asyncStore.setItem(UNSYNCED_KEY, locale),
  );
}

export async function clearUnsyncedChoice(): Promise<void> {
  await attempt('debug', 'could not clear the unsynced language choice', () =>
    asyncStore.removeItem(UNSYNCED_KEY),
  );
}
