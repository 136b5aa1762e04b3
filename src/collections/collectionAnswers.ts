import { fields, flag, list, number, text } from '../core/narrow';
import type { NumberedPage } from '../core/state/paging';
import type { LibraryBulkResult } from '../titles/marks/libraryApi';
import { COLLECTION_NOTE_SERVICE_DEFAULT } from './limits';
import {
  COLLECTION_PRIVACY_OPTIONS,
  type CollectionBulkAnswer,
  type CollectionCopy,
  type CollectionDetailPage,
  type CollectionMember,
  type CollectionMemberWrite,
  type CollectionRecord,
  type CollectionSaveState,
  type CollectionSuggestion,
} from './records';

/** What can't be opened is no collection to the app. */
export function collectionFrom(value: unknown): CollectionRecord | undefined {
  return hasId<CollectionRecord>(value) ? value : undefined;
}

export function pageFrom<T>(body: unknown, read: (entry: unknown) => T | undefined): NumberedPage<T> {
  const page = fields(body);
  const items = list(page?.items, read);
  return {
    items,
    page: number(page?.page) ?? 0,
    totalPages: number(page?.totalPages) ?? 1,
    totalElements: number(page?.totalElements) ?? items.length,
  };
}

export function detailFrom(body: unknown): CollectionDetailPage | undefined {
  const answer = fields(body);
  const collection = collectionFrom(answer?.collection);
  const members = list(answer?.members, (entry) => (hasId<CollectionMember>(entry) ? entry : undefined));
  return collection && { collection, members, totalMembers: number(answer?.totalMembers) };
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

export function memberWriteFrom(body: unknown): CollectionMemberWrite | undefined {
  const answer = fields(body);
  return (
    answer && {
      member: answer.member === true,
      changed: answer.changed === true,
      withdrewFromPublic: answer.withdrewFromPublic === true,
    }
  );
}

export function bulkAnswerFrom(body: unknown): CollectionBulkAnswer {
  const answer = fields(body);
  return {
    results: list(answer?.results, (entry) => (hasId<LibraryBulkResult>(entry) ? entry : undefined)),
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

/** Records stay as the backend sent them; who reads a field that may be missing tests it. */
function hasId<T extends { id: string }>(value: unknown): value is T {
  return text(fields(value)?.id) !== undefined;
}
