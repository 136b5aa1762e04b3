import type { CatalogRef } from '../../core/catalogRefs';
import { createEvent } from '../../core/state/event';
import type { LibraryOverlay } from './overlayApi';

export type TitleMarks = Partial<Pick<LibraryOverlay, 'inWatchlist' | 'notInterested'>>;

/** Told by whatever changes what a member does with a title: every open screen shows it at once. */
export const titleMarked = createEvent<[ref: CatalogRef, marks: TitleMarks]>();
