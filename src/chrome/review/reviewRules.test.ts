import {
  afterMoment,
  calmForReview,
  EMPTY_REVIEW_STATE,
  parseReviewState,
  REVIEW_GAP_MS,
  reviewEligible,
  type ReviewMoment,
  type ReviewState,
} from './reviewRules';

const saves = (...refs: string[]) => refs.map((ref): [ReviewMoment, string] => ['my-list-add', ref]);
const handoffs = (times: number) => Array.from({ length: times }, (): [ReviewMoment] => ['handoff']);

test.each<[string, [ReviewMoment, string?][], boolean]>([
  ['the first hand-off', handoffs(1), true],
  ['the fifth title saved', saves('a', 'b', 'c', 'd', 'e'), true],
  ['the same title saved again', saves('a', 'b', 'c', 'd', 'a'), false],
  ['the first collection', [['collection-created']], true],
  ['a title that has become available', [['fulfilled-notification']], true],
])('%s earns a review: %p', (_, moments, owed) => {
  const state = moments.reduce(
    (before, [moment, ref]) => afterMoment(before, moment, ref),
    EMPTY_REVIEW_STATE,
  );
  expect(state.owed).toBe(owed);
});

test('of six hand-offs, the first, third and fifth earn a review', () => {
  const earned: number[] = [];
  handoffs(6).reduce((before: ReviewState, _, index) => {
    const after = afterMoment({ ...before, owed: false }, 'handoff');
    if (after.owed) earned.push(index + 1);
    return after;
  }, EMPTY_REVIEW_STATE);
  expect(earned).toEqual([1, 3, 5]);
});

const due = { ...EMPTY_REVIEW_STATE, owed: true, launches: 2 };
const now = 10 * REVIEW_GAP_MS;

test.each<[string, Partial<ReviewState>, string | null, boolean]>([
  ['an owed review', {}, '1.0', true],
  ['the first launch', { launches: 1 }, '1.0', false],
  ['an unknown version', {}, null, false],
  ['a version that has asked', { lastAttemptVersion: '1.0', lastAttemptAt: 0 }, '1.0', false],
  ['30 days after the last', { lastAttemptVersion: '0.9', lastAttemptAt: now - REVIEW_GAP_MS }, '1.0', true],
  ['29 days after the last', { lastAttemptAt: now - REVIEW_GAP_MS + 1 }, '1.0', false],
  ['a clock that was set back', { lastAttemptAt: now + 1 }, '1.0', false],
])('%s may ask: %p', (_, change, version, expected) =>
  expect(reviewEligible({ ...due, ...change }, version, now)).toBe(expected),
);

test.each([
  ['/(tabs)/(home)', true],
  ['/(tabs)/(library)/library?tab=1', true],
  ['/(tabs)/(home)/movie/mv_0000000001', true],
  ['/(tabs)/(home)/movie/mv_0000000001/credits', false],
  ['/(tabs)/(search)/search', false],
  [null, false],
])('%s is a calm screen: %p', (route, calm) => {
  expect(calmForReview(route, 0, null)).toBe(calm);
  expect(calmForReview(route, 1, null)).toBe(false);
  expect(calmForReview(route, 0, 'typing')).toBe(false);
});

test('what was stored is read without trust', () => {
  expect(
    parseReviewState('{"launches":2.9,"handoffSuccesses":-1,"myListRefs":["a","a","",3],"owed":1}'),
  ).toEqual({
    ...EMPTY_REVIEW_STATE,
    launches: 2,
    myListRefs: ['a'],
  });
  expect(parseReviewState('{')).toEqual(EMPTY_REVIEW_STATE);
});
