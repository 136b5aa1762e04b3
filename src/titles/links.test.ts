/*
 * Follows addresses through their whole life in the app: reading a record out of a link, moving to
 * its canonical route, building the address to share, and choosing a route for links from outside
 * or from push messages. The last test covers the titles remembered from pressed cards.
 */
import { SITE_ORIGIN } from '../core/routes/webOrigins';
import {
  catalogRedirectTarget,
  catalogShareUrl,
  inboundUrlFromNotification,
  parseCatalogDeepLink,
  resolveInboundUrl,
} from './links';
import { noteRecordTitle, recordTitleHint } from './titleHints';

/**
 * The reference keeps its slug; parsing doesn't cut it down to the bare id.
 */
const film = { locale: 'en', kind: 'movie', ref: 'mv_7X9K2M4P1Q-the-general' };
const path = '/en/movie/mv_7X9K2M4P1Q-the-general';

// Query, fragment and the deeper "/credits" don't change which record is meant. The reference
// ending in "100%" is refused because its escape is broken.
test.each([
  [SITE_ORIGIN + path, film],
  [`${SITE_ORIGIN}/12${path}?from=x#top`, film],
  [`lumora:/${path}`, film],
  [`exp://127.0.0.1:8081/--${path}/credits`, film],
  ['/en/collections/abc', null],
  ['/en/movie', null],
  ['/en/movie/mv_7X9K2M4P1Q-100%', null],
  [null, null],
])('%s leads to a record', (url, link) => {
  expect(parseCatalogDeepLink(url)).toEqual(link);
});

// A missing slug or another spelling of "läufer" is no reason to move. Another kind is, and so is
// a canonical path that goes deeper than the record.
test.each([
  ['movie', 'mv_7X9K2M4P1Q', '/movie/mv_7X9K2M4P1Q-the-general', null],
  ['movie', 'mv_7X9K2M4P1Q-l%C3%A4ufer', '/movie/mv_7X9K2M4P1Q-läufer', null],
  ['movie', 'mv_7X9K2M4P1Q', '/series/sr_4B2NHK8TQZ-judex', '/en/series/sr_4B2NHK8TQZ-judex'],
  ['movie', 'mv_7X9K2M4P1Q', '/movie/mv_7X9K2M4P1Q/extras', '/en/movie/mv_7X9K2M4P1Q/extras'],
  ['movie', 'mv_7X9K2M4P1Q', '', null],
] as const)('/en/%s/%s with the canonical path %s moves to %s', (kind, ref, canonical, target) => {
  expect(catalogRedirectTarget('en', kind, ref, canonical)).toBe(target);
});

// A relative canonical target isn't a web address, so the second row is built from the site, the
// locale and the path.
test.each([
  [`<https://a.example/x>; rel=canonical`, '/movie/x', 'https://a.example/x'],
  ['</movie/x>; rel=canonical', '/movie/x', 'https://site.example/en/movie/x'],
  [' HTTPS://a.example/x ', '', 'HTTPS://a.example/x'],
  [null, null, null],
])('the share address of %s and %s', (links, canonical, url) => {
  expect(catalogShareUrl(links, 'https://site.example', 'en', canonical)).toBe(url);
});

// "EN" is supported but differs from the route's "en", so the app must navigate itself. "xx" falls
// back to "de" and counts as downgraded. `toMatchObject` checks only the fields listed in a row.
test.each([
  ['/EN/movie/mv_1', { route: '/en/movie/mv_1', shouldNavigate: true, localeDowngraded: false }],
  ['/en/movie/mv_1', { route: '/en/movie/mv_1', shouldNavigate: false }],
  ['/xx/movie/mv_1', { route: '/de/movie/mv_1', shouldNavigate: true, localeDowngraded: true }],
  ['/xx/help', { kind: 'unknown', route: '/de', requestedLocale: 'xx', localeDowngraded: true }],
  ['', { kind: 'unknown', route: '/de', requestedLocale: null, shouldNavigate: false }],
])('the link %s resolves to %j', (url, resolution) => {
  expect(resolveInboundUrl(url, { fallbackLocale: 'de' })).toMatchObject(resolution);
});

test('a push message’s first usable link counts', () => {
  // The order of the known keys decides, not that of the payload: the empty `actionUrl` is passed
  // over and `url` comes before `path`.
  expect(inboundUrlFromNotification({ path: '/p', url: '/u', actionUrl: '' })).toBe('/u');
  expect(inboundUrlFromNotification('text')).toBeNull();
});

test('the titles of the last 50 pressed cards are known ahead', () => {
  const press = (n: number) => noteRecordTitle(`/en/movie/mv_${n}-%C3%A9t%C3%A9?from=home`, ` Film ${n} `);
  for (let n = 0; n < 50; n += 1) press(n);
  // Pressing card 0 again makes it recent, so the 51st title pushes out card 1 instead. The blank
  // title that follows mustn't replace "Film 50".
  press(0);
  press(50);
  noteRecordTitle('/en/movie/mv_50-été', ' ');
  expect([0, 1, 50].map((n) => recordTitleHint(`mv_${n}-été`))).toEqual(['Film 0', null, 'Film 50']);
});
