import { entryOf } from '../core/narrow';
import { isSameLocalDay } from './notificationList';

/** What an entry of a member's viewing history says and where it leads. The caller brings language and clock. */

export type ActivitySubject = {
  kind: string;
  ref: string;
  title: string;
  seriesTitle?: string | null;
  seasonNumber?: number | null;
  episodeNumber?: number | null;
};

export type ActivityHistoryEntry = {
  /** SIGN_IN, SEARCH, WATCH; anything else is a visited page. */
  kind: string;
  query: string | null;
  subject: ActivitySubject | null;
  watchedSeconds: number | null;
  page: string | null;
  occurredAt: string;
};

export type ActivityTarget =
  | { kind: 'record'; recordKind: string; ref: string }
  | { kind: 'collection'; ref: string }
  | { kind: 'genre'; slug: string }
  | { kind: 'search'; query: string };

export type ActivityDay<E> = { key: string; heading: string; entries: E[] };

type TextOf = (key: string, params?: Record<string, string>) => string;
type NumberText = (value: number) => string;

export const ACTIVITY_PAGE_LABEL_KEYS: Readonly<Record<string, string>> = {
  home: 'nav.home',
  explore: 'nav.explore',
  movies: 'nav.movies',
  'tv-shows': 'nav.tvShows',
  search: 'nav.search',
  'my-list': 'nav.myList',
  profile: 'nav.profile',
  settings: 'nav.settings',
  community: 'nav.community',
  notifications: 'notification.center.title',
  collections: 'library.collections.browseTitle',
  thread: 'library.history.page.thread',
};

const RECORD_KINDS: ReadonlySet<string> = new Set(['movie', 'series', 'season', 'episode', 'person']);

export function activityPageLabelKey(page: string | null): string | null {
  return page === null ? null : (entryOf(ACTIVITY_PAGE_LABEL_KEYS, page) ?? null);
}

export function formatWatchedDuration(seconds: number, textOf: TextOf, numberText: NumberText): string {
  const whole = Math.max(0, Math.round(seconds));
  if (whole < 60)
    return textOf('library.history.duration.seconds', { count: numberText(Math.max(1, whole)) });
  const minutes = Math.round(whole / 60);
  if (minutes < 60) return textOf('library.history.duration.minutes', { count: numberText(minutes) });
  return textOf('library.history.duration.hours', {
    hours: numberText(Math.floor(minutes / 60)),
    minutes: numberText(minutes % 60),
  });
}

/** The series, season and episode of a subject that names them all; null for others. */
function numbered(
  { kind, seriesTitle, seasonNumber, episodeNumber }: ActivitySubject,
  numberText: NumberText,
) {
  if (!seriesTitle || typeof seasonNumber !== 'number') return null;
  const season = { series: seriesTitle, season: numberText(seasonNumber) };
  if (kind === 'season') return season;
  return kind === 'episode' && typeof episodeNumber === 'number'
    ? { ...season, episode: numberText(episodeNumber) }
    : null;
}

export function activityRowSentence(
  { kind, query, subject, watchedSeconds, page }: ActivityHistoryEntry,
  textOf: TextOf,
  numberText: NumberText,
): string {
  const row = (name: string, params?: Record<string, string>) =>
    textOf(`library.history.row.${name}`, params);
  if (kind === 'SIGN_IN') return row('signedIn');
  if (kind === 'SEARCH') return row('searched', { query: query ?? '' });
  if (!subject) {
    const label = kind === 'WATCH' ? null : activityPageLabelKey(page);
    return label ? row('visited', { page: textOf(label) }) : row('unavailable');
  }
  const { title } = subject;
  const place = numbered(subject, numberText);
  const isEpisode = subject.kind === 'episode' && place !== null;
  if (kind === 'WATCH') {
    const duration = formatWatchedDuration(watchedSeconds ?? 0, textOf, numberText);
    return isEpisode ? row('watchedEpisode', { ...place, duration }) : row('watched', { title, duration });
  }
  if (isEpisode) return row('viewedEpisode', { ...place, title });
  return place ? row('viewedSeason', place) : row('viewedTitle', { title });
}

export function activityRowTarget({ kind, query, subject }: ActivityHistoryEntry): ActivityTarget | null {
  if (kind === 'SIGN_IN') return null;
  if (kind === 'SEARCH') return query ? { kind: 'search', query } : null;
  if (!subject) return null;
  const { ref } = subject;
  if (RECORD_KINDS.has(subject.kind)) return { kind: 'record', recordKind: subject.kind, ref };
  if (subject.kind === 'collection') return { kind: 'collection', ref };
  return subject.kind === 'genre' ? { kind: 'genre', slug: ref } : null;
}

/** Only neighbours share a day: the entries stay in their order. */
export function groupActivityByDay<E extends Pick<ActivityHistoryEntry, 'occurredAt'>>(
  entries: readonly E[],
  words: { today: string; yesterday: string; formatDate: (date: Date) => string },
  now: Date,
): ActivityDay<E>[] {
  const yesterday = new Date(now);
  yesterday.setDate(now.getDate() - 1);
  const days: ActivityDay<E>[] = [];
  for (const entry of entries) {
    const date = new Date(entry.occurredAt);
    const key = dayKey(date);
    const last = days.at(-1);
    if (last?.key === key) {
      last.entries.push(entry);
      continue;
    }
    const heading = isSameLocalDay(date, now)
      ? words.today
      : isSameLocalDay(date, yesterday)
        ? words.yesterday
        : words.formatDate(key === UNKNOWN_DAY ? now : date);
    days.push({ key, heading, entries: [entry] });
  }
  return days;
}

const UNKNOWN_DAY = 'unknown';

function dayKey(date: Date): string {
  if (Number.isNaN(date.getTime())) return UNKNOWN_DAY;
  const twoDigits = (value: number) => String(value).padStart(2, '0');
  return [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join('-');
}
