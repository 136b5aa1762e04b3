/*
 * Checks the display rules of the community model as pure functions, without rendering or network.
 * One table covers single answers on names, counts, hearts, waits, sensitive content and text
 * direction; the rest looks at the ranking below a title and at requests, from their chip and
 * events to backing and title stacks. Most cases are chosen at an edge, where a small change of a
 * rule would show.
 */
import { communityAuthorLabel } from './authorNames';
import {
  communityCount,
  communityHeartArm,
  communityRemovedLine,
  communityRetryAfterCopy,
  rankCommunitySectionPosts,
  splitAroundPlaceholder,
} from './display';
import { communityReplyStatusLine, communityReplyStatusText } from './requestEvents';
import {
  communityRequestChip,
  communityRequestOtherBackers,
  isCommunityJoinOffered,
  linkedAddedTitles,
} from './requestStates';
import { communitySensitiveRevealSteps, communitySensitiveTreatment } from './sensitive';
import { memberTextDirection, memberTextStyle } from './textDirection';
import { communityTitleStack } from './titleStack';

/**
 * A heart that can be pressed; each case changes only the facts it is about, so the order of
 * precedence becomes visible.
 */
const heart = { ownPost: false, locked: false, viewerReacted: false, removed: false };
/**
 * Stands in for the translator and returns the key, so the expectations name keys and do not
 * depend on any language's wording.
 */
const key = (name: string) => name;

// The answers are computed while the table is built, before any test runs, so a function that
// throws here breaks the whole file and not just its own row. Two edges to know: 9999.9 is floored
// to 9999 and still written in full, and 119.2 seconds are rounded up to 120, which is no longer
// below the limit for seconds and so reads as 2 minutes.
test.each<[string, unknown, unknown]>([
  ['a blank handle', communityAuthorLabel({ handle: ' ', displayName: ' Usher ' }, key), 'Usher'],
  ['nobody', communityAuthorLabel(null, key), 'community.author.removed'],
  ['a mention', communityAuthorLabel({ handle: 'usher' }, key, { handleAsMention: true }), '@usher'],
  ['a negative count', communityCount(-5, 'en'), '0'],
  ['no count', communityCount('7', 'en'), '0'],
  ['a grouped count', communityCount(9999.9, 'de'), '9.999'],
  ['a compact count', communityCount(12_345, 'en'), '12.3K'],
  ['the heart of a removed post', communityHeartArm({ ...heart, ownPost: true, removed: true }), 'tombstone'],
  ['my own heart', communityHeartArm({ ...heart, ownPost: true }), 'own'],
  ['my own locked heart', communityHeartArm({ ...heart, ownPost: true, locked: true }), 'locked'],
  ['my own heart, once pressed', communityHeartArm({ ...heart, ownPost: true, viewerReacted: true }), 'live'],
  ['withdrawn spam', communityRemovedLine('SPAM', true).key, 'community.removed.byAuthor'],
  ['a reason of reports', communityRemovedLine('SEXUAL_CONTENT').key, 'community.removed.body'],
  ['a wait of a moment', communityRetryAfterCopy(-1).key, 'community.rateLimitedSoon'],
  ['a short wait', communityRetryAfterCopy(0.2).params, { seconds: 1 }],
  ['a wait just over the edge', communityRetryAfterCopy(119.2).params, { minutes: 2 }],
  ['a gap in a sentence', splitAroundPlaceholder('Add {title}!', 'title'), { before: 'Add ', after: '!' }],
  [
    'adult content that gives the story away',
    communitySensitiveTreatment({ nsfw: true, spoiler: true }, false),
    'cover',
  ],
  ['removed adult content', communitySensitiveTreatment({ nsfw: true, removed: true }, false), 'none'],
  ['adult content, age unknown', communitySensitiveRevealSteps({ reason: 'nsfw' }), 2],
  ['a spoiler, age unknown', communitySensitiveRevealSteps({ reason: 'spoiler' }), 1],
  ['digits before Hebrew', memberTextDirection('12 שלום'), 'rtl'],
  ['emoji', memberTextDirection('🎬🎉'), null],
  ['English in Arabic', memberTextStyle('Hi', 'ar'), { textAlign: 'right', writingDirection: 'ltr' }],
  ['Arabic in Arabic', memberTextStyle('مرحبا', 'ar'), null],
])('%s', (_, answer, expected) => {
  expect(answer).toEqual(expected);
});

// 'one' and 'other' both have 5 reactions and must keep their given order, which relies on a
// stable sort. 'gone' is pinned but removed, so it must vanish and not lead; 'official' has no
// reactions at all and still comes first.
test('staff speak first below a title, then those whom most people liked', () => {
  const post = (id: string, facts: object) => ({ id, flair: 'DISCUSSION', ...facts });
  const posts = [
    post('one', { reactionCount: 5 }),
    post('two', { reactionCount: 50 }),
    post('other', { reactionCount: 5 }),
    post('gone', { pinned: true, removed: true }),
    post('official', { official: true }),
  ];
  expect(rankCommunitySectionPosts(posts).map(({ id }) => id)).toEqual(['official', 'two', 'one', 'other']);
});

describe('a request', () => {
  // The count appears only from the second title on: ADDED with 1 title expects null, with 3
  // titles expects 3. Only the duplicate has a reason key here, as its tone alone does not say why
  // it was closed.
  test.each([
    ['OPEN', 3, 'warn', null, null],
    ['ADDED', 1, 'success', null, null],
    ['ADDED', 3, 'success', null, 3],
    ['DUPLICATE', 0, 'neutral', 'community.requestState.DUPLICATE', null],
  ])('%s with %d titles', (state, titles, tone, reasonKey, count) => {
    expect(communityRequestChip(state, titles)).toMatchObject({ tone, reasonKey, count });
  });

  // A state that the app does not know must give no chip instead of an error. An open request
  // shows no titles even when some are linked to it.
  test('in a state of tomorrow has no chip, and shows no titles', () => {
    expect(communityRequestChip('MOON')).toBeNull();
    expect(linkedAddedTitles('OPEN', [{ publicId: 'mv_1', title: 'A' }])).toEqual([]);
  });

  // The third column is the state whose default note may be shown, or null for none. In the
  // FLAIR_CHANGED case the outcome still says REQUEST while the flair is DISCUSSION, and the line
  // has to follow the flair. An unknown kind falls back to the neutral 'updated' line.
  test.each([
    [
      { kind: 'STATE_CHANGED', outcome: 'ADDED', automated: true },
      'community.event.addedAutomatically',
      'ADDED',
    ],
    [{ kind: 'STATE_CHANGED', outcome: 'OPEN' }, 'community.event.updated', null],
    [{ kind: 'STATE_CHANGED', outcome: 'INVALID' }, 'community.event.closed', 'INVALID'],
    [
      { kind: 'FLAIR_CHANGED', outcome: 'REQUEST', flair: 'DISCUSSION' },
      'community.event.changedToPost',
      null,
    ],
    [{ kind: 'MERGED_INTO' }, 'community.event.mergedIntoAlone', null],
    [{ kind: 'TOMORROW' }, 'community.event.updated', null],
  ])('tells of %j', (event, line, defaultNoteState) => {
    expect(communityReplyStatusText(event, key)).toBe(line);
    expect(communityReplyStatusLine(event).defaultNoteState).toBe(defaultNoteState);
  });

  // Somebody who joined is part of the number and is taken off, so 1 leaves 0 others; an author is
  // not, so 5 stays 5. The fraction 2.7 is rounded down to 2 before the viewer is taken off, which
  // leaves 1.
  test.each([
    ['JOINED', 1, 0],
    ['AUTHORED', 5, 5],
    ['JOINED', 2.7, 1],
  ])('%s by %d has %d others behind it', (relation, joined, others) => {
    expect(communityRequestOtherBackers(relation, joined).others).toBe(others);
  });

  test('can be backed by guests, who then sign in, and by members who may write', () => {
    // A request that can be backed; each case below spoils or changes only what it names.
    const open = { flair: 'REQUEST', removed: false, isMine: false, viewerKnown: true, requestState: 'OPEN' };
    const offered = (facts: object) =>
      isCommunityJoinOffered({ ...open, isGuest: false, canPost: true, ...facts });
    // The guest has `canPost: false` and is still offered the button, whereas the same value
    // refuses a member in the next check.
    expect([{}, { isGuest: true, canPost: false }].map(offered)).toEqual([true, true]);
    expect([{ canPost: false }, { isMine: true }, { requestState: 'ADDED' }].map(offered)).toEqual([
      false,
      false,
      false,
    ]);
  });

  test('shows two of many titles at first', () => {
    const title = (publicId: string) => ({ publicId, title: publicId });
    const added = [title('a'), title('b')];
    expect(communityTitleStack(added, [], false).collapsible).toBe(false);
    // The third title tips the stack over: one is hidden while closed. Opened, it hides none but
    // stays collapsible, so it can be closed again.
    expect(communityTitleStack(added, [title('c')], false)).toMatchObject({
      hiddenCount: 1,
      collapsible: true,
    });
    expect(communityTitleStack(added, [title('c')], true)).toMatchObject({
      hiddenCount: 0,
      collapsible: true,
    });
  });
});
