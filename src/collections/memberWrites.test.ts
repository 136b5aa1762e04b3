import { buildCollectionReorderOrder, readMemberBulkResult } from './memberWrites';

test('each title of a large write is told apart', () => {
  const { membership, ...lists } = readMemberBulkResult([
    { id: 'new', ok: true, member: true, changed: true },
    { id: 'there', ok: true, member: true, changed: false },
    { id: 'gone', ok: true, member: false, changed: true },
    { id: 'odd', ok: false },
    { id: 'full', ok: false, reason: 'FULL' },
  ]);
  expect(lists).toEqual({
    added: ['new'],
    removed: ['gone'],
    unchanged: ['there'],
    failed: [
      { id: 'odd', reason: null },
      { id: 'full', reason: 'FULL' },
    ],
  });
  expect([...membership]).toEqual([
    ['new', true],
    ['there', true],
    ['gone', false],
  ]);
});

test.each([
  ['a new order takes its place in the whole', 1, 'cb', 'acbd'],
  ['a title that isn’t there', 1, 'ce', null],
  ['beyond the end', 3, 'dc', null],
  ['between two titles', 1.5, 'bc', null],
])('%s', (_, start, window, order) => {
  expect(buildCollectionReorderOrder([...'abcd'], start, [...window])).toEqual(order && [...order]);
});
