/*
 * Checks `translate` from lookup to finished text, using small catalogues in place of the real
 * ones. `configOf` builds the configuration around them, and the tables then go through plural
 * blocks, placeholders, borrowed English texts and keys that name no text.
 */
import type { MessageTree } from './catalogues';
import { isSupportedLocale } from './locales';
import { translate, type MessageParams, type TranslationConfig } from './messageFormat';

const none: MessageTree = {};
/**
 * Shared and not cleared between cases, so only its last call is checked.
 */
const warnMissing = jest.fn();

/**
 * The type demands a catalogue for each language; those not given are empty, so their lookups fall
 * through to English.
 */
function configOf(catalogues: { en?: MessageTree; de?: MessageTree; ar?: MessageTree }): TranslationConfig {
  const { en = none, de = none, ar = none } = catalogues;
  return {
    messages: {
      ...{ en, de, ar, zh: none, 'zh-TW': none, es: none, pt: none, 'pt-PT': none, hi: none, ru: none },
      ...{ ja: none, ko: none, fr: none, tr: none, it: none, vi: none, th: none },
    },
    defaultLocale: 'en',
    isSupportedLocale,
    builtInParams: { appName: 'Lumora' },
    warnMissing,
  };
}

const POSTS = '{count, plural, =0 {No posts} one {# post} other {# posts}}';
const ADDED =
  '{count, plural, =0 {Added {title}} one {Added {title} and # more title} other {Added {title} and # more titles}}';

// A block without a usable number stays as written, though placeholders inside it are still
// filled, as in the second `ADDED` row. `-0` prints as `0` and so meets `=0`; `1e3` is not plain
// digits. Of two `other` branches the later wins. Filling is a single pass, so a value of `{x}` is
// not filled again.
test.each<[string, MessageParams, string]>([
  [POSTS, { count: 0 }, 'No posts'],
  [POSTS, { count: -0 }, 'No posts'],
  [POSTS, { count: 1 }, '1 post'],
  [POSTS, { count: 1234 }, '1,234 posts'],
  [POSTS, { count: ' 12 ' }, '12 posts'],
  [POSTS, { count: '1e3' }, POSTS],
  [POSTS, { count: true }, POSTS],
  [POSTS, {}, POSTS],
  [ADDED, { count: 2, title: 'Dune' }, 'Added Dune and 2 more titles'],
  [ADDED, { title: 'Dune' }, ADDED.replaceAll('{title}', 'Dune')],
  ['{n, plural, one {{count} save} other {{count} saves}}', { n: 1, count: '1' }, '1 save'],
  ['{n, plural, one {# save}}', { n: 1 }, '{n, plural, one {# save}}'],
  ['{n, plural, other {#} rest}', { n: 1 }, '{n, plural, other {#} rest}'],
  ['{n, plural, other {a} other {b}}', { n: 1 }, 'b'],
  ['{n, plural, other {#: {m, plural, one {# hit} other {# hits}} {#}}}', { n: 5, m: 1 }, '5: 1 hit {#}'],
  ['{n, plural, other {#}} {n, plural, other {#}', { n: 3 }, '3 {n, plural, other {#}'],
  ['{appName}: {count}, {none}', { count: 1234, none: null }, 'Lumora: 1234, {none}'],
  ['{gone} {constructor}', {}, '{gone} {constructor}'],
  ['{appName}', { appName: '{x}', x: 'twice' }, '{x}'],
])('%s with %j', (text, params, expected) => {
  expect(translate(configOf({ en: { text } }), 'en', 'text', params)).toBe(expected);
});

test('each language has its own plurals, and a borrowed English text keeps the English ones', () => {
  const ar = {
    posts: '{n, plural, =0 {=0} zero {zero} one {one} two {two} few {few} many {many} other {other}}',
  };
  const config = configOf({ ar, en: { lone: '{n, plural, one {# post} other {# posts}}' } });
  // An exact `=0` beats the category `zero`. The rest goes by the last two digits: 103 leaves 3,
  // `few`; 11 is `many`; 100 leaves 0, `other`.
  const arabic = [0, 1, 2, 3, 10, 11, 100, 103].map((n) => translate(config, 'ar', 'posts', { n }));
  expect(arabic.join(' ')).toBe('=0 one two few few many other few');
  // The English rule picks `other`, while the number is grouped the German way.
  expect(translate(config, 'de', 'lone', { n: 1234 })).toBe('1.234 posts');
});

// These end on a group, on a missing name, or try to go below a text.
test.each(['group', '', 'group..leaf', 'group.leaf.deeper'])('%p names no text', (key) => {
  expect(translate(configOf({ en: { group: { leaf: 'Leaf' } } }), 'zh-tw', key)).toBe(key);
  // `zh-tw` is not an exact code, so the language reported is the default.
  expect(warnMissing).toHaveBeenLastCalledWith(key, 'en');
});
