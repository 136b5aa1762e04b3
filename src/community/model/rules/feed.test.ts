/*
 * Table-driven checks run the feed's filter rules through each form they take: address parameters
 * are parsed into filters, filters are written back as an address or a backend query, and the
 * backend's echo corrects them. Further checks cover the chips that undo a filter, the layout of
 * option rows, and where a new post stands in a list. Nearly every expected filter set is built as
 * the default plus its differences, so a field that leaks through normalization fails the
 * comparison.
 */
import {
  clearCommunityFeedFilter,
  COMMUNITY_OPEN_REQUESTS_FILTERS,
  communityFeedFilterChips,
  DEFAULT_COMMUNITY_FEED_FILTERS,
  type CommunityFeedFilters,
} from './feedFilters';
import {
  communityAppliedFeedFilters,
  communityFeedFilterHref,
  communityFeedFilterQuery,
  parseCommunityFeedFilters,
} from './feedFilterAddress';
import {
  communityFeedListsNewPostFirst,
  resolveCommunityEmptyKey,
  unarrivedCommunityPins,
  withPinnedCommunityItems,
} from './feedPosts';
import { communitySegmentColumns, communitySegmentRows } from './segments';

const filters = (changes: Partial<CommunityFeedFilters>) => ({
  ...DEFAULT_COMMUNITY_FEED_FILTERS,
  ...changes,
});
const staff = { requestsEnabled: true, isStaff: true };
const member = { requestsEnabled: true, isStaff: false };
/**
 * The spaces and the capital in ` Requests ` are deliberate: words from an address are trimmed and
 * lowercased before they are compared.
 */
const wanted = { show: ' Requests ', sort: 'wanted', older: '30', linked: '1' };

// Each expected object holds only what survives normalization. Without requests, `show` falls back
// to ALL, which in turn resets status, the wanted sort and both staff filters. `7.9` is read as 7
// because `parseInt` stops at the point, while ` 1` doesn't switch `linked` on, since that value
// is compared untrimmed.
test.each([
  ['staff', wanted, staff, { show: 'REQUESTS', sort: 'WANTED', olderThanDays: 30, linkedTitleOnly: true }],
  ['a member', wanted, member, { show: 'REQUESTS', sort: 'WANTED' }],
  ['without requests', wanted, { ...staff, requestsEnabled: false }, {}],
  ['a sort for requests only', { show: 'posts', sort: 'wanted' }, member, { show: 'POSTS' }],
  ['a status without requests', { status: 'already-here' }, member, {}],
  [
    'odd numbers',
    { show: 'requests', older: '7.9', linked: ' 1' },
    staff,
    { show: 'REQUESTS', olderThanDays: 7 },
  ],
  ['no such wait', { show: 'requests', older: '45' }, staff, { show: 'REQUESTS' }],
] as const)('an address is read for %s', (_, params, context, expected) => {
  const lookup = (name: string) => Object(params)[name];
  expect(parseCommunityFeedFilters(lookup, context)).toEqual(filters(expected));
});

test('an address names only what isn’t as usual', () => {
  expect(communityFeedFilterHref(DEFAULT_COMMUNITY_FEED_FILTERS)).toBe('/community');
  expect(communityFeedFilterHref(COMMUNITY_OPEN_REQUESTS_FILTERS)).toBe(
    '/community?show=requests&status=open&sort=wanted',
  );
  // A status without REQUESTS stays out of the query, even though these filters never went through
  // normalization.
  expect(communityFeedFilterQuery(filters({ status: 'OPEN' }))).toEqual({ filter: 'ALL', sort: 'RECENT' });
});

test('the page shows the filters that the backend applied', () => {
  const asked = filters({ show: 'REQUESTS', status: 'ADDED', linkedTitleOnly: true });
  expect(communityAppliedFeedFilters(asked, null)).toBe(asked);
  // The unknown status `new` leaves the asked ADDED in place, but `linkedTitleOnly` turns false
  // because the echo doesn't mention it.
  expect(
    communityAppliedFeedFilters(asked, { filter: ' requests', requestStatus: 'new', olderThanDays: '90' }),
  ).toEqual(filters({ show: 'REQUESTS', status: 'ADDED', olderThanDays: 90 }));
  expect(communityAppliedFeedFilters(asked, { filter: 'POSTS' })).toEqual(filters({ show: 'POSTS' }));
});

test('what is shown takes along what went with it', () => {
  const all = { ...COMMUNITY_OPEN_REQUESTS_FILTERS, olderThanDays: 30, linkedTitleOnly: true } as const;
  expect(communityFeedFilterChips(all).map(({ field }) => field)).toEqual([
    'show',
    'status',
    'sort',
    'olderThanDays',
    'linkedTitleOnly',
  ]);
  // Clearing `show` resets all five fields, as the other four only made sense among requests;
  // clearing `sort` touches nothing else.
  expect(clearCommunityFeedFilter(all, 'show')).toEqual(DEFAULT_COMMUNITY_FEED_FILTERS);
  expect(clearCommunityFeedFilter(all, 'sort')).toEqual({ ...all, sort: 'RECENT' });
});

// Four options in 170 pixels get rows of two, where rows of three would leave one option alone.
// The last case shows that an option wider than the room still gets a column.
test.each([
  [[50, 50, 50, 50, 50], 300, 5],
  [[50, 50, 50, 50, 50], 200, 3],
  [[50, 50, 50, 50, 50], 100, 1],
  [[50, 50, 50, 50], 170, 2],
  [[90], 50, 1],
])('options of %j in %d pixels stand in rows of %d', (widths, room, columns) => {
  expect(communitySegmentColumns(widths, room, 8)).toBe(columns);
});

test('the last row takes what is left', () => {
  expect(communitySegmentRows([1, 2, 3, 4, 5], 3)).toEqual([
    [1, 2, 3],
    [4, 5],
  ]);
});

// A new request counts as open, so it fits the OPEN list but not the ADDED one. Sorting by wanted
// or liked rules out the top place, whatever the post is.
test.each([
  ['a post in the plain feed', 'DISCUSSION', {}, true],
  ['a post among requests', 'DISCUSSION', { show: 'REQUESTS' }, false],
  ['a request among open ones', 'REQUEST', { show: 'REQUESTS', status: 'OPEN' }, true],
  ['a request among answered ones', 'REQUEST', { show: 'REQUESTS', status: 'ADDED' }, false],
  ['a request among the most wanted', 'REQUEST', { show: 'REQUESTS', sort: 'WANTED' }, false],
  ['a post among the most liked', 'DISCUSSION', { sort: 'MOST_LIKED' }, false],
] as const)('%s stands on top: %s', (_, flair, changes, onTop) => {
  expect(communityFeedListsNewPostFirst({ flair }, filters(changes))).toBe(onTop);
});

test('a new post stands on top until the backend lists it', () => {
  const key = (item: string) => item;
  // `old` is both pinned and listed, so its pin is dropped and it appears once, at its place in
  // the list.
  expect(withPinnedCommunityItems(['new', 'old'], ['a', 'old'], key)).toEqual(['new', 'a', 'old']);
  expect(unarrivedCommunityPins(['new', 'old'], ['a', 'old'], key)).toEqual(['new']);
});

test('an empty list says only what the app knows', () => {
  // A known key wins even when it belongs to another surface than the one asked for.
  expect(resolveCommunityEmptyKey('community.surfaceEmpty.ownPosts', 'global')).toBe(
    'community.surfaceEmpty.ownPosts',
  );
  expect(resolveCommunityEmptyKey('errors.unexpected', 'title')).toBe('community.surfaceEmpty.title');
});
