import { useEffect, useEffectEvent, useRef } from 'react';

import { useOnScreenRefocus } from '../../../chrome/screen/screenEvents';
import { useIsInFront } from '../../../chrome/screen/screenRoles';
import { collectionsChangedVersion, onCollectionsChanged } from '../../../collections/changes';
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
import { useRead } from '../../../core/state/useRead';
import { containingSideReadKey, takeSideRead } from '../sideReads';

type Page = NumberedPage<CollectionRecord>;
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
  const isInFront = useIsInFront();

  const question = ref && `${ref} ${isMember ? user?.userId : 'guest'}`;
  const { value, refresh } = useRead(question, (signal) => {
    versionRead.current = collectionsChangedVersion();
    return readAll(ref ?? '', isMember, signal);
  });
  const readIfChanged = () => {
    if (collectionsChangedVersion() !== versionRead.current) refresh();
  };
  useOnScreenRefocus(readIfChanged);
  // A sheet over the page changes collections without any return to it.
  const changed = useEffectEvent(() => {
    if (isInFront()) readIfChanged();
  });
  useEffect(() => onCollectionsChanged(() => changed()), []);

  if (!value) return null;
  const [everybodys, own, copy] = value;
  return {
    ...mergeAppearsInCollections(everybodys ?? { items: [], totalElements: 0 }, own),
    privacyLabels: copy?.privacyLabels ?? {},
  };
}

const NAMESPACE = 'AppearsInCollections';

/** Each read fails alone: the others still have something to show. */
function readAll(ref: string, isMember: boolean, signal: AbortSignal): Promise<Answers> {
  const everybodys =
    takeSideRead<Page>(containingSideReadKey(ref), signal) ??
    fetchCollectionsContainingTitle(ref, { signal });
  const own = isMember ? fetchMyCollectionsContainingTitle(ref, { signal }) : null;
  const copy = isMember ? fetchCollectionCopy({ signal }) : null;
  return Promise.all([
    readOrNull(everybodys, NAMESPACE, 'public read failed; own rows only'),
    own && readOrNull(own, NAMESPACE, 'own read failed; public list only'),
    copy && readOrNull(copy, NAMESPACE, 'copy read failed; no privacy marks'),
  ]);
}
