/*
 * Composes nine scenes, from a hat throwing out stars to a sea bed, as strings of SVG elements.
 * The shared helpers cover simple forms; other curves are path text, either written in canvas
 * numbers or drawn around a local origin and then scaled and moved into place. Symmetrical parts
 * come from one description used with side set to -1 and 1. Repeated elements take place, size or
 * opacity from their index, some with a random draw on top. Array order is painting order, so
 * later entries hide earlier ones.
 */
import { mix } from '../colours';
import {
  disc,
  line,
  opacity,
  person,
  poly,
  rays,
  rect,
  ring,
  shape,
  sky,
  stars,
  times,
  type Stage,
} from '../shapes';

/**
 * The five tips lie about 10 units from the origin, so the position given to shape is the star's
 * middle, and a scale of 0.36u makes a radius of roughly 3.6u.
 */
const STAR =
  'M0-10l2.400 7.200l7.600 0.100l-6.100 4.600l2.200 7.300l-6.100-4.400l-6.100 4.400l2.200-7.300l-6.100-4.600l7.600-0.100z';

export function magicHat(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  const brim = h * 0.6;
  // The stars come before the brim, which covers the lowest of them. The band's edges follow the
  // slope of the crown. The pale wand tip begins at 35u, -17.3u because that point lies on the
  // dark shaft, so moving the shaft means working out the tip again.
  return [
    sky(stage),
    `<g opacity="0.28">${rays(x, brim, w + h, 22, tones.glow)}</g>`,
    times(26, (i) => {
      const rise = (i + 1) / 26;
      const fill = i % 3 ? tones.glow : tones.accent;
      // The sine swings the stars left and right while its reach grows from about 7u to 40u, which
      // turns the column into a widening spray. At rise 1 the last star stands at 0.06h.
      return shape(
        STAR,
        x + Math.sin(i * 2.4) * u * (6 + rise * 34),
        brim - rise * h * 0.54,
        u * random.between(0.08, 0.36),
        fill,
      );
    }),
    `<ellipse cx="${x}" cy="${brim}" rx="${u * 29}" ry="${u * 6.5}" fill="${tones.ink}"/>`,
    `<ellipse cx="${x}" cy="${brim - u * 0.6}" rx="${u * 18}" ry="${u * 3.6}" fill="${tones.glow}"/>`,
    poly(
      [
        [x - u * 18.5, brim + u],
        [x + u * 18.5, brim + u],
        [x + u * 21, brim + u * 34],
        [x - u * 21, brim + u * 34],
      ],
      tones.ink,
    ),
    `<ellipse cx="${x}" cy="${brim + u * 34}" rx="${u * 21}" ry="${u * 4.6}" fill="${tones.ink}"/>`,
    poly(
      [
        [x - u * 18.9, brim + u * 6],
        [x + u * 18.9, brim + u * 6],
        [x + u * 19.4, brim + u * 13],
        [x - u * 19.4, brim + u * 13],
      ],
      tones.accent,
    ),
    line(x + u * 8, brim + u * 3, x + u * 40, brim - u * 21, tones.ink, u * 2),
    line(x + u * 35, brim - u * 17.3, x + u * 40, brim - u * 21, tones.paper, u * 2),
  ].join('');
}

export function playingCards(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  // Drawn about the origin so that one string serves the large mark and both corner marks, the
  // lower one turned by 180 degrees. The place in the list sets the card's angle (-36, -12, 12,
  // 36) and its tone.
  const suits = [
    'M0 10q-16-12-10-20q6-6 10 2q4-8 10-2q6 8-10 20z',
    'M0-12l9 12l-9 12l-9-12z',
    'M0-12q14 12 9 18q-5 4-8 0l2 7h-6l2-7q-3 4-8 0q-5-6 9-18z',
    'M0-3a5.500 5.500 0 1 1 5 4a5.500 5.500 0 1 1-4 2l2 8h-6l2-8a5.500 5.500 0 1 1-4-2a5.500 5.500 0 1 1 5-4z',
  ];
  // Transforms apply from right to left: the card is scaled to u, lifted 50u, turned, then moved
  // to (0.5w, 0.82h). The turn therefore pivots at the hand and not at the card's middle, which
  // fans the cards: at 36 degrees the middle lands 29u to the side and 40u up.
  const card = (turn: number, suit: string, fill: string) =>
    `<g transform="translate(${w * 0.5} ${h * 0.82}) rotate(${turn}) translate(0 ${-u * 50}) scale(${u})"><rect x="-17" y="-25" width="34" height="50" rx="3" fill="${tones.paper}" stroke="${tones.ink}" stroke-width="0.700"/><path d="${suit}" fill="${fill}" transform="scale(1.100)"/><path d="${suit}" fill="${fill}" transform="translate(-12 -19) scale(0.260)"/><path d="${suit}" fill="${fill}" transform="translate(12 19) rotate(180) scale(0.260)"/></g>`;
  return [
    sky(stage),
    disc(w * 0.5, h * 0.44, u * 42, tones.far, opacity(0.7)),
    suits.map((suit, i) => card(-36 + i * 24, suit, i % 2 ? tones.accent : tones.ink)).join(''),
    shape(
      'M-24 30q-8-30 6-34q-4-16 4-17q4 0 5 14q-1-20 6-20q6 0 5 20q2-17 8-16q5 1 3 19q5-9 9-6q4 4-3 16q-6 16-13 24z',
      w * 0.5,
      h * 0.84,
      u / 1.5,
      tones.ink,
    ),
  ].join('');
}

export function cauldron(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  const y = h * 0.68;
  // Bubbles and flames come before the pot, so its rim and belly hide the lowest bubbles and the
  // flame tips in part. The ground comes last and cuts off whatever lies below y + 33u.
  return [
    sky(stage),
    times(24, (i) => {
      // Stops at 23/24, where a bubble has opacity 0.31 and a radius of 11.6u before the random
      // factor, against 0.9 and 3u at the start.
      const rise = i / 24;
      const r = u * (3 + rise * 9) * random.between(0.7, 1.2);
      return disc(
        x + Math.sin(i * 1.7) * u * (6 + rise * 26),
        y - u * 12 - rise * h * 0.5,
        r,
        i % 3 ? tones.glow : tones.accent,
        opacity(Number((0.9 - rise * 0.62).toFixed(2))),
      );
    }),
    times(9, (i) =>
      shape(
        'M0 0q-14-10-10-26q6 8 8-8q12 14 12 24q0 8-10 10z',
        x - u * 30 + i * u * 7.5,
        y + u * 32,
        u * random.between(0.4, 0.62),
        i % 2 ? tones.accent : tones.glow,
      ),
    ),
    `<path d="M${x - u * 30} ${y - u * 10}H${x + u * 30}Q${x + u * 36} ${y + u * 26} ${x} ${y + u * 27}Q${x - u * 36} ${y + u * 26} ${x - u * 30} ${y - u * 10}Z" fill="${tones.ink}"/>`,
    `<ellipse cx="${x}" cy="${y - u * 10}" rx="${u * 32}" ry="${u * 6}" fill="${tones.near}"/>`,
    `<ellipse cx="${x}" cy="${y - u * 10}" rx="${u * 27}" ry="${u * 4}" fill="${tones.glow}"/>`,
    rect(0, y + u * 33, w, h, tones.near),
  ].join('');
}

export function butterfly(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  const y = h * 0.43;
  // Both wings come from one right-hand drawing; side -1 makes the horizontal scale negative and
  // mirrors it, markings included. The inner edges stop 2 units from the middle, and the body,
  // 2.4u to either side and painted later, closes the gap.
  const wing = (side: -1 | 1) =>
    `<g transform="translate(${x} ${y}) scale(${side * u} ${u})"><path d="M2-4Q14-44 42-36Q48-12 24 2Q12 6 2 2Z" fill="${tones.accent}"/><path d="M2 2Q30 0 34 18Q30 38 14 30Q6 20 2 6Z" fill="${tones.glow}"/><path d="M6-6Q18-34 38-31Q42-14 22-2Z" fill="none" stroke="${tones.ink}" stroke-width="1.400"/><circle cx="29" cy="-22" r="5" fill="${tones.paper}"/><circle cx="29" cy="-22" r="2.500" fill="${tones.ink}"/><circle cx="21" cy="18" r="4" fill="${tones.ink}"/><path d="M3-6L38-32M3-4L40-16M4 4L30 22" stroke="${tones.ink}" stroke-width="0.700" fill="none"/></g>`;
  return [
    sky(stage),
    times(7, (i) =>
      ring(x, y, u * (26 + i * 11), tones.far, u * 3, opacity(Number((0.7 - i * 0.08).toFixed(2)))),
    ),
    wing(-1),
    wing(1),
    `<ellipse cx="${x}" cy="${y + u * 3}" rx="${u * 2.4}" ry="${u * 17}" fill="${tones.ink}"/>`,
    [-1, 1]
      .map(
        (side) =>
          `<path d="M${x} ${y - u * 13}q${side * u * 3} ${-u * 15} ${side * u * 13} ${-u * 19}" stroke="${tones.ink}" stroke-width="${u * 0.7}" fill="none"/>`,
      )
      .join(''),
    person(x, h * 0.94, h * 0.15, tones.ink, 'none'),
  ].join('');
}

export function hornedOne(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  const y = h * 0.44;
  const face = mix(tones.accent, tones.ink, 0.1);
  // The horns come before the face, which covers their roots, and the brows after the eyes, whose
  // upper edge they cut. side multiplies horizontal offsets alone, so both halves keep the same
  // heights.
  return [
    sky(stage),
    `<g opacity="0.45">${rays(x, y, w + h, 26, tones.far)}</g>`,
    `<path d="M${x - u * 46} ${h}Q${x - u * 40} ${y + u * 26} ${x - u * 15} ${y + u * 28}H${x + u * 15}Q${x + u * 40} ${y + u * 26} ${x + u * 46} ${h}Z" fill="${tones.near}"/>`,
    [-1, 1]
      .map(
        (side) =>
          `<path d="M${x + side * u * 8} ${y - u * 22}Q${x + side * u * 32} ${y - u * 32} ${x + side * u * 21} ${y - u * 52}Q${x + side * u * 44} ${y - u * 26} ${x + side * u * 22} ${y - u * 9}Z" fill="${tones.glow}"/>`,
      )
      .join(''),
    `<path d="M${x - u * 24} ${y - u * 14}Q${x} ${y - u * 34} ${x + u * 24} ${y - u * 14}Q${x + u * 22} ${y + u * 14} ${x} ${y + u * 42}Q${x - u * 22} ${y + u * 14} ${x - u * 24} ${y - u * 14}Z" fill="${face}"/>`,
    [-1, 1]
      .map(
        (side) =>
          poly(
            [
              [x + side * u * 4, y - u * 1],
              [x + side * u * 18, y - u * 9],
              [x + side * u * 15, y + u * 2],
            ],
            tones.paper,
          ) +
          disc(x + side * u * 12.5, y - u * 3, u * 1.8, tones.ink) +
          `<path d="M${x + side * u * 3} ${y - u * 3}Q${x + side * u * 12} ${y - u * 16} ${x + side * u * 22} ${y - u * 17}L${x + side * u * 19} ${y - u * 11}Z" fill="${tones.ink}"/>`,
      )
      .join(''),
    poly(
      [
        [x - u * 2, y],
        [x + u * 2, y],
        [x + u * 4, y + u * 12],
        [x - u * 4, y + u * 12],
      ],
      tones.ink,
      opacity(0.35),
    ),
    `<path d="M${x - u * 14} ${y + u * 15}Q${x} ${y + u * 24} ${x + u * 14} ${y + u * 15}Q${x} ${y + u * 32} ${x - u * 14} ${y + u * 15}Z" fill="${tones.paper}" stroke="${tones.ink}" stroke-width="${u * 0.8}"/>`,
    poly(
      [
        [x - u * 5, y + u * 31],
        [x + u * 5, y + u * 31],
        [x, y + u * 52],
      ],
      tones.ink,
    ),
  ].join('');
}

export function candleNight(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  // The flame is measured up from here and the candle down. The candle's length of 0.36h returns
  // in the positions of saucer, handle and table (0.34h to 0.36h), so a change to it has to be
  // carried through to them.
  const wick = h * 0.42;
  // Six discs of opacity 0.09, with radii from 58u to 13u, overlap at the middle, where together
  // they cover 1 - 0.91^6, about 43 percent. The glow thus falls off in steps without a gradient.
  return [
    sky(stage),
    times(6, (i) => disc(x, wick - u * 6, u * (58 - i * 9), tones.glow, opacity(0.09))),
    shape('M0-20q13 15 9 26q-3 8-9 8t-9-8q-4-11 9-26z', x, wick - u * 6, u / 1.3, tones.glow),
    shape('M0-8q6 8 4 13q-2 4-4 4t-4-4q-2-5 4-13z', x, wick - u * 3, u / 1.3, tones.paper),
    line(x, wick + u * 3, x, wick + u * 8, tones.ink, u * 0.8),
    rect(x - u * 7, wick + u * 7, u * 14, h * 0.36, tones.paper),
    `<path d="M${x - u * 7} ${wick + u * 8}q${u * 2} ${u * 16} ${u * 4} ${u * 2}q${u * 2} ${u * 9} ${u * 4} 0q${u * 3} ${u * 22} ${u * 6} ${-u * 1}z" fill="${tones.glow}"/>`,
    `<ellipse cx="${x}" cy="${wick + u * 8 + h * 0.35}" rx="${u * 22}" ry="${u * 5}" fill="${tones.accent}"/>`,
    ring(x + u * 25, wick + u * 8 + h * 0.34, u * 5, tones.accent, u * 1.8),
    rect(0, wick + u * 11 + h * 0.36, w, h, tones.near),
  ].join('');
}

/** A portrait that has just left its frame. */
export function emptyFrame(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.46;
  const y = h * 0.37;
  // Nested ellipses, from 32u by 40u down to the dark opening of 25u by 32u, build the frame, so a
  // larger one must come before a smaller one. The dashed outline is painted after the opening, or
  // it would vanish beneath it.
  return [
    sky(stage),
    times(9, (i) => rect((i * w) / 8.5, 0, u * 1.6, h * 0.8, tones.far, opacity(0.6))),
    `<ellipse cx="${x}" cy="${y}" rx="${u * 32}" ry="${u * 40}" fill="${tones.accent}"/>`,
    `<ellipse cx="${x}" cy="${y}" rx="${u * 29}" ry="${u * 37}" fill="none" stroke="${tones.ink}" stroke-width="${u * 0.8}"/>`,
    times(20, (i) => {
      // Twenty steps of 18 degrees; i stops at 19, so no stud lands twice on the first place. The
      // radii of 31u and 39u follow the oval, just inside the frame's outer edge.
      const a = (i / 20) * Math.PI * 2;
      return disc(x + Math.cos(a) * u * 31, y + Math.sin(a) * u * 39, u * 2.2, tones.glow);
    }),
    `<ellipse cx="${x}" cy="${y}" rx="${u * 25}" ry="${u * 32}" fill="${tones.ink}"/>`,
    `<path d="M${x - u * 16} ${y + u * 24}Q${x - u * 13} ${y} ${x} ${y - u * 1}Q${x + u * 13} ${y} ${x + u * 16} ${y + u * 24}Q${x} ${y + u * 36} ${x - u * 16} ${y + u * 24}Z" fill="none" stroke="${tones.paper}" stroke-width="${u * 0.7}" stroke-dasharray="${u * 2} ${u * 1.6}"/>`,
    ring(x, y - u * 10, u * 8, tones.paper, u * 0.7, ` stroke-dasharray="${u * 2} ${u * 1.6}"`),
    rect(0, h * 0.8, w, h, tones.near),
    person(w * 0.76, h * 0.88, h * 0.3, tones.ink, 'bowler'),
  ].join('');
}

export function airship(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  const y = h * 0.34;
  // The outline spans about -60 to 58, so dividing by 60 makes size the half width: 18u gives a
  // cloud some 35u wide.
  const cloud = (cx: number, cy: number, size: number, fill: string) =>
    shape('M-60 14q-4-20 16-20q4-22 28-18q14-18 34-4q26-4 26 18q18 2 14 24z', cx, cy, size / 60, fill);
  // The tail fin starts inside the hull and is painted first, so no seam shows. The hull lines
  // keep the full length but shrink in height to 13.5u, 9u and 4.5u, which reads as curvature. The
  // ropes close in from 32u apart at the hull to 20u at the gondola.
  return [
    sky(stage),
    stars(stage, 40),
    disc(w * 0.2, h * 0.16, u * 8, tones.glow),
    cloud(w * 0.8, h * 0.18, u * 18, tones.far),
    poly(
      [
        [x + u * 28, y],
        [x + u * 46, y - u * 13],
        [x + u * 46, y + u * 13],
      ],
      tones.near,
    ),
    `<ellipse cx="${x}" cy="${y}" rx="${u * 39}" ry="${u * 15}" fill="${tones.accent}"/>`,
    [0.9, 0.6, 0.3]
      .map(
        (share) =>
          `<ellipse cx="${x}" cy="${y}" rx="${u * 39}" ry="${u * 15 * share}" fill="none" stroke="${tones.ink}" stroke-width="${u * 0.5}"/>`,
      )
      .join(''),
    times(5, (i) =>
      line(x - u * 16 + i * u * 8, y + u * 14, x - u * 10 + i * u * 5, y + u * 26, tones.ink, u * 0.4),
    ),
    shape('M-28 0h56q-4 14-14 14h-28q-10 0-14-14z', x, y + u * 26, u / 1.9, tones.ink),
    person(x - u * 5, y + u * 27, u * 10, tones.ink, 'bowler'),
    person(x + u * 5, y + u * 27, u * 9, tones.ink),
    cloud(w * 0.2, h * 0.72, u * 26, tones.far),
    cloud(w * 0.78, h * 0.8, u * 34, tones.mid),
    cloud(w * 0.3, h * 0.92, u * 44, tones.near),
    rect(0, h * 0.96, w, h, tones.near),
  ].join('');
}

export function underSea(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const u = Math.min(w, h) / 100;
  // The fish is drawn facing left, with its eye at -11 and its tail at 26; a negative horizontal
  // scale turns it round.
  const fish = (x: number, y: number, size: number, fill: string, turned: boolean) =>
    `<g transform="translate(${x} ${y}) scale(${turned ? -size : size} ${size})"><path d="M-20 0Q-4-14 16 0L26-9V9L16 0Q-4 14-20 0Z" fill="${fill}"/><circle cx="-11" cy="-2" r="1.600" fill="${tones.ink}"/></g>`;
  // Climbs in two halves to h - tall and comes back down to x + 5u, so the weed stays rooted on
  // the bottom edge whatever its height.
  const weed = (x: number, tall: number, fill: string) =>
    `<path d="M${x} ${h}q${-u * 7} ${-tall * 0.3} 0 ${-tall * 0.5}t0 ${-tall * 0.5}q${u * 9} ${tall * 0.24} ${u * 3} ${tall * 0.5}t${u * 2} ${tall * 0.5}z" fill="${fill}"/>`;
  // The light shafts are 0.2w apart at the top and 0.28w at the bottom, so they spread. Weeds
  // follow the diver and may pass in front. A weed's random offset stays within its own ninth of
  // the width, which prevents wide bare stretches.
  return [
    sky(stage),
    times(5, (i) =>
      poly(
        [
          [w * (0.12 + i * 0.2), 0],
          [w * (0.2 + i * 0.2), 0],
          [w * (0.02 + i * 0.28), h],
          [w * (-0.16 + i * 0.28), h],
        ],
        tones.glow,
        opacity(0.1),
      ),
    ),
    times(11, () =>
      fish(
        random.between(0, w),
        random.between(0.08, 0.6) * h,
        u * random.between(0.16, 0.5),
        random.chance(0.4) ? tones.accent : tones.far,
        random.chance(0.5),
      ),
    ),
    times(24, () =>
      ring(
        w * 0.5 + random.between(-6, 10) * u,
        h * random.between(0.05, 0.52),
        u * random.between(0.5, 1.8),
        tones.paper,
        u * 0.3,
        opacity(0.8),
      ),
    ),
    shape(
      'M-17 60q-8-32 0-46q-4-4-3-14q2-20 20-20t20 20q1 10-3 14q8 14 0 46h-13l-4-20l-4 20z',
      w * 0.5,
      h * 0.66,
      u / 1.7,
      tones.ink,
    ),
    disc(w * 0.5, h * 0.655, u * 5.6, tones.glow),
    line(w * 0.5, h * 0.6, w * 0.58, 0, tones.ink, u * 0.7),
    times(9, (i) =>
      weed(
        ((i + random.between(0.1, 0.8)) * w) / 9,
        h * random.between(0.16, 0.42),
        i % 2 ? tones.near : tones.mid,
      ),
    ),
    rect(0, h * 0.95, w, h, tones.ink),
  ].join('');
}
