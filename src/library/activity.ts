import { useEffect, useRef } from 'react';

/** Something worth an entry in a member's history. */
export type ActivityEvent =
  | { kind: 'PAGE_VIEW'; page: 'person'; subject: { kind: 'person'; ref: string; title: string } }
  | { kind: 'SEARCH'; query: string };

export function personViewEvent(
  ref: string | null | undefined,
  name: string | null | undefined,
): ActivityEvent | null {
  const [subjectRef, title] = [ref?.trim(), name?.trim()];
  if (!subjectRef || !title) return null;
  return { kind: 'PAGE_VIEW', page: 'person', subject: { kind: 'person', ref: subjectRef, title } };
}

export function searchEvent(query: string | null | undefined): ActivityEvent | null {
  const words = query?.trim();
  return words ? { kind: 'SEARCH', query: words } : null;
}

/** Whether the event was kept. Only a member has a history, so without accounts none is. */
export function enqueueActivity(_event: ActivityEvent): boolean {
  return false;
}

/** Records each view or search of a screen once. */
export function useRecordActivity(event: ActivityEvent | null): void {
  const recorded = useRef(new Set<string>());
  const written = event && JSON.stringify(event);

  useEffect(() => {
    if (!event || !written || recorded.current.has(written)) return;
    recorded.current.add(written);
    enqueueActivity(event);
  }, [event, written]);
}
