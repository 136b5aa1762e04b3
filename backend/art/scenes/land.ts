/*
 * Draws the landscape scenes as strings of SVG elements, painted from the sky forward so that
 * nearer ground covers the feet of what stands behind it. Places are mostly fractions of w and h,
 * while sizes use u, a hundredth of the shorter side, which keeps discs and buildings in
 * proportion on both tall and wide stages. Local helpers draw a repeated motif at a given spot and
 * size. Where a scene uses random numbers, they come from the stage's generator in the order of
 * the code, so a new draw shifts the later ones.
 */
import {
  disc,
  hills,
  line,
  opacity,
  peaks,
  person,
  poly,
  rays,
  rect,
  shape,
  sky,
  stars,
  times,
  type Stage,
} from '../shapes';

export function darkCastle(stage: Stage): string {
  const { w, h, tones, random } = stage;
  // On a stage of 300 by 450 this is 3, so the moon's radius of 30 units becomes 90.
  const u = Math.min(w, h) / 100;
  const x = w * 0.52;
  // The shaft tapers from the full width at the foot to 0.8 of it at the top, and the roof
  // overhangs to 1.2. Its point sits slightly right of the middle, 2.1 widths up, so a turret 8u
  // wide carries a roof 16.8u high. Top is where the roof begins, not the highest point.
  const turret = (dx: number, width: number, top: number, foot: number) =>
    poly(
      [
        [x + dx - width / 2, foot],
        [x + dx - width * 0.4, top],
        [x + dx - width * 0.6, top],
        [x + dx + width * 0.08, top - width * 2.1],
        [x + dx + width * 0.6, top],
        [x + dx + width * 0.4, top],
        [x + dx + width / 2, foot],
      ],
      tones.near,
    ) + rect(x + dx - width * 0.09, top + width * 0.5, width * 0.18, width * 0.42, tones.glow);
  const bat = (bx: number, by: number, size: number) =>
    shape(
      'M0 0q3-6 4 0q10-8 20 2q-8-1-10 6q-5-4-10 2q-1 4-2 0q-5-6-10-2q-2-7-10-6q10-10 18-2z',
      bx,
      by,
      size,
      tones.ink,
    );
  // The rock is level with or wider than the outer turrets, whose feet reach x - 15u and x +
  // 14.5u. The feet at 0.66h lie below the rock's upper edge, and since both use the same tone
  // they merge into one silhouette.
  return [
    sky(stage),
    stars(stage, 30),
    disc(w * 0.5, h * 0.34, u * 30, tones.glow, opacity(0.94)),
    disc(w * 0.5 + u * 9, h * 0.31, u * 4, tones.far, opacity(0.25)),
    disc(w * 0.5 - u * 12, h * 0.38, u * 6, tones.far, opacity(0.2)),
    peaks(stage, h * 0.66, h * 0.16, 5, tones.far),
    poly(
      [
        [x - u * 34, h],
        [x - u * 15, h * 0.6],
        [x + u * 17, h * 0.57],
        [x + u * 40, h],
      ],
      tones.near,
    ),
    turret(-u * 11, u * 8, h * 0.5, h * 0.66),
    turret(0, u * 11, h * 0.42, h * 0.66),
    turret(u * 11, u * 7, h * 0.47, h * 0.66),
    hills(stage, h * 0.86, u * 4, tones.ink),
    times(5, () =>
      bat(w * random.between(0.1, 0.9), h * random.between(0.1, 0.4), u * random.between(0.14, 0.34)),
    ),
    person(w * 0.3, h * 0.88, h * 0.09, tones.glow),
  ].join('');
}

export function snowPeaks(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const u = Math.min(w, h) / 100;
  // The tracks start at the person's spot, 0.3w and 0.9h, and climb to the right, which on a
  // square stage leads to the foot of the hut. The person is painted after them and covers the
  // first. The snow comes last so that it falls in front of everything, and its flakes are
  // measured in stage units rather than u, so they don't grow with the stage.
  return [
    sky(stage),
    disc(w * 0.74, h * 0.2, u * 9, tones.glow),
    peaks(stage, h * 0.62, h * 0.36, 3, tones.far, tones.paper),
    peaks(stage, h * 0.74, h * 0.26, 4, tones.mid, tones.paper),
    hills(stage, h * 0.78, u * 4, tones.paper),
    poly(
      [
        [w * 0.6, h * 0.8],
        [w * 0.6, h * 0.74],
        [w * 0.68, h * 0.69],
        [w * 0.76, h * 0.74],
        [w * 0.76, h * 0.8],
      ],
      tones.near,
    ),
    poly(
      [
        [w * 0.58, h * 0.745],
        [w * 0.68, h * 0.675],
        [w * 0.78, h * 0.745],
        [w * 0.68, h * 0.7],
      ],
      tones.paper,
    ),
    rect(w * 0.65, h * 0.755, w * 0.035, h * 0.02, tones.glow),
    times(7, (i) => disc(w * 0.3 + i * u * 3.4, h * 0.9 - i * u * 1.6, u * 0.5, tones.far)),
    person(w * 0.3, h * 0.9, h * 0.12, tones.ink, 'bowler'),
    times(70, () =>
      disc(random.between(0, w), random.between(0, h), random.between(0.8, 2.8), tones.paper, opacity(0.8)),
    ),
  ].join('');
}

export function mesas(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  // Here y is the foot and the flat top lies height above it. The two slopes differ a little,
  // which keeps the rock from looking mirrored.
  const mesa = (x: number, y: number, width: number, height: number, fill: string) =>
    poly(
      [
        [x - width * 0.72, y],
        [x - width * 0.46, y - height * 0.55],
        [x - width * 0.4, y - height],
        [x + width * 0.38, y - height],
        [x + width * 0.46, y - height * 0.5],
        [x + width * 0.7, y],
      ],
      fill,
    );
  // The path has its foot at the origin and is 77 units tall, so a size of 0.3u makes a plant
  // about 23u high standing on y.
  const cactus = (x: number, y: number, size: number) =>
    shape(
      'M-5 0v-70q0-7 5-7t5 7v30h9v-18q0-5 4-5t4 5v27h-17v31zM-5-24h-16v-26q0-5 4-5t4 5v17h8z',
      x,
      y,
      size,
      tones.ink,
    );
  // The strips cut the lower half of the sun into slices. They start 2u below its centre and grow
  // from 0.9u to 2.9u thick, the last ending at 29.9u, just inside the radius of 32u. They have to
  // come after the sun and before the rocks, which would otherwise be striped too.
  return [
    sky(stage),
    disc(w * 0.5, h * 0.5, u * 32, tones.glow),
    times(6, (i) => rect(0, h * 0.5 + u * (2 + i * 5), w, u * (0.9 + i * 0.4), tones.skyLow)),
    mesa(w * 0.2, h * 0.74, w * 0.36, h * 0.26, tones.far),
    mesa(w * 0.84, h * 0.74, w * 0.28, h * 0.34, tones.far),
    mesa(w * 0.62, h * 0.76, w * 0.2, h * 0.17, tones.mid),
    hills(stage, h * 0.76, u * 2, tones.mid),
    hills(stage, h * 0.87, u * 3, tones.near),
    cactus(w * 0.17, h * 0.9, u * 0.3),
    cactus(w * 0.86, h * 0.97, u * 0.46),
    person(w * 0.5, h * 0.89, h * 0.14, tones.ink),
    poly(
      [
        [w * 0.485, h * 0.885],
        [w * 0.515, h * 0.885],
        [w * 0.42, h],
        [w * 0.34, h],
      ],
      tones.ink,
      opacity(0.5),
    ),
  ].join('');
}

export function wheatField(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  // The horizon. The sun reaches 11u below it and is cut off there by the field, which is painted
  // afterwards.
  const far = h * 0.6;
  const vanish = w * 0.62;
  const cloud = (x: number, y: number, size: number) =>
    shape(
      'M-60 14q-4-20 16-20q4-22 28-18q14-18 34-4q26-4 26 18q18 2 14 24z',
      x,
      y,
      size,
      tones.paper,
      opacity(0.9),
    );
  return [
    sky(stage),
    disc(vanish, far - u * 4, u * 15, tones.glow),
    cloud(w * 0.24, h * 0.2, u * 0.34),
    cloud(w * 0.74, h * 0.31, u * 0.24),
    cloud(w * 0.4, h * 0.42, u * 0.14),
    rect(0, far, w, h - far, tones.far),
    times(17, (i) => {
      // Spreads the furrows from -w to 2w along the bottom edge, well past both sides, because
      // lines meeting at one point on the horizon would otherwise leave the corners bare. Furrow 8
      // runs from about 0.41w to 0.5w, and the half step left between furrows shows the ground
      // tone.
      const x = (share: number) => w * (-1 + (share * 3) / 17);
      return poly(
        [
          [vanish, far],
          [x(i), h],
          [x(i + 0.5), h],
        ],
        i % 2 ? tones.mid : tones.accent,
        opacity(0.75),
      );
    }),
    rect(vanish - w * 0.4, far - u * 17, u * 1.6, u * 18, tones.near),
    disc(vanish - w * 0.4 + u * 0.8, far - u * 21, u * 9, tones.near),
    disc(vanish - w * 0.4 - u * 5, far - u * 16, u * 6, tones.near),
    person(w * 0.42, h * 0.88, h * 0.22, tones.ink),
    times(34, (i) => {
      // Dividing by 33 for 34 stalks puts the first on the left edge and the last on the right.
      const x = (i * w) / 33;
      // The remainder varies the height without a random draw: the tops run 0.90h, 0.96h, 0.95h,
      // 0.94h and so on, repeating after seven stalks.
      const top = h * (0.9 + ((i * 13) % 7) * 0.01);
      return (
        line(x, h, x + u, top, tones.near, u * 0.5) +
        shape('M0 0q5-8 0-18q-5 10 0 18z', x + u, top + u, u / 6, tones.near)
      );
    }),
  ].join('');
}

export function forest(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const u = Math.min(w, h) / 100;
  // Trunks rise out of the top edge, so only the foot is given. One falls in each slot of w /
  // count, which spreads them while leaving the gaps uneven.
  const trunks = (count: number, width: number, fill: string, foot: number) =>
    times(count, (i) => {
      const x = ((i + random.between(0.1, 0.9)) * w) / count;
      const lean = random.between(-2, 2) * u;
      const branch = h * random.between(0.12, 0.4);
      const side = random.chance(0.5) ? 1 : -1;
      return (
        poly(
          [
            [x - width * 0.7, foot],
            [x - width * 0.4 + lean, 0],
            [x + width * 0.4 + lean, 0],
            [x + width * 0.7, foot],
          ],
          fill,
        ) + line(x + lean * 0.5, branch + u * 8, x + side * u * 11, branch, fill, width * 0.35)
      );
    });
  // Three depths of trunks, fewer and thicker towards the front: 1.6u, 3u and 6u. The two rear
  // rows stand slightly lower than the hill line painted next, 0.78h against 0.76h and 0.86h
  // against 0.85h, so that the ground closes over their feet. The front row runs down to the
  // bottom edge and covers whatever it crosses, the path and the person included.
  return [
    sky(stage),
    disc(w * 0.5, h * 0.36, u * 22, tones.glow),
    trunks(11, u * 1.6, tones.far, h * 0.78),
    hills(stage, h * 0.76, u * 2, tones.far),
    trunks(7, u * 3, tones.mid, h * 0.86),
    hills(stage, h * 0.85, u * 3, tones.mid),
    poly(
      [
        [w * 0.47, h * 0.8],
        [w * 0.53, h * 0.8],
        [w * 0.7, h],
        [w * 0.3, h],
      ],
      tones.glow,
      opacity(0.35),
    ),
    person(w * 0.5, h * 0.87, h * 0.15, tones.ink),
    disc(w * 0.55, h * 0.8, u * 5, tones.glow, opacity(0.4)),
    disc(w * 0.55, h * 0.8, u * 1.5, tones.paper),
    trunks(3, u * 6, tones.ink, h),
  ].join('');
}

export function domes(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const u = Math.min(w, h) / 100;
  // The outline ends in a tip 64 units above y, and the ball is centred at 68 with a radius of
  // 3.4, so it rests almost on the tip. The block below starts two units inside the dome's base to
  // avoid a seam, and its height of h takes it past the bottom edge wherever y lies.
  const dome = (x: number, y: number, size: number, fill: string) =>
    shape('M-30 40v-38q-12-24 12-40q14-10 18-26q4 16 18 26q24 16 12 40v38z', x, y, size, fill) +
    disc(x, y - size * 68, size * 3.4, fill) +
    rect(x - size * 34, y + size * 38, size * 68, h, fill);
  // The tip is 128 units above y, so a size of 0.36u gives a tower of about 46u. The block beneath
  // overlaps it by one stage unit.
  const minaret = (x: number, y: number, size: number, fill: string) =>
    shape('M-5 0v-90h-3v-6h3v-14q0-8 5-18q5 10 5 18v14h3v6h-3v90z', x, y, size, fill) +
    rect(x - size * 5, y - 1, size * 10, h, fill);
  const moonX = w * 0.7;
  const moonY = h * 0.2;
  // The second disc, in the upper sky tone, covers the right and top of the moon and leaves a
  // crescent about 6u thick at the lower left. It follows the stars so that none shows through the
  // dark part, and it needs the same tone as the sky behind it to stay unseen.
  return [
    sky(stage),
    stars(stage, 90),
    disc(moonX, moonY, u * 10, tones.glow),
    disc(moonX + u * 4.5, moonY - u * 2, u * 8.6, tones.skyTop),
    times(6, (i) => minaret(w * (0.08 + i * 0.17), h * 0.72, u * random.between(0.18, 0.28), tones.far)),
    times(4, (i) => dome(w * (0.14 + i * 0.26), h * 0.72, u * random.between(0.18, 0.3), tones.far)),
    dome(w * 0.5, h * 0.72, u * 0.46, tones.mid),
    minaret(w * 0.2, h * 0.84, u * 0.36, tones.mid),
    minaret(w * 0.82, h * 0.84, u * 0.4, tones.mid),
    dome(w * 0.12, h * 0.92, u * 0.3, tones.near),
    dome(w * 0.9, h * 0.94, u * 0.34, tones.near),
    shape(
      'M-50 4q12-12 26-4t26 0t26-2t24 4q-12 12-26 6t-26 2t-26 0t-24-6z',
      w * 0.36,
      h * 0.37,
      u / 4.2,
      tones.accent,
    ),
    person(w * 0.36, h * 0.375, u * 11, tones.ink, 'none'),
  ].join('');
}

export function temple(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  // Limited by both measures: a stage of 100 by 150 gives 86 from the width, while one of 200 by
  // 100 gives 96 instead of 172, so that a wide stage doesn't stretch the front.
  const width = Math.min(w * 0.86, u * 96);
  // At is an offset from the middle of the stage, not a position. The grooves begin below the
  // capital and stop one u above the foot.
  const column = (at: number, top: number, foot: number, size: number, fill: string) =>
    rect(x + at - size / 2, top, size, foot - top, fill) +
    rect(x + at - size * 0.75, top - u, size * 1.5, u * 2, fill) +
    times(3, (i) =>
      rect(
        x + at - size * 0.32 + i * size * 0.25,
        top + u * 2,
        size * 0.07,
        foot - top - u * 3,
        tones.ink,
        opacity(0.25),
      ),
    );
  const top = h * 0.36;
  const foot = h * 0.76;
  // The six columns run from -0.43 to 0.43 of the width and so stay symmetric; another number of
  // them needs another spacing. Each step is 0.12 wider than the one above and starts 0.06 further
  // left, which keeps it centred. Steps are 3.5u high but only 3.4u apart, so no line of
  // background shows between them.
  return [
    sky(stage),
    `<g opacity="0.25">${rays(x, h * 0.5, w + h, 28, tones.glow)}</g>`,
    disc(x, h * 0.52, u * 20, tones.glow),
    poly(
      [
        [x - width / 2, top - u * 3],
        [x, top - u * 21],
        [x + width / 2, top - u * 3],
      ],
      tones.mid,
    ),
    rect(x - width / 2, top - u * 3.2, width, u * 4, tones.near),
    times(6, (i) =>
      column(-width * 0.43 + i * width * 0.172, top + u * 2, foot, u * 7, i % 2 ? tones.mid : tones.near),
    ),
    times(6, (i) =>
      rect(
        x - width * (0.5 + i * 0.06),
        foot + i * u * 3.4,
        width * (1 + i * 0.12),
        u * 3.5,
        i % 2 ? tones.mid : tones.near,
      ),
    ),
    rect(0, foot + u * 20, w, h, tones.ink),
    person(x, foot + u * 12, u * 17, tones.paper, 'none'),
  ].join('');
}

export function longNeck(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  // Trunk and leaves share one group, so they move, scale and take their colour together. The
  // leaves all start 80 units up, where the trunk ends, and the foot is at the origin.
  const palm = (x: number, y: number, size: number, fill: string) =>
    `<g transform="translate(${x} ${y}) scale(${size})" fill="${fill}"><path d="M-3 0q6-40 0-80h5q7 40 2 80z"/><path d="M0-80q-30-14-42 12q22-14 42-8zM0-80q30-14 42 12q-22-14-42-8zM0-80q-14-26-36-20q22 4 34 22zM0-80q14-26 36-20q-22 4-34 22zM0-80q-4 20-22 34q10-20 20-34zM0-80q4 20 22 34q-10-20-20-34z"/></g>`;
  const beast =
    'M-62 40q-8-30 18-44q20-12 44-6q14 2 20-14q4-22 2-50q-1-16 14-18q16 0 20 10q2 6-6 6h-14q-2 22-2 44q0 26-16 44l-2 44h-12l-2-30h-34l-2 30h-12l-4-34q-14 18-50 26q28-10 38-34z';
  // The hills in front have to follow the animal. On a square stage its feet reach about 0.95h,
  // below the hill line at 0.87h, so it stands behind the ridge instead of floating. The palms and
  // the person come after that hill and stand in front of it.
  return [
    sky(stage),
    disc(w * 0.66, h * 0.34, u * 20, tones.glow),
    peaks(stage, h * 0.62, h * 0.2, 4, tones.far),
    poly(
      [
        [w * 0.1, h * 0.62],
        [w * 0.22, h * 0.36],
        [w * 0.28, h * 0.36],
        [w * 0.42, h * 0.62],
      ],
      tones.mid,
    ),
    disc(w * 0.25, h * 0.32, u * 5, tones.far),
    disc(w * 0.28, h * 0.27, u * 7, tones.far, opacity(0.8)),
    hills(stage, h * 0.68, u * 3, tones.mid),
    shape(beast, w * 0.5, h * 0.68, u / 2.1, tones.near),
    hills(stage, h * 0.87, u * 3, tones.ink),
    palm(w * 0.1, h * 0.92, u * 0.5, tones.ink),
    palm(w * 0.92, h * 0.95, u * 0.62, tones.ink),
    person(w * 0.3, h * 0.885, u * 9, tones.paper),
  ].join('');
}
