import { createHash } from 'node:crypto';
import { Hono } from 'hono';
import { html } from 'hono/html';

import { Refusal } from '../refusal';
import { resettable } from '../state';

/** Codes that a provider's page handed out, each for one account and the app that holds its verifier. */
const codes = resettable(() => new Map<string, { account: string; challenge: string }>());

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
  const code = (account: string) => {
    const made = crypto.randomUUID();
    codes.current.set(made, { account, challenge });
    return made;
  };

  const choices: [label: string, address: string][] = [
    [`${provider}@lumora.example`, back({ code: code(provider) })],
    [
      'An account with two-factor sign-in',
      back({ twoFactor: 'true', challengeToken: 'two-factor@lumora.example' }),
    ],
    [
      'An address that has an account with a password',
      back({ linkToken: 'taken@lumora.example', hasPassword: 'true' }),
    ],
    ['Cancel', back({ error: 'OAUTH_ACCESS_DENIED' })],
  ];
  return c.html(
    html`<!doctype html>
      <html lang="en">
        <meta name="viewport" content="width=device-width" />
        <title>Sign in with ${provider}</title>
        <style>
          body {
            font: 16px/24px system-ui;
            margin: 24px;
          }
          a {
            display: block;
            padding: 12px 0;
            border-top: 1px solid #ddd;
            color: #1a56c4;
          }
        </style>
        <h1>Choose an account</h1>
        ${choices.map(([label, address]) => html`<a href="${address}">${label}</a>`)}
      </html>`,
  );
});

/** The account that a code stands for. A code works once, and only for the app that asked for it. */
export function redeemProviderCode(code: string, verifier: string): string {
  const found = codes.current.get(code);
  codes.current.delete(code);
  const proof = createHash('sha256').update(verifier).digest('base64url');
  if (found?.challenge !== proof) {
    throw new Refusal(400, 'This sign-in is no longer valid', { errorCode: 'OAUTH_INVALID_GRANT' });
  }
  return found.account;
}
