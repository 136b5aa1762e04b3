import { lastMessage } from '../../tools/jest/control';
import { holdSession } from '../../tools/jest/session';
import { SessionPersistenceError } from '../core/errors';
import { clearSession, hasSession } from '../core/session/sessionCookie';
import { fetchCurrentUser, requestMagicLink, verifyMagicLinkCode, verifyMagicLinkToken } from './authApi';
import { withHarvest } from './sessionHarvest';

beforeEach(async () => void (await clearSession()));

test('a sign-in by code or link keeps its session', async () => {
  await requestMagicLink('by+code@lumora.example');
  await verifyMagicLinkCode('by+code@lumora.example', (await lastMessage()).code);
  expect(await fetchCurrentUser()).toMatchObject({ email: 'by+code@lumora.example' });

  await requestMagicLink('by+link@lumora.example');
  await verifyMagicLinkToken((await lastMessage()).link?.split('token=')[1] ?? '');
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
