import type { CatalogRef } from '../../core/catalogRefs';
import { keptOfPerson } from '../../core/session/sessionReset';
import { createEvent } from '../../core/state/event';
import type { LibraryOverlay } from './overlayApi';

export type TitleMarks = Partial<Pick<LibraryOverlay, 'inWatchlist' | 'notInterested'>>;

/** Told by whatever changes what a member does with a title: every open screen shows it at once. */
export const titleMarked = createEvent<[ref: CatalogRef, marks: TitleMarks]>();

/** What this run has seen of each title, for screens that open before their own read has answered. */
const seen = keptOfPerson(() => new Map<CatalogRef, TitleMarks>());

export function noteMarks(ref: CatalogRef, { inWatchlist, notInterested }: TitleMarks): void {
  const before = seen.now.get(ref);
  seen.now.set(ref, {
    inWatchlist: inWatchlist ?? before?.inWatchlist,
    notInterested: notInterested ?? before?.notInterested,
  });
}

export function marksSeen(ref: CatalogRef): TitleMarks {
  return seen.now.get(ref) ?? {};
}

titleMarked.listen(noteMarks);
