/*
 * Turns what a screen shows into history events and hands them to the recorder. The builders trim
 * their texts and give null where a ref, a name or a query is missing or blank, so a screen can
 * call them before its data is there and pass the result straight to the hook. The hook skips null
 * and tells events apart by their content.
 */
import { useEffect, useRef } from 'react';

import type { ActivityEvent, ActivitySubject, PageView } from './activityApi';
import { enqueueActivity } from './recorder';

const TITLE_KINDS = ['movie', 'series', 'season', 'episode'] as const;

type Given = string | null | undefined;
type TitleInput = {
  kind: string;
  ref: Given;
  title: Given;
  seriesTitle?: Given;
  seasonNumber?: number | null;
  episodeNumber?: number | null;
};

export function recordActivitySubject(input: TitleInput): ActivitySubject | null {
  // Finding the kind in the list also narrows a plain string to the known kinds; an unknown one
  // ends in null.
  const kind = TITLE_KINDS.find((known) => known === input.kind);
  const subject = kind && subjectOf(kind, input.ref, input.title);
  if (!subject) return null;
  const seriesTitle = input.seriesTitle?.trim();
  const { seasonNumber, episodeNumber } = input;
  // What is blank or no place is left out, not sent as empty: season 0 with episode 3 keeps just
  // episodeNumber 3.
  return {
    ...subject,
    ...(seriesTitle && { seriesTitle }),
    ...(isPlace(seasonNumber) && { seasonNumber }),
    ...(isPlace(episodeNumber) && { episodeNumber }),
  };
}

export function titleViewEvent(input: TitleInput): ActivityEvent | null {
  return viewOf('title', recordActivitySubject(input));
}

export function personViewEvent(ref: Given, name: Given): ActivityEvent | null {
  return viewOf('person', subjectOf('person', ref, name));
}

export function collectionViewEvent(ref: Given, title: Given): ActivityEvent | null {
  return viewOf('collection', subjectOf('collection', ref, title));
}

export function genreViewEvent(ref: Given, title: Given): ActivityEvent | null {
  return viewOf('genre', subjectOf('genre', ref, title));
}

export function searchEvent(query: Given): ActivityEvent | null {
  const words = query?.trim();
  return words ? { kind: 'SEARCH', query: words } : null;
}

/** Records each view or search of a screen once. */
export function useRecordActivity(event: ActivityEvent | null): void {
  // Lives as long as the screen: going from A to B and back to A records A once.
  const recorded = useRef(new Set<string>());
  // Callers may build a new object on each render; the text stays equal, so the same view isn't
  // recorded again.
  const written = event && JSON.stringify(event);

  useEffect(() => {
    if (!event || !written || recorded.current.has(written)) return;
    recorded.current.add(written);
    enqueueActivity(event);
  }, [event, written]);
}

function viewOf(page: PageView['page'], subject: ActivitySubject | null): ActivityEvent | null {
  return subject && { kind: 'PAGE_VIEW', page, subject };
}

function subjectOf(kind: ActivitySubject['kind'], ref: Given, title: Given): ActivitySubject | null {
  const [bareRef, name] = [ref?.trim(), title?.trim()];
  return bareRef && name ? { kind, ref: bareRef, title: name } : null;
}

/** Specials are season 0, which the history has no word for. */
function isPlace(value: unknown): value is number {
  return typeof value === 'number' && value >= 1;
}
