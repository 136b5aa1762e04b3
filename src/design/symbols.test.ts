/*
 * Reads the bundled font file byte by byte and checks that it maps the code point of each symbol
 * the app names.
 */
import { readFileSync } from 'node:fs';

import { SYMBOLS } from './symbols';

/** The characters that a TrueType font has a glyph for, by its table of segments. */
function charactersOf(font: Buffer): (code: number) => boolean {
  const tables = Array.from({ length: font.readUInt16BE(4) }, (_, index) => 12 + index * 16);
  const entry = tables.find((at) => font.toString('latin1', at, at + 4) === 'cmap');
  const cmap = font.readUInt32BE((entry ?? 0) + 8);
  const subtables = Array.from({ length: font.readUInt16BE(cmap + 2) }, (_, index) =>
    font.readUInt32BE(cmap + 8 + index * 8),
  );
  const segments = subtables.map((at) => cmap + at).find((at) => font.readUInt16BE(at) === 4) ?? 0;
  // This field holds twice the number of segments, which is also the length in bytes of each array
  // of 16-bit values.
  const size = font.readUInt16BE(segments + 6);
  const ranges = Array.from({ length: size / 2 }, (_, index) => {
    const end = segments + 14 + index * 2;
    // The last codes come first, then two bytes of padding, then the first codes.
    return [font.readUInt16BE(end + size + 2), font.readUInt16BE(end)] as const;
  });
  return (code) => ranges.some(([first, last]) => first <= code && code <= last);
}

test('the font has a glyph for every symbol; tools/pick-symbols.mjs puts a new one in', () => {
  const has = charactersOf(readFileSync('assets/fonts/MaterialSymbols_400Regular.ttf'));
  expect(Object.entries(SYMBOLS).filter(([, code]) => !has(code))).toEqual([]);
  // Proves that the lookup can also say no.
  expect(has(0xe001)).toBe(false);
});
