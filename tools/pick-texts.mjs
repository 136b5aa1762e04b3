/**
 * Picks the English texts that the browser's first script can ask for, a tenth of all, so that a start needn't wait for
 * the others: `node tools/pick-texts.mjs`. `npm run check` tells when that is due.
 */
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join, resolve } from 'node:path';

import { root } from './workshop.mjs';

const require = createRequire(import.meta.url);
require('tsx/cjs');
const { en } = require('../src/i18n/catalogues/en.ts');

/** What runs a module at once: neither an import of types nor one that fetches a script. */
const LOADS = /(?:^import (?!type\b)|^export |\brequire\()(?:[^;]*? from )?'(\.[^']+)'/gm;
const ENDS = ['.web.tsx', '.web.ts', '.tsx', '.ts'];

/** Every key in the code, and the beginning of each that is put together there. */
const named = new Set(codeOfFirstScript().match(/(?<=['"`])\w+(\.\w+)*\.?(?=['"`]|\$\{)/g));
const file = join(root, 'src/i18n/catalogues/firstTexts.json');
const texts = `${JSON.stringify(pick(en), null, 2)}\n`;

if (!process.argv.includes('--check')) {
  writeFileSync(file, texts);
} else if (readFileSync(file, 'utf8') !== texts) {
  console.log('The first screen asks for other texts than before: run node tools/pick-texts.mjs');
  process.exit(1);
}

function codeOfFirstScript() {
  const routes = join(root, 'src/routes');
  const files = readdirSync(routes, { recursive: true })
    .filter((name) => /\.tsx?$/.test(name))
    .map((name) => join(routes, name));
  files.push(join(root, 'index.ts'));

  const code = new Map();
  for (const path of files) {
    if (code.has(path)) continue;
    code.set(path, readFileSync(path, 'utf8'));
    for (const [, name] of code.get(path).matchAll(LOADS)) {
      const target = resolve(dirname(path), name);
      files.push(
        ...ENDS.map((end) => target + end)
          .filter(existsSync)
          .slice(0, 1),
      );
    }
  }
  return [...code.values()].join('\n');
}

function pick(tree, path = '') {
  const picked = Object.entries(tree).flatMap(([name, node]) => {
    const key = path + name;
    if (named.has(typeof node === 'string' ? key : `${key}.`)) return [[name, node]];
    const inner = typeof node === 'string' ? {} : pick(node, `${key}.`);
    return Object.keys(inner).length ? [[name, inner]] : [];
  });
  return Object.fromEntries(picked);
}
