/*
 * Checks the floor rules by counts: whether a save takes a public collection under its floor, in
 * what order its calls go, and when the privacy choice moves by itself. The first table holds the
 * forecast against the plan carried out step by step, so the two can't drift apart unnoticed.
 */
import {
  autoPrivacyFor,
  autoPrivacyStep,
  collectionSaveWithdraws,
  planCollectionMemberBulk,
  publicHoldsAfterSave,
  type AutoPrivateState,
} from './publicFloor';
import type { CollectionPrivacy } from './records';

const refs = (count: number) => Array.from({ length: count }, (_, index) => `t${index}`);

// Counts are existing, additions, removals, floor. With room for 1000, 15 + 990 is 5 over, and 15
// - 5 just keeps the floor of 10; 12 + 995 is 7 over, and 12 - 7 = 5 falls under it.
test.each([
  ['the removals that make room leave enough', [15, 990, 8, 10], false],
  ['they don’t', [12, 995, 10, 10], true],
  ['it ends with too few', [10, 0, 1, 10], true],
  ['nothing is removed', [3, 0, 0, 10], false],
] as const)('a public collection is withdrawn, or not: %s', (_, counts, withdraws) => {
  const [existingCount, additions, removals, floor] = counts;
  expect(collectionSaveWithdraws({ existingCount, additions, removals, floor })).toBe(withdraws);

  // The same counts, carried out: the plan must do what was foretold, and never overfill the collection.
  let size: number = existingCount;
  // Each entry is the size after one call, so a dip between calls shows too.
  const sizes = planCollectionMemberBulk({
    existingCount,
    additions: refs(additions),
    removals: refs(removals),
    floor,
  }).map(({ add, remove }) => (size += add.length - remove.length));
  // The floor is among the values so that a plan without calls counts as not withdrawn.
  expect(Math.min(floor, ...sizes) < floor).toBe(withdraws);
  expect(Math.max(0, ...sizes)).toBeLessThanOrEqual(1000);
});

// Runs hold 120 at most, so 250 goes as 120, 120 and 10. In the second row 20 must go, but a floor
// of 0 lets all 25 go first; in the third just 5 may, and the other 3 wait until the end.
test.each([
  ['additions first', [10, 250, 5, 0], '+120 +120 +10 -5'],
  ['room first', [990, 30, 25, 0], '-25 +30'],
  [
    'as little room as the floor wants',
    [15, 990, 8, 10],
    '-5 +120 +120 +120 +120 +120 +120 +120 +120 +30 -3',
  ],
] as const)('titles are filed with %s', (_, [existingCount, add, remove, floor], steps) => {
  const plan = planCollectionMemberBulk({
    existingCount,
    additions: refs(add),
    removals: refs(remove),
    floor,
  });
  const told = plan.map((step) => (step.add.length ? `+${step.add.length}` : `-${step.remove.length}`));
  expect(told.join(' ')).toBe(steps);
  // Joined again, the runs must give back every ref once and in order.
  expect(plan.flatMap((step) => step.add)).toEqual(refs(add));
  expect(plan.flatMap((step) => step.remove)).toEqual(refs(remove));
});

test('only a public collection falls back to private', () => {
  const counts = { existingCount: 4, additions: 0, removals: 0, floor: 5 };
  const kept = (privacy: CollectionPrivacy) => autoPrivacyFor({ ...counts, privacy });
  expect([kept('PUBLIC'), kept('UNLISTED'), kept('PRIVATE')]).toEqual(['PRIVATE', 'UNLISTED', 'PRIVATE']);
  // An edit counts 9 + 1 = 10 titles; a new collection ignores the stored 9 and has 1, under the
  // floor of 5.
  const save = { storedCount: 9, additions: 1, removals: 0, floor: 5 };
  expect(publicHoldsAfterSave({ ...save, isEdit: true })).toBe(true);
  expect(publicHoldsAfterSave({ ...save, isEdit: false })).toBe(false);
});

test('the choice follows the number of titles, but never a choice that the member made', () => {
  let state: AutoPrivateState & { privacy: CollectionPrivacy } = {
    prevHolds: null,
    flipped: false,
    privacy: 'PUBLIC',
  };
  const look = (holds: boolean | null) => {
    state = autoPrivacyStep(state, holds, state.privacy) ?? state;
    return state.privacy;
  };
  // The first false is only noted, as nothing held before it, and null is skipped. The false after
  // a true turns the choice private, its repeat does nothing, and the next true turns it back.
  expect([false, true, null, false, false, true].map(look)).toEqual([
    'PUBLIC',
    'PUBLIC',
    'PUBLIC',
    'PRIVATE',
    'PRIVATE',
    'PUBLIC',
  ]);
  look(false);
  // Stands for a member choosing private: without the flag, enough titles no longer make it
  // public.
  state = { ...state, flipped: false };
  expect(look(true)).toBe('PRIVATE');
});
