/*
 * Checks which addresses get the in-app marker, how it is read back, and whose legal pages are
 * known.
 */
import { hasInAppMarker, legalOriginFor, markInAppSiteUrl, registerLegalOrigin } from './webOrigins';

const site = 'https://lumora.example';

// Scheme and host must both match, so `http` and `www` come back unchanged. Setting the marker
// also removes a second `from`.
test.each([
  [`${site}/en/terms`, `${site}/en/terms?from=app`],
  [`${site}/en/terms?a=1#terms`, `${site}/en/terms?a=1&from=app#terms`],
  [`${site}/en?from=app&from=web`, `${site}/en?from=app`],
  [`${site}/en?from=web`, `${site}/en?from=web`],
  ['http://lumora.example/en', 'http://lumora.example/en'],
  ['https://www.lumora.example/en', 'https://www.lumora.example/en'],
  ['mailto:help@lumora.example', 'mailto:help@lumora.example'],
  ['/en/terms', '/en/terms'],
])('%s opens as %s', (url, expected) => {
  expect(markInAppSiteUrl(url, site)).toBe(expected);
});

test('only the first marker counts', () => {
  expect(['?from=app', 'from=app&x=1', 'from=web&from=app'].map(hasInAppMarker)).toEqual([true, true, false]);
});

// The registration is module state and outlasts this test. `lumora` is answered before that state
// is looked at, so registering it changes nothing.
test('one sister app at a time has legal pages, and none can take over ours', () => {
  registerLegalOrigin('lumora', 'https://elsewhere.example');
  expect(legalOriginFor('lumora')).toBe(site);
  registerLegalOrigin('tavorin', 'https://tavorin.example');
  expect([legalOriginFor('tavorin'), legalOriginFor('tavorina')]).toEqual(['https://tavorin.example', null]);
});
