/*
 * Pins the rules that read the design tables at the points where their results change. The
 * functions are called with plain values and nothing is rendered. Several expectations rest on the
 * real tables, so a new limit there has to be matched here.
 */
import { captionFontSizePx, CARD_META, cardTypeLabelKey, sizeForWidth } from './metrics';
import {
  castGridVisibleCount,
  castSectionPeople,
  memberHeaderSecondaryLine,
  replyPeekSnippet,
} from './surfaceRules';

// The fractional width shows that no gap lies between 639 and 640.
test.each([
  [639, 'mobile'],
  [639.5, 'tablet'],
  [1023, 'tablet'],
  [1024, 'desktop'],
])('a window %d wide is %s', (width, size) => expect(sizeForWidth(width)).toBe(size));

test('the kind on a card follows the exact catalogue type', () => {
  expect(['MINI_SERIES', 'MOVIE', 'series'].map(cardTypeLabelKey)).toEqual([
    'catalog.card.type.tv',
    'catalog.card.type.movie',
    'catalog.card.type.movie',
  ]);
});

test('a caption grows with its tile between its least and largest size', () => {
  // One tile for each case: 9.5 is raised to 11, 11.97 stands, and 17.67 is cut to 12.
  const sizes = [114, 140, 200].map((tile) => captionFontSizePx(tile, 7, CARD_META.posterCaption, 12));
  expect(sizes).toEqual([11, 126 * 0.095, 12]);
});

test('the cast section shows the cast and its key crew, or the whole crew', () => {
  // A job must match as a whole, so neither producer is key crew. The empty entry has no job and
  // must not make the filter throw.
  const crew = [{ job: 'Producer' }, { job: 'Director' }, { job: 'Executive Producer' }, {}];
  expect(castSectionPeople([], crew)).toEqual(crew);
  expect(castSectionPeople([{ name: 'Buster' }], crew)).toEqual([{ name: 'Buster' }, { job: 'Director' }]);
});

// Without `rows` the column count decides: two rows for four columns, one for five. Zero columns,
// or too few people for one row, show everybody.
test.each([
  [10, 4, undefined, 8],
  [6, 4, undefined, 4],
  [3, 4, undefined, 3],
  [7, 5, undefined, 5],
  [12, 0, undefined, 12],
  [9, 3, 2, 6],
])('%d people in %d columns fill whole rows', (people, columns, rows, shown) => {
  expect(castGridVisibleCount(people, columns, rows)).toBe(shown);
});

// At a limit of 4 three units are kept: after `ab` the third is half of the emoji, so it goes too.
test.each([
  ['white space becomes one blank', '  a\n\n b  ', 96, 'a b'],
  ['a text of the full length stays', 'x'.repeat(96), undefined, 'x'.repeat(96)],
  ['a longer one ends in an ellipsis', 'x'.repeat(97), undefined, `${'x'.repeat(95)}…`],
  ['a blank at the cut goes', 'ab cdef', 4, 'ab…'],
  ['an emoji is kept whole or dropped', 'ab🎬cdef', 4, 'ab…'],
  ['an emoji before the cut stays', 'a🎬cdef', 4, 'a🎬…'],
])('snippet: %s', (_, text, max, expected) => expect(replyPeekSnippet(text, max)).toBe(expected));

// A blank bio counts as none, and `Ana` differs from `ana` by its capital alone.
test.each([
  [
    { bio: '  ', displayName: 'Ana' },
    { kind: 'name', text: 'Ana' },
  ],
  [{ displayName: 'ana' }, null],
  [
    { bio: ' Hi ', displayName: 'Ana' },
    { kind: 'bio', text: 'Hi' },
  ],
])('the second line under @ana for %o', (member, line) => {
  expect(memberHeaderSecondaryLine(member, 'ana')).toEqual(line);
});
