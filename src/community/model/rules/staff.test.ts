/*
 * Pins down the rules for staff: who counts as staff, what their menu offers, what is sent for a
 * pin or an answer, and how quick replies are merged and moved. The tables name each case in the
 * test's title. Menu cases start from one shared post and state just what differs from it.
 */
import { communityQuickReplyOrderAfterMove, mergeCommunityQuickReplyLists } from './quickReplies';
import {
  communityStaffMenuItems,
  communityStaffPinBody,
  isCommunityStaffRoles,
  type CommunityStaffMenuInput,
} from './staffMenu';
import { communityStaffResolveBody, isCommunityStaffResolutionSubmittable } from './staffRequests';

// Roles are compared with case in mind, and a single ROLE_ prefix is taken off, so
// ROLE_ROLE_PLATFORM_ADMIN doesn't pass.
test.each([
  [['ROLE_SUPPORT_AGENT'], true],
  [['USER', 'PLATFORM_ADMIN'], true],
  [['platform_admin', 'ROLE_ROLE_PLATFORM_ADMIN'], false],
  [null, false],
])('%j are staff: %s', (roles, staff) => {
  expect(isCommunityStaffRoles(roles)).toBe(staff);
});

const flags = { locked: false, spoiler: false, nsfw: false };
/**
 * Cases are spread over this post one level deep: a case that changes `postFlags` replaces the
 * whole object and has to repeat the flags that it keeps.
 */
const post: CommunityStaffMenuInput = {
  isStaff: true,
  target: 'POST',
  isMine: false,
  removed: false,
  flair: 'DISCUSSION',
  postFlags: flags,
  requestsEnabled: true,
  profilesEnabled: true,
  hasAuthorHandle: true,
};

// The items are joined into one string, so these cases fix their order as well as their presence.
test.each([
  [
    'their own open request',
    { isMine: true, flair: 'REQUEST', requestState: 'OPEN' },
    'PIN MARK_SPOILER MARK_NSFW CHANGE_TO_POST CLOSE_REQUEST',
  ],
  [
    'a marked post',
    { pinned: true, postFlags: { ...flags, locked: true, spoiler: true } },
    'UNPIN UNLOCK UNMARK_SPOILER MARK_NSFW CHANGE_TO_REQUEST VIEW_PROFILE DELETE',
  ],
  [
    'their own marked post',
    { isMine: true, postFlags: { locked: true, spoiler: true, nsfw: true } },
    'PIN CHANGE_TO_REQUEST',
  ],
  [
    'an answered request',
    { flair: 'REQUEST', requestState: 'DUPLICATE', postFlags: null },
    'PIN REOPEN_REQUEST VIEW_PROFILE DELETE',
  ],
  ['a reply', { target: 'REPLY', postFlags: null, requestsEnabled: false }, 'VIEW_PROFILE DELETE'],
  ['a removed post', { removed: true }, ''],
] as const)('staff can do with %s: %s', (_, changes, items) => {
  expect(communityStaffMenuItems({ ...post, ...changes }).join(' ')).toBe(items);
});

test('a post is pinned for hours that are offered, or without an end', () => {
  // 3 isn't among the hours on offer, so the pin goes out without `pinHours`. Unpinning drops the
  // hours even where they are valid.
  expect([
    communityStaffPinBody(true, 6),
    communityStaffPinBody(true, 3),
    communityStaffPinBody(false, 6),
  ]).toEqual([{ enabled: true, pinHours: 6 }, { enabled: true }, { enabled: false }]);
});

// A blank note doesn't do for ADDED, and an IMDb id that is too short blocks an answer that is
// otherwise complete. Capitals in the id are accepted, and OPEN is no outcome to send.
test.each([
  [{ state: 'ALREADY_AVAILABLE', contentItemIds: ['a'] }, true],
  [{ state: 'ADDED', contentItemIds: ['a'], note: '' }, false],
  [{ state: 'DUPLICATE', duplicateOfPostId: 'p', imdbId: 'tt12' }, false],
  [{ state: 'INVALID', note: 'No', imdbId: 'TT1234567' }, true],
  [{ state: 'OPEN', note: 'No' }, false],
])('%j can be sent: %s', (resolution, submittable) => {
  expect(isCommunityStaffResolutionSubmittable(resolution)).toBe(submittable);
});

test('an answer carries only what goes with its outcome', () => {
  const all = {
    note: ' ',
    duplicateOfPostId: 'p',
    contentItemIds: ['  a ', 'a', '', 'b'],
    imdbId: 'tt1234567',
  };
  // The blank note is gone, the ids are trimmed, and the repeated and empty ones have dropped out.
  expect(communityStaffResolveBody({ state: 'ADDED', ...all })).toEqual({
    state: 'ADDED',
    contentItemIds: ['a', 'b'],
  });
  expect(communityStaffResolveBody({ state: 'DUPLICATE', ...all })).toEqual({
    state: 'DUPLICATE',
    duplicateOfPostId: 'p',
    imdbId: 'tt1234567',
  });
});

test('quick replies stand once, in the order that staff gave them', () => {
  const reply = (macroId: string, manualOrder: number) => ({
    ...{ macroId, manualOrder, title: macroId, context: 'ANY', phrasings: [], preview: '' },
  });
  // `b` comes in both lists but is kept once. It ties with `c` at 1, and since sorting is stable,
  // `b` stays ahead because it was met first.
  const merged = mergeCommunityQuickReplyLists(
    [reply('a', 2), reply('b', 1)],
    [reply('b', 1), reply('c', 1)],
  );
  expect(merged.map(({ macroId }) => macroId)).toEqual(['b', 'c', 'a']);
  // `c` is taken out first, which leaves a and b; then it goes in at place 2 - 1 = 1, and the
  // places are numbered anew from 0.
  expect(communityQuickReplyOrderAfterMove(['a', 'b', 'c'], 2, -1)).toEqual([
    { macroId: 'a', manualOrder: 0 },
    { macroId: 'c', manualOrder: 1 },
    { macroId: 'b', manualOrder: 2 },
  ]);
  // The target place would be -1, where no entry stands.
  expect(communityQuickReplyOrderAfterMove(['a', 'b'], 0, -1)).toBeNull();
});
