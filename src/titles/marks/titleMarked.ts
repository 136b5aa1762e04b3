import type { CatalogRef } from '../../core/catalogRefs';
import { registerOnSessionReset } from '../../core/session/sessionReset';
import { createEvent } from '../../core/state/event';
import type { LibraryOverlay } from './overlayApi';

export type TitleMarks = Partial<Pick<LibraryOverlay, 'inWatchlist' | 'notInterested'>>;

/** Told by whatever changes what a member does with a title: every open screen shows it at once. */
export const titleMarked = createEvent<[ref: CatalogRef, marks: TitleMarks]>();

/** What this run has seen of each title, for screens that open before their own read has answered. */
const seen = new Map<CatalogRef, TitleMarks>();

export function noteMarks(ref: CatalogRef, { inWatchlist, notInterested }: TitleMarks): void {
  const before = seen.get(ref);
  seen.set(ref, {
    inWatchlist: inWatchlist ?? before?.inWatchlist,
    notInterested: notInterested ?? before?.notInterested,
  });
}

export function marksSeen(ref: CatalogRef): TitleMarks {
  return seen.get(ref) ?? {};
}

titleMarked.listen(noteMarks);
registerOnSessionReset(() => seen.clear());
