/*
 * Checks the backend as a whole by sending requests to the app object in process, without a
 * server. The control helpers reset its state, read the last message it sent and order faults. As
 * the state lives in the backend and not in the tests, each test starts from a reset.
 */
import { control, lastMessage, trouble } from '../tools/jest/control';
import { backend } from './app';
import { webApp } from './webApp';

/**
 * What the app sends with every request. The refusal cases below replace one of these at a time to
 * show that the backend insists on it.
 */
const headers = {
  Accept: 'application/json',
  'Accept-Language': 'en',
  'Content-Type': 'application/json',
  'User-Agent': 'Lumora/1.0 (Android 14; Phone)',
};

/**
 * Headers given for one call win over the shared ones, and the rest stay.
 */
function ask(path: string, init: { method?: string; headers?: Record<string, string>; body?: unknown } = {}) {
  // Leaving the body out sends none, whereas an empty object is sent as "{}". The logout case
  // below depends on that difference.
  const body = init.body === undefined ? undefined : JSON.stringify(init.body);
  return backend.request(`/api/v1${path}`, { ...init, headers: { ...headers, ...init.headers }, body });
}

// Members' sessions and ordered faults would otherwise leak from one test into the next.
beforeEach(() => control('/reset'));

test('a sign-in sets the cookie that names the member, until the backend is reset', async () => {
  expect((await ask('/auth/me')).status).toBe(401);

  const email = 'someone@lumora.example';
  await ask('/auth/magic-link/request', { method: 'POST', body: { email } });
  const signIn = await ask('/auth/magic-link/verify-code', {
    method: 'POST',
    body: { email, code: (await lastMessage()).code },
    headers: { 'X-Phone-User-Agent': headers['User-Agent'] },
  });
  // Keeps only the name=value pair before the first semicolon, since attributes such as Path don't
  // belong in a Cookie header.
  const [cookie = ''] = signIn.headers.get('Set-Cookie')?.split(';') ?? [];
  expect(signIn.headers.get('X-Phone-Set-Cookie')).toContain(cookie);
  // The other cookie in front shows that the backend finds its own among several.
  const me = await ask('/auth/me', { headers: { Cookie: `other=1; ${cookie}` } });
  expect(await me.json()).toMatchObject({ data: { email } });

  // The same cookie is sent again after the reset, so the 401 comes from the forgotten session and
  // not from a missing header.
  await control('/reset');
  expect((await ask('/auth/me', { headers: { Cookie: cookie } })).status).toBe(401);
});

// Each row gives a name, a path, the request's settings and the status expected.
test.each([
  ['no app named', '/auth/me', { headers: { 'User-Agent': 'node' } }, 400],
  ['an unknown language', '/auth/me', { headers: { 'Accept-Language': 'xx' } }, 400],
  ['a form without its fields', '/auth/phone/verify', { method: 'POST', body: { code: '123456' } }, 400],
  ['a body where none belongs', '/auth/logout', { method: 'POST', body: {} }, 400],
  ['an unknown path', '/nothing', {}, 404],
])('refuses %s with the error body', async (_, path, init, status) => {
  const answer = await ask(path, init);
  expect(answer.status).toBe(status);
  expect(await answer.json()).toMatchObject({ status, path: `/api/v1${path}`, traceId: expect.any(String) });
});

test('says in the reader’s language what they typed wrong', async () => {
  // Changes the language alone, because ask fills in the other headers.
  const headers = { 'Accept-Language': 'de' };
  const answer = await ask('/auth/magic-link/request', { method: 'POST', headers, body: { email: 'rosa' } });
  expect(await answer.json()).toMatchObject({ errors: [{ message: 'Das ist keine E-Mail-Adresse' }] });
});

test('a request that cannot be read is refused, not a failure', async () => {
  // The JSON breaks off after the colon, so parsing it fails.
  const { status } = await backend.request('/__control/faults', { method: 'POST', body: '{"kind": ' });
  expect(status).toBe(400);
  // The path ends in the middle of a UTF-8 character, so it cannot be decoded.
  const app = await webApp('.')(new Request('http://localhost/%E0%A4'));
  expect(app.status).toBe(400);
});

test('makes trouble on one path, as often as asked', async () => {
  // With times at 1 the first request uses up the fault, and the second meets the ordinary 401 for
  // somebody not signed in.
  await trouble({ kind: 'limited', path: '/auth/me', times: 1, retryAfter: 7 });
  const limited = await ask('/auth/me');
  expect([limited.status, limited.headers.get('Retry-After')]).toEqual([429, '7']);
  expect((await ask('/auth/me')).status).toBe(401);

  // This fault names neither a path nor a count, so it is cleared by hand before /health is
  // expected to answer 200.
  await trouble({ kind: 'error', status: 403, errorCode: 'IP_BLOCKED', message: 'No' });
  expect(await (await ask('/health')).json()).toMatchObject({
    message: 'No',
    metadata: { errorCode: 'IP_BLOCKED' },
  });
  await control('/faults', {}, 'DELETE');
  expect((await ask('/health')).status).toBe(200);
});
