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
