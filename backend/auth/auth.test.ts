import { control, lastMessage } from '../../tools/jest/control';
import { backend } from '../app';

async function ask(path: string, body?: object, { cookie = '', method = body ? 'POST' : 'GET' } = {}) {
  const answer = await backend.request(`/api/v1${path}`, {
    method,
    body: body && JSON.stringify(body),
    headers: {
      Accept: 'application/json',
      'Accept-Language': 'en',
      'Content-Type': 'application/json',
      'User-Agent': 'Lumora/1.0 (Android 14; Phone)',
      'X-Tavorin-Device-Id': 'device-1',
      Cookie: cookie,
    },
  });
  return {
    status: answer.status,
    json: await answer.json(),
    cookie: answer.headers.get('Set-Cookie')?.split(';')[0],
  };
}

const set = (conditions: object) => control('/accounts', conditions, 'PATCH');

async function codeFor(email: string) {
  await ask('/auth/magic-link/request', { email });
  return (await lastMessage()).code;
}

async function signIn(email: string) {
  return ask('/auth/magic-link/verify-code', { email, code: await codeFor(email) });
}

test('a mailed code lets in once, and a new member owes the terms before anything else', async () => {
  const email = 'new@lumora.example';
  const code = await codeFor(email);
  expect((await ask('/auth/magic-link/verify-code', { email, code: 'WRONG2' })).json.errors[0].field).toBe(
    'code',
  );
  const { json, cookie } = await ask('/auth/magic-link/verify-code', { email, code });
  expect(json.data).toMatchObject({ isNewUser: true, username: null });
  expect((await ask('/auth/magic-link/verify-code', { email, code })).status).toBe(400);

  const owed = await ask('/user/preferences', undefined, { cookie });
  expect(owed).toMatchObject({
    status: 403,
    json: { metadata: { errorCode: 'consent.acceptance.required' } },
  });
  const at = new Date().toISOString();
  const consent = {
    ...{ termsAcceptedAt: at, termsVersion: '1', privacyAcceptedAt: at, privacyVersion: '1' },
    ageConfirmed: true,
  };
  await ask('/user/consent', consent, { cookie, method: 'PATCH' });
  expect((await ask('/user/preferences', undefined, { cookie })).status).toBe(200);
});

test('a link lets in once', async () => {
  await ask('/auth/magic-link/request', { email: 'member@lumora.example' });
  const token = (await lastMessage()).link?.split('token=')[1];
  expect((await ask(`/auth/magic-link/verify?token=${token}`)).json.data.isNewUser).toBe(false);
  expect((await ask(`/auth/magic-link/verify?token=${token}`)).json.metadata.errorCode).toBe('TOKEN_EXPIRED');
});

test('a second factor is asked for until the device is trusted', async () => {
  const email = 'two-factor@lumora.example';
  const { json, cookie } = await signIn(email);
  expect(cookie).toBeUndefined();
  const { challengeToken, methods } = json.data;
  expect(methods).toEqual(['totp', 'backup_code']);
  const { code } = await lastMessage();
  const answer = { challengeToken, code, method: 'totp', trustDevice: true };
  expect((await ask('/auth/2fa/verify', answer)).cookie).toBeDefined();
  expect((await signIn(email)).cookie).toBeDefined();
});

test.each([
  ['a text for a new number', {}, undefined, 'sms'],
  ['a text that may only go to members goes on WhatsApp', { smsNewNumbers: false }, undefined, 'whatsapp'],
  ['no text while none can be paid for', { textsSpent: true }, undefined, 'SMS_BUDGET_EXCEEDED'],
  ['but WhatsApp', { textsSpent: true }, 'whatsapp', 'whatsapp'],
])('a phone code: %s', async (_, conditions, channel, expected) => {
  await set(conditions);
  const request = { phoneNumber: '+447700900123', purpose: 'LOGIN', channel };
  const { json } = await ask('/auth/phone/request', request);
  expect(json.data?.channel ?? json.metadata.errorCode).toBe(expected);
});

test('a new password that a member suddenly owes stops all but the way out, and ends their other sessions', async () => {
  const { cookie } = await signIn('member@lumora.example');
  await set({ demand: 'auth.password.change.required' });
  const status = async (path: string) => (await ask(path, undefined, { cookie })).status;
  expect([await status('/user/preferences'), await status('/auth/me')]).toEqual([403, 200]);
  const change = { currentPassword: 'anything', newPassword: 'Lumora-2026', confirmPassword: 'Lumora-2026' };
  await ask('/auth/password/change', change, { cookie });
  expect(await status('/user/preferences')).toBe(200);
  expect((await ask('/auth/sessions', undefined, { cookie })).json.sessions).toHaveLength(1);
});

test('a member sets up a second factor, which the next sign-in asks for', async () => {
  const email = 'member@lumora.example';
  const { cookie } = await signIn(email);
  await ask('/auth/2fa/setup', undefined, { cookie, method: 'POST' });
  const setup = await ask('/auth/2fa/verify-setup', { code: (await lastMessage()).code }, { cookie });
  const [code] = setup.json.data.backupCodes;

  const { challengeToken } = (await signIn(email)).json.data;
  const answer = { challengeToken, code, method: 'backup_code' };
  expect((await ask('/auth/2fa/verify', answer)).cookie).toBeDefined();
  expect((await ask('/auth/2fa/verify', answer)).status).toBe(400);
  const status = await ask('/auth/2fa/status', undefined, { cookie });
  expect(status.json.data.backupCodes).toMatchObject({ remaining: 9, lowCodesWarning: false });
});
