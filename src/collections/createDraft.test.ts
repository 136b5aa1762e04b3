import {
  canAdvanceCollectionCreate,
  collectionCreateStepPosition,
  collectionDraftIsDirty,
  DEFAULT_COLLECTION_CREATE_RULES,
  emptyCollectionDraft,
  planCollectionCreateCalls,
  reconcileDraftPrivacy,
  type CollectionDraft,
} from './createDraft';

const refs = (count: number) => Array.from({ length: count }, (_, index) => `t${index}`);
const draft = (change: Partial<CollectionDraft> = {}) => ({ ...emptyCollectionDraft(refs(5)), ...change });
const rules = (publicMinimum: number | null) => ({ ...DEFAULT_COLLECTION_CREATE_RULES, publicMinimum });

test.each([
  ['name', { name: ' ' }, 5, false],
  ['name', { name: 'x'.repeat(49) }, 5, false],
  ['name', { name: 'Sundays', description: 'x'.repeat(141) }, 5, false],
  ['name', { name: 'Sundays', titleRefs: [] }, 5, true],
  ['titles', { titleRefs: [] }, 5, false],
  ['visibility', { privacy: 'PUBLIC' }, 5, true],
  ['visibility', { privacy: 'PUBLIC' }, 6, false],
  ['visibility', { privacy: 'PUBLIC' }, null, false],
  ['review', { name: 'Sundays', privacy: 'UNLISTED' }, null, true],
  ['review', { name: 'Sundays', privacy: 'PUBLIC' }, null, false],
] as const)('the step %s with %j and a public minimum of %s goes on: %s', (step, change, minimum, goesOn) => {
  const made = draft({ ...change, titleRefs: 'titleRefs' in change ? [] : refs(5) });
  expect(canAdvanceCollectionCreate(step, made, rules(minimum))).toBe(goesOn);
});

test('a draft that lost titles is no longer public; any other stays as it is', () => {
  const shared = draft({ privacy: 'PUBLIC' });
  expect(reconcileDraftPrivacy(shared, rules(6)).privacy).toBe('PRIVATE');
  expect(reconcileDraftPrivacy(shared, rules(5))).toBe(shared);
});

test.each([
  ['nothing', {}, false],
  ['spaces', { name: ' ' }, false],
  ['a step', { step: 'review' }, false],
  ['a privacy', { privacy: 'UNLISTED' }, true],
  ['another title', { titleRefs: ['t1', ...refs(4)] }, true],
] as const)('leaving loses something after %s: %j', (_, change, isDirty) => {
  const titleRefs = 'titleRefs' in change ? [...change.titleRefs] : refs(5);
  expect(collectionDraftIsDirty(draft({ ...change, titleRefs }), refs(5))).toBe(isDirty);
});

test.each([
  ['PUBLIC', 150, 130, 'UNLISTED', 130],
  ['PUBLIC', 150, 100, 'PUBLIC', null],
  ['PUBLIC', 150, 200, 'UNLISTED', null],
  ['PUBLIC', 150, null, 'UNLISTED', null],
  ['PRIVATE', 300, 5, 'PRIVATE', null],
] as const)(
  'a %s draft of %i titles, with %s for a public one',
  (privacy, count, minimum, created, publish) => {
    const titleRefs = [...refs(count), 't0'];
    const plan = planCollectionCreateCalls({ privacy, titleRefs }, { publicMinimum: minimum });
    expect([plan.createPrivacy, plan.publishWhenLandedAtLeast]).toEqual([created, publish]);
    expect(plan.createRefs).toHaveLength(120);
    expect([...plan.createRefs, ...plan.addRefs]).toEqual(refs(count));
  },
);

test('the steps are counted from one', () => {
  expect(collectionCreateStepPosition('visibility')).toEqual({ step: 3, total: 4 });
});
