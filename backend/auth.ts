import { Hono, type Context } from 'hono';

import { SUPPORTED_LOCALES } from '../src/i18n/locales';
import { redeemProviderCode } from './auth/providerPage';
import { endSession, memberById, memberFor, requireMember, setSessionCookie, type Member } from './members';
import { Refusal } from './refusal';
import { jsonBody, noBody, requiredTexts } from './requests';

/** The one code that no message ever brought. */
const WRONG_CODE = '000000';

/** Read-only, or changed at an address of their own. */
const FIXED_PREFERENCES = new Set(['language', 'theme', 'effectiveTheme', 'themeLocked', 'historyPaused']);

export const auth = new Hono()
  .get('/auth/me', (c) => {
    const { preferences, ...member } = requireMember(c);
    return c.json({ data: member });
  })
  .post('/auth/logout', async (c) => {
    await noBody(c);
    endSession(c);
    return c.body(null, 204);
  })
  .get('/user/preferences', (c) => c.json(requireMember(c).preferences))
  .patch('/user/preferences', async (c) => {
    const { preferences } = requireMember(c);
    const patch = await jsonBody(c);
    const refused = Object.keys(patch).filter(
      (name) => !(name in preferences) || FIXED_PREFERENCES.has(name),
    );
    if (refused.length || !Object.keys(patch).length) {
      throw new Refusal(400, 'Nothing here can be changed this way', {
        errors: refused.map((field) => ({ field, message: 'This field can not be changed here' })),
      });
    }
    return c.json(Object.assign(preferences, patch));
  })
  .patch('/user/preferences/language', async (c) => {
    const member = requireMember(c);
    const { language } = requiredTexts(await jsonBody(c), ['language']);
    if (!SUPPORTED_LOCALES.some((code) => code === language)) {
      throw new Refusal(400, 'Unknown language', {
        errors: [{ field: 'language', message: 'Unknown language' }],
      });
    }
    member.preferences.language = language;
    return c.json(member.preferences);
  })

  // What starts a session. A provider's answer can't be checked here, so each provider has one account.
  .post('/auth/magic-link/verify-code', async (c) => {
    const { email, code } = requiredTexts(await jsonBody(c), ['email', 'code']);
    checkCode(code);
    return signIn(c, email);
  })
  .get('/auth/magic-link/verify', (c) => {
    const token = c.req.query('token');
    if (!token) throw new Refusal(400, 'The link is not valid', { errorCode: 'TOKEN_INVALID' });
    return signIn(c, token);
  })
  .post('/auth/phone/verify', async (c) => {
    const { phoneNumber, code } = requiredTexts(await jsonBody(c), ['phoneNumber', 'code']);
    checkCode(code);
    return signIn(c, phoneNumber);
  })
  .post('/auth/2fa/verify', async (c) => {
    const { challengeToken, code } = requiredTexts(await jsonBody(c), ['challengeToken', 'code', 'method']);
    checkCode(code);
    return signIn(c, challengeToken);
  })
  .post('/auth/oauth2/native/exchange', async (c) => {
    const { code, codeVerifier } = requiredTexts(await jsonBody(c), ['code', 'codeVerifier']);
    return signIn(c, redeemProviderCode(code, codeVerifier));
  })
  .post('/auth/session-transfer/redeem', async (c) => {
    requiredTexts(await jsonBody(c), ['code', 'codeVerifier']);
    return signIn(c, 'transfer');
  })
  .post('/auth/oauth2/google/native', async (c) => {
    requiredTexts(await jsonBody(c), ['idToken', 'nonce']);
    return signIn(c, 'google');
  })
  .post('/auth/oauth2/apple/native', async (c) => {
    requiredTexts(await jsonBody(c), ['identityToken']);
    return signIn(c, 'apple');
  })
  .post('/auth/oauth2/link/email/verify', async (c) => {
    const { linkToken, code } = requiredTexts(await jsonBody(c), ['linkToken', 'code']);
    checkCode(code);
    return signIn(c, linkToken);
  })
  .post('/auth/oauth2/link/confirm', async (c) => {
    const { linkToken } = requiredTexts(await jsonBody(c), ['linkToken', 'password']);
    return signIn(c, linkToken);
  })
  .post('/auth/verification/verify-code', async (c) => {
    const { code, userId } = requiredTexts(await jsonBody(c), ['code', 'userId']);
    checkCode(code);
    const member = memberById(userId);
    if (!member) throw new Refusal(404, 'There is no such member');
    return answerSignIn(c, member, false);
  })
  .post('/auth/token/refresh', (c) => answerSignIn(c, requireMember(c), false));

function checkCode(code: string): void {
  if (!/^\d{6}$/.test(code) || code === WRONG_CODE) {
    const message = 'That code is not right';
    throw new Refusal(400, message, { errorCode: 'CODE_INVALID', errors: [{ field: 'code', message }] });
  }
}

function signIn(c: Context, account: string): Response {
  const { member, isNewUser } = memberFor(account);
  return answerSignIn(c, member, isNewUser);
}

function answerSignIn(c: Context, member: Member, isNewUser: boolean): Response {
  setSessionCookie(c, member);
  const { userId, email, username, displayName, avatarUrl, avatarVersion, roles, primaryRole } = member;
  return c.json({
    data: { userId, email, username, displayName, avatarUrl, avatarVersion, roles, primaryRole, isNewUser },
  });
}
