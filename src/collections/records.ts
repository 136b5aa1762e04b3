import type { CatalogRef } from '../core/catalogRefs';
import type { ImageRecord } from '../design/images/imageRecord';
import type { LibraryBulkResult } from '../titles/marks/libraryApi';
import type { CatalogCard } from '../titles/types';

export const COLLECTION_PRIVACY_OPTIONS = ['PRIVATE', 'UNLISTED', 'PUBLIC'] as const;
export type CollectionPrivacy = (typeof COLLECTION_PRIVACY_OPTIONS)[number];

/** What a member may choose from. An existing collection may become anything that a new one can. */
export function offerablePrivacyOptions(_mode: 'create' | 'edit'): readonly CollectionPrivacy[] {
  return COLLECTION_PRIVACY_OPTIONS;
}

export type CollectionOwner = {
  handle: string;
  displayName?: string | null;
  avatarUrl?: string | null;
  avatarVersion?: number | string | null;
  /** The account is gone; its collection stays. */
  removed?: boolean;
};

/** A member's collection of titles. */
export type CollectionRecord = {
  id: string;
  title: string;
  description?: string | null;
  privacy: CollectionPrivacy;
  owner?: CollectionOwner | null;
  isOwner: boolean;
  isSaved: boolean;
  memberCount: number;
  saveCount: number;
  coverPosters?: ImageRecord[] | null;
  /** What older answers carry in place of `coverPosters`. */
  coverPosterUrls?: string[] | null;
  isFork?: boolean;
  forkedFrom?: { id: string; title: string } | null;
  /** Under review: only its owner sees it. */
  held?: boolean;
  canBePublic?: boolean;
};

/** One title of a collection. */
export type CollectionMember = {
  id: CatalogRef;
  /** Null when the catalogue knows the title no longer. */
  card?: CatalogCard | null;
  /** The owner's words on it. */
  note?: string | null;
  available?: boolean;
};

export type CollectionDetailPage = {
  /** Missing from an answer that can't be read. */
  collection?: CollectionRecord;
  members: CollectionMember[];
  /** Of all pages. */
  totalMembers?: number;
};

/** What a write did to one title's place in a collection. */
export type CollectionMemberWrite = {
  /** Where the title is now; missing where that is as asked. */
  member?: boolean;
  changed?: boolean;
  /** A public collection got too small, and is private now. */
  withdrewFromPublic?: boolean;
};

export type CollectionBulkAnswer = { results: LibraryBulkResult[]; withdrewFromPublic: boolean };

export type CollectionSaveState = { saved: boolean; saveCount: number };

export type CollectionSuggestion = {
  id: string;
  /** Null when the title is gone. */
  contentItemId: CatalogRef | null;
  createdAt: string;
};

/** The backend's words and limits for collections. */
export type CollectionCopy = {
  publicMinimumMembers: number;
  noteMaxLength: number;
  privacyLabels: Partial<Record<CollectionPrivacy, { label: string; summary: string }>>;
  emptyStateOwner: string;
  emptyStateVisitor: string;
};

/** The viewer's own collections say who else can see them; a public one has nothing to say. */
export function shouldShowCollectionPrivacyBadge({
  isOwner,
  privacy,
}: Pick<CollectionRecord, 'isOwner' | 'privacy'>): boolean {
  return isOwner && privacy !== 'PUBLIC';
}

type Listed = Pick<CollectionRecord, 'id' | 'privacy'>;

/** The collections that hold a title: the member's own first, each once, and the whole number of them. */
export function mergeAppearsInCollections<T extends Listed>(
  publicList: { items: readonly T[]; totalElements: number },
  ownList: { items: readonly T[] } | null,
): { items: T[]; total: number } {
  const listed = new Set(publicList.items.map(({ id }) => id));
  const taken = new Set<string>();
  const take = ({ id }: T) => !taken.has(id) && Boolean(taken.add(id));
  const own = (ownList?.items ?? []).filter(
    (item) => !(item.privacy === 'PUBLIC' && listed.has(item.id)) && take(item),
  );
  const unlisted = own.filter(({ id, privacy }) => privacy !== 'PUBLIC' && !listed.has(id));
  return {
    items: [...own, ...publicList.items.filter(take)],
    total: publicList.totalElements + unlisted.length,
  };
}
