import { formatMoment } from './dates';
import { relativeTimeFormatter } from './formatters';
import type { LocaleCode } from './locales';

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;
const DAY_MS = 24 * HOUR_MS;

const WEEKDAY = { weekday: 'long' } as const;
const MONTH_DAY = { month: 'short', day: 'numeric' } as const;
const YEAR_MONTH_DAY = { year: 'numeric', ...MONTH_DAY } as const;
const CLOCK = { hour: 'numeric', minute: '2-digit' } as const;
const TITLE = { ...CLOCK, year: 'numeric', month: 'long', day: 'numeric' } as const;

/** The phrases of a label; what is missing is said with the date or the clock. */
export type CommunityTimeWords = {
  justNow?: () => string;
  minutesAgo?: (minutes: number) => string;
  hoursAgo?: (hours: number) => string;
  yesterday?: () => string;
  dayAtTime?: (day: string, time: string) => string;
};

export function communityTimeWordsFrom(
  translate: (key: string, params?: Record<string, string | number>) => string,
): CommunityTimeWords {
  return {
    justNow: () => translate('settings.time.justNow'),
    minutesAgo: (count) => translate('settings.time.minutesAgo', { count }),
    hoursAgo: (count) => translate('settings.time.hoursAgo', { count }),
    yesterday: () => translate('common.yesterday'),
    dayAtTime: (day, time) => translate('community.time.dayAtTime', { day, time }),
  };
}

/** The platform's own phrases; null on a phone, whose script engine has none. */
export function communityPlatformWords(locale: LocaleCode): CommunityTimeWords | null {
  try {
    const relative = relativeTimeFormatter(locale);
    return {
      justNow: () => relative.format(0, 'second'),
      minutesAgo: (minutes) => relative.format(-minutes, 'minute'),
      hoursAgo: (hours) => relative.format(-hours, 'hour'),
      yesterday: () => relative.format(-1, 'day').replace(/^./u, (first) => first.toLocaleUpperCase(locale)),
    };
  } catch {
    return null; // no such phrases at all, or not in this language
  }
}

export function communityParsedTime(iso: string | null | undefined): number | null {
  const time = iso ? Date.parse(iso) : NaN;
  return Number.isNaN(time) ? null : time;
}

/** How many midnights of this phone lie between the two. */
export function communityCalendarDaysBack(time: number, now: number): number {
  return Math.round((new Date(now).setHours(0, 0, 0, 0) - new Date(time).setHours(0, 0, 0, 0)) / DAY_MS);
}

export function communityDayLabel(
  time: number,
  locale: LocaleCode,
  now: number,
  words: CommunityTimeWords | null,
): string {
  const daysBack = communityCalendarDaysBack(time, now);
  if (daysBack === 1 && words?.yesterday) return words.yesterday();
  if (daysBack < 7) return formatMoment(time, locale, WEEKDAY);
  const isThisYear = new Date(time).getFullYear() === new Date(now).getFullYear();
  return formatMoment(time, locale, isThisYear ? MONTH_DAY : YEAR_MONTH_DAY);
}

export function communityClockLabel(time: number, locale: LocaleCode): string {
  return formatMoment(time, locale, CLOCK);
}

/** How long ago something was, for the line beside it; empty for a time that can't be read. */
export function communityTime(
  iso: string | null | undefined,
  locale: LocaleCode,
  now: number,
  words: CommunityTimeWords | null = communityPlatformWords(locale),
): string {
  const time = communityParsedTime(iso);
  if (time === null) return '';
  // A backend whose clock runs ahead must not date anything in the future.
  const seenAt = Math.max(time, now);
  try {
    if (communityCalendarDaysBack(time, seenAt) === 0)
      return agoPhrase(seenAt - time, words) ?? communityClockLabel(time, locale);
    const day = communityDayLabel(time, locale, seenAt, words);
    const clock = communityClockLabel(time, locale);
    return words?.dayAtTime?.(day, clock) ?? `${day} ${clock}`;
  } catch {
    return new Date(time).toISOString().slice(0, 10);
  }
}

function agoPhrase(age: number, words: CommunityTimeWords | null): string | undefined {
  try {
    if (age < MINUTE_MS) return words?.justNow?.();
    if (age < HOUR_MS) return words?.minutesAgo?.(Math.floor(age / MINUTE_MS));
    return words?.hoursAgo?.(Math.floor(age / HOUR_MS));
  } catch {
    return undefined;
  }
}

/** The whole date and time, which a screen reader says in place of the short label. */
export function communityTimeTitle(iso: string | null | undefined, locale: LocaleCode): string {
  const time = communityParsedTime(iso);
  if (time === null) return '';
  try {
    return formatMoment(time, locale, TITLE);
  } catch {
    return new Date(time).toISOString();
  }
}

export function communityTimeIso(iso: string | null | undefined): string | null {
  const time = communityParsedTime(iso);
  return time === null ? null : new Date(time).toISOString();
}
