import type { CatalogRef } from '../../src/core/catalogRefs';
import { PASTS } from '../data/pasts';
import type { Member } from '../members';
import { resettable } from '../state';

/** What a member said about titles, with the time of it; the newest last. */
export type Marks = {
  watchlist: Map<CatalogRef, string>;
  notInterested: Map<CatalogRef, string>;
  /** Titles that this member can't get any more. */
  unavailable: Set<CatalogRef>;
};

const members = resettable(() => new Map<Member, Marks>());

export function marksOf(member: Member): Marks {
  const known = members.current.get(member);
  if (known) return known;
  const { saved = [], notInterested = [], unavailable = [] } = PASTS[member.email ?? ''] ?? {};
  const marks: Marks = {
    watchlist: stamped(saved),
    notInterested: stamped(notInterested),
    unavailable: new Set(unavailable),
  };
  members.current.set(member, marks);
  return marks;
}

function stamped(refs: readonly CatalogRef[]): Map<CatalogRef, string> {
  const now = Date.now();
  return new Map(
    refs.map((ref, index) => [ref, new Date(now - (refs.length - index) * 60_000).toISOString()]),
  );
}
