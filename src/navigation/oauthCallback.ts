import { decoded, pathBehindScheme } from './systemUrl';

export const OAUTH_CALLBACK_PATH = 'auth/callback';

export type OAuthCallback =
  | { kind: 'success'; provider: string | null; code: string; newUser: boolean; state: string | null }
  | { kind: 'two_factor'; provider: string | null; challengeToken: string; state: string | null }
  | {
      kind: 'link_required';
      provider: string | null;
      linkToken: string;
      hasPassword: boolean | null;
      state: string | null;
    }
  | { kind: 'error'; code: string; state: string | null }
  | { kind: 'unknown'; state: string | null };

function partsOf(url: string): { path: string; query: string } {
  const [whole = ''] = pathBehindScheme(url).split('#', 1);
  const question = whole.indexOf('?');
  const path = question < 0 ? whole : whole.slice(0, question);
  const mark = path.indexOf('/--/');
  return {
    path: `/${(mark < 0 ? path : path.slice(mark + 3)).replace(/^\/+/, '')}`,
    query: question < 0 ? '' : whole.slice(question + 1),
  };
}

export function isOAuthCallbackUrl(url: string): boolean {
  return url !== '' && partsOf(url).path.replace(/\/+$/, '') === `/${OAUTH_CALLBACK_PATH}`;
}

/** A form-encoded query; the first of a repeated name counts, a broken piece costs only itself. */
function formValues(query: string): Map<string, string> {
  const values = new Map<string, string>();
  for (const piece of query.split('&').filter(Boolean)) {
    const equals = piece.indexOf('=');
    const name = formDecoded(equals < 0 ? piece : piece.slice(0, equals));
    const value = formDecoded(equals < 0 ? '' : piece.slice(equals + 1));
    if (name !== null && value !== null && !values.has(name)) values.set(name, value);
  }
  return values;
}

function formDecoded(value: string): string | null {
  return decoded(value.replaceAll('+', ' '));
}

export function parseOAuthCallback(url: string): OAuthCallback {
  const values = formValues(partsOf(url).query);
  const provider = values.get('provider') ?? null;
  const state = values.get('state') || null;
  const code = values.get('code');
  if (code) return { kind: 'success', provider, code, newUser: values.get('newUser') === 'true', state };
  const challengeToken = values.get('challengeToken');
  if (values.get('twoFactor') === 'true' && challengeToken) {
    return { kind: 'two_factor', provider, challengeToken, state };
  }
  const linkToken = values.get('linkToken');
  if (linkToken) {
    return {
      kind: 'link_required',
      provider,
      linkToken,
      hasPassword: truth(values.get('hasPassword')),
      state,
    };
  }
  const error = values.get('error');
  return error ? { kind: 'error', code: error, state } : { kind: 'unknown', state };
}

function truth(value: string | undefined): boolean | null {
  return value === 'true' ? true : value === 'false' ? false : null;
}

export function stateMatches(expected: string | null | undefined, got: string | null | undefined): boolean {
  return Boolean(expected) && expected === got;
}
