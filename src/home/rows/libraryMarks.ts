/*
 * Gathers a member's marks for the titles on home in two separate batches, one for the rows and
 * one for the tail. The rows start from the snapshot saved for this member and write back to it
 * whenever they settle; the tail's marks are not saved. Without a signed-in member both batches
 * are disabled and no snapshot is touched.
 */
import { useAuth } from '../../core/session/authContext';
import { useOverlayBatch, type LibraryOverlays } from '../../titles/marks/overlay';
import type { CatalogCard } from '../../titles/types';
import type { HomeFeedState } from '../feed/homeFeed';
import type { ContinueWatchingEntry } from '../feed/homeRecords';
import { memberOverlaySnapshots } from '../feed/snapshotStores';
import { collectOverlayIds, type HomeRowEntry } from '../homeRules';

export type LibraryMarks = { rows: LibraryOverlays; tail: LibraryOverlays };

const idOf = ({ id }: { id?: string | null }) => id;
const cardOf = ({ card }: ContinueWatchingEntry) => card;

/** What a member has done with the titles on the page; at first as the last visit knew it. */
export function useLibraryMarks(
  rows: readonly HomeRowEntry[],
  tailCards: readonly CatalogCard[],
  { reloads, refreshes }: Pick<HomeFeedState, 'reloads' | 'refreshes'>,
): LibraryMarks {
  const { status, user } = useAuth();
  const userId = status === 'authenticated' ? (user?.userId ?? null) : null;
  // A rise in either count changes the sum, and so the reload key.
  const shared = { enabled: userId !== null, reloadKey: reloads + refreshes };

  const inRows = useOverlayBatch(collectOverlayIds(rows, idOf, cardOf), {
    ...shared,
    initial: userId === null ? null : lastSeen(userId),
    onSettled: (marks, fromRead) => userId !== null && keep(userId, marks, fromRead),
  });
  const inTail = useOverlayBatch(
    tailCards.map(({ id }) => id),
    { ...shared, appendOnly: true },
  );
  return { rows: inRows.overlays, tail: inTail.overlays };
}

function lastSeen(userId: string): LibraryOverlays | null {
  const snapshot = memberOverlaySnapshots.read(userId);
  // The snapshot holds a plain object, so it becomes a Map here and an object again in keep.
  return snapshot && new Map(Object.entries(snapshot.value));
}

/** A change made here must not make the snapshot look newer than its last read. */
function keep(userId: string, marks: LibraryOverlays, fromRead: boolean): void {
  // After a read at 1000, a mark changed at 5000 is saved with 1000. With no earlier snapshot
  // there is no time to carry over, and the change isn't saved.
  const fetchedAt = fromRead ? Date.now() : memberOverlaySnapshots.read(userId)?.fetchedAt;
  if (fetchedAt !== undefined) memberOverlaySnapshots.write(userId, Object.fromEntries(marks), fetchedAt);
}
