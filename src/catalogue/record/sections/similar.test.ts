/*
 * Pins down how the helpers for similar titles bring a limit into range, split a collection into
 * rows, head a row and tell a cold answer from an empty one.
 */
import { clampSimilarLimit, collectionRowHeading, collectionRowsFor, isColdSimilar } from './similar';

// NaN takes the default instead of a bound, and 12.9 is cut, not rounded.
test.each([
  [undefined, 12],
  [NaN, 12],
  [0, 1],
  [12.9, 12],
  [31, 30],
])('a limit of %s asks for %s titles', (limit, sent) => {
  expect(clampSimilarLimit(limit)).toBe(sent);
});

const group = (basis: string, ...entries: string[]) => ({ basis, name: null, personRef: null, entries });

test.each([
  ['one row without groups', ['a', 'b'], undefined, ['FRANCHISE a b']],
  [
    'groups first, then what none of them took',
    ['a', 'b', 'c', 'd'],
    [group('CREATOR', 'a', 'c'), group('SAGA')],
    ['CREATOR a c', 'FRANCHISE b d'],
  ],
  ['nothing', [], [group('SAGA')], []],
])('%s', (_, collection, collectionGroups, rows) => {
  // No `keyOf` is passed, so the strings are compared as they are. Of a, b, c and d the first
  // group takes a and c, and the empty SAGA group gets no row.
  const drawn = collectionRowsFor({ collection, collectionGroups });
  expect(drawn.map(({ basis, entries }) => [basis, ...entries].join(' '))).toEqual(rows);
});

test.each([
  [{ basis: 'SAGA', name: 'Ida' }, { kind: 'collection' }],
  [{ basis: 'CREATOR', name: ' ' }, { kind: 'collection' }],
  [
    { basis: 'CREATOR', name: ' Ida ', personRef: ' ' },
    { kind: 'creator', name: 'Ida', personRef: null },
  ],
])('%j is headed %j', (row, heading) => {
  expect(collectionRowHeading(row)).toEqual(heading);
});

test('an answer is cold until the backend has worked one out', () => {
  const empty = { similar: [], collection: [] };
  // Generation 0 is still a generation, so an empty answer that carries it isn't cold.
  expect([isColdSimilar(empty), isColdSimilar({ ...empty, generation: 0 })]).toEqual([true, false]);
});
