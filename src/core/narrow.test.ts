/*
 * Builds one film reader out of the narrowing functions and checks what it keeps, empties or
 * refuses.
 */
import { ifAbsent, listOf, number, or, shaped, text } from './narrow';

type Film = { title: string; cast: string[]; year?: number };
const film = shaped<Film>({ title: text, cast: or(listOf(text), []) }, { year: number });

test.each([
  [
    'as sent',
    { title: 'Nosferatu', cast: ['Max'], year: 1922 },
    { title: 'Nosferatu', cast: ['Max'], year: 1922 },
  ],
  [
    'without what does not fit',
    { title: 'Nosferatu', cast: null, year: '1922' },
    { title: 'Nosferatu', cast: [] },
  ],
  [
    'without its broken entries',
    { title: 'Nosferatu', cast: ['Max', 7, null] },
    { title: 'Nosferatu', cast: ['Max'] },
  ],
  ['not at all without its title', { cast: ['Max'] }, undefined],
  ['not at all from a list', [], undefined],
])('an object is read %s', (_, sent, read) => expect(film(sent)).toEqual(read));

test('a list may be absent, but not without any readable entry', () => {
  // `[{}]` has an entry but no readable one, so it gives undefined; null is not absent and goes to
  // the reader, which refuses it.
  const films = ifAbsent(listOf(film), []);
  expect([films(undefined), films(null), films([{}])]).toEqual([[], undefined, undefined]);
});

test('half a letter becomes one that an address can hold', () => {
  // A lone surrogate would make `encodeURIComponent` throw; the emoji's pair is one character
  // under the `u` flag and stays.
  expect(encodeURIComponent(text('A \ud83c film 🎬') ?? '')).toBe(encodeURIComponent('A \ufffd film 🎬'));
});
