import { useEffect, useRef, useState } from 'react';

import { readAfterWrites } from '../../core/api/writes';
import { ApiError, errorMessage, isAbortError } from '../../core/errors';
import { logger } from '../../core/logger';
import { useToast } from '../../design/toast/ToastProvider';
import type { LocaleCode } from '../../i18n/locales';
import { usePagedList, type PagedList } from '../../lists/paged/pagedList';
import { clampLibraryPageSize } from '../../titles/marks/libraryApi';
import { readable } from '../collectionAnswers';
import { fetchCollection, fetchCollectionCopy } from '../collectionsApi';
import type { collectionCoverArtTiles } from '../covers';
import type { CollectionCopy, CollectionDetailPage, CollectionMember, CollectionRecord } from '../records';

const COVER_TITLES = 4;

export type CollectionPage = {
  /** Null before the first answer. */
  record: CollectionRecord | null;
  copy: CollectionCopy | null;
  coverPosters: Parameters<typeof collectionCoverArtTiles>[0];
  /** There is no such collection, or not for this viewer. */
  isGone: boolean;
  members: PagedList<CollectionMember>;
  /** Reads the collection again, and leaves the titles as they stand. */
  check: () => void;
  patchRecord: (change: Partial<CollectionRecord>) => void;
};

const NOTHING = { record: null, copy: null, coverPosters: [], isGone: false };

/** Reads a collection with its titles. Each first page brings the collection and the backend's words for it anew. */
export function useCollectionPage({
  locale,
  collectionId,
  pageSize,
  onRead,
  onLost,
}: {
  locale: LocaleCode;
  collectionId: string;
  pageSize: number;
  onRead: (record: CollectionRecord, copy: CollectionCopy) => void;
  /** The collection couldn't be read again. */
  onLost: () => void;
}): CollectionPage {
  const toast = useToast();
  const size = clampLibraryPageSize(pageSize);
  const [about, setAbout] =
    useState<Pick<CollectionPage, 'record' | 'copy' | 'coverPosters' | 'isGone'>>(NOTHING);

  /** Counts what was saved here: a read that began before may not know it. */
  const changes = useRef(0);
  const read = async (page: number, signal: AbortSignal): Promise<CollectionDetailPage> => {
    const options = { signal, locale };
    const before = changes.current;
    try {
      const [detail, copy] = await readAfterWrites(
        () =>
          Promise.all([
            fetchCollection(collectionId, { page, size }, options),
            page === 0 ? fetchCollectionCopy(options) : null,
          ]),
        () => page === 0 && !signal.aborted && changes.current > before,
      );
      const record = readable(detail.collection);
      if (copy && !signal.aborted) {
        setAbout({ record, copy, coverPosters: coverOf(record, detail.members), isGone: false });
        onRead(record, copy);
      }
      return detail;
    } catch (error) {
      if (page === 0 && !signal.aborted && !isAbortError(error)) {
        onLost();
        if (isNotFound(error)) setAbout((now) => ({ ...now, isGone: true }));
      }
      throw error;
    }
  };

  const members = usePagedList<CollectionMember>(
    async (page, signal) => {
      const { members: items, totalMembers = items.length } = await read(page, signal);
      const totalPages = Math.max(1, Math.ceil(totalMembers / size));
      return { items, page, totalPages, totalElements: totalMembers };
    },
    {
      queryKey: `${collectionId}|${size}`,
      keyOf: (member) => member.id,
      pageSize: size,
      locale,
      onRefreshError: (message) => toast.show(message, { tone: 'error' }),
    },
  );

  const running = useRef<AbortController | null>(null);
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
      running.current?.abort();
    };
  }, []);
  const readAgain = async () => {
    // A write may end after its page was left.
    if (!isOpen.current) return;
    running.current?.abort();
    const token = new AbortController();
    running.current = token;
    try {
      await read(0, token.signal);
    } catch (error) {
      if (token.signal.aborted || isAbortError(error) || isNotFound(error)) return;
      logger.warn('CollectionDetailScreen', 'collection re-read failed', error);
      toast.show(errorMessage(error, locale), { tone: 'error' });
    }
  };

  return {
    ...about,
    members,
    check: () => void readAgain(),
    patchRecord(change) {
      changes.current += 1;
      setAbout((now) => (now.record ? { ...now, record: { ...now.record, ...change } } : now));
    },
  };
}

function coverOf(
  { coverPosters }: CollectionRecord,
  members: readonly CollectionMember[],
): CollectionPage['coverPosters'] {
  return coverPosters ?? members.slice(0, COVER_TITLES).map(({ card }) => card?.poster);
}

function isNotFound(error: unknown): boolean {
  return error instanceof ApiError && (error.status === 404 || error.errorCode === 'COLLECTION_NOT_FOUND');
}
