/*
 * Lists sample references with the bare form that each must yield, or null where it must be
 * refused, and condenses such a list into a fingerprint of eight hexadecimal digits. The rows are
 * plain data that a test runs through the parser one by one. The checksum writes them into one
 * text in table order and hashes that with 32-bit FNV-1a.
 */
import type { CatalogRef } from './catalogRefs';

export type CatalogRefVector = { input: string; bare: CatalogRef | null; why: string };

/** What every reader of references must agree on, for tests; the fingerprint tells whether two tables are the same. */
export const CATALOG_REF_VECTORS: readonly CatalogRefVector[] = [
  { input: 'mv_7X9K2M4P1Q-the-dark-knight', bare: 'mv_7X9K2M4P1Q', why: 'movie with a slug tail' },
  { input: 'mv_7X9K2M4P1Q', bare: 'mv_7X9K2M4P1Q', why: 'a bare movie id is unchanged' },
  { input: 'sr_4B2NHK8TQZ-breaking-bad', bare: 'sr_4B2NHK8TQZ', why: 'series with a tail' },
  {
    input: 'sn_9QW3MZ1XTB-breaking-bad-season-5',
    bare: 'sn_9QW3MZ1XTB',
    why: 'a season tail of four segments',
  },
  {
    input: 'ep_2KD8VN4RCP-breaking-bad-s05e14-ozymandias',
    bare: 'ep_2KD8VN4RCP',
    why: 'an episode tail embeds the series slug and the ordinal and is never parsed for meaning',
  },
  { input: 'pn_6TZ1XQ9MHB-bryan-cranston', bare: 'pn_6TZ1XQ9MHB', why: 'person with a tail' },
  { input: 'mv_7X9K2M4P1Q-', bare: 'mv_7X9K2M4P1Q', why: 'an empty tail after the hyphen still strips' },
  {
    input: '550e8400-e29b-41d4-a716-446655440000',
    bare: '550e8400-e29b-41d4-a716-446655440000',
    why: 'a UUID contains hyphens and is never cut at the first one',
  },
  {
    input: '550E8400-E29B-41D4-A716-446655440000',
    bare: '550E8400-E29B-41D4-A716-446655440000',
    why: 'UUIDs are case-insensitive',
  },
  {
    input: '550e8400-e29b-41d4-a716-446655440000-the-dark-knight',
    bare: null,
    why: 'a UUID with a tail is not a form the backend issues',
  },
  { input: '', bare: null, why: 'empty segment' },
  { input: 'not-an-id', bare: null, why: 'free text' },
  { input: 'mv_', bare: null, why: 'prefix with no body' },
  { input: 'mv_-the-dark-knight', bare: null, why: 'tail but no body' },
  { input: 'xx_7X9K2M4P1Q', bare: null, why: 'a type prefix outside the five' },
  { input: 'mv7X9K2M4P1Q', bare: null, why: 'missing underscore' },
  { input: 'mv_7X9K2M4P', bare: null, why: 'body one character short of 10' },
  { input: 'mv_7X9K2M4P1QQ', bare: null, why: 'body one character over 10' },
  { input: 'mv_7x9k2m4p1q', bare: null, why: 'lower-case body' },
  { input: 'mv_7X9K2M4P1I', bare: null, why: 'the alphabet excludes I' },
  { input: 'mv_LX9K2M4P1Q', bare: null, why: 'the alphabet excludes L' },
  { input: 'mv_OX9K2M4P1Q', bare: null, why: 'the alphabet excludes O' },
  { input: 'mv_UX9K2M4P1Q', bare: null, why: 'the alphabet excludes U' },
  { input: 'mv_7X9K2M4P1Q/extra', bare: null, why: 'a path separator is not a tail delimiter' },
  { input: 'sn_9QW3MZ1XTB ', bare: null, why: 'trailing white space is not trimmed away' },
];

const FNV_OFFSET_BASIS = 0x811c9dc5;
const FNV_PRIME = 0x01000193;

/**
 * Only input and bare count, so rewording a why leaves the fingerprint as it was, while moving a
 * row changes the hashed text.
 */
export function vectorsChecksum(
  vectors: readonly Pick<CatalogRefVector, 'input' | 'bare'>[] = CATALOG_REF_VECTORS,
): string {
  // A null is written as a space, so that a refused input and one with an empty bare form give
  // different texts.
  const table = vectors.map(({ input, bare }) => `${input}|${bare ?? ' '}`).join('');
  let hash = FNV_OFFSET_BASIS;
  // FNV-1a takes the XOR before the product. Math.imul keeps the low 32 bits exact, where a plain
  // product could pass 2^53 and lose them. Whole UTF-16 units are hashed, which matches a
  // byte-wise reader for ASCII text only.
  for (let i = 0; i < table.length; i += 1) hash = Math.imul(hash ^ table.charCodeAt(i), FNV_PRIME);
  // Math.imul gives a signed number, so the shift makes it unsigned; a set top bit would otherwise
  // print a minus sign. Padding keeps leading zeros: 0xabc becomes 00000abc.
  return (hash >>> 0).toString(16).padStart(8, '0');
}
