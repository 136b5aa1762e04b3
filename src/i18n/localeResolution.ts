import { asyncStore } from '../device/asyncStore';
import { preferredLocales } from '../device/preferredLocales';
import {
  platformOwnsLocale,
  readPlatformLocale,
  withoutExtensions,
  writePlatformLocale,
} from './appLanguage';
import { attempt, attemptNow } from './attempt';
import { DEFAULT_LOCALE, normalizeLocale, type LocaleCode } from './locales';

export const LOCALE_STORAGE_KEY = 'tavorin.locale';
const PENDING_RELOAD_KEY = 'tavorin.locale.pendingReload';
export const PENDING_RELOAD_MAX_AGE_MS = 120_000;

/** The first of the device's languages that the app speaks. */
export function deviceLocale(): LocaleCode | null {
  const wanted = attemptNow('debug', 'device locale unavailable; falling through', preferredLocales) ?? [];
  for (const { tag, language } of wanted) {
    const locale = normalizeLocale(tag && withoutExtensions(tag)) ?? normalizeLocale(language);
    if (locale) return locale;
  }
  return null;
}

/** The language to run in: the route's, else the person's choice, else the device's, else English. */
export async function resolveLocale(explicit?: string | null): Promise<LocaleCode> {
  return normalizeLocale(explicit) ?? (await readPersistedLocale()) ?? deviceLocale() ?? DEFAULT_LOCALE;
}

/** A first answer without waiting for the store. Only the system's own record of the choice is known by then. */
export function resolveLocaleSync(explicit?: string | null): LocaleCode {
  return normalizeLocale(explicit) ?? readPlatformLocale() ?? deviceLocale() ?? DEFAULT_LOCALE;
}

export async function readPersistedLocale(): Promise<LocaleCode | null> {
  const stored = await readStoredChoice();
  if (!platformOwnsLocale()) return stored;

  // A choice from before the system kept one moves there, once. What the system holds already wins.
  const pinned = readPlatformLocale();
  if (!stored) return pinned;
  if (!pinned && !writePlatformLocale(stored)) return stored;
  await clearPersistedLocale();
  return pinned ?? stored;
}

export async function persistLocale(locale: LocaleCode): Promise<void> {
  if (writePlatformLocale(locale)) return;
  await attempt('warn', 'could not persist the locale choice; it will not survive a restart', () =>
    asyncStore.setItem(LOCALE_STORAGE_KEY, locale),
  );
}

export async function clearPersistedLocale(): Promise<void> {
  await attempt('debug', 'could not clear the persisted locale', () =>
    asyncStore.removeItem(LOCALE_STORAGE_KEY),
  );
}

async function readStoredChoice(): Promise<LocaleCode | null> {
  const stored = await attempt('debug', 'could not read the persisted locale', () =>
    asyncStore.getItem(LOCALE_STORAGE_KEY),
  );
  return normalizeLocale(stored);
}

/** Leaves word for the next start that this language, not the old route's, is the one to show. */
export async function markPendingDirectionReload(locale: LocaleCode): Promise<void> {
  await attempt('warn', 'could not mark the direction reload', () =>
    asyncStore.setItem(PENDING_RELOAD_KEY, `${locale}|${Date.now()}`),
  );
}

/** The language that a reload was for. It is read once, and means nothing when the reload is long past. */
export async function takePendingDirectionReload(): Promise<LocaleCode | null> {
  const marker = await attempt('warn', 'could not read the direction-reload marker', () =>
    asyncStore.getItem(PENDING_RELOAD_KEY),
  );
  if (marker === null || marker === undefined) return null;
  await clearPendingDirectionReload();
  const [locale, writtenAt] = marker.split('|');
  const age = writtenAt === undefined ? 0 : Date.now() - Number(writtenAt);
  return Number.isFinite(age) && age <= PENDING_RELOAD_MAX_AGE_MS ? normalizeLocale(locale) : null;
}

export async function clearPendingDirectionReload(): Promise<void> {
  await attempt('warn', 'could not clear the direction-reload marker', () =>
    asyncStore.removeItem(PENDING_RELOAD_KEY),
  );
}
