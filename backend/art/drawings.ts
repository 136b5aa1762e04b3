import type { CatalogRef } from '../../src/core/catalogRefs';
import { catalogue } from '../data/catalogue';
import { tonesOf } from './colours';
import { backdropOf, logoOf, stillOf, titledBackdropOf } from './landscapes';
import { portraitOf, portraitTones } from './portraits';
import { posterBands, posterOf } from './posters';

/** Each kind of picture, with its full size and the widths in which it is served. */
export const PICTURES = {
  poster: { width: 1000, height: 1500, widths: [160, 240, 342, 500, 780, 1000] },
  backdrop: { width: 1920, height: 1080, widths: [320, 480, 780, 1280, 1920] },
  titled: { width: 1920, height: 1080, widths: [320, 480, 780, 1280, 1920] },
  still: { width: 1280, height: 720, widths: [240, 400, 640, 1280] },
  portrait: { width: 600, height: 900, widths: [96, 185, 300, 600] },
  logo: { width: 800, height: 320, widths: [300, 500, 800] },
} as const;

export type Picture = keyof typeof PICTURES;

/** The picture as SVG; undefined where there is nothing to draw. */
export function drawingOf(picture: Picture, ref: CatalogRef): string | undefined {
  const { titleByRef, episodeByRef, personByRef } = catalogue();
  if (picture === 'portrait') {
    const person = personByRef.get(ref);
    return person && portraitOf(person);
  }
  if (picture === 'still') {
    const place = episodeByRef.get(ref);
    return place && stillOf(place.series, place.episode);
  }
  const title = titleByRef.get(ref);
  const draw = { poster: posterOf, backdrop: backdropOf, titled: titledBackdropOf, logo: logoOf }[picture];
  return title && draw(title);
}

/** The picture's colours from top to bottom, to stand in for it. Letters on nothing have none. */
export function bandsOf(picture: Picture, ref: CatalogRef): string[] {
  const { titleByRef, episodeByRef, personByRef } = catalogue();
  if (picture === 'portrait') {
    const person = personByRef.get(ref);
    if (!person) return [];
    const { skyTop, mid } = portraitTones(person);
    return [skyTop, mid, skyTop];
  }
  const title = titleByRef.get(ref) ?? episodeByRef.get(ref)?.series;
  if (!title || picture === 'logo') return [];
  if (picture === 'poster') return posterBands(title);
  const { skyTop, skyLow, near } = tonesOf(title.palette);
  return [skyTop, skyLow, near];
}
