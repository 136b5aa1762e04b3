/*
 * Pins down the rules for reports with tables of typed text and expected results: how words are
 * counted, when a description is enough, which drafts are refused and what a body carries. It also
 * covers the references a reader may type and the reasons given for a link.
 */
import { SHOWCASE } from '../../../backend/data/showcase';
import {
  buildReportBody,
  countReportWords,
  hasCopyrightStatements,
  isReportDescriptionSufficient,
  validateReportDraft,
  type ReportDraft,
} from './reportRules';
import { isHandoffReportReasonSufficient } from './handoffReport';
import { typedReportRef } from './steps/stepRules';

// The apostrophe splits "don't" in two. "映画2024" is one word for its two dense letters and one for
// the digits; nine kana make three words, eight make two. Combining marks alone make none. In
// "<<a>b>" the tag runs from the first bracket to the first closing one, which leaves "b>".
test.each([
  ['the sound is much quieter', 5],
  ["don't", 2],
  ['映画2024', 2],
  ['あいうえおかきくけ', 3],
  ['あいうえおかきく', 2],
  ['映', 1],
  ['\u0301\u0302', 0],
  ['one <b>two</b> three', 3],
  ['a < b', 2],
  ['<<a>b>', 1],
])('"%s" counts %i', (text, words) => {
  expect(countReportWords(text)).toBe(words);
});

// The first two differ by one character, 14 against 15. The third is long enough until its tags
// are removed, and the fourth has the length but four words.
test.each([
  ['aa bb cc dd ee', false],
  ['aa bb cc dd eee', true],
  ['<i>a b c d e</i>', false],
  ['four words are not', false],
])('"%s" says enough: %s', (text, enough) => {
  expect(isReportDescriptionSufficient(text)).toBe(enough);
});

/**
 * The name is filled in, so the first problem found in the address cases below is the one with the
 * address.
 */
const draft: ReportDraft = { contentRef: SHOWCASE.getOne, reason: 'unlawful', guestName: 'Rosa' };
const reason = {
  reason: 'unlawful',
  label: '',
  description: '',
  guestAllowed: true,
  requiresContactDetails: true,
};

test.each([
  ['a@b.c', undefined],
  ['', 'required'],
  ['a@b', 'invalid'],
  ['@b.c', 'invalid'],
  ['a@.b', 'invalid'],
  ['a@b.', 'invalid'],
  ['a@b@c.d', 'invalid'],
  ['a b@c.d', 'invalid'],
  [`${'a'.repeat(250)}@b.c`, undefined],
  [`${'a'.repeat(251)}@b.c`, 'too-long'],
])('a guest’s address %s is %s', (guestEmail, code) => {
  expect(validateReportDraft({ ...draft, guestEmail }, reason, false)[0]?.code).toBe(code);
  // The same addresses raise nothing for a member, whose contact details aren't checked.
  expect(validateReportDraft({ ...draft, guestEmail }, reason, true)).toEqual([]);
});

test('an empty draft says what is missing, in the order of the form', () => {
  // Without a chosen reason the contact details aren't asked for, so the list ends with the note.
  expect(validateReportDraft({ contentRef: ' ', reason: '', note: 'a'.repeat(4001) }, null, false)).toEqual([
    { field: 'contentRef', code: 'required' },
    { field: 'reason', code: 'required' },
    { field: 'note', code: 'too-long' },
  ]);
});

test('a report carries only what concerns it', () => {
  const full = {
    ...draft,
    note: ' So it is ',
    guestEmail: ' ',
    goodFaithStatement: true,
    accuracyStatement: true,
    signature: 'Rosa',
  };
  const key = 'k'.repeat(130);
  const { contentRef } = draft;
  // The strict comparison also fails on keys that are present but undefined, so it proves they are
  // absent.
  expect(buildReportBody(full, false, key)).toStrictEqual({
    contentRef,
    reason: 'unlawful',
    note: 'So it is',
    guestName: 'Rosa',
    idempotencyKey: key.slice(0, 128),
  });
  // The reason is trimmed before it is compared, so the statements stay; the guest's name goes
  // because the sender is signed in.
  expect(buildReportBody({ ...full, reason: ' copyright ' }, true)).toStrictEqual({
    contentRef,
    reason: 'copyright',
    note: 'So it is',
    goodFaithStatement: true,
    accuracyStatement: true,
    signature: 'Rosa',
  });
  expect(hasCopyrightStatements({ ...full, signature: '<b>…</b>' })).toBe(false);
});

const ref = SHOWCASE.getOne;

// An id has to be in its own case here: in small letters it names nothing.
test.each([
  ['an id', ` ${ref} `, ref],
  ['an id with its name', `${ref}-the-general`, ref],
  ['a page link', `https://lumora.example/en/movie/${ref}-the-general?x=1`, ref],
  ['a path', `/de/movie/${ref}`, ref],
  ['an id in small letters', ref.toLowerCase(), null],
  ['a UUID', '550e8400-e29b-41d4-a716-446655440000', null],
  ['a title', 'The General', null],
])('%s names the title', (_, typed, expected) => {
  expect(typedReportRef(typed)).toBe(expected);
});

test.each([
  [' a…b ', false],
  ['ab1', true],
  ['１２３', true],
  ['a'.repeat(501), false],
])('a link’s report "%s" can go: %s', (text, expected) => {
  expect(isHandoffReportReasonSufficient(text)).toBe(expected);
});
