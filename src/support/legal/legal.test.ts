/*
 * Holds the legal texts, the parser of their bodies and the link finder to one another. The first
 * group runs the real documents of both sets through `parseLegalBody` and `legalSpans`, so a slip
 * in a text fails here as well as a slip in the code. The tests after it use small made-up inputs
 * to fix the language fallback, the ends of links and the block structure.
 */
import { neededSettings } from '../../../plugins/releaseSettings';
import { LUMORA_LEGAL_SET, OMBRIN_SET } from '../../core/app/appIdentity';
import { settings } from '../../core/app/settings';
import { t } from '../../i18n/translate';
import { parseLegalBody } from './legalBody';
import { documentsForSet, lumoraDocument, type LegalDocument } from './legalDocuments';
import { legalSpans, pickLegalText } from './legalText';

const KEYS = ['privacy', 'terms', 'content-policy', 'delete-account', 'support', 'child-safety'];
const SETS = ['lumora', 'lumora-ombrin'];

/** A heading, a list or a paragraph, each alone between blank lines and without spaces at its ends. */
const BLOCK = /^(?:#{2,3} \S.*|- \S.*(?:\n- \S.*)*|[^\s#*-].*)(?<=\S)$/;

/**
 * Throws with the set and key in the message, so that a missing document isn't reported as an
 * unreadable property of undefined.
 */
const english = (set: string, key: string) => {
  const text = documentsForSet(set)?.[key]?.locales.en;
  if (!text) throw new Error(`${set} has no ${key}`);
  return text;
};

describe('the documents', () => {
  test('each build shows those of its firm, by their exact keys', () => {
    expect(lumoraDocument('terms')).toMatchObject({
      documentKey: 'terms',
      versionLabel: LUMORA_LEGAL_SET.termsLabel,
    });
    expect(documentsForSet('lumora-ombrin')?.terms?.versionLabel).toBe(OMBRIN_SET.termsLabel);
    // Near misses in case and spacing find nothing. `constructor`, like `toString` below, is a
    // name that plain objects inherit, so a bare index lookup would return a function for it.
    for (const key of ['Terms', ' terms', 'cookies', 'constructor', '', undefined])
      expect(lumoraDocument(key)).toBeNull();
    expect(documentsForSet('toString')).toBeUndefined();
  });

  // Pairs each set with each key, two sets by six keys, which gives twelve cases.
  test.each(SETS.flatMap((set) => KEYS.map((key) => [set, key])))('%s, %s, reads as one', (set, key) => {
    const { body } = english(set, key);
    const { preamble, sections } = parseLegalBody(body);
    expect(preamble.map(({ kind }) => kind)).toEqual(['paragraph', 'paragraph']);
    expect(sections.every(({ blocks }) => blocks.length > 0)).toBe(true);
    expect(sections.slice(-2).map(({ heading }) => heading)).toEqual(['Changes', 'Language']);

    // Keeps the offending blocks instead of a yes or no, so a failure prints them. A surplus blank
    // line is caught too: `a\n\n\nb` splits into `a` and `\nb`, and the second starts with white
    // space.
    expect(body.split('\n\n').filter((block) => !BLOCK.test(block))).toEqual([]);
    // Spans of plain text have no `href`; the empty array makes `flatMap` drop them.
    const links = legalSpans(body).flatMap(({ href }) => href ?? []);
    expect(new Set(links)).toContain(`mailto:${settings.supportAddresses.lumora}`);
    expect(links.filter((href) => !href.startsWith('mailto:'))).toEqual([]);
  });

  test.each([
    ['terms', ['settings.nav.statements']],
    ['privacy', ['nav.settings', 'settings.nav.dataExport', 'ads.privacy.row', 'settings.nav.statements']],
    ['delete-account', ['nav.settings', 'settings.dangerZone', 'settings.nav.deleteAccount']],
    ['support', ['nav.helpSupport', 'catalog.report.trigger', 'settings.help.reportDoor']],
    ['child-safety', ['community.report.action', 'community.reportReason.CHILD_SAFETY']],
  ])('%s names buttons as the app does', (key, labels) => {
    // The label comes from the translations, so renaming a button without changing the document
    // fails here.
    for (const label of labels) expect(english('lumora', key).body).toContain(`“${t('en', label)}”`);
  });

  test.each([
    ['com.tavorina.movieslumora', 'lumora'],
    ['com.tavorina.lumoraapp', 'lumora-ombrin'],
  ])('a release of %s names no example', (APP_PACKAGE, set) => {
    // The documents are written while their module loads. The settings therefore have to be in
    // place first, and the module has to be loaded afresh, since the copy imported at the top is
    // already built.
    const environment = jest.replaceProperty(process, 'env', {
      ...process.env,
      ...Object.fromEntries(neededSettings({ APP_PACKAGE }).map((name) => [name, 'told'])),
    });
    jest.isolateModules(() => {
      const { documentsForSet: told } = require('./legalDocuments') as typeof import('./legalDocuments');
      expect(JSON.stringify(told(set))).not.toMatch(/\.example|an example|another example|Example/);
    });
    environment.restore();
  });

  test('notices by post go to the firm that operates the build', () => {
    // The line breaks on both sides make sure that the address is a whole point of a list, not a
    // piece of a longer line.
    expect(english('lumora', 'content-policy').body).toContain(`\n- ${settings.noticePostal}\n`);
    expect(english('lumora-ombrin', 'content-policy').body).toContain(`\n- ${settings.noticePostalOmbrin}\n`);
  });
});

test.each([
  ['de', 'de'],
  ['fr', 'en'],
  ['en', 'en'],
] as const)('a document is read in %s as written in %s', (locale, expected) => {
  const text = { heading: '', body: '' };
  expect(pickLegalText({ locales: { de: text, en: text } }, locale)?.locale).toBe(expected);
  expect(pickLegalText({ locales: { de: text } } satisfies Pick<LegalDocument, 'locales'>, 'fr')).toBeNull();
});

// Links stand in brackets.
test.each([
  ['Write to [a.b@c-d.example].', 'the stop is no part'],
  ['[https://a.example/b_(c)]?! (see [https://a.example])', 'brackets of its own stay'],
  ['“[https://a.example]”，[https://b.example]。', 'marks of other scripts'],
  ['[https://me@a.example] [b@c.example]', 'a mail address in a link'],
  ['http://a.example HTTPS://a.example a.example https://... a@b a@b.c', 'none of these'],
  ['[a@b.example]-1 ü[m@b.example]', 'what is glued on'],
])('%s: %s', (marked) => {
  const text = marked.replace(/[[\]]/g, '');
  // The brackets mark the expected links and are taken out before the call. Putting them back
  // around each span with an `href` must give the marked text again, which also proves that no
  // character is lost between spans.
  const spans = legalSpans(text);
  expect(spans.map((span) => (span.href ? `[${span.text}]` : span.text)).join('')).toBe(marked);
});

test('a body becomes paragraphs, headings and lists', () => {
  const body = `One
line
### Of the preamble
- a
-   b
then

- c
## First
## Second\r
#### four
  * star`;
  // The last paragraph has three spaces because only line ends are trimmed: the joining space is
  // followed by the two that indent `* star`. The `\r` after `Second` goes the same way as other
  // trailing white space.
  expect(parseLegalBody(body)).toEqual({
    preamble: [
      { kind: 'paragraph', text: 'One line' },
      { kind: 'subheading', text: 'Of the preamble' },
      { kind: 'list', items: ['a', 'b'] },
      { kind: 'paragraph', text: 'then' },
      { kind: 'list', items: ['c'] },
    ],
    sections: [
      { heading: 'First', blocks: [] },
      { heading: 'Second', blocks: [{ kind: 'paragraph', text: '#### four   * star' }] },
    ],
  });
});
