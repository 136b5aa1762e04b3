import type { CatalogKind, CatalogRef } from '../../src/core/catalogRefs';
import { hashOf } from './random';

const ALPHABET = '0123456789ABCDEFGHJKMNPQRSTVWXYZ';
const PREFIX: Record<CatalogKind, string> = {
  movie: 'mv',
  series: 'sr',
  season: 'sn',
  episode: 'ep',
  person: 'pn',
};

/** The same key keeps its public id for ever, so that links and tests stay good. */
export function publicId(kind: CatalogKind, key: string): CatalogRef {
  const body = [hashOf(`${kind}/${key}`), hashOf(`${key}/${kind}`)].flatMap((hash) =>
    [0, 5, 10, 15, 20].map((shift) => ALPHABET[(hash >>> shift) & 31]),
  );
  return `${PREFIX[kind]}_${body.join('')}`;
}

/** The readable tail of an address. */
export function slugOf(text: string): string {
  const plain = text
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replaceAll('œ', 'oe')
    .replaceAll('ø', 'o')
    .replaceAll('ß', 'ss')
    .replace(/['’]/g, '');
  return plain.replace(/[^a-z0-9]+/g, '-').replace(/^-|-$/g, '');
}

/** What members make has ids of another kind. */
export function collectionId(key: string): string {
  const hex = ['a', 'b', 'c', 'd']
    .map((part) => hashOf(`${key}/${part}`).toString(16).padStart(8, '0'))
    .join('');
  return [
    hex.slice(0, 8),
    hex.slice(8, 12),
    `4${hex.slice(13, 16)}`,
    `8${hex.slice(17, 20)}`,
    hex.slice(20),
  ].join('-');
}
