import type { CatalogRef } from '../../core/catalogRefs';
import { flag, or, shaped, text } from '../../core/narrow';
import { cardFrom } from '../answers';
import type { CatalogCard } from '../types';

/** A title in one of the member's lists. */
export type LibraryEntry = {
  id: CatalogRef;
  /** Null when the catalogue no longer knows the title. */
  card: CatalogCard | null;
  available: boolean;
};

export function entryKey({ id }: LibraryEntry): CatalogRef {
  return id;
}

export const entryFrom = shaped<LibraryEntry>(
  { id: text, card: or(cardFrom, null), available: or(flag, true) },
  {},
);
