import type { CatalogRef } from '../../src/core/catalogRefs';
import { resettable } from '../state';

/** What a member said about titles, with the time of it; the newest last. */
export type Marks = { watchlist: Map<CatalogRef, string>; notInterested: Map<CatalogRef, string> };

const members = resettable(() => new Map<string, Marks>());

export function marksOf(userId: string): Marks {
  const known = members.current.get(userId);
  if (known) return known;
  const marks: Marks = { watchlist: new Map(), notInterested: new Map() };
  members.current.set(userId, marks);
  return marks;
}
