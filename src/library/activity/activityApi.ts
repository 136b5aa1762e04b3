/*
 * Builds the requests for a member's activity history: sending events, reading and deleting
 * entries, the pause preference and the top searches. Answers come back as unknown, so a caller
 * has to narrow them before use. An event begins as a page view or a search, gets its time in the
 * recorder and arrives here in a batch, which goes out as a quiet background request.
 */
import { apiDelete, apiGet, apiPost, apiPut, type ApiRequestOptions } from '../../core/api/apiClient';
import { withQuery } from '../../core/api/query';

export const ACTIVITY_PATH = '/library/activity';
export const ACTIVITY_PREFERENCES_PATH = `${ACTIVITY_PATH}/preferences`;
export const ACTIVITY_TOP_SEARCHES_PATH = `${ACTIVITY_PATH}/top-searches`;

export const ACTIVITY_PAGE_SIZE = 30;
/** What happens again within this time is one entry. */
export const ACTIVITY_MERGE_WINDOW_MINUTES = 5;
export const HISTORY_PAUSED_IS_REQUIRED = true;
export const ACTIVITY_LIST_IS_FORCED_ACTION_EXEMPT = false;
export const HISTORY_PREFERENCES_ARE_FORCED_ACTION_EXEMPT = true;
/** Texts that only the backend can word. */
export const HISTORY_SERVER_AUTHORED_COPY = ['pauseTradeOff', 'deletionScope'] as const;

/** What was looked at, as the history will name it. */
export type ActivitySubject = {
  kind: 'movie' | 'series' | 'season' | 'episode' | 'person' | 'collection' | 'genre';
  ref: string;
  title: string;
  seriesTitle?: string;
  seasonNumber?: number;
  episodeNumber?: number;
};

export type PageView = {
  kind: 'PAGE_VIEW';
  page: 'title' | 'person' | 'collection' | 'genre';
  subject: ActivitySubject;
};

/** Something worth an entry in a member's history. */
export type ActivityEvent = PageView | { kind: 'SEARCH'; query: string };

/**
 * The time is that of the look or the search, not of the sending: the recorder stamps an event
 * when it is queued, and a batch may wait before it goes out.
 */
export type DatedActivityEvent = { occurredAt: string } & ActivityEvent;

/**
 * Encoding keeps an id within one path segment: 'a/b' becomes 'a%2Fb'.
 */
export function activityEntryPath(id: string): string {
  return `${ACTIVITY_PATH}/${encodeURIComponent(id)}`;
}

/** Nobody waits for it, so its failures disturb nobody either. */
export function recordActivity(
  events: readonly DatedActivityEvent[],
  options?: ApiRequestOptions,
): Promise<unknown> {
  // Spread after the caller's options, so that a caller can't switch these off.
  const quietly = { suppressUnauthorized: true, suppressForcedAction: true, background: true };
  return apiPost(ACTIVITY_PATH, { events }, { ...options, ...quietly });
}

export function fetchActivity(
  { cursor, size = ACTIVITY_PAGE_SIZE }: { cursor?: string | null; size?: number } = {},
  options?: ApiRequestOptions,
): Promise<unknown> {
  // An empty cursor is passed on as null, the same as none at all.
  return apiGet(withQuery(ACTIVITY_PATH, { cursor: cursor || null, size }), options);
}

export function deleteActivityEntry(id: string, options?: ApiRequestOptions): Promise<unknown> {
  return apiDelete(activityEntryPath(id), { ...options, expectBody: true });
}

export function clearActivity(options?: ApiRequestOptions): Promise<unknown> {
  // Without an id in the path this is the whole history, not one entry.
  return apiDelete(ACTIVITY_PATH, { ...options, expectBody: true });
}

export function fetchActivityPreferences(options?: ApiRequestOptions): Promise<unknown> {
  return apiGet(ACTIVITY_PREFERENCES_PATH, { ...options, expectBody: true });
}

export function setActivityPreferences(paused: boolean, options?: ApiRequestOptions): Promise<unknown> {
  return apiPut(ACTIVITY_PREFERENCES_PATH, { paused }, { ...options, expectBody: true });
}

export function fetchTopSearches(limit?: number, options?: ApiRequestOptions): Promise<unknown> {
  return apiGet(withQuery(ACTIVITY_TOP_SEARCHES_PATH, { limit }), options);
}

export function deleteTopSearch(query: string, options?: ApiRequestOptions): Promise<unknown> {
  // The words travel in the body, so they need no encoding for a path.
  return apiDelete(ACTIVITY_TOP_SEARCHES_PATH, { ...options, body: { query } });
}
