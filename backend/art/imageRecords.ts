import type { CatalogRef } from '../../src/core/catalogRefs';
import type { ImageRecord } from '../../src/design/images/imageRecord';
import { bandsOf, type Picture, PICTURES } from './drawings';
import { thumbHashOf } from './thumbHash';

/** Part of each address: whoever keeps old drawings in a cache asks for the new ones after a change. */
export const EDITION = 1;

const hashes = new Map<string, string | undefined>();

function thumbhash(picture: Picture, ref: CatalogRef): string | undefined {
  const key = `${picture}/${ref}`;
  if (!hashes.has(key)) {
    const bands = bandsOf(picture, ref);
    hashes.set(key, bands.length > 0 ? thumbHashOf(bands, PICTURES[picture]) : undefined);
  }
  return hashes.get(key);
}

export function imageRecord(picture: Picture, ref: CatalogRef, origin: string): ImageRecord {
  const { width, height, widths } = PICTURES[picture];
  const url = (size: number) => `${origin}/art/${EDITION}/${picture}/${size}/${ref}.svg`;
  return {
    url: url(width),
    width,
    height,
    srcset: widths.map((size) => ({ url: url(size), width: size })),
    thumbhash: thumbhash(picture, ref),
  };
}
