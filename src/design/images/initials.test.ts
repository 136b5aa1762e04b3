import { getInitials } from './initials';
import { artPlaceholderInitials, artPlaceholderToneHue } from './placeholderTone';

test.each([
  [{ displayName: '  ines oda  varo ' }, 'IV'],
  [{ displayName: ' ', firstName: 'ines' }, 'I'],
  [{ username: 'zed' }, 'Z'],
  [{ email: 'mia@example.org' }, 'M'],
  [{}, null],
])('%j has the initials %s', (identity, initials) => expect(getInitials(identity)).toBe(initials));

test.each([
  ['Mira Jo Talvane', 'en', 'MT'],
  ['Tomas Rell Jr.', 'en', 'TR'],
  ['Ivo Marsh III', 'en', 'IM'],
  ['ivo marsh iii', 'en', 'II'],
  ['Zoé', 'en', 'ZO'],
  ['(director) Rell', 'en', 'RE'],
  ['ines', 'tr', 'İN'],
  ['(', 'en', ''],
])('the tile of %s in %s says %s', (name, locale, initials) => {
  expect(artPlaceholderInitials(name, locale)).toBe(initials);
});

test('a name has one colour, however it is written', () => {
  expect(['abc', ' ABC ', ''].map(artPlaceholderToneHue)).toEqual([251, 251, 61]);
});
