import { formatDate as inWords } from '../../i18n/dates';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

const CLOCK = { hour: 'numeric', minute: '2-digit' } as const;
const WEEKDAY = { weekday: 'short', ...CLOCK } as const;
const DATE = { day: 'numeric', month: 'short', year: 'numeric' } as const;

/** How long ago something was, for a week; then its date. */
export function relativeTime(locale: LocaleCode, iso: string | null | undefined, now = Date.now()): string {
  if (!iso) return '';
  const time = Date.parse(iso);
  if (Number.isNaN(time)) return iso;
  const age = now - time;
  if (age < 0 || age >= 7 * DAY) return calendarLabel(locale, time, now);
  if (age < MINUTE) return t(locale, 'settings.time.justNow');
  if (age < HOUR) return t(locale, 'settings.time.minutesAgo', { count: Math.floor(age / MINUTE) });
  if (age < DAY) return t(locale, 'settings.time.hoursAgo', { count: Math.floor(age / HOUR) });
  return t(locale, 'settings.time.daysAgo', { count: Math.floor(age / DAY) });
}

export function formatDate(locale: LocaleCode, iso: string | null | undefined): string {
  if (!iso || Number.isNaN(Date.parse(iso))) return iso ?? '';
  return dateText(locale, iso, DATE);
}

/** The shortest words that tell a time from now: today its hour, this week its weekday, else its date. */
export function calendarLabel(locale: LocaleCode, time: number, now: number): string {
  const isToday = new Date(time).toDateString() === new Date(now).toDateString();
  const isNear = Math.abs(now - time) < 6 * DAY;
  return dateText(locale, new Date(time).toISOString(), isToday ? CLOCK : isNear ? WEEKDAY : DATE);
}

/** A language that the phone can't format dates in gets the bare day. */
function dateText(locale: LocaleCode, iso: string, options: Intl.DateTimeFormatOptions): string {
  const text = inWords(iso, locale, options);
  return text === iso ? iso.slice(0, 10) : text;
}
