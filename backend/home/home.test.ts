import { backend } from '../app';
import { memberFor, startSession } from '../members';

const headers = {
  Accept: 'application/json',
  'Accept-Language': 'en',
  'Content-Type': 'application/json',
  'User-Agent': 'Lumora/1.0 (Android 14; Phone)',
};
const ask = (path: string, init: RequestInit = {}) =>
  backend.request(`/api/v1${path}`, { ...init, headers: { ...headers, ...init.headers } });

const composition = (more = '') => `/catalog/home?app=lumora&viewport=compact${more}&locale=en`;

test('home comes in chunks, each row once, and is not sent again while it stays the same', async () => {
  const first = await ask(composition());
  const etag = first.headers.get('ETag') ?? '';
  expect((await ask(composition(), { headers: { 'If-None-Match': etag } })).status).toBe(304);

  const keys: string[] = [];
  let chunk = await first.json();
  for (;;) {
    keys.push(...chunk.rows.map(({ rowKey }: { rowKey: string }) => rowKey));
    if (chunk.nextCursor === null) break;
    const more = `&rowSetVersion=${chunk.rowSetVersion}&cursor=${chunk.nextCursor}`;
    chunk = await (await ask(composition(more))).json();
  }
  expect(new Set(keys).size).toBe(keys.length);
  expect(keys).toEqual(
    expect.arrayContaining(['top-ten', 'released-this-week', 'popular-now', 'collections']),
  );
});

test('whoever reads an outdated set of rows starts again', async () => {
  const { rows } = await (await ask(composition('&rowSetVersion=old&cursor=row-4'))).json();
  expect(rows[0].rowKey).toBe('top-ten');
});

test('a member gets picks of their own, and the marks of exactly the titles asked for', async () => {
  const session = startSession(memberFor('someone@lumora.example').member);
  const signedIn = { headers: { Cookie: `TAVORIN_SESSION=${session}` } };

  const { rows } = await (await ask('/library/home', signedIn)).json();
  expect(rows[0].items.length).toBeGreaterThan(5);
  const ids = ['b', 'a', 'b'];
  const overlay = await ask('/library/overlay', {
    ...signedIn,
    method: 'POST',
    body: JSON.stringify({ ids }),
  });
  const { items } = await overlay.json();
  expect(items.map(({ id }: { id: string }) => id)).toEqual(ids);
  expect((await ask(composition(), signedIn)).status).toBe(400);
});
