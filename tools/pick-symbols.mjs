/**
 * Cuts the font of symbols down to those that the app draws, a hundredth of it: `npm install --no-save subset-font` and
 * `node tools/pick-symbols.mjs` after a change of src/design/symbols.ts.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join } from 'node:path';

import { root } from './workshop.mjs';

const require = createRequire(import.meta.url);
require('tsx/cjs');
const subsetFont = require('subset-font');
const { SYMBOLS } = require('../src/design/symbols.ts');

const file = 'MaterialSymbols_400Regular.ttf';
const whole = readFileSync(require.resolve(`@expo-google-fonts/material-symbols/400Regular/${file}`));
const drawn = String.fromCodePoint(...Object.values(SYMBOLS));
const picked = await subsetFont(whole, drawn, { targetFormat: 'truetype', noLayoutClosure: true });
writeFileSync(join(root, 'assets/fonts', file), picked);
console.log(`${file}: ${picked.length} of ${whole.length} bytes`);
