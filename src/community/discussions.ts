import { apiGet, type ApiRequestOptions } from '../core/api/apiClient';
import { toBareCatalogRef } from '../core/catalogRefs';
import { fields, list, text } from '../core/narrow';

/** What people say below a title. The episodes named are those that staff delivered because somebody asked. */
export type TitleDiscussion = { deliveredEpisodeIds: string[] };

/** The reference that a title's discussion goes by: without its slug, or as given where it has no known form. */
export function toBareCommunityDiscussionRef(ref: string): string {
  const trimmed = ref.trim();
  return toBareCatalogRef(trimmed) ?? trimmed;
}

export function communityTitleDiscussionPath(ref: string): string {
  return `/community/titles/${encodeURIComponent(ref)}/discussion`;
}

export async function fetchTitleDiscussion(
  ref: string,
  query?: { size?: number },
  options?: ApiRequestOptions,
): Promise<TitleDiscussion> {
  const size = query?.size === undefined ? '' : `?size=${query.size}`;
  const page = fields(
    await apiGet(communityTitleDiscussionPath(ref) + size, { ...options, expectBody: true }),
  );
  return { deliveredEpisodeIds: list(page?.deliveredEpisodeIds, text) };
}
