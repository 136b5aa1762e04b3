import { Hono, type Context } from 'hono';
import { html } from 'hono/html';
import { createHash } from 'node:crypto';

import { Refusal } from '../refusal';
import { resettable } from '../state';
import { isKnown } from './accounts';
import { ACCOUNTS } from './knownAccounts';
import { challengeFor, handOutCodes } from './admission';
import { linkNeeded } from './accountLinks';

/** Codes that a provider's page handed out, each for one account and the app that holds its verifier. */
const codes = resettable(() => new Map<string, { address: string; challenge: string }>());

/** An address that the provider knows and nobody here. */
export const NEWCOMER = 'newcomer@lumora.example';

/** The outside provider's own page, on which a person picks an account. Its links lead back into the app. */
export const providerPage = new Hono().get('/auth/oauth2/authorize/:provider', (c) => {
  const provider = c.req.param('provider');
  const { redirect, state, code_challenge: challenge, code_challenge_method: method } = c.req.query();
  if (!redirect || !state || !challenge || method !== 'S256') {
    throw new Refusal(400, 'The app must say where to return to, and prove itself', {
      errorCode: 'OAUTH_INVALID_REQUEST',
    });
  }
  const back = (answer: Record<string, string>) =>
    `${redirect}?${new URLSearchParams({ provider, state, ...answer })}`;

  const addresses = Object.keys(ACCOUNTS).filter((address) => address.includes('@'));
  const choices = [...addresses, NEWCOMER].map((address) => {
    const answer = answerFor(c, address, challenge);
    const { challengeToken } = answer;
    return {
      label: address,
      about: ACCOUNTS[address]?.about ?? 'New here',
      link: back(answer),
      // The link leads past the backend, which has codes to hand out only for the account that is chosen.
      ping: challengeToken ? `${c.req.path}?${new URLSearchParams({ challengeToken })}` : '',
    };
  });
  const refuse = { label: 'Cancel', about: '', link: back({ error: 'OAUTH_ACCESS_DENIED' }), ping: '' };
  return c.html(
    html`<!doctype html>
      <html lang="en">
        <meta name="viewport" content="width=device-width" />
        <title>Sign in with ${provider}</title>
        <style>
          html {
            scrollbar-width: none;
          }
          body {
            font: 16px/24px system-ui;
            margin: 24px;
          }
          h1 {
            font-size: 22px;
          }
          a {
            display: block;
            padding: 12px 0;
            border-top: 1px solid #ddd;
            color: #1a56c4;
          }
          small {
            display: block;
            color: #555;
          }
        </style>
        <h1>Choose an account</h1>
        ${[...choices, refuse].map(
          ({ label, about, link, ping }) =>
            html`<a ping="${ping}" href="${link}">${label}<small>${about}</small></a>`,
        )}
      </html>`,
  );
});

providerPage.post('/auth/oauth2/authorize/:provider', (c) => {
  handOutCodes(c.req.query('challengeToken') ?? '');
  return c.body(null, 204);
});

/** Whose account a code stands for. A code works once, and only for the app that asked for it. */
export function redeemProviderCode(code: string, verifier: string): string {
  const found = codes.current.get(code);
  codes.current.delete(code);
  const proof = createHash('sha256').update(verifier).digest('base64url');
  if (found?.challenge !== proof) {
    throw new Refusal(400, 'This sign-in is no longer valid', { errorCode: 'OAUTH_INVALID_GRANT' });
  }
  return found.address;
}

function answerFor(c: Context, address: string, challenge: string): Record<string, string> {
  const link = linkNeeded(address);
  if (link) return { linkToken: link.linkToken, hasPassword: String(link.hasPassword) };
  const secondStep = ACCOUNTS[address]?.secondFactors && challengeFor(c, address);
  if (secondStep) return { twoFactor: 'true', challengeToken: secondStep.challengeToken };
  const code = crypto.randomUUID();
  codes.current.set(code, { address, challenge });
  return { code, newUser: String(!isKnown(address)) };
}
