/*
 * Follows mentions through their life: typed and picked, kept as chips beside the text, resolved
 * into links with offsets, edited, and shown again. Offsets count from 0 and exclude the end, and
 * the cases lean on exact positions, so changing a sample text means recounting them. The later
 * checks cover what is done with finished links: cutting attached titles out of a reply, building
 * addresses, discarding misplaced links and choosing the title that staff attach.
 */
import type { CommunityReferenceSpan } from '../records/posts';
import { attachedTitlesOnlyLine, stripAttachedTitleMentions } from './attachedTitles';
import { communityEditReferenceSpans, communityMentionChipsFromReferences } from './mentionEdits';
import { communityMentionInsertText, findMentionFragment, insertMentionText } from './mentionPicker';
import {
  applyMentionEdit,
  communityMentionRanges,
  expandMentionSelection,
  resolveMentionReferenceSpans,
  type CommunityMentionChip,
} from './mentions';
import { communityReferenceHref, placedReferences } from './references';
import {
  COMMUNITY_REPLY_ATTACH_DEFAULT,
  communityReplyAttachCandidates,
  communityReplyAttachChoiceAfterEdit,
  communityReplyAttachTarget,
} from './replyAttach';

/**
 * The cast lets `scope` be a plain string, so a misspelt scope here wouldn't be caught by the type
 * checker.
 */
const chip = (targetId: string, rawText: string, scope = 'TITLES'): CommunityMentionChip =>
  ({ scope, targetId, rawText }) as CommunityMentionChip;

// The 31 letters are one more than a fragment may hold, and the result is null rather than a
// shortened query.
test.each([
  ['abc @two words', { start: 4, query: 'two words' }],
  ['@a@b', { start: 2, query: 'b' }],
  ['@', { start: 0, query: '' }],
  [`@${'x'.repeat(31)}`, null],
  ['no sign', null],
])('"%s" looks for %j', (typed, fragment) => {
  expect(findMentionFragment(typed)).toEqual(fragment);
});

test.each([
  [{ scope: 'TITLES', title: 'Alien', year: 1979 }, '@Alien (1979)'],
  [
    { scope: 'EPISODES', title: 'Pilot', seriesTitle: 'Lost', seasonNumber: 1, episodeNumber: 3 },
    '@Lost S1E3',
  ],
  [{ scope: 'EPISODES', title: 'Pilot', seriesTitle: 'Lost', seasonNumber: 1 }, '@Lost'],
  [{ scope: 'PEOPLE', handle: 'usher' }, '@usher'],
] as const)('%j is written as %s', (row, text) => {
  expect(communityMentionInsertText(row)).toBe(text);
});

test('a picked row replaces what was typed for it', () => {
  // The space typed before `now` stays beside the one that is inserted, hence the two spaces in
  // the result.
  expect(insertMentionText('see @al now', 4, 7, '@Alien')).toEqual({ value: 'see @Alien  now', caret: 11 });
});

test('the same words twice are two mentions, in the order in which they were picked', () => {
  const chips = [chip('mv_1', '@Alien'), chip('mv_2', '@Alien'), chip('usher', '@usher', 'PEOPLE')];
  const spans = resolveMentionReferenceSpans('@Alien and @Alien by @usher', chips);
  expect(spans.map((span) => [span.targetId, span.startOffset, span.endOffset])).toEqual([
    ['mv_1', 0, 6],
    ['mv_2', 11, 17],
  ]);
});

test('a mention goes as a whole, and its chip with it', () => {
  const chips = [chip('mv_1', '@Alien'), chip('mv_2', '@Heat')];
  const ranges = communityMentionRanges('@Heat @Alien', chips);
  const { start, end } = expandMentionSelection(ranges, 8, 9, 'replace');
  expect(applyMentionEdit('@Heat @Alien', chips, start, end, '')).toEqual({
    value: '@Heat ',
    caret: 6,
    chips: [chips[1]],
  });
  expect(expandMentionSelection(ranges, 5, 5, 'backward').changed).toBe(true);
  expect(expandMentionSelection(ranges, 5, 5, 'replace').changed).toBe(false);
});

test('an edit sends links only where mentions changed, and keeps those to people', () => {
  const stored: CommunityReferenceSpan[] = [
    { kind: 'TITLE', targetId: 'mv_1', rawText: '@Alien' },
    { kind: 'PERSON', targetId: 'pn_1', rawText: 'Ripley' },
    { kind: 'MEMBER', targetHandle: 'usher', rawText: '@usher' },
  ];
  const chips = communityMentionChipsFromReferences(stored);
  // Only the title becomes a chip: the member has a handle but no `targetId`, and a person of a
  // film has no scope in the picker.
  expect(chips).toEqual([chip('mv_1', '@Alien')]);
  // Equal chips give undefined even though the body is entirely different; an empty array would
  // instead mean that there are no links left.
  expect(communityEditReferenceSpans(chips, [...chips], 'new words', stored)).toBeUndefined();
  // Dropping the title chip forces new links. `Ripley` is searched for again in the new text and
  // found at 0 to 6, while the member's link isn't carried over.
  expect(communityEditReferenceSpans(chips, [], 'Ripley lives, @usher', stored)).toEqual([
    { kind: 'PERSON', targetId: 'pn_1', rawText: 'Ripley', startOffset: 0, endOffset: 6 },
  ]);
});

test('titles that stand below a reply are cut out of its text, and its other links move up', () => {
  const body = 'Added @Alien (1979) and @Heat';
  const references = [
    { kind: 'TITLE', targetId: 'mv_1', rawText: '@Alien (1979)', startOffset: 6, endOffset: 19 },
    { kind: 'TITLE', targetId: 'mv_2', rawText: '@Heat', startOffset: 24, endOffset: 29 },
  ];
  // The cut takes the 13 characters of the title and one space, so the later link moves up by 14:
  // from 24 and 29 to 10 and 15.
  expect(stripAttachedTitleMentions(body, references, ['mv_1'])).toEqual({
    body: 'Added and @Heat',
    references: [{ ...references[1], startOffset: 10, endOffset: 15 }],
  });
  // A null start counts as 0, so the mention covers the whole text and is cut out completely.
  const left = stripAttachedTitleMentions(
    '@Heat',
    [{ ...references[1]!, startOffset: null, endOffset: 5 }],
    ['mv_2'],
  );
  // The count is of the titles besides the one named: two attached titles give `Heat` and 1.
  expect(attachedTitlesOnlyLine(left.body, false, [{ title: 'Heat' }, { title: 'Alien' }])?.params).toEqual({
    title: 'Heat',
    count: 1,
  });
});

// The words after a title's id are dropped, and a UUID gives no address. Other ids are trimmed and
// encoded, so a slash can't split the path, and a handle loses its at sign. A blank handle leads
// nowhere.
test.each([
  ['TITLE', { targetId: 'mv_7X9K2M4P1Q-the-general' }, '/movie/mv_7X9K2M4P1Q'],
  ['TITLE', { targetId: '550e8400-e29b-41d4-a716-446655440000' }, null],
  ['PERSON', { targetId: 'pn_7X9K2M4P1Q' }, '/person/pn_7X9K2M4P1Q'],
  ['COLLECTION', { targetId: ' a/b ' }, '/collections/a%2Fb'],
  ['MEMBER', { targetHandle: '@usher' }, '/u/usher'],
  ['MEMBER', { targetHandle: ' ' }, null],
])('%s %j leads to %s', (kind, target, href) => {
  expect(communityReferenceHref({ kind, ...target })).toBe(href);
});

test('links that overlap or run over the end are no links', () => {
  const spans = [
    { startOffset: 4, endOffset: 8 },
    { endOffset: 5 },
    { startOffset: 6, endOffset: 6 },
    { startOffset: 7, endOffset: 11 },
  ];
  // The span without a start begins at 0 and wins over the one from 4 to 8, though that is listed
  // first, so places are taken in order of position. The span at 6 is empty, and 11 lies beyond
  // the ten characters.
  expect(placedReferences('0123456789', spans).map(({ start, end }) => [start, end])).toEqual([[0, 5]]);
});

test('staff attach the only title that a reply names, or the one they choose', () => {
  const chips = [
    chip('mv_1', '@Alien'),
    chip('mv_2', '@Heat'),
    chip('mv_1', '@Alien'),
    chip('c', '@L', 'COLLECTIONS'),
  ];
  // Candidates follow the text, not the chips, so Heat comes first. The repeated Alien counts
  // once, and the collection is no candidate.
  const two = communityReplyAttachCandidates('@Heat @Alien @Alien @L', chips);
  expect(two).toEqual([
    { targetId: 'mv_2', label: 'Heat' },
    { targetId: 'mv_1', label: 'Alien' },
  ]);
  const picked = { kind: 'PICKED', targetId: 'mv_2' } as const;
  // With two candidates and no choice made, nothing is attached; guessing would attach the wrong
  // title.
  expect(communityReplyAttachTarget(two, COMMUNITY_REPLY_ATTACH_DEFAULT)).toBeNull();
  expect(communityReplyAttachTarget(two, picked)).toBe('mv_2');
  const one = two.slice(1);
  // The picked `mv_2` has left the text, so the choice doesn't survive the edit, and the one
  // remaining title is attached.
  const after = communityReplyAttachChoiceAfterEdit(two, one, picked);
  expect(communityReplyAttachTarget(one, after)).toBe('mv_1');
});
