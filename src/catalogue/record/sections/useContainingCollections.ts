/*
 * Reads which collections hold a title and merges the public list with a member's own. `readAll`
 * runs the reads side by side, taking over the public one if the page has already started it, and
 * the hook shapes what came back. A version number, noted as each read begins, tells the hook
 * whether the collections have changed since.
 */
import { useRef } from 'react';

import { useOnceInFront } from '../../../chrome/screen/screenEvents';
import { collectionsChanged, collectionsChangedVersion } from '../../../collections/changes';
import {
  fetchCollectionCopy,
  fetchCollectionsContainingTitle,
  fetchMyCollectionsContainingTitle,
} from '../../../collections/collectionsApi';
import { readOrNull } from '../../../collections/readOrNull';
import {
  mergeAppearsInCollections,
  type CollectionCopy,
  type CollectionRecord,
} from '../../../collections/records';
import { useAuth } from '../../../core/session/authContext';
import type { NumberedPage } from '../../../core/state/paging';
import { useOnEvent } from '../../../core/state/event';
import { useRead } from '../../../core/state/useRead';
import { containingSideReadKey, takeSideRead } from '../sideReads';

type Page = NumberedPage<CollectionRecord>;
/**
 * In the order of the `Promise.all` below. Null stands for a read that failed or, for a guest, one
 * that was never made.
 */
type Answers = [everybodys: Page | null, own: Page | null, copy: CollectionCopy | null];

export type ContainingCollections = {
  items: CollectionRecord[];
  total: number;
  privacyLabels: CollectionCopy['privacyLabels'];
};

/** The collections that hold a title, a member's own among them. Null while they are being read. */
export function useContainingCollections(ref: string | null): ContainingCollections | null {
  const { status, user } = useAuth();
  const isMember = status === 'authenticated';
  const versionRead = useRef(collectionsChangedVersion());

  // The member is part of the question, so signing in, signing out or changing accounts asks again
  // instead of keeping another person's rows.
  const question = ref && `${ref} ${isMember ? user?.userId : 'guest'}`;
  const read = (signal: AbortSignal) => {
    // Noted before the read starts: a change that lands midway then differs from it and causes
    // another read. Noted afterwards, that change would pass unseen.
    versionRead.current = collectionsChangedVersion();
    return readAll(ref ?? '', isMember, signal);
  };
  const { phase, value, pull } = useRead(question, read, {
    warning: { namespace: NAMESPACE, message: 'nothing could be read' },
  });
  const readIfChanged = useOnceInFront(() => {
    if (collectionsChangedVersion() !== versionRead.current) pull();
  });
  useOnEvent(collectionsChanged, readIfChanged);

  if (phase === 'loading') return null;
  // With no value every part is undefined, and the fallbacks below give an empty list and no
  // labels.
  const [everybodys, own, copy] = value ?? [];
  return {
    ...mergeAppearsInCollections(everybodys ?? { items: [], totalElements: 0 }, own ?? null),
    privacyLabels: copy?.privacyLabels ?? {},
  };
}

const NAMESPACE = 'AppearsInCollections';

/** Each read fails alone while the others have something to show. */
async function readAll(ref: string, isMember: boolean, signal: AbortSignal): Promise<Answers> {
  // A side read is handed out once, so a later pull finds none here and fetches for itself.
  const everybodys =
    takeSideRead<Page>(containingSideReadKey(ref), signal) ??
    fetchCollectionsContainingTitle(ref, { signal });
  // Started before anything is awaited, so that the reads overlap. A guest has no rows of their
  // own and skips both of these.
  const own = isMember ? fetchMyCollectionsContainingTitle(ref, { signal }) : null;
  const copy = isMember ? fetchCollectionCopy({ signal }) : null;
  const answers = await Promise.all([
    readOrNull(everybodys, NAMESPACE, 'public read failed; own rows only'),
    own && readOrNull(own, NAMESPACE, 'own read failed; public list only'),
    copy && readOrNull(copy, NAMESPACE, 'copy read failed; no privacy marks'),
  ]);
  // What is shown gives way to an answer only, and this is none.
  if (answers.every((answer) => answer === null)) await everybodys;
  return answers;
}
