import { fields, list, number, parsedJson, text } from '../../core/narrow';

/** When the person may be asked to rate the app: after a good moment, rarely, and on a calm screen. */

export type ReviewState = {
  launches: number;
  handoffSuccesses: number;
  /** The first titles that were saved. */
  myListRefs: string[];
  collectionsCreated: number;
  owed: boolean;
  lastAttemptAt: number | null;
  lastAttemptVersion: string | null;
};

export type ReviewMoment = 'handoff' | 'my-list-add' | 'collection-created' | 'fulfilled-notification';

export const EMPTY_REVIEW_STATE: Readonly<ReviewState> = Object.freeze({
  launches: 0,
  handoffSuccesses: 0,
  myListRefs: [],
  collectionsCreated: 0,
  owed: false,
  lastAttemptAt: null,
  lastAttemptVersion: null,
});

export const REVIEW_GAP_MS = 30 * 24 * 60 * 60 * 1000;
export const HANDOFF_MOMENTS: readonly number[] = [1, 3, 5];
export const MY_LIST_MOMENT = 5;
export const COLLECTION_MOMENT = 1;
const LAUNCHES_BEFORE_REVIEW = 2;

export function parseReviewState(stored: string | null | undefined): ReviewState {
  const record = fields(parsedJson(stored));
  if (!record) return EMPTY_REVIEW_STATE;
  return {
    launches: count(record.launches),
    handoffSuccesses: count(record.handoffSuccesses),
    myListRefs: [...new Set(list(record.myListRefs, text))].slice(0, MY_LIST_MOMENT),
    collectionsCreated: count(record.collectionsCreated),
    owed: record.owed === true,
    lastAttemptAt: number(record.lastAttemptAt) ?? null,
    lastAttemptVersion: typeof record.lastAttemptVersion === 'string' ? record.lastAttemptVersion : null,
  };
}

function count(value: unknown): number {
  return Math.max(0, Math.floor(number(value) ?? 0));
}

export function afterLaunch(state: ReviewState): ReviewState {
  return { ...state, launches: state.launches + 1 };
}

export function afterMoment(state: ReviewState, moment: ReviewMoment, ref?: string | null): ReviewState {
  const next = { ...state };
  switch (moment) {
    case 'handoff':
      next.handoffSuccesses += 1;
      next.owed ||= HANDOFF_MOMENTS.includes(next.handoffSuccesses);
      return next;
    case 'my-list-add':
      if (!ref || state.myListRefs.includes(ref) || state.myListRefs.length >= MY_LIST_MOMENT) return state;
      next.myListRefs = [...state.myListRefs, ref];
      next.owed ||= next.myListRefs.length === MY_LIST_MOMENT;
      return next;
    case 'collection-created':
      next.collectionsCreated += 1;
      next.owed ||= next.collectionsCreated === COLLECTION_MOMENT;
      return next;
    default:
      return { ...next, owed: true };
  }
}

export function reviewEligible(state: ReviewState, appVersion: string | null, now: number): boolean {
  if (!state.owed || state.launches < LAUNCHES_BEFORE_REVIEW) return false;
  if (!appVersion || state.lastAttemptVersion === appVersion) return false;
  // A clock that was set back tells nothing of the gap: it has to pass again.
  return state.lastAttemptAt === null || now - state.lastAttemptAt >= REVIEW_GAP_MS;
}

export function afterAttempt(state: ReviewState, appVersion: string, now: number): ReviewState {
  return { ...state, owed: false, lastAttemptAt: now, lastAttemptVersion: appVersion };
}

/** Home, the library tab, and the pages of films and series: nobody is in the middle of something there. */
export function isCalmRoute(route: string): boolean {
  const [path = ''] = route.split('?', 1);
  const parts = path.split('/').filter((part) => part !== '' && !/^\(.*\)$/.test(part));
  const [first = 'index'] = parts;
  if (parts.length <= 1) return first === 'index' || first === 'library';
  return parts.length === 2 && (first === 'movie' || first === 'series');
}

export function calmForReview(
  route: string | null,
  openSheets: number,
  reloadBlocker: string | null,
): boolean {
  return route !== null && isCalmRoute(route) && openSheets === 0 && reloadBlocker === null;
}
