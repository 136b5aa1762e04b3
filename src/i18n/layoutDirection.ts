import { logger } from '../core/logger';
import { isRightToLeft, setRightToLeft } from '../device/layoutDirection';
import { reloadApp } from '../device/reloadApp';
import { clearPendingDirectionReload, markPendingDirectionReload, persistLocale } from './localeResolution';
import { isRTL, type LocaleCode } from './locales';

/** What this process asked for last; the layout itself follows only after a reload. */
let lastApplied: boolean | null = null;

export function isLayoutRTL(): boolean {
  return isRightToLeft();
}

/** Asks the platform for the language's direction. True when that is a change, which a reload completes. */
export function applyDirectionForLocale(locale: LocaleCode): boolean {
  const wanted = isRTL(locale);
  if (wanted === (lastApplied ?? isRightToLeft())) return false;
  setRightToLeft(wanted);
  lastApplied = wanted;
  return true;
}

export async function switchLocaleWithReload(
  locale: LocaleCode,
  { persist = true }: { persist?: boolean } = {},
): Promise<void> {
  if (persist) await persistLocale(locale);
  if (!applyDirectionForLocale(locale)) return;
  await markPendingDirectionReload(locale);
  try {
    await reloadApp();
  } catch (error) {
    await clearPendingDirectionReload();
    logger.warn('i18n', 'the reload that mirrors the layout was refused; the next launch applies it', error);
  }
}
