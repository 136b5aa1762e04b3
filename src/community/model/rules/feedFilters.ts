import { communityLabelKey, communityRequestStateLabelKey, type CommunityLine } from '../records/labels';
import {
  COMMUNITY_FILTERS,
  type CommunityFeedSort,
  type CommunityFilter,
  type CommunityRequestStatusFilter,
  type CommunityWaitingDays,
} from '../records/vocabulary';
import { COMMUNITY_STAFF_REQUEST_ONLY_LINKED_LABEL_KEY } from './staffRequests';

/** What the feed shows, and in which order. Everything but `show` and the plain sorts goes with requests only. */
export type CommunityFeedFilters = {
  show: CommunityFilter;
  status: CommunityRequestStatusFilter;
  sort: CommunityFeedSort;
  /** For staff: requests that have waited this long. */
  olderThanDays: CommunityWaitingDays | null;
  /** For staff: requests for titles that the catalogue knows. */
  linkedTitleOnly: boolean;
};

export type CommunityFeedFilterContext = { requestsEnabled: boolean; isStaff: boolean };

export const DEFAULT_COMMUNITY_FEED_FILTERS: Readonly<CommunityFeedFilters> = Object.freeze({
  show: 'ALL',
  status: 'ANY',
  sort: 'RECENT',
  olderThanDays: null,
  linkedTitleOnly: false,
});

/** What staff have to answer, the most wanted first. */
export const COMMUNITY_OPEN_REQUESTS_FILTERS: Readonly<CommunityFeedFilters> = Object.freeze({
  ...DEFAULT_COMMUNITY_FEED_FILTERS,
  show: 'REQUESTS',
  status: 'OPEN',
  sort: 'WANTED',
});

export function communityFeedFilters(requestsEnabled: boolean): readonly CommunityFilter[] {
  return requestsEnabled ? COMMUNITY_FILTERS : COMMUNITY_FILTERS.filter((filter) => filter !== 'REQUESTS');
}

/** Takes away what doesn't go with what is shown, or isn't for this viewer. */
export function normalizeCommunityFeedFilters(
  filters: CommunityFeedFilters,
  { requestsEnabled, isStaff }: CommunityFeedFilterContext,
): CommunityFeedFilters {
  const show = filters.show === 'REQUESTS' && !requestsEnabled ? 'ALL' : filters.show;
  const { status, sort, olderThanDays, linkedTitleOnly } = DEFAULT_COMMUNITY_FEED_FILTERS;
  if (show !== 'REQUESTS') {
    const plainSort = filters.sort === 'WANTED' ? sort : filters.sort;
    return { show, status, sort: plainSort, olderThanDays, linkedTitleOnly };
  }
  return isStaff ? { ...filters } : { ...filters, olderThanDays, linkedTitleOnly };
}

export function communityFilterLabelKey(show: string): string {
  return communityLabelKey('filter', show);
}

export function communitySortLabelKey(sort: string): string {
  return communityLabelKey('sort', sort);
}

export function communityRequestStatusFilterLabelKey(status: string): string {
  if (status === 'ANY') return 'community.filters.status.ANY';
  return status === 'CLOSED' ? 'community.you.requests.closed' : communityRequestStateLabelKey(status);
}

export function communityWaitingDaysLabel(days: number | null): CommunityLine {
  return days === null
    ? { key: 'community.staff.requests.ageAny', params: {} }
    : { key: 'community.staff.requests.olderThan', params: { days: String(days) } };
}

export type CommunityFeedFilterChip = {
  field: keyof CommunityFeedFilters;
  labelKey: string;
  params: CommunityLine['params'];
};

/** Names each filter that isn't as usual, so that it can be taken away. */
export function communityFeedFilterChips(filters: CommunityFeedFilters): CommunityFeedFilterChip[] {
  const { show, status, sort, olderThanDays } = filters;
  const waiting = communityWaitingDaysLabel(olderThanDays);
  const chips: CommunityFeedFilterChip[] = [
    { field: 'show', labelKey: communityFilterLabelKey(show), params: {} },
    { field: 'status', labelKey: communityRequestStatusFilterLabelKey(status), params: {} },
    { field: 'sort', labelKey: communitySortLabelKey(sort), params: {} },
    { field: 'olderThanDays', labelKey: waiting.key, params: waiting.params },
    { field: 'linkedTitleOnly', labelKey: COMMUNITY_STAFF_REQUEST_ONLY_LINKED_LABEL_KEY, params: {} },
  ];
  return chips.filter(({ field }) => filters[field] !== DEFAULT_COMMUNITY_FEED_FILTERS[field]);
}

/** Without what is shown, what went with it goes too. */
export function clearCommunityFeedFilter(
  filters: CommunityFeedFilters,
  field: keyof CommunityFeedFilters,
): CommunityFeedFilters {
  const cleared = { ...filters, [field]: DEFAULT_COMMUNITY_FEED_FILTERS[field] };
  return field === 'show'
    ? normalizeCommunityFeedFilters(cleared, { requestsEnabled: true, isStaff: false })
    : cleared;
}
