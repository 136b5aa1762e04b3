/*
 * Runs the shared table through the reference parser, then checks the kind lookup and the table's
 * fingerprint.
 */
import { catalogKindFromRef, isBareCatalogPublicId, toBareCatalogRef } from './catalogRefs';
import { CATALOG_REF_VECTORS, vectorsChecksum } from './catalogRefVectors';

test.each(CATALOG_REF_VECTORS)('$why: "$input"', ({ input, bare }) => {
  expect(toBareCatalogRef(input)).toBe(bare);
  // A UUID is its own bare form and yet no public id, which the hyphen check accounts for: a bare
  // public id never contains one.
  expect(isBareCatalogPublicId(input)).toBe(bare === input && !input.includes('-'));
});

test('a public id names its kind, a UUID does not', () => {
  expect(catalogKindFromRef('sn_9QW3MZ1XTB-breaking-bad-season-5')).toBe('season');
  expect(catalogKindFromRef('pn_6TZ1XQ9MHB-somebody')).toBe('person');
  // The UUID is accepted as a reference but fails the public id pattern, so no prefix is looked
  // up.
  expect(catalogKindFromRef('550e8400-e29b-41d4-a716-446655440000')).toBeNull();
  expect(catalogKindFromRef('xx_7X9K2M4P1Q')).toBeNull();
});

test('the fingerprint tells two tables apart', () => {
  const first = { input: 'a', bare: 'a' };
  const second = { input: 'b', bare: null };
  const fingerprints = [[], [first], [first, second], [second, first], [first, { input: 'b', bare: '' }]];
  expect(new Set(fingerprints.map((table) => vectorsChecksum(table))).size).toBe(fingerprints.length);
  // Without rows the loop never runs and the starting value comes out unchanged.
  expect(vectorsChecksum([])).toBe('811c9dc5');
  expect(vectorsChecksum([first])).toBe('284c7c43');
});
