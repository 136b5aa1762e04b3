import type { CatalogRef } from '../../core/catalogRefs';
import { fields, hasId, text } from '../../core/narrow';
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

export function entryFrom(value: unknown): LibraryEntry | undefined {
  if (!hasId<LibraryEntry>(value)) return undefined;
  const { id, card, available } = value;
  return { id, card: isDrawable(card) ? card : null, available: available !== false };
}

function isDrawable(card: unknown): boolean {
  const { title, canonicalPath } = fields(card) ?? {};
  return text(title) !== undefined && text(canonicalPath) !== undefined;
}
