import { holdSession } from '../../tools/jest/session';
import { SessionPersistenceError } from '../core/errors';
import { clearSession, hasSession } from '../core/session/sessionCookie';
import { fetchCurrentUser, verifyMagicLinkCode, verifyMagicLinkToken } from './authApi';
import { withHarvest } from './sessionHarvest';

beforeEach(async () => void (await clearSession()));

test('a sign-in by code or link keeps its session', async () => {
  await verifyMagicLinkCode('member@lumora.example', '123456');
  expect(await fetchCurrentUser()).toMatchObject({ email: 'member@lumora.example' });

  await verifyMagicLinkToken('by+link@lumora.example');
  expect(await fetchCurrentUser()).toMatchObject({ email: 'by+link@lumora.example' });
});

test('an answer without a session signs nobody in, unless none was due', async () => {
  await expect(withHarvest(async () => ({ data: {} }))).rejects.toThrow(SessionPersistenceError);
  const challenge = { twoFactorRequired: true, challengeToken: 'challenge' };
  expect(await withHarvest(async () => challenge)).toEqual(challenge);

  const rotation = () => withHarvest(async () => undefined, { rotationOnly: true });
  await expect(rotation()).rejects.toThrow(SessionPersistenceError);
  await holdSession('held');
  expect(await rotation()).toEqual({});
  expect(hasSession()).toBe(true);
});
