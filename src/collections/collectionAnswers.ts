import { fields, flag, list, listOf, number, oneOf, shaped, text } from '../core/narrow';
import { imageFrom } from '../design/images/imageRecord';
import { cardFrom } from '../titles/answers';
import { bulkResultsFrom } from '../titles/marks/libraryApi';
import { COLLECTION_NOTE_SERVICE_DEFAULT } from './limits';
import {
  COLLECTION_PRIVACY_OPTIONS,
  type CollectionBulkAnswer,
  type CollectionCopy,
  type CollectionDetailPage,
  type CollectionMember,
  type CollectionMemberWrite,
  type CollectionOwner,
  type CollectionRecord,
  type CollectionSaveState,
  type CollectionSuggestion,
} from './records';

/** What can't be opened is no collection to the app. Of the rest, whoever reads a field that may be missing tests it. */
const withoutMisfits = shaped<Pick<CollectionRecord, 'id'> & Partial<CollectionRecord>>(
  { id: text },
  {
    title: text,
    description: text,
    privacy: (value) => oneOf(COLLECTION_PRIVACY_OPTIONS, value),
    owner: shaped<CollectionOwner>(
      { handle: text },
      {
        displayName: text,
        avatarUrl: text,
        avatarVersion: (value) => text(value) ?? number(value),
        removed: flag,
      },
    ),
    isOwner: flag,
    isSaved: flag,
    memberCount: number,
    saveCount: number,
    coverPosters: listOf(imageFrom),
    coverPosterUrls: listOf(text),
    isFork: flag,
    forkedFrom: shaped<{ id: string; title: string }>({ id: text, title: text }, {}),
    held: flag,
    canBePublic: flag,
  },
);

export function collectionFrom(value: unknown): CollectionRecord | undefined {
  return withoutMisfits(value) as CollectionRecord | undefined;
}

const memberFrom = shaped<CollectionMember>({ id: text }, { card: cardFrom, note: text, available: flag });

/** For those who can't go on without the collection. */
export function readable<T>(record: T | undefined): T {
  if (record === undefined) throw new Error('The answer holds no collection');
  return record;
}

export function detailFrom(body: unknown): CollectionDetailPage {
  const answer = readable(fields(body));
  return {
    collection: collectionFrom(answer.collection),
    members: list(answer.members, memberFrom),
    totalMembers: number(answer.totalMembers),
  };
}

export function copyFrom(answer: unknown): CollectionCopy {
  const body = fields(answer);
  const labels = fields(body?.privacyLabels);
  const privacyLabels: CollectionCopy['privacyLabels'] = {};
  for (const privacy of COLLECTION_PRIVACY_OPTIONS) {
    const entry = fields(labels?.[privacy]);
    const label = text(entry?.label);
    if (label) privacyLabels[privacy] = { label, summary: text(entry?.summary) ?? '' };
  }
  return {
    publicMinimumMembers: number(body?.publicMinimumMembers) ?? 0,
    noteMaxLength: number(body?.noteMaxLength) ?? COLLECTION_NOTE_SERVICE_DEFAULT,
    privacyLabels,
    emptyStateOwner: text(body?.emptyStateOwner) ?? '',
    emptyStateVisitor: text(body?.emptyStateVisitor) ?? '',
  };
}

export const memberWriteFrom = shaped<CollectionMemberWrite>(
  {},
  { member: flag, changed: flag, withdrewFromPublic: flag },
);

export function bulkAnswerFrom(body: unknown): CollectionBulkAnswer {
  const answer = fields(body);
  return {
    results: bulkResultsFrom(answer?.results),
    withdrewFromPublic: answer?.withdrewFromPublic === true,
  };
}

export function saveStateFrom(body: unknown): CollectionSaveState | undefined {
  const answer = fields(body);
  const saved = flag(answer?.saved);
  const saveCount = number(answer?.saveCount);
  return saved === undefined || saveCount === undefined ? undefined : { saved, saveCount };
}

export function suggestionFrom(value: unknown): CollectionSuggestion | undefined {
  const entry = fields(value);
  const id = text(entry?.id);
  return id === undefined
    ? undefined
    : { id, contentItemId: text(entry?.contentItemId) ?? null, createdAt: text(entry?.createdAt) ?? '' };
}
