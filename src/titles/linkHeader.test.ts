/*
 * Checks what a record's `Link` header yields, using one header that mixes quoted, bare, repeated
 * and incomplete entries, and then inputs that hold no usable link.
 */
import { parseCatalogLinkSet } from './linkHeader';

const site = 'https://site.example';

test('a record’s links are read from its header', () => {
  // The commas in the first address and title mustn't split the entry. Later duplicates (`/other`,
  // `/en-2`) lose to the first, whereas both `/s1` links are kept.
  const header = [
    `<${site}/en/movie/a,b>; rel="canonical"; title="One, two; \\"three\\""`,
    `<${site}/other>; rel=canonical`,
    `<${site}/en>; rel="alternate"; hreflang="x-default"`,
    `<${site}/pt>; REL="Alternate"; hreflang=PT-BR`,
    `<${site}/en>; rel=alternate; hreflang=en`,
    `<${site}/en-2>; rel=alternate; hreflang=en`,
    `<${site}/feed>; rel=alternate`,
    `<>; rel=canonical`,
    `<${site}/no-relation>`,
    `</s1>; rel="related prefetch"`,
    `</s1>; rel=related`,
  ].join(', ');
  expect(parseCatalogLinkSet(header)).toEqual({
    canonical: `${site}/en/movie/a,b`,
    xDefault: `${site}/en`,
    alternates: { 'pt-br': `${site}/pt`, en: `${site}/en` },
    related: ['/s1', '/s1'],
  });
});

test.each([null, undefined, '', 'nonsense', '<half'])('%j names no links', (header) => {
  expect(parseCatalogLinkSet(header)).toEqual({
    canonical: null,
    xDefault: null,
    alternates: {},
    related: [],
  });
});
