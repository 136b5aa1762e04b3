import type { ImageRecord } from '../../src/design/images/imageRecord';

/** Each kind of picture, with its full size and the widths in which it is served. */
const SIZES = {
  poster: { width: 1000, height: 1500, widths: [160, 240, 342, 500, 780, 1000] },
  backdrop: { width: 1920, height: 1080, widths: [320, 480, 780, 1280, 1920] },
  titled: { width: 1920, height: 1080, widths: [320, 480, 780, 1280, 1920] },
  still: { width: 1280, height: 720, widths: [240, 400, 640, 1280] },
  portrait: { width: 600, height: 900, widths: [96, 185, 300, 600] },
  logo: { width: 800, height: 320, widths: [300, 500, 800] },
} as const;

export type Picture = keyof typeof SIZES;

/** A new drawing gets a new number, so that nobody keeps an old one from a cache. */
const EDITION = 1;

export function pictureSize(picture: Picture) {
  return SIZES[picture];
}

export function imageRecord(picture: Picture, ref: string, origin: string): ImageRecord {
  const { width, height, widths } = SIZES[picture];
  const url = (size: number) => `${origin}/art/${EDITION}/${picture}/${size}/${ref}.svg`;
  return {
    url: url(width),
    width,
    height,
    srcset: widths.map((size) => ({ url: url(size), width: size })),
  };
}
