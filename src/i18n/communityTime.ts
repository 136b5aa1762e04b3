/*
 * Joins the labels of `timeLabels` to the app's translations, looking up words in the reader's
 * language.
 */
import type { LocaleCode } from './locales';
import { communityTime as timeLabel, communityTimeWordsFrom } from './timeLabels';
import { t } from './translate';

/** How long ago something was, in the app's own words. */
export function communityTime(iso: string | null | undefined, locale: LocaleCode, now: number): string {
  return timeLabel(
    iso,
    locale,
    now,
    communityTimeWordsFrom((key, params) => t(locale, key, params)),
  );
}

/**
 * Without `now`, each call reads the clock afresh, so labels made together may differ.
 */
export function formatCommunityTime(
  iso: string | null | undefined,
  locale: LocaleCode,
  now: number = Date.now(),
): string {
  return communityTime(iso, locale, now);
}
