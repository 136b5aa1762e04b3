/*
 * Checks the floor rules from outside: each case writes a small source tree into a temporary
 * folder, runs the script on it in a process of its own and looks for the expected fault in what
 * it prints. A separate process is needed because the script does its work while it loads and may
 * end with `process.exit`.
 */
import { spawnSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';

/**
 * The keys are paths below the source folder and the values the files' text. The exit status isn't
 * passed on.
 */
function faultsOf(files: Record<string, string>): string {
  const folder = mkdtempSync(join(tmpdir(), 'floors-'));
  for (const [path, content] of Object.entries(files)) {
    mkdirSync(dirname(join(folder, path)), { recursive: true });
    writeFileSync(join(folder, path), content);
  }
  const { stdout } = spawnSync(process.execPath, [join(__dirname, 'floors.mjs'), folder], {
    encoding: 'utf8',
  });
  rmSync(folder, { recursive: true });
  return stdout;
}

// The folders must have a floor in the script, or further faults appear. The case with types
// includes `1 fault` in its text, so a second circle through `b.web.ts` would fail it.
test.each([
  [
    'an import upwards',
    { 'core/a.ts': `import '../home/b';`, 'home/b.ts': '' },
    'core/a.ts: imports home/b.ts from a higher floor',
  ],
  [
    'a circle through the browser twin and a late import',
    { 'core/a.ts': `import './b';`, 'core/b.ts': '', 'core/b.web.ts': `import('./a');` },
    'circle: core/a.ts → core/b.web.ts → core/a.ts',
  ],
  [
    'a circle of types, though a type has only one twin',
    {
      'core/a.ts': `import type { B } from './b';`,
      'core/b.ts': `import { type A } from './a';`,
      'core/b.web.ts': `import type { B } from './b';`,
    },
    'circle: core/a.ts → core/b.ts → core/a.ts\n\n1 fault',
  ],
  [
    'a folder in place of a file',
    { 'core/a.ts': `import './x';`, 'core/x/index.ts': '' },
    'imports the folder core/x',
  ],
  [
    'twins that differ',
    { 'device/a.ts': 'export const x = 1;', 'device/a.web.ts': '' },
    'lacks the export x',
  ],
  [
    'an act that would come with the first use',
    { 'core/a.ts': `import { b } from './b';`, 'core/b.ts': 'export const b = 1; start(b);' },
    'core/b.ts: acts while it loads',
  ],
])('finds %s', (_, files, fault) => {
  expect(faultsOf(files)).toContain(fault);
});
