import { SITE_ORIGIN } from '../core/routes/webOrigins';
import { redirectSystemPath } from './incomingLinks';
import { restorableHref } from './lastScreen';
import { parseOAuthCallback } from './oauthCallback';
import { takeAllSessionTransferReturns } from './sessionTransferLinks';
import { takeMagicLinkToken } from './signInLinks';
import { LUMORA_TAB_DEEP_LINKS, qualifyTabDeepLink } from './tabDeepLinks';

const app = 'com.tavorina.movieslumora:/';
const token = 'abcdefghij_-ABCDEFGH';

test.each([
  ['/en/movie/mv_0123456789?x=1', '/en/(tabs)/(home)/movie/mv_0123456789?x=1'],
  [`${SITE_ORIGIN}/7/en/movie/mv_0123456789`, '/en/(tabs)/(home)/movie/mv_0123456789'],
  ['/en/movie', '/en/movie'],
  ['/en/collections', '/en/(tabs)/(home)/collections'],
  ['/en/community/p/1', '/en/(tabs)/(community)/community/p/1'],
  ['/en/settings/account/profile', '/en/(tabs)/(home)/settings/account/profile'],
  ['/en/(tabs)/(home)/movie/x', '/en/(tabs)/(home)/movie/x'],
  ['/1000/en/movie/x', '/1000/en/movie/x'],
  ['/12//x', '/12//x'],
  [`${app}/auth/callback?code=x`, null],
])('%s opens %s', (path, opened) => {
  expect(redirectSystemPath({ path, initial: false })).toBe(opened);
});

test('a sign-in link hands over its token and opens nothing, a broken one too', () => {
  expect(redirectSystemPath({ path: `${app}/en/sign-in?token=${token}`, initial: false })).toBeNull();
  expect(takeMagicLinkToken()).toBe(token);
  expect(redirectSystemPath({ path: '/en/sign-in?token=%E0%A4%A', initial: true })).toBe('/');
  expect(takeMagicLinkToken()).toBeNull();
});

test('of five answers from the older app the first four wait', () => {
  const state = 'x'.repeat(16);
  for (let n = 1; n <= 5; n += 1) {
    expect(
      redirectSystemPath({ path: `${app}/session-transfer?code=c${n}&state=${state}`, initial: false }),
    ).toBeNull();
  }
  expect(takeAllSessionTransferReturns().map((ret) => ret.kind === 'code' && ret.code)).toEqual([
    'c1',
    'c2',
    'c3',
    'c4',
  ]);
});

test('a callback without a code tells its error', () => {
  expect(parseOAuthCallback('x://auth/callback?code=&error=denied&state=')).toEqual({
    kind: 'error',
    code: 'denied',
    state: null,
  });
});

test('a link without a language gets the fallback only where one is given', () => {
  const options = { fallbackLocale: 'de' };
  expect(qualifyTabDeepLink('/movie/x', LUMORA_TAB_DEEP_LINKS, options)).toBe('/de/(tabs)/(home)/movie/x');
  expect(qualifyTabDeepLink('/movie', LUMORA_TAB_DEEP_LINKS, options)).toBe('/de/movie');
});

test.each([
  [
    ['[locale]', '(tabs)', '(home)', 'movie', '[ref]'],
    { locale: 'en', ref: 'mv_X', q: 'a b' },
    '/(tabs)/(home)/movie/mv_X?q=a%20b',
  ],
  [['[locale]', '(tabs)', '(home)', 'movie', '[ref]'], { locale: 'en' }, null],
  [['[locale]', 'get', '[ref]'], { ref: 'mv_X' }, null],
  [['[locale]', '(tabs)', '(home)', 'support', 'guest', '[token]'], { token: 'a' }, null],
  [['[locale]', '(tabs)', '[...rest]'], { rest: ['a', 'b'], __x: '1' }, '/(tabs)/a/b'],
])('the screen %j with %j comes back as %s', (segments, params, href) => {
  expect(restorableHref(segments, params)).toBe(href);
});
