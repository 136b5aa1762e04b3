import { fields } from '../../../core/narrow';
import { COMMUNITY_SEARCH_MAX_OFFSET } from '../records/limits';

export function hasMoreCommunityPages(nextCursor: unknown): nextCursor is string {
  return typeof nextCursor === 'string' && nextCursor !== '';
}

/** The backend has forgotten where the list was: it starts again at its first page. */
export function isCommunityCursorInvalid(error: unknown): boolean {
  const refusal = fields(error);
  return refusal?.errorCode === 'CURSOR_INVALID' || refusal?.code === 'cursor-invalid';
}

export function shouldRereadAfterRefusedCursor(error: unknown, alreadyReread: boolean): boolean {
  return !alreadyReread && isCommunityCursorInvalid(error);
}

export function hasMoreCommunitySearchResults(offset: number, pageSize: number, total: number): boolean {
  const next = offset + pageSize;
  return next <= COMMUNITY_SEARCH_MAX_OFFSET && next < total;
}
