import type { CatalogRef } from '../../core/catalogRefs';
import type { LibraryOverlay } from './overlayApi';

type TitleMarks = Partial<Pick<LibraryOverlay, 'inWatchlist' | 'notInterested'>>;
type Listener = (ref: CatalogRef, marks: TitleMarks) => void;

const listeners = new Set<Listener>();

/** For whoever has just changed what a member does with a title: every open screen shows it at once. */
export function tellTitleMarked(ref: CatalogRef, marks: TitleMarks): void {
  for (const listener of [...listeners]) listener(ref, marks);
}

export function onTitleMarked(listener: Listener): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
