/*
 * Checks how handles and avatar addresses are turned into what an address may carry, and that a
 * profile's shown counts and its tabs cover one another.
 */
import {
  avatarUrlWithVersion,
  profilePostsPath,
  profileTabsMatchCounts,
  sendableProfileHandle,
  visibleProfileCounts,
} from './profilePaths';

// Length counts after trimming: 64 units pass, 65 give null. A lone `.` or `..` would be resolved
// as a step in the path, while `...` is an ordinary segment.
test.each([
  ['  ada ', 'ada'],
  ['   ', null],
  [undefined, null],
  ['a'.repeat(64), 'a'.repeat(64)],
  ['a'.repeat(65), null],
  ['.', null],
  [' .. ', null],
  ['...', '...'],
])('the handle %p is sent as %p', (handle, expected) => {
  expect(sendableProfileHandle(handle)).toBe(expected);
});

test('a handle never leaves its own place in the path', () => {
  expect(profilePostsPath('a/b?c')).toBe('/library/profile/a%2Fb%3Fc/posts');
});

// Version 0 still adds its `v`; an empty address gives null whatever the version.
test.each([
  ['https://x.example/a', 0, 'https://x.example/a?v=0'],
  ['https://x.example/a?s=1', 7, 'https://x.example/a?s=1&v=7'],
  ['https://x.example/a', undefined, 'https://x.example/a'],
  ['', 7, null],
])('the avatar %p in version %p', (url, version, expected) => {
  expect(avatarUrlWithVersion(url, version)).toBe(expected);
});

test('owners and visitors see the same counts, and each leads to its list', () => {
  expect(visibleProfileCounts(true, false)).toEqual(['collections', 'posts', 'replies']);
  expect([true, false].map((isOwner) => profileTabsMatchCounts(isOwner))).toEqual([true, true]);
});
