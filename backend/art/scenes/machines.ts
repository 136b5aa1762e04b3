/*
 * Draws five scenes as strings of SVG elements, without an svg wrapper around them. A scene takes
 * a Stage, reads its size and tones, and three of them also draw on its random source. SVG paints
 * in document order, so the arrays run from sky to foreground, and moving an entry changes what
 * hides what. Positions lean on fractions of w and h, while most sizes are in u, a hundredth of
 * the shorter side, so round things stay round in any format.
 */
import {
  disc,
  hills,
  line,
  opacity,
  person,
  poly,
  rays,
  rect,
  ring,
  shape,
  sky,
  times,
  type Stage,
} from '../shapes';

export function locomotive(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  const rail = h * 0.76;
  // Centring at rail - r makes a wheel of any radius touch the rail at its lowest point, so radii
  // of 6u, 7u and 10u can stand side by side. Ring, spokes and hub are shares of r and scale along
  // with it.
  const wheel = (dx: number, r: number) =>
    disc(x + dx, rail - r, r, tones.ink) +
    ring(x + dx, rail - r, r * 0.78, tones.accent, r * 0.12) +
    times(4, (i) => {
      // The steps give 0, 45, 90 and 135 degrees. A line runs through the hub to both sides, so
      // four lines make eight spokes, and going on to a full turn would draw them twice.
      const a = (i * Math.PI) / 4;
      return line(
        x + dx - Math.cos(a) * r * 0.7,
        rail - r - Math.sin(a) * r * 0.7,
        x + dx + Math.cos(a) * r * 0.7,
        rail - r + Math.sin(a) * r * 0.7,
        tones.accent,
        r * 0.08,
      );
    }) +
    disc(x + dx, rail - r, r * 0.16, tones.accent);
  // The smoke comes before the chimney, which covers its start. Its 15 puffs go from radius 4.5u
  // and opacity 0.95 to 15u and 0.32. The sleeper count is rounded up so that the row reaches the
  // right edge: on 800 by 1200, w / 7u is 14.3 and gives 15.
  return [
    sky(stage),
    disc(w * 0.76, h * 0.28, u * 14, tones.glow),
    hills(stage, h * 0.62, u * 6, tones.far),
    hills(stage, h * 0.7, u * 3, tones.mid),
    times(15, (i) =>
      disc(
        x - u * 26 + i * u * 5.4,
        rail - u * (48 + i * 1.5) + random.between(-3, 3) * u,
        u * (4.5 + i * 0.75),
        tones.paper,
        opacity(Number((0.95 - i * 0.045).toFixed(2))),
      ),
    ),
    poly(
      [
        [x - u * 33, rail - u * 29],
        [x - u * 30, rail - u * 44],
        [x - u * 33, rail - u * 48],
        [x - u * 20, rail - u * 48],
        [x - u * 23, rail - u * 44],
        [x - u * 21, rail - u * 29],
      ],
      tones.near,
    ),
    rect(x - u * 37, rail - u * 31, u * 56, u * 18, tones.near, ` rx="${u * 3}"`),
    disc(x - u * 37, rail - u * 22, u * 9, tones.near),
    rect(x - u * 9, rail - u * 36, u * 7, u * 6, tones.near, ` rx="${u * 2}"`),
    rect(x + u * 15, rail - u * 43, u * 24, u * 32, tones.near),
    rect(x + u * 12, rail - u * 46, u * 31, u * 4, tones.ink),
    rect(x + u * 20, rail - u * 37, u * 13, u * 11, tones.glow),
    person(x + u * 26, rail - u * 25, u * 14, tones.ink, 'bowler'),
    rect(x - u * 42, rail - u * 15, u * 84, u * 4, tones.accent),
    poly(
      [
        [x - u * 42, rail - u * 12],
        [x - u * 57, rail],
        [x - u * 37, rail],
      ],
      tones.near,
    ),
    wheel(-u * 26, u * 6),
    wheel(-u * 8, u * 10),
    wheel(u * 13, u * 10),
    wheel(u * 32, u * 7),
    rect(0, rail, w, u * 1.4, tones.ink),
    times(Math.ceil(w / (u * 7)), (i) => rect(i * u * 7, rail + u * 1.4, u * 3.6, u * 2, tones.near)),
    rect(0, rail + u * 3.4, w, h, tones.near),
    times(9, (i) => line((w / 8) * i, rail + u * 3, (w / 8) * i - u * 8, h, tones.ink, u * 1.4)),
  ].join('');
}

export function steamer(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  // Waterline from which the ship is measured. The hull and the paddle wheel both reach 4u below
  // it, and the first wave, painted later and filled down to h, hides those parts.
  const water = h * 0.72;
  // dx is the funnel's left edge, not its middle. The cap starts u further left and is 8u wide
  // over a 6u pipe, so it overhangs evenly. The foot ends inside the upper deck, which is painted
  // later.
  const funnel = (dx: number) =>
    rect(x + dx, water - u * 56, u * 6, u * 30, tones.ink) +
    rect(x + dx - u, water - u * 58, u * 8, u * 4, tones.accent);
  // One repeat is 10u long: a crest, then the mirrored trough that t derives from it. The path
  // starts 20u outside the canvas and has four repeats to spare, so shifts of 3u or -2u open no
  // gap. With w 800 and u 8, the unshifted wave runs from -160 to 960.
  const wave = (y: number, fill: string, shift: number) =>
    `<path d="M${-u * 20 + shift} ${y}${times(Math.ceil(w / (u * 10)) + 4, () => `q${u * 2.5} ${-u * 3} ${u * 5} 0t${u * 5} 0`)}V${h}H0Z" fill="${fill}"/>`;
  return [
    sky(stage),
    disc(w * 0.26, h * 0.26, u * 13, tones.glow),
    hills(stage, h * 0.62, u * 3, tones.far),
    times(9, (i) =>
      disc(
        x + u * (9 + i * 6),
        water - u * (62 + i * 3) + random.between(-2, 2) * u,
        u * (4 + i),
        tones.paper,
        opacity(Number((0.9 - i * 0.07).toFixed(2))),
      ),
    ),
    funnel(-u * 4),
    funnel(u * 7),
    rect(x - u * 30, water - u * 34, u * 56, u * 9, tones.paper),
    rect(x - u * 36, water - u * 24, u * 70, u * 12, tones.paper),
    times(9, (i) => rect(x - u * 33 + i * u * 7.3, water - u * 21, u * 3.6, u * 5.5, tones.mid)),
    times(7, (i) => rect(x - u * 27 + i * u * 7.3, water - u * 32, u * 3.6, u * 4, tones.mid)),
    poly(
      [
        [x - u * 45, water - u * 13],
        [x + u * 42, water - u * 13],
        [x + u * 38, water + u * 4],
        [x - u * 39, water + u * 4],
      ],
      tones.near,
    ),
    disc(x + u * 27, water - u * 9, u * 13, tones.accent),
    times(8, (i) => {
      const a = (i * Math.PI) / 8;
      return line(
        x + u * 27 - Math.cos(a) * u * 13,
        water - u * 9 - Math.sin(a) * u * 13,
        x + u * 27 + Math.cos(a) * u * 13,
        water - u * 9 + Math.sin(a) * u * 13,
        tones.ink,
        u,
      );
    }),
    wave(water, tones.mid, 0),
    wave(water + u * 7, tones.near, u * 3),
    wave(water + u * 15, tones.ink, -u * 2),
  ].join('');
}

/** A bow that comes straight at whoever stands in front of it. */
export function warship(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  // Widths are in u and most heights in h, so a tall canvas stretches the ship without widening
  // it. The two hull halves share the edge from 0.36h to 0.95h, where the change of tone forms the
  // ridge of the bow.
  return [
    sky(stage),
    `<g opacity="0.5">${rays(x, h * 0.34, w + h, 18, tones.accent)}</g>`,
    poly(
      [
        [x - u * 16, h * 0.4],
        [x - u * 11, h * 0.2],
        [x + u * 11, h * 0.2],
        [x + u * 16, h * 0.4],
      ],
      tones.mid,
    ),
    rect(x - u * 1.2, h * 0.05, u * 2.4, h * 0.2, tones.ink),
    rect(x - u * 14, h * 0.12, u * 28, u * 1.2, tones.ink),
    poly(
      [
        [x, h * 0.05],
        [x + u * 17, h * 0.075],
        [x, h * 0.11],
      ],
      tones.accent,
    ),
    [-1, 1]
      .map((side) => line(x + side * u * 9, h * 0.34, x + side * u * 33, h * 0.28, tones.ink, u * 4))
      .join(''),
    poly(
      [
        [x - u * 36, h * 0.4],
        [x, h * 0.36],
        [x, h * 0.95],
        [x - u * 10, h * 0.88],
      ],
      tones.mid,
    ),
    poly(
      [
        [x + u * 36, h * 0.4],
        [x, h * 0.36],
        [x, h * 0.95],
        [x + u * 10, h * 0.88],
      ],
      tones.near,
    ),
    [-1, 1]
      .map(
        (side) =>
          disc(x + side * u * 14, h * 0.53, u * 2.6, tones.ink) +
          line(x + side * u * 14, h * 0.53, x + side * u * 16, h * 0.72, tones.ink, u),
      )
      .join(''),
    times(5, (i) => {
      const y = h * (0.8 + i * 0.045);
      // This is the control height, and a quadratic curve reaches half of it: crests rise 4.5u in
      // the back band and 2.5u in the front one. Seven repeats of w / 7 add up to w, so these
      // waves need no surplus at the sides.
      const crest = u * (9 - i);
      return `<path d="M0 ${y}${times(7, () => `q${w / 28} ${-crest} ${w / 14} 0t${w / 14} 0`)}V${h}H0Z" fill="${i % 2 ? tones.near : tones.far}"/>`;
    }),
  ].join('');
}

export function projector(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const u = Math.min(w, h) / 100;
  const screen = { x: w * 0.12, y: h * 0.13, w: w * 0.76, h: h * 0.37 };
  const lens = [w * 0.5, h * 0.78] as const;
  // The beam is drawn from the lens around the whole screen; frame and screen then cover its upper
  // part, so the light shows just below them.
  return [
    sky(stage),
    poly(
      [
        lens,
        [screen.x, screen.y + screen.h],
        [screen.x, screen.y],
        [screen.x + screen.w, screen.y],
        [screen.x + screen.w, screen.y + screen.h],
      ],
      tones.glow,
      opacity(0.22),
    ),
    rect(screen.x - u * 1.4, screen.y - u * 1.4, screen.w + u * 2.8, screen.h + u * 2.8, tones.ink),
    rect(screen.x, screen.y, screen.w, screen.h, tones.paper),
    disc(w * 0.5, screen.y + screen.h * 0.5, screen.h * 0.38, tones.accent),
    ring(w * 0.5, screen.y + screen.h * 0.5, screen.h * 0.3, tones.paper, u * 0.6),
    line(screen.x, screen.y + screen.h / 2, screen.x + screen.w, screen.y + screen.h / 2, tones.ink, u * 0.4),
    line(w * 0.5, screen.y, w * 0.5, screen.y + screen.h, tones.ink, u * 0.4),
    times(40, () =>
      disc(
        lens[0] + random.between(-0.22, 0.22) * w,
        h * random.between(0.5, 0.76),
        u * random.between(0.1, 0.4),
        tones.paper,
        opacity(0.6),
      ),
    ),
    times(3, (row) =>
      times(7 - row, (i) => {
        const size = u * (5.5 + row * 2.2);
        // Nearer rows hold fewer, larger heads: 7, 6 and 5 at sizes 5.5u, 7.7u and 9.9u. The
        // divisor shrinks with the row to keep them spread over the width, and the 0.3 shift in
        // the middle row staggers its heads.
        const x = (w * (i + 0.5 + (row % 2) * 0.3)) / (6.6 - row);
        const y = h * (0.86 + row * 0.06);
        return (
          disc(x, y - size * 0.9, size * 0.62, row === 2 ? tones.ink : tones.near) +
          rect(
            x - size,
            y - size * 0.35,
            size * 2,
            h,
            row === 2 ? tones.ink : tones.near,
            ` rx="${size * 0.8}"`,
          )
        );
      }),
    ),
  ].join('');
}

export function telephone(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.47;
  // Table edge, and the zero point for the telephone, which is built upwards in u. On a square
  // canvas 50u is half of h, so the rings at 0.3h centre level with its head; in a taller format
  // they sit above it.
  const y = h * 0.8;
  return [
    sky(stage),
    times(9, (i) =>
      ring(
        x + u * 3,
        h * 0.3,
        u * (18 + i * 10),
        tones.glow,
        u * 1.3,
        opacity(Number((0.55 - i * 0.055).toFixed(2))),
      ),
    ),
    rect(0, y, w, h - y, tones.mid),
    `<ellipse cx="${x}" cy="${y}" rx="${u * 20}" ry="${u * 5}" fill="${tones.ink}"/>`,
    poly(
      [
        [x - u * 12, y - u],
        [x - u * 3.4, y - u * 9],
        [x - u * 2.6, y - u * 44],
        [x + u * 2.6, y - u * 44],
        [x + u * 3.4, y - u * 9],
        [x + u * 12, y - u],
      ],
      tones.ink,
    ),
    shape('M-10-14q12-8 24-2l10 14l-10 14q-14 4-24-4z', x - u * 2, y - u * 50, u / 2.2, tones.ink),
    `<ellipse cx="${x + u * 9}" cy="${y - u * 51}" rx="${u * 3}" ry="${u * 7}" fill="${tones.accent}"/>`,
    line(x + u * 2, y - u * 32, x + u * 17, y - u * 36, tones.ink, u * 1.6),
    poly(
      [
        [x + u * 14, y - u * 42],
        [x + u * 20, y - u * 43],
        [x + u * 19.5, y - u * 20],
        [x + u * 23, y - u * 13],
        [x + u * 11, y - u * 13],
        [x + u * 15, y - u * 20],
      ],
      tones.near,
    ),
    `<path d="M${x + u * 17} ${y - u * 13}q${u * 3} ${u * 16} ${u * 12} ${u * 8}t${u * 17} ${u * 10}" stroke="${tones.ink}" stroke-width="${u * 1.1}" fill="none"/>`,
    disc(x, y - u * 3, u * 2, tones.accent),
  ].join('');
}
