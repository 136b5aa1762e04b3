import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import * as phone from './glyphMaps';

const browser: typeof phone = require('./glyphMaps.web');

test('a browser knows every glyph that the icons draw', () => {
  const icons = readFileSync(join(__dirname, '../design/icons.tsx'), 'utf8');
  const named = (factory: string) =>
    [...icons.matchAll(new RegExp(`= ${factory}\\('([\\w-]+)'\\)`, 'g'))].map(([, name = '']) => name);
  const codes = (glyphs: Readonly<Record<string, number>>, names: string[]) =>
    names.map((name) => [name, glyphs[name]]);

  const [filled, marks] = [named('filledIcon'), named('markIcon')];
  expect([filled.length, marks.length]).not.toContain(0);
  expect(codes(browser.materialGlyphs, filled)).toEqual(codes(phone.materialGlyphs, filled));
  expect(codes(browser.ionGlyphs, marks)).toEqual(codes(phone.ionGlyphs, marks));
});
