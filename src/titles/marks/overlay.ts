import type { CatalogRef } from '../../core/catalogRefs';

/** What a member has done with a title. */
export type LibraryOverlay = {
  id: CatalogRef;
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

export type LibraryOverlays = ReadonlyMap<CatalogRef, LibraryOverlay>;

export type OverlayBatchSettings = {
  /** Somebody is signed in whose marks are worth a read. */
  enabled?: boolean;
  /** Shown until the first read has answered. */
  initial?: LibraryOverlays | null;
  onSettled?: (overlays: LibraryOverlays, fromRead: boolean) => void;
  /** A change asks for every title again. */
  reloadKey?: number;
  /** For lists that only grow: asks for new titles only. */
  appendOnly?: boolean;
};

export type OverlayBatch = {
  overlays: LibraryOverlays;
  patchOverlay: (id: CatalogRef, patch: Partial<LibraryOverlay>) => void;
};

const GUEST: OverlayBatch = { overlays: new Map(), patchOverlay: () => {} };

/** The marks of the titles on a screen. Members have none before they can sign in, and a guest never has any. */
export function useOverlayBatch(_ids: readonly CatalogRef[], _settings?: OverlayBatchSettings): OverlayBatch {
  return GUEST;
}
