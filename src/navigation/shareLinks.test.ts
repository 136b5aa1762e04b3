/*
 * Covers how share links carry the package prefix, which prefixes are refused, and how a message
 * joins its text and link.
 */
import { SHARE_ORIGIN_LUMORA } from '../core/routes/webOrigins';
import {
  lumoraLinkPrefixInForce,
  lumoraRecordShareUrl,
  personShareUrl,
  setLumoraLinkPrefix,
  shareMessage,
} from './shareLinks';

// The prefix is module state and would leak into the next test.
afterEach(() => setLumoraLinkPrefix(''));

test('a shared title names its package and nothing of its slug', () => {
  setLumoraLinkPrefix('/2');
  expect(lumoraRecordShareUrl('en', 'mv_0123456789-some-title')).toBe(
    `${SHARE_ORIGIN_LUMORA}/2/en/movie/mv_0123456789`,
  );
  expect(personShareUrl('lumora', 'en', 'mv_0123456789')).toBeNull();
});

// In turn: a leading zero, four digits, no slash, and two values that aren't strings.
test.each(['/0', '/1000', '2', 7, null])('the prefix %p is refused, and the one before it goes', (prefix) => {
  setLumoraLinkPrefix('/2');
  setLumoraLinkPrefix(prefix);
  expect(lumoraLinkPrefixInForce()).toBe('');
});

test('a message without words is the link alone', () => {
  expect(shareMessage('   ', 'u')).toBe('u');
  expect(shareMessage(' hello ', 'u')).toBe(' hello \nu');
});
