/*
 * Builds whole pictures as strings of SVG elements, sized and coloured from a Stage. Elements are
 * joined from back to front, since SVG paints later ones over earlier ones. Random values are
 * taken in the order the code runs, so moving a call that draws them changes which shape gets
 * which value. The strings have no root element; svg in the shapes module can supply it.
 */
import {
  disc,
  hills,
  line,
  opacity,
  person,
  poly,
  rays,
  ring,
  shape,
  sky,
  stars,
  times,
  type Stage,
} from '../shapes';

export function greatMoon(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const r = Math.min(w, h) * 0.36;
  const x = w * 0.5;
  const y = h * 0.42;
  const craters = times(11, () => {
    const turn = random.between(0, Math.PI * 2);
    // The farthest crater still fits inside the moon: 0.78 r out plus a size of 0.13 r makes 0.91
    // r.
    const far = random.between(0.1, 0.78) * r;
    const size = random.between(0.04, 0.13) * r;
    return disc(x + Math.cos(turn) * far, y + Math.sin(turn) * far, size, tones.far, opacity(0.35));
  });
  // The path runs from about -60 to 58 units, so `size` is roughly half the cloud's width: w * 0.3
  // gives a cloud some 0.6 w wide.
  const cloud = (cx: number, cy: number, size: number, fill: string) =>
    shape('M-60 14q-4-20 16-20q4-22 28-18q14-18 34-4q26-4 26 18q18 2 14 24z', cx, cy, size / 60, fill);
  // The tilted group turns around the same point its shape is moved to, so it leans in place and
  // takes its accent disc along.
  return [
    sky(stage),
    stars(stage, 90, 1),
    disc(x, y, r * 1.25, tones.glow, opacity(0.1)),
    disc(x, y, r * 1.11, tones.glow, opacity(0.16)),
    disc(x, y, r, tones.glow),
    craters,
    `<g transform="rotate(-38 ${x + r * 0.32} ${y - r * 0.18})">${shape('M0-60q22 26 18 78h-36q-4-52 18-78zM-18 18l-14 22h64l-14-22z', x + r * 0.32, y - r * 0.18, r / 130, tones.ink)}${disc(x + r * 0.32, y - r * 0.26, r * 0.05, tones.accent)}</g>`,
    cloud(w * 0.1, h * 0.74, w * 0.3, tones.far),
    cloud(w * 0.86, h * 0.78, w * 0.34, tones.mid),
    cloud(w * 0.34, h * 0.9, w * 0.42, tones.near),
    cloud(w * 0.9, h * 0.96, w * 0.36, tones.near),
  ].join('');
}

export function biplanes(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  // SVG applies the scale first, then the turn, then the move, so a plane turns around its own
  // origin. The wings are 100 units wide: a size of u * 0.62 spans 62% of the shorter side.
  const plane = (x: number, y: number, size: number, turn: number, fill: string) =>
    `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size})" fill="${fill}"><path d="M-50-9h100v5h-100zM-44 7h88v5h-88zM-30-5h2v13h-2zM28-5h2v13h-2zM-5-13h10l2 14l-2 13h-10l-2-13zM-3 12h6l3 30h-12zM-16 38h32v5h-32z"/><path d="M-2-22h4v10h-4z"/></g>`;
  // Discs stand w / 6 apart with a radius of 0.13 w, so they overlap into one edge. The remainder
  // gives a fixed uneven row of drops, 0, 2, 4, 1, 3, 0, 2, each times 2u, and the polygon fills
  // everything below y.
  const bank = (y: number, fill: string, shift: number) =>
    times(7, (i) => disc(((i + shift) * w) / 6, y + ((i * 37) % 5) * u * 2, w * 0.13, fill)) +
    poly(
      [
        [0, y],
        [w, y],
        [w, h],
        [0, h],
      ],
      fill,
    );
  return [
    sky(stage),
    `<g opacity="0.22">${rays(w * 0.5, h * 0.78, w + h, 26, tones.paper)}</g>`,
    disc(w * 0.5, h * 0.74, u * 19, tones.glow),
    plane(w * 0.62, h * 0.3, u * 0.62, -24, tones.ink),
    plane(w * 0.24, h * 0.5, u * 0.27, 18, tones.near),
    plane(w * 0.84, h * 0.56, u * 0.16, -8, tones.mid),
    bank(h * 0.82, tones.far, 0.2),
    bank(h * 0.89, tones.mid, -0.3),
    bank(h * 0.97, tones.near, 0.1),
  ].join('');
}

/** Circles, bars and wedges that pull at each other. */
export function orbits(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  const y = h * 0.42;
  // The skyTop disc lies wholly inside the accent disc: its centre is about 8.6u off and its
  // radius is 12u, which makes 20.6u of 22u.
  return [
    sky(stage),
    poly(
      [
        [0, h * 0.86],
        [w, h * 0.52],
        [w, h * 0.6],
        [0, h * 0.98],
      ],
      tones.near,
      opacity(0.85),
    ),
    ring(x, y, u * 37, tones.paper, u * 0.7),
    ring(x, y, u * 29, tones.mid, u * 2.6),
    disc(x, y, u * 22, tones.accent),
    disc(x + u * 7, y - u * 5, u * 12, tones.skyTop),
    poly(
      [
        [x - u * 46, y + u * 44],
        [x + u * 3, y - u * 3],
        [x - u * 38, y + u * 50],
      ],
      tones.paper,
    ),
    disc(x + u * 26, y - u * 26, u * 4.5, tones.glow),
    disc(x - u * 35, y + u * 11, u * 2.6, tones.paper),
    times(6, (i) =>
      line(x + u * (14 + i * 5), y + u * 30, x + u * (24 + i * 5), y + u * (54 - i * 2), tones.ink, u * 1.4),
    ),
    line(x - u * 44, y - u * 38, x + u * 48, y + u * 25, tones.ink, u * 0.8),
    times(9, (i) => disc(w * (0.08 + i * 0.105), h * 0.93, u * 0.9, tones.paper)),
  ].join('');
}

export function sunsetLake(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const u = Math.min(w, h) / 100;
  const shore = h * 0.56;
  const boat = shape('M-40 0h80q-8 16-22 16h-36q-14 0-22-16z', w * 0.42, h * 0.73, u / 5.2, tones.ink);
  return [
    sky(stage),
    disc(w * 0.56, shore - u * 6, u * 21, tones.glow),
    hills({ ...stage, h: shore }, shore - u * 9, u * 4, tones.far),
    poly(
      [
        [0, shore],
        [w, shore],
        [w, h],
        [0, h],
      ],
      tones.mid,
    ),
    times(26, (i) => {
      // As u is at most h / 100, the last line, 25/26 of the way down plus 1.5u, still lies above
      // h.
      const y = shore + u * 1.5 + (i * (h - shore)) / 26;
      const spread = u * (19 - i * 0.35) * random.between(0.35, 1);
      return line(
        w * 0.56 - spread,
        y,
        w * 0.56 + spread * random.between(0.6, 1),
        y,
        tones.glow,
        u * 0.8,
        opacity(0.7),
      );
    }),
    boat,
    person(w * 0.39, h * 0.735, u * 13, tones.ink, 'brim'),
    person(w * 0.46, h * 0.735, u * 11, tones.ink, 'none'),
    line(w * 0.35, h * 0.7, w * 0.3, h * 0.78, tones.ink, u * 0.6),
    times(16, (i) => {
      // Nine stems go left and seven right, which leaves the middle of the water open.
      const x = i < 9 ? random.between(-0.02, 0.2) * w : random.between(0.84, 1.02) * w;
      const top = h * random.between(0.72, 0.86);
      return (
        line(x, h, x + random.between(-2, 2) * u, top, tones.near, u * 0.9) +
        disc(x + u * 0.4, top, u * 1.1, tones.near)
      );
    }),
  ].join('');
}

/** Night, a wide road, and two lights that come nearer. */
export function nightRoad(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  const far = h * 0.5;
  const x = w * 0.5;
  // The hills reach u below the horizon so that no gap shows; the ground, painted next, covers the
  // overlap.
  return [
    sky(stage),
    stars(stage, 50, 0.45),
    hills({ ...stage, h: far + u }, far - u * 5, u * 4, tones.far),
    poly(
      [
        [0, far],
        [w, far],
        [w, h],
        [0, h],
      ],
      tones.mid,
    ),
    poly(
      [
        [x - u, far],
        [x + u, far],
        [x + w * 0.52, h],
        [x - w * 0.52, h],
      ],
      tones.near,
    ),
    times(7, (i) => {
      // Squaring crowds the dashes towards the horizon: the first covers 0 to 0.005 of the way
      // down, the last 0.73 to 0.86.
      const at = (i / 7) ** 2;
      const next = ((i + 0.5) / 7) ** 2;
      const y = (share: number) => far + (h - far) * share;
      const half = (share: number) => u * (0.15 + share * 2.4);
      return poly(
        [
          [x - half(at), y(at)],
          [x + half(at), y(at)],
          [x + half(next), y(next)],
          [x - half(next), y(next)],
        ],
        tones.glow,
      );
    }),
    times(6, (i) => {
      // Posts grow as they come nearer: `share` goes from about 0.04 to 1, so heights go from 0.07
      // h to 0.55 h, and the last post stands at 1.11 w, past the right edge.
      const share = ((i + 1) / 6) ** 1.8;
      const px = x + w * 0.06 + w * 0.55 * share;
      const foot = far + (h - far) * share * 0.5;
      const tall = h * (0.05 + 0.5 * share);
      return (
        line(px, foot, px, foot - tall, tones.ink, u * (0.3 + share * 1.5)) +
        line(
          px - tall * 0.13,
          foot - tall * 0.9,
          px + tall * 0.13,
          foot - tall * 0.9,
          tones.ink,
          u * (0.2 + share),
        )
      );
    }),
    [-1, 1]
      .map(
        (side) =>
          disc(x - u * 9 + side * u * 3.4, far + u * 9, u * 5.4, tones.glow, opacity(0.25)) +
          disc(x - u * 9 + side * u * 3.4, far + u * 9, u * 2, tones.paper),
      )
      .join(''),
    person(w * 0.2, h * 0.86, h * 0.24, tones.ink),
  ].join('');
}
