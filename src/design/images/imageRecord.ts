import { listOf, number, or, shaped, text } from '../../core/narrow';

/** One sized variant of a picture. */
export type ImageRung = { url: string; width: number };

/** A picture as the backend sends it: poster, backdrop, still, cover, logo or photo. */
export type ImageRecord = {
  url: string;
  width: number | null;
  height: number | null;
  srcset?: ImageRung[];
  thumbhash?: string;
};

export const imageFrom = shaped<ImageRecord>(
  { url: text, width: or(number, null), height: or(number, null) },
  { srcset: listOf(shaped<ImageRung>({ url: text, width: number }, {})), thumbhash: text },
);
