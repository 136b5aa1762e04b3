import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

import { messages, type MessageTree } from './catalogues';

const source = join(__dirname, '..');
const namespaces = Object.keys(messages.en).join('|');
/** A whole key, or the group that a key which is put together comes from. */
const KEY = new RegExp(`['\`]((?:${namespaces})(?:\\.[\\w-]+)+)(?:'|\\.\\$\\{)`, 'g');

/** A log's namespace, a stored value's key and codes of the backend, which only look like message keys. */
const OTHER_NAMES = [
  'ads.config.v1',
  'ads.mediator.fallback.v1',
  'home.chipYear.v1',
  'auth.funnel',
  'auth.password.change.required',
  'auth.email.verification.required',
  'community.request.state_changed',
];

/** The code may also name a group of texts, and pick one of them later. */
function exists(key: string): boolean {
  let node: string | MessageTree | undefined = messages.en;
  for (const name of key.split('.')) node = typeof node === 'object' ? node[name] : undefined;
  return node !== undefined;
}

test('every text that the code asks for by name exists', () => {
  const files = readdirSync(source, { recursive: true, encoding: 'utf8' }).filter(
    (file) => /\.tsx?$/.test(file) && !/\.test\.tsx?$/.test(file),
  );
  const missing = files.flatMap((file) =>
    [...readFileSync(join(source, file), 'utf8').matchAll(KEY)]
      .map(([, key]) => key ?? '')
      .filter((key) => !exists(key) && !OTHER_NAMES.includes(key))
      .map((key) => `${file}: ${key}`),
  );
  expect(missing).toEqual([]);
});
