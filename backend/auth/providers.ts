/*
 * Turns what an outside provider hands the app into an address, and leaves the answer to admit.
 * The exchange route takes a code with its verifier, while the native routes take a token straight
 * from the device.
 */
import { Hono } from 'hono';

import { Refusal } from '../refusal';
import { jsonBody, requiredTexts } from '../requests';
import { linkNeeded } from './accountLinks';
import { admit } from './admission';
import { NEWCOMER, redeemProviderCode } from './providerPage';

/** Sign-ins that an outside provider vouches for. */
export const providers = new Hono()
  .post('/auth/oauth2/native/exchange', async (c) => {
    const { code, codeVerifier } = requiredTexts(await jsonBody(c), ['code', 'codeVerifier']);
    return admit(c, redeemProviderCode(code, codeVerifier));
  })
  // The stand-in's ID token is the address of the Google account.
  .post('/auth/oauth2/google/native', async (c) => {
    const { idToken } = requiredTexts(await jsonBody(c), ['idToken', 'nonce']);
    // The exchange route needs no such check, because the provider's page answers with a link
    // token in place of a code when linkNeeded finds something.
    const link = linkNeeded(idToken);
    if (link) {
      const metadata = { ...link, provider: 'google' };
      throw new Refusal(409, 'Connect your account first', { errorCode: 'OAUTH_LINK_REQUIRED', metadata });
    }
    return admit(c, idToken);
  })
  .post('/auth/oauth2/apple/native', async (c) => {
    // The token has to be present, but its text is not read.
    requiredTexts(await jsonBody(c), ['identityToken']);
    return admit(c, NEWCOMER);
  });
