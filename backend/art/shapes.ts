/*
 * Turns numbers and colours into SVG markup held in plain strings. Small helpers return one
 * element, and the larger ones combine them with the measures and colours of a Stage, so a scene
 * is just these strings joined and wrapped by svg. The only state that moves on between calls is
 * the Stage's random source.
 */
import type { Random } from '../data/random';
import type { Tones } from './colours';

/** Where a scene is drawn: any format, with its own colours and its own luck. */
export type Stage = { w: number; h: number; tones: Tones; random: Random };

/**
 * One decimal keeps the markup short: 12.34 becomes 12.3 and 5.04 becomes 5. Sizes under 0.05
 * become 0, so very thin strokes vanish.
 */
const n = (value: number) => String(Math.round(value * 10) / 10);

/**
 * `more` is pasted in right after the last attribute, so it must begin with its own space, as the
 * result of opacity does.
 */
export const rect = (x: number, y: number, w: number, h: number, fill: string, more = '') =>
  `<rect x="${n(x)}" y="${n(y)}" width="${n(w)}" height="${n(h)}" fill="${fill}"${more}/>`;

export const disc = (x: number, y: number, r: number, fill: string, more = '') =>
  `<circle cx="${n(x)}" cy="${n(y)}" r="${n(r)}" fill="${fill}"${more}/>`;

export const ring = (x: number, y: number, r: number, stroke: string, width: number, more = '') =>
  `<circle cx="${n(x)}" cy="${n(y)}" r="${n(r)}" fill="none" stroke="${stroke}" stroke-width="${n(width)}"${more}/>`;

export const poly = (points: readonly (readonly [number, number])[], fill: string, more = '') =>
  `<path d="M${points.map(([x, y]) => `${n(x)} ${n(y)}`).join('L')}Z" fill="${fill}"${more}/>`;

export const line = (
  x1: number,
  y1: number,
  x2: number,
  y2: number,
  stroke: string,
  width: number,
  more = '',
) =>
  `<path d="M${n(x1)} ${n(y1)}L${n(x2)} ${n(y2)}" stroke="${stroke}" stroke-width="${n(width)}" fill="none"${more}/>`;

/** A path in units of `scale`, moved to x and y. */
export const shape = (d: string, x: number, y: number, scale: number, fill: string, more = '') =>
  `<path d="${d}" transform="translate(${n(x)} ${n(y)}) scale(${scale.toFixed(4)})" fill="${fill}"${more}/>`;

export const opacity = (value: number) => ` opacity="${value}"`;

/**
 * Calls `draw` in index order, which fixes the order of random draws inside it; a count of 0 gives
 * an empty string.
 */
export const times = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, index) => draw(index)).join('');

/**
 * `slice` scales the picture until it covers its box and cuts off what sticks out, evenly on both
 * sides.
 */
export function svg(w: number, h: number, drawn: string): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${w} ${h}" preserveAspectRatio="xMidYMid slice">${drawn}</svg>`;
}

/**
 * Belongs first in a scene, because its rectangle covers the whole stage.
 */
export function sky({ w, h, tones }: Stage): string {
  return (
    `<defs><linearGradient id="sky" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="${tones.skyTop}"/>` +
    `<stop offset="1" stop-color="${tones.skyLow}"/></linearGradient></defs>${rect(0, 0, w, h, 'url(#sky)')}`
  );
}

export function stars({ w, h, tones, random }: Stage, count = 60, down = 0.6): string {
  return times(count, () =>
    disc(
      random.between(0, w),
      random.between(0, h * down),
      random.between(0.6, 2.6),
      tones.glow,
      opacity(Number(random.between(0.35, 0.9).toFixed(2))),
    ),
  );
}

/** Light that stands in the air around a point. */
export function rays(
  x: number,
  y: number,
  reach: number,
  count: number,
  fill: string,
  share = 0.5,
  turn = 0,
): string {
  // Each ray gets an equal slot and fills `share` of it: 26 rays at 0.5 are about 6.9 degrees wide
  // with gaps as wide. `turn` counts in slots, not degrees.
  return times(count, (i) => {
    const a = ((i + turn) / count) * Math.PI * 2;
    const b = a + (Math.PI * 2 * share) / count;
    return poly(
      [
        [x, y],
        [x + Math.cos(a) * reach, y + Math.sin(a) * reach],
        [x + Math.cos(b) * reach, y + Math.sin(b) * reach],
      ],
      fill,
    );
  });
}

/** Rolling ground from edge to edge, `rise` high at its crests. */
export function hills({ w, h, random }: Stage, y: number, rise: number, fill: string): string {
  const steps = 4;
  const step = w / steps;
  // `h` is only where the ground closes at the bottom, so a caller may pass a horizon instead of
  // the picture's height.
  let d = `M0 ${n(h)}L0 ${n(y + random.between(-rise, rise))}`;
  for (let i = 0; i < steps; i += 1) {
    // This end is also the start of the next curve, which keeps the ridge unbroken. A curve only
    // leans towards its middle point, so crests stay within 1.3 `rise` above y.
    const end = y + random.between(-rise, rise);
    d += `Q${n(i * step + step / 2)} ${n(y + random.between(-1.6, 1.2) * rise)} ${n((i + 1) * step)} ${n(end)}`;
  }
  return `<path d="${d}L${n(w)} ${n(h)}Z" fill="${fill}"/>`;
}

/** Jagged mountains, with snow where `snow` names a colour. */
export function peaks(
  { w, h, random }: Stage,
  y: number,
  rise: number,
  count: number,
  fill: string,
  snow?: string,
): string {
  return times(count, (i) => {
    const x = ((i + random.between(0.2, 0.8)) * w) / count;
    const top = y - rise * random.between(0.55, 1);
    const half = (w / count) * random.between(0.8, 1.25);
    const foot = h;
    // A point on the slope, shared by mountain and snow so that their edges meet. With top 100 and
    // foot 600, the snow's 0.2 ends at 100 + 500 * 0.2 * 0.62 = 162.
    const at = (share: number, side: number) =>
      [x + side * half * share, top + (foot - top) * share * 0.62] as const;
    const cap = 0.2;
    const mountain = poly(
      [[x, top], at(1, 1), [x + half * 1.2, foot], [x - half * 1.2, foot], at(1, -1)],
      fill,
    );
    if (!snow) return mountain;
    const [rx, ry] = at(cap, 1);
    const [lx, ly] = at(cap, -1);
    const dip = (ry - top) * 0.35;
    return (
      mountain +
      poly(
        [
          [x, top],
          [rx, ry],
          [x + (rx - x) * 0.45, ry - dip],
          [x + (rx - x) * 0.1, ry + dip],
          [x + (lx - x) * 0.4, ly - dip],
          [lx, ly],
        ],
        snow,
      )
    );
  });
}

/** A small person in a coat, seen from behind; `height` from sole to hat. */
export function person(
  x: number,
  y: number,
  height: number,
  fill: string,
  hat: 'brim' | 'bowler' | 'none' = 'brim',
): string {
  const hats = {
    brim: 'M-13-84h26v3h-26zM-7.500-93q7.500-4 15 0v10h-15z',
    bowler: 'M-11-84h22v2.500h-22zM-7.500-84q0-10 7.500-10t7.500 10z',
    none: '',
  };
  const body =
    'M0-88a7 7.500 0 1 1 0 15a7 7.500 0 1 1 0-15zM-12-66q12-8 24 0l5 42h-7l-1 24h-7l-2-22l-2 22h-7l-1-24h-7z';
  // The soles are at 0 and the brim hat's top at -95, hence the division by 95. Without a hat the
  // figure ends at -88, so it is a little shorter than `height`.
  return shape(body + hats[hat], x, y, height / 95, fill);
}
