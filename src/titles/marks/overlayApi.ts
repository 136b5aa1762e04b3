/*
 * Reads what a member has done with a list of titles, in as many requests as the id limit calls
 * for. The ids are checked before the first request, then each run is posted and awaited in turn,
 * and its answer is accepted only if it lines up with the ids sent. A failure in one run rejects
 * the whole call, so the caller never gets part of a list.
 */
import { apiPost, type ApiRequestOptions } from '../../core/api/apiClient';
import type { CatalogRef } from '../../core/catalogRefs';
import { inRuns } from '../../core/inRuns';
import { fields, text } from '../../core/narrow';
import { assertSendableIds } from './contractError';

export const LIBRARY_OVERLAY_PATH = '/library/overlay';
export const MAX_OVERLAY_IDS = 120;
export const MAX_OVERLAY_ID_LENGTH = 36;

/** What a member has done with a title. */
export type LibraryOverlay = {
  id: CatalogRef;
  /**
   * Null isn't the same as false: `noteMarks` then keeps what it knew before.
   */
  inWatchlist: boolean | null;
  rating: number | null;
  collectionIds: string[];
  notInterested: boolean | null;
  progressSeconds: number | null;
  completed: boolean | null;
  watchedAt: string | null;
  following: boolean | null;
  muted: boolean | null;
};

/** The marks of each title, in the order asked. */
export async function fetchLibraryOverlay(
  ids: readonly CatalogRef[],
  options: ApiRequestOptions = {},
): Promise<{ items: LibraryOverlay[] }> {
  // Covers the whole list up front, so a bad id in a later run fails before an earlier run has
  // been sent.
  assertSendableOverlayIds(ids);
  const items: LibraryOverlay[] = [];
  for (const run of chunkOverlayIds(ids)) {
    const answer = await apiPost(
      LIBRARY_OVERLAY_PATH,
      { ids: run },
      { ...options, expectBody: true, changesNothing: true },
    );
    const marks = fields(answer)?.items;
    assertOverlayAlignment(run, marks);
    items.push(...marks);
  }
  return { items };
}

export function assertSendableOverlayIds(ids: readonly CatalogRef[]): void {
  assertSendableIds('overlay: ids', ids, MAX_OVERLAY_ID_LENGTH, 'batch at binding');
}

export function chunkOverlayIds(ids: readonly CatalogRef[]): CatalogRef[][] {
  return inRuns(ids, MAX_OVERLAY_IDS);
}

/** The place of an item says whose marks it holds, so one that is off would mark the wrong titles. */
export function assertOverlayAlignment(
  ids: readonly CatalogRef[],
  items: unknown,
): asserts items is LibraryOverlay[] {
  // Anything but an array counts as no items, and then fails the length check for a run that holds
  // ids.
  const given: unknown[] = Array.isArray(items) ? items : [];
  const broken = 'the positional contract callers index against is broken';
  if (given.length !== ids.length) {
    throw new Error(`overlay: asked for ${ids.length} ids and got ${given.length} items — ${broken}`);
  }
  for (const [index, id] of ids.entries()) {
    const echoed = text(fields(given[index])?.id) ?? 'nothing';
    if (echoed !== id)
      throw new Error(
        `overlay: items[${index}] echoes "${echoed}" but ids[${index}] was "${id}" — ${broken}`,
      );
  }
}
