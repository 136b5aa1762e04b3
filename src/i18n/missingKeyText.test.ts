/*
 * Checks the words made from a missing key's last part.
 */
import { humaniseMissingKey } from './missingKeyText';

// `a12b` splits into `a1`, `2` and `b`, since a code may not run into a small letter. `é` yields
// no words, so the whole key returns.
test.each([
  ['auth.sessionExpired', 'Session expired'],
  ['errors.apiTimeout', 'API timeout'],
  ['x.myURLs', 'My URLs'],
  ['x.oauth_callbackUrl', 'OAuth callback URL'],
  ['x.IMDbRating', 'IMDb rating'],
  ['x.s3Bucket', 'S3 bucket'],
  ['x.URLPath', 'URL path'],
  ['x.a12b', 'A1 2 b'],
  ['x.2FA', '2 fa'],
  ['x.CDNs', 'Cdns'],
  ['a.b.', 'B'],
  ['x.é', 'x.é'],
  ['', ''],
])('%p reads %p', (key, words) => {
  expect(humaniseMissingKey(key)).toBe(words);
});
