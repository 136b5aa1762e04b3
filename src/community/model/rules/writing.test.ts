import { communityPostsLimitLine, communityRepliesLeftLine, communityRequestsLimitLine } from './allowances';
import { communityBioLength, communityBioLooksLikeItHasALink } from './bio';
import {
  communityComposerRefusalKey,
  communityRestrictionLine,
  isCommunityHandleGate,
  shouldReplayAfterSignIn,
} from './composing';
import { communityDraftAfterSend, communityDraftKey, communityDraftToRestore } from './drafts';
import { isCommunityEditable } from './editing';
import { isCommunityReportSubmittable } from './reports';
import { communityRequestAvailableTarget, communityRequestTargetLine } from './requestTarget';

test.each([
  ['none left', communityPostsLimitLine(0.7)?.blocksSend, true],
  ['below none', communityPostsLimitLine(-3)?.tone, 'danger'],
  ['few left', communityPostsLimitLine(2.9)?.key, 'community.composer.postsNearLimit'],
  ['enough', communityPostsLimitLine(3), null],
  ['no limit', communityPostsLimitLine(null), null],
  ['a request without requests', communityRequestsLimitLine(5, 0)?.blocksSend, true],
  ['a request with few posts', communityRequestsLimitLine(1, 4)?.key, 'community.composer.requestsNearLimit'],
  ['a request without limits', communityRequestsLimitLine(5, null), null],
  ['replies in numbers', communityRepliesLeftLine(2)?.params, { count: 2 }],
])('allowance: %s', (_, answer, expected) => {
  expect(answer).toEqual(expected);
});

const ban = (changes: object) => ({ postingRestricted: true, scopeBans: [{ publicId: 'mv_1' }], ...changes });

test.each([
  [
    'a guest in a thread',
    communityComposerRefusalKey('NOT_SIGNED_IN', 'thread'),
    'community.thread.signInToReply',
  ],
  [
    'a guest in the feed',
    communityComposerRefusalKey('NOT_SIGNED_IN'),
    'community.composer.reason.NOT_SIGNED_IN',
  ],
  ['a new reason', communityComposerRefusalKey('MOON'), 'community.composer.reason.unavailable'],
  [
    'banned until a day',
    communityRestrictionLine(ban({ postingRestrictedUntil: 'x' }), 'BANNED')?.until,
    'x',
  ],
  ['banned without an end', communityRestrictionLine(ban({}), 'BANNED'), null],
  [
    'barred from here for good',
    communityRestrictionLine(ban({}), 'BANNED_FROM_SCOPE', 'mv_1')?.key,
    'community.restrictions.scopePermanent',
  ],
  ['barred from elsewhere', communityRestrictionLine(ban({}), 'BANNED_FROM_SCOPE', 'mv_2'), null],
  ['only a username is missing', isCommunityHandleGate({ canPost: false, reason: 'HANDLE_REQUIRED' }), true],
  ['the author signed in', shouldReplayAfterSignIn(' Usher', 'usher '), false],
  ['nobody known', shouldReplayAfterSignIn('', ''), true],
  ['an edit at the very end', isCommunityEditable(new Date(5000).toISOString(), 5000), false],
  ['a report that says nothing', isCommunityReportSubmittable('OTHER', '!! a1'), false],
  ['a report in wide letters', isCommunityReportSubmittable('OTHER', 'ａｂ1'), true],
  ['a report with a reason', isCommunityReportSubmittable('SPAM', null), true],
])('%s', (_, answer, expected) => {
  expect(answer).toEqual(expected);
});

describe('a draft', () => {
  const week = 7 * 24 * 60 * 60 * 1000;
  const stored = (changes: object = {}) => JSON.stringify({ body: 'Hello', savedAt: 0, ...changes });
  test.each([
    ['comes back', stored(), { nowMs: week - 1 }, true],
    ['gets too old', stored(), { nowMs: week }, false],
    ['from the future', stored({ savedAt: 2 }), { nowMs: 1 }, false],
    ['that is blank', stored({ body: ' ' }), { nowMs: 1 }, false],
    ['with nothing but a headline', stored({ body: '', headline: 'H' }), { nowMs: 1 }, true],
    ['of another text', stored({ baseText: 'a' }), { nowMs: 1, currentText: 'b' }, false],
    ['that is in the way', stored(), { nowMs: 1, seeded: true }, false],
    ['that is broken', stored({ chips: 'x' }), { nowMs: 1 }, false],
  ])('%s', (_, text, options, restored) => {
    expect(communityDraftToRestore(text, options) !== null).toBe(restored);
  });

  test('belongs to one member and one place', () => {
    expect(communityDraftKey(' u1 ', 'post:new')).toBe('tavorin_community_draft:u1:post:new');
    expect(communityDraftKey(null, 'post:new')).toBeNull();
  });

  test.each([
    ['Hello', ''],
    ['Hello  and more', 'and more'],
    ['Hi', 'Hi'],
  ])('after sending "Hello", "%s" leaves "%s"', (current, kept) => {
    expect(communityDraftAfterSend('Hello', current)).toBe(kept);
  });
});

test.each([
  ['see www.x', true],
  ['my-site.com', true],
  ['site.co!', true],
  ['site.community', false],
  ['.com is a suffix', false],
])('"%s" holds a link: %s', (bio, expected) => {
  expect(communityBioLooksLikeItHasALink(bio)).toBe(expected);
});

test('what nobody sees doesn’t make a bio longer', () => {
  expect(communityBioLength('a\u200Bb\u00ADｃ')).toBe(3);
});

test.each([
  [
    { kind: 'IMDB_ID', title: 'Alien', imdbId: 'tt1' },
    { kind: 'labelled', labelKey: 'community.request.imdbLabel', id: 'tt1' },
  ],
  [
    { kind: 'CONTENT_ITEM', title: ' ', tmdbId: '5' },
    { kind: 'labelled', labelKey: 'community.request.tmdbLabel', id: '5' },
  ],
  [
    { kind: 'FREE_TEXT', title: 'Alien', freeText: 'the old one' },
    { kind: 'text', text: 'the old one' },
  ],
  [{}, null],
])('%j is named by %j', (target, line) => {
  expect(communityRequestTargetLine(target)).toEqual(line);
});

test('a title that is here already is named without its year', () => {
  const chip = {
    scope: 'TITLES',
    targetId: 'mv_1',
    rawText: '@Alien (1979)',
    alreadyAvailable: true,
  } as const;
  expect(communityRequestAvailableTarget(chip)).toBe('Alien');
  expect(communityRequestAvailableTarget({ ...chip, alreadyAvailable: undefined })).toBeNull();
});
