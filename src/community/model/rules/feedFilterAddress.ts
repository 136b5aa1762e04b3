/*
 * Translates feed filters between the typed object that the app works with and their outside
 * spellings: address parameters, the backend's query and the backend's echo. Reading is lenient:
 * an unknown word becomes a default or the asked value instead of an error, and parsed parameters
 * pass through normalization, so a viewer can't get filters that don't apply to them. Writing
 * doesn't normalize, so it relies on filters that already fit together. The names and slugs used
 * for reading and writing must stay in step, or an address won't lead back to its filters.
 */
import { withQuery } from '../../../core/api/query';
import { oneOf } from '../../../core/narrow';
import { ROUTES } from '../../../core/routes/routePaths';
import type { CommunityFeedQuery } from '../client/reads';
import type { CommunityFeedFilterEcho } from '../records/posts';
import {
  COMMUNITY_FEED_SORT_CHOICES,
  COMMUNITY_FILTERS,
  COMMUNITY_REQUEST_STATUS_FILTERS,
  COMMUNITY_WAITING_DAYS,
} from '../records/vocabulary';
import {
  DEFAULT_COMMUNITY_FEED_FILTERS,
  normalizeCommunityFeedFilters,
  type CommunityFeedFilterContext,
  type CommunityFeedFilters,
} from './feedFilters';

/** The filters as an address, a stored text and the backend spell them. */

export const COMMUNITY_FEED_FILTER_PARAM_NAMES = ['show', 'status', 'sort', 'older', 'linked'] as const;

/**
 * Both directions use this table: parsing searches it by slug and writing looks it up by value.
 * Slugs must be lowercase and unique within a group, because the input is lowercased and the first
 * match wins.
 */
const SLUGS = {
  show: { ALL: 'all', POSTS: 'posts', REQUESTS: 'requests', OFFICIAL: 'official' },
  status: { ANY: 'any', OPEN: 'open', ADDED: 'added', ALREADY_AVAILABLE: 'already-here', CLOSED: 'closed' },
  sort: { RECENT: 'newest', MOST_LIKED: 'liked', WANTED: 'wanted' },
} as const;

type Lookup = (name: string) => string | null | undefined;

/**
 * Presence is enough: an empty or unknown value still counts, so `?show=` gives true although it
 * parses to the defaults.
 */
export function hasCommunityFeedFilterParams(lookup: Lookup): boolean {
  return COMMUNITY_FEED_FILTER_PARAM_NAMES.some((name) => typeof lookup(name) === 'string');
}

export function parseCommunityFeedFilters(
  lookup: Lookup,
  context: CommunityFeedFilterContext,
): CommunityFeedFilters {
  const named = <Value extends string>(
    name: string,
    slugs: Readonly<Record<Value, string>>,
    usual: Value,
  ) => {
    const slug = lookup(name)?.trim().toLowerCase();
    // A missing parameter leaves `slug` undefined, which equals no slug, so it ends at `usual`
    // just as a misspelt one does.
    return (Object.keys(slugs) as Value[]).find((value) => slugs[value] === slug) ?? usual;
  };
  const { show, status, sort } = DEFAULT_COMMUNITY_FEED_FILTERS;
  // Normalization comes last because whether a status, sort or wait may stay depends on the parsed
  // `show` and on the viewer.
  return normalizeCommunityFeedFilters(
    {
      show: named('show', SLUGS.show, show),
      status: named('status', SLUGS.status, status),
      sort: named('sort', SLUGS.sort, sort),
      olderThanDays: oneOf(COMMUNITY_WAITING_DAYS, Number.parseInt(lookup('older') ?? '', 10)) ?? null,
      linkedTitleOnly: lookup('linked') === '1',
    },
    context,
  );
}

/** Only what isn't as usual. */
export function communityFeedFilterParams(filters: CommunityFeedFilters): [name: string, value: string][] {
  // The order of these pushes is the order in the address, so equal filters give equal addresses.
  const usual = DEFAULT_COMMUNITY_FEED_FILTERS;
  const params: [string, string][] = [];
  if (filters.show !== usual.show) params.push(['show', SLUGS.show[filters.show]]);
  if (filters.status !== usual.status) params.push(['status', SLUGS.status[filters.status]]);
  if (filters.sort !== usual.sort) params.push(['sort', SLUGS.sort[filters.sort]]);
  if (filters.olderThanDays !== null) params.push(['older', String(filters.olderThanDays)]);
  if (filters.linkedTitleOnly) params.push(['linked', '1']);
  return params;
}

/** The feed with these filters; the locale goes in front. */
export function communityFeedFilterHref(filters: CommunityFeedFilters): string {
  return withQuery(ROUTES.COMMUNITY, Object.fromEntries(communityFeedFilterParams(filters)));
}

export function communityFeedFilterQuery(filters: CommunityFeedFilters): CommunityFeedQuery {
  const { show, status, sort, olderThanDays, linkedTitleOnly } = filters;
  // Spreading `false` adds no key, so unused filters are absent from the query rather than sent as
  // null or false.
  return {
    filter: show,
    sort,
    ...(show === 'REQUESTS' && status !== 'ANY' && { requestStatus: status }),
    ...(olderThanDays !== null && { olderThanDays }),
    ...(linkedTitleOnly && { linkedTitleOnly }),
  };
}

/** The filters of a page that has arrived: those that the backend says it applied. */
export function communityAppliedFeedFilters(
  filters: CommunityFeedFilters,
  echo: CommunityFeedFilterEcho | null | undefined,
): CommunityFeedFilters {
  // Without an echo the very same object comes back, not a copy.
  if (!echo) return filters;
  const show = oneOf(COMMUNITY_FILTERS, word(echo.filter)) ?? filters.show;
  const status = oneOf(COMMUNITY_REQUEST_STATUS_FILTERS, word(echo.requestStatus)) ?? filters.status;
  // Show, status and sort fall back to what was asked, but the two staff filters don't: if the
  // echo leaves them out, they count as not applied. With an asked wait of 30 and an echo of only
  // `POSTS`, the wait becomes null.
  return {
    show,
    status: show === 'REQUESTS' ? status : 'ANY',
    sort: oneOf(COMMUNITY_FEED_SORT_CHOICES, word(echo.sort)) ?? filters.sort,
    olderThanDays: oneOf(COMMUNITY_WAITING_DAYS, Number(echo.olderThanDays)) ?? null,
    linkedTitleOnly: echo.linkedTitleOnly === true || word(echo.linkedTitleOnly) === 'TRUE',
  };
}

/**
 * Anything but a string becomes an empty word. As a `const`, this exists only once the module has
 * loaded, which is enough because it is used only inside functions.
 */
const word = (value: unknown) => (typeof value === 'string' ? value.trim().toUpperCase() : '');

/** Each member finds their own filters again, and so do guests. */
export function communityFeedFilterStorageKey(viewerId: string | null | undefined): string {
  // A blank id counts as a guest. The `user.` part keeps a member whose id is `guest` apart from
  // real guests.
  const id = viewerId?.trim();
  return `tavorin.community.feedFilters.${id ? `user.${id}` : 'guest'}`;
}
