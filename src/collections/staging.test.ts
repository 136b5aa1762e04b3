import {
  collectionSaveBlock,
  collectionTrayResult,
  remainingStagingCapacity,
  stageTitle,
  unstageTitle,
} from './staging';

test.each([
  [0, 0, 120],
  [100, 900, 0],
  [10, 950, 40],
  [130, 0, 0],
])('%i staged titles beside %i in the collection leave room for %i', (staged, existing, room) => {
  expect(remainingStagingCapacity(staged, existing)).toBe(room);
});

test('a title is staged once, trimmed, and only if it can be filed', () => {
  const staged = stageTitle(['a'], ' b ');
  expect(staged).toEqual(['a', 'b']);
  for (const refused of ['b', '  ', 'x'.repeat(37)]) expect(stageTitle(staged, refused)).toBe(staged);
  expect(stageTitle(staged, 'c', 998)).toBe(staged);
  expect(unstageTitle(staged, ' a')).toEqual(['b']);
  expect(unstageTitle(staged, 'c')).toBe(staged);
});

test('a tray tells what the save changes', () => {
  const tray = { held: ['a', 'b', 'c'], removed: new Set(['b']), staged: ['d', 'a', 'd'] };
  expect(collectionTrayResult(tray)).toEqual({
    resultIds: ['a', 'c', 'd'],
    additions: ['d'],
    removals: ['b'],
    size: 3,
  });
});

const good = { title: 'Rainy Sundays', privacy: 'PRIVATE', stagedCount: 1 } as const;

test.each([
  [null, {}],
  ['title-empty', { title: '   ', description: 'x'.repeat(200) }],
  ['title-too-long', { title: 'x'.repeat(49) }],
  ['description-too-long', { description: 'x'.repeat(141) }],
  [null, { existingMemberCount: 950, stagedCount: 50 }],
  ['collection-full', { existingMemberCount: 950, stagedCount: 51 }],
  ['collection-full', { stagedCount: 121 }],
  ['public-needs-members', { privacy: 'PUBLIC', existingMemberCount: 3, publicMinimumMembers: 5 }],
  [null, { privacy: 'PUBLIC', existingMemberCount: 4, publicMinimumMembers: 5 }],
  // Nobody knows the least number yet: only new titles make a public collection likely.
  ['public-needs-members', { privacy: 'PUBLIC', existingMemberCount: 200, stagedCount: 0 }],
] as const)('a save is stopped by %s: %j', (block, change) => {
  expect(collectionSaveBlock({ ...good, ...change })).toBe(block);
});
