import { reloadHoldsEnded } from '../core/app/reloadGuard';
import { logger } from '../core/logger';
import { isRightToLeft, setRightToLeft } from '../device/layoutDirection';
import { reloadApp } from '../device/reloadApp';
import { clearPendingDirectionReload, markPendingDirectionReload, persistLocale } from './localeResolution';
import { isRTL, type LocaleCode } from './locales';

/** What this process asked for last; the layout itself follows only after a reload. */
let lastApplied: boolean | null = null;
let switches = 0;

export function isLayoutRTL(): boolean {
  return isRightToLeft();
}

/** Asks the platform for the language's direction. True when that is a change, which a reload completes. */
export function applyDirectionForLocale(locale: LocaleCode): boolean {
  if (!turnsLayout(locale)) return false;
  const wanted = isRTL(locale);
  setRightToLeft(wanted);
  lastApplied = wanted;
  return true;
}

const turnsLayout = (locale: LocaleCode) => isRTL(locale) !== (lastApplied ?? isRightToLeft());

export async function switchLocaleWithReload(
  locale: LocaleCode,
  { persist = true }: { persist?: boolean } = {},
): Promise<void> {
  const own = ++switches;
  if (persist) await persistLocale(locale);
  if (turnsLayout(locale)) await reloadHoldsEnded();
  // Meanwhile somebody may have picked another language.
  if (own !== switches || !applyDirectionForLocale(locale)) return;
  await markPendingDirectionReload(locale);
  try {
    await reloadApp();
  } catch (error) {
    await clearPendingDirectionReload();
    logger.warn('i18n', 'the reload that mirrors the layout was refused; the next launch applies it', error);
  }
}
