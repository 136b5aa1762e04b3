import { apiGet, type ApiRequestOptions } from '../core/api/apiClient';
import { toBareCatalogRef } from '../core/catalogRefs';

/** Discussions know titles by their bare reference; whatever else they are asked for, they refuse themselves. */
export function toBareCommunityDiscussionRef(ref: string): string {
  const trimmed = ref.trim();
  return toBareCatalogRef(trimmed) ?? trimmed;
}

/** The community's posts about a title, as the backend sends them; `query` is a feed's own, "?" included. */
export function fetchTitleDiscussion(
  ref: string,
  query = '',
  options: ApiRequestOptions = {},
): Promise<unknown> {
  const path = `/community/titles/${encodeURIComponent(ref)}/discussion${query}`;
  return apiGet(path, { ...options, expectBody: true });
}
