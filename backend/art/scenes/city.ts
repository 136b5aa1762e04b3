/*
 * Draws the town scenes as strings of SVG elements on a stage of any width and height. Positions
 * are fractions of w and h, and each scene starts with the sky and works forward, since later
 * elements cover earlier ones. Helpers inside the scenes repeat a building across the width with
 * random variation. Those draws come from the one generator on the stage and happen in the order
 * of the code, so moving or adding a draw changes what follows it for the same seed.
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
  shape,
  sky,
  stars,
  times,
  type Stage,
} from '../shapes';

/** A tower that steps back as it rises, with some of its windows lit. */
function tower(
  { random }: Stage,
  x: number,
  foot: number,
  width: number,
  height: number,
  fill: string,
  lamp: string,
) {
  // Width of each section as a share of the full width, from the ground up. It pairs by index with
  // rise, so the two lists must keep the same length.
  const steps = [1, 0.74, 0.46, 0.14];
  // These shares add up to 1.12, so a tower ends above the height it was given: a height of 100
  // reaches 112, the last 18 being the thin spire.
  const rise = [0.62, 0.2, 0.12, 0.18];
  let y = foot;
  let drawn = '';
  steps.forEach((share, i) => {
    const h = height * (rise[i] ?? 0);
    y -= h;
    // The extra unit of height reaches down into the section below and hides the seam between
    // them.
    drawn += rect(x - (width * share) / 2, y, width * share, h + 1, fill);
  });
  const size = width / 16;
  // The number of windows grows with the tower's proportions: 80 wide and 320 high gives a size of
  // 5 and round(320 / 5 / 3) = 21 windows.
  drawn += times(Math.round(height / size / 3), () => {
    const column = random.whole(-3, 3);
    // Stays under 0.62, the top of the lowest section, and three columns to either side stay
    // within its width, so no window hangs in the air beside a narrower section.
    const row = random.between(0.05, 0.6);
    return rect(x + column * size * 2 - size / 2, foot - height * row, size, size * 1.9, lamp, opacity(0.85));
  });
  return drawn;
}

export function skyline(stage: Stage): string {
  const { w, h, tones, random } = stage;
  // Gives each tower a slot of w / count and puts its centre in the middle half of it. With w =
  // 900 and nine towers, the first centre falls between 25 and 75 and the width between 75 and
  // 115, so neighbours may overlap or leave a gap.
  const layer = (count: number, low: number, high: number, fill: string, lamp: string) =>
    times(count, (i) =>
      tower(
        stage,
        ((i + random.between(0.25, 0.75)) * w) / count,
        h,
        (w / count) * random.between(0.75, 1.15),
        h * random.between(low, high),
        fill,
        lamp,
      ),
    );
  const middle = w * 0.5;
  return [
    sky(stage),
    `<g opacity="0.16">${rays(middle, h * 0.42, w + h, 20, tones.glow)}</g>`,
    layer(9, 0.34, 0.56, tones.far, mix(tones.far, tones.glow, 0.35)),
    tower(stage, middle, h, w * 0.3, h * 0.82, tones.mid, tones.glow),
    disc(middle, h * 0.2, Math.min(w, h) * 0.018, tones.glow),
    line(0, h * 0.68, w, h * 0.6, tones.mid, h * 0.012),
    line(0, h * 0.74, w, h * 0.79, tones.mid, h * 0.009),
    layer(6, 0.16, 0.36, tones.near, tones.accent),
  ].join('');
}

/** Houses that lean as if the street had been frightened. */
export function crookedTown(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const house = (x: number, width: number, top: number, fill: string, lamp: string) => {
    // The feet stay put while the eaves move by lean and the ridge by one and a half times as
    // much. With a width of 100, a lean of 40 and the ridge halfway, the eaves run from x + 40 to
    // x + 140 and the ridge is at x + 110, beyond the right foot.
    const lean = width * random.between(-0.45, 0.45);
    const roof = width * random.between(0.5, 0.95);
    const window = width * 0.2;
    const wx = x + width * 0.32 + lean * 0.7;
    const wy = top + roof * 0.9;
    return (
      poly(
        [
          [x, h],
          [x + lean, top + roof],
          [x + lean * 1.5 + width * random.between(0.1, 0.9), top],
          [x + width + lean, top + roof * 0.85],
          [x + width, h],
        ],
        fill,
      ) +
      poly(
        [
          [wx, wy],
          [wx + window, wy - window * 0.35],
          [wx + window * 1.25, wy + window * 1.25],
          [wx + window * 0.1, wy + window * 1.5],
        ],
        lamp,
      )
    );
  };
  // Houses start 0.15 of a slot early and are 1.15 slots wide, so they overlap at the ground and
  // the last one ends exactly at w. Six houses on 600 run from -15 to 600.
  const row = (count: number, y: number, fill: string, lamp: string) =>
    times(count, (i) =>
      house((i - 0.15) * (w / count), (w / count) * 1.15, h * (y + random.between(-0.1, 0.1)), fill, lamp),
    );
  // The outline climbs the left side and returns down the right. The road narrows from 0.24w to
  // 0.03w while it swings from side to side.
  const path = [
    [w * 0.42, h],
    [w * 0.6, h * 0.86],
    [w * 0.46, h * 0.78],
    [w * 0.53, h * 0.7],
    [w * 0.56, h * 0.7],
    [w * 0.54, h * 0.78],
    [w * 0.72, h * 0.86],
    [w * 0.66, h],
  ] as const;
  return [
    sky(stage),
    poly(
      [
        [0, 0],
        [w * 0.7, 0],
        [w * 0.2, h * 0.5],
        [0, h * 0.4],
      ],
      tones.skyLow,
      opacity(0.5),
    ),
    disc(w * 0.72, h * 0.2, Math.min(w, h) * 0.1, tones.glow),
    row(6, 0.36, tones.far, tones.skyLow),
    row(4, 0.52, tones.mid, tones.glow),
    poly(
      [
        [0, h],
        [0, h * 0.8],
        [w * 0.5, h * 0.7],
        [w, h * 0.82],
        [w, h],
      ],
      tones.near,
    ),
    poly(path, tones.glow, opacity(0.9)),
    person(w * 0.56, h * 0.87, h * 0.13, tones.ink, 'bowler'),
  ].join('');
}

/** One lamp, rain, and somebody who waits. */
export function lampStreet(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const lampX = w * 0.64;
  const lampY = h * 0.3;
  const ground = h * 0.84;
  const wall = (side: -1 | 1) => {
    const edge = side < 0 ? 0 : w;
    // The walls end at 0.36w and 0.64w, the same points where the far edge of the street begins.
    // Change them together.
    const inner = w / 2 + side * w * 0.14;
    const windows = times(10, (i) => {
      // How far along the wall the window sits: five columns from 0.12 to 0.8, used for both rows.
      // The same share moves the window inwards, lowers it and shrinks it, so the wall seems to
      // recede. It works for the right wall too, where inner - edge is negative.
      const at = 0.12 + (i % 5) * 0.17;
      const x = edge + (inner - edge) * at;
      const y = h * (0.14 + Math.floor(i / 5) * 0.2) + h * at * 0.2;
      const size = w * 0.055 * (1 - at * 0.7);
      return rect(x, y, size, size * 1.7, random.chance(0.3) ? tones.glow : tones.near, opacity(0.8));
    });
    return (
      poly(
        [
          [edge, 0],
          [inner, h * 0.36],
          [inner, h * 0.76],
          [edge, h],
        ],
        side < 0 ? tones.mid : tones.far,
      ) + windows
    );
  };
  // The pool of light matches the foot of the cone: the cone spans lampX - 0.3w to lampX + 0.24w,
  // so the ellipse is centred at lampX - 0.03w with a radius of 0.27w. The shadow falls to the
  // left because the lamp hangs to the right of the person.
  return [
    sky(stage),
    wall(-1),
    wall(1),
    poly(
      [
        [0, h],
        [w * 0.36, h * 0.74],
        [w * 0.64, h * 0.74],
        [w, h],
      ],
      tones.near,
    ),
    poly(
      [
        [lampX, lampY],
        [lampX - w * 0.3, ground + h * 0.05],
        [lampX + w * 0.24, ground + h * 0.05],
      ],
      tones.glow,
      opacity(0.28),
    ),
    `<ellipse cx="${lampX - w * 0.03}" cy="${ground + h * 0.05}" rx="${w * 0.27}" ry="${h * 0.035}" fill="${tones.glow}" opacity="0.5"/>`,
    rect(lampX + w * 0.1, lampY - h * 0.02, w * 0.012, ground - lampY + h * 0.06, tones.ink),
    line(lampX, lampY - h * 0.015, lampX + w * 0.11, lampY - h * 0.015, tones.ink, w * 0.012),
    poly(
      [
        [lampX - w * 0.035, lampY],
        [lampX + w * 0.035, lampY],
        [lampX + w * 0.015, lampY - h * 0.03],
        [lampX - w * 0.015, lampY - h * 0.03],
      ],
      tones.ink,
    ),
    poly(
      [
        [w * 0.52, ground + h * 0.04],
        [w * 0.56, ground + h * 0.04],
        [w * 0.3, h],
        [w * 0.16, h],
      ],
      tones.ink,
      opacity(0.75),
    ),
    person(w * 0.54, ground + h * 0.045, h * 0.3, tones.ink),
    times(46, () => {
      const x = random.between(-0.1, 1.1) * w;
      // Stops at 0.95 because a stroke falls another 0.05h, which ends the lowest ones at the
      // bottom edge.
      const y = random.between(0, 0.95) * h;
      return line(x, y, x - w * 0.018, y + h * 0.05, tones.paper, 1.4, opacity(0.28));
    }),
  ].join('');
}

export function rooftops(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const row = (count: number, y: number, fill: string, lamp: string | null) =>
    times(count, (i) => {
      // Wider than its slot, so roofs overlap and the row sticks out a little on both sides: five
      // houses on 500 run from about -7 to 505.
      const width = (w / count) * 1.12;
      const x = i * (w / count) - width * 0.06;
      const top = h * (y + random.between(-0.05, 0.05));
      const roof = h * 0.08;
      // At most 0.7, so that the chimney, 0.12 wide, ends at 0.82 and stays above the flat part of
      // the roof, which ends at 0.84.
      const chimney = x + width * random.between(0.2, 0.7);
      const dormer = x + width * 0.45;
      return (
        rect(chimney, top - h * 0.05, width * 0.12, h * 0.12, fill) +
        times(3, (pot) =>
          rect(chimney + pot * width * 0.04, top - h * 0.066, width * 0.022, h * 0.02, fill),
        ) +
        poly(
          [
            [x, h],
            [x, top + roof],
            [x + width * 0.16, top],
            [x + width * 0.84, top],
            [x + width, top + roof],
            [x + width, h],
          ],
          fill,
        ) +
        (lamp ? rect(dormer, top + roof * 1.5, width * 0.12, h * 0.045, lamp, opacity(0.9)) : '')
      );
    });
  const moon = Math.min(w, h) * 0.24;
  return [
    sky(stage),
    stars(stage, 40),
    disc(w * 0.5, h * 0.34, moon, tones.glow),
    row(7, 0.5, tones.far, null),
    row(5, 0.63, tones.mid, tones.glow),
    person(w * 0.5, h * 0.585, h * 0.22, tones.ink, random.chance(0.5) ? 'brim' : 'none'),
    poly(
      [
        [w * 0.42, h * 0.6],
        [w * 0.47, h * 0.47],
        [w * 0.53, h * 0.47],
        [w * 0.6, h * 0.6],
      ],
      tones.ink,
    ),
    row(3, 0.78, tones.near, tones.accent),
  ].join('');
}

export function clockFace(stage: Stage): string {
  const { w, h, tones } = stage;
  const r = Math.min(w, h) * 0.44;
  const x = w * 0.52;
  const y = h * 0.4;
  // A point on the dial, with turn counted clockwise from twelve as a share of a full circle and
  // reach as a share of the radius. Cosine is subtracted because y grows downwards: a turn of 0.25
  // lands level with the centre on the right, at three o'clock.
  const at = (turn: number, reach: number) =>
    [x + Math.sin(turn * Math.PI * 2) * r * reach, y - Math.cos(turn * Math.PI * 2) * r * reach] as const;
  const hand = (turn: number, reach: number, width: number) => {
    const [hx, hy] = at(turn, reach);
    return line(x, y, hx, hy, tones.ink, width, ' stroke-linecap="round"');
  };
  // The tip of the long hand, from which the small figure below hangs. The two numbers must equal
  // those in the matching call to hand, or the figure comes loose from it.
  const [handX, handY] = at(0.245, 0.84);
  return [
    sky(stage),
    times(14, (i) =>
      rect(i * (w / 14), h * (0.78 + ((i * 7) % 5) * 0.03), w / 14 + 1, h, i % 2 ? tones.far : tones.mid),
    ),
    disc(x + r * 0.05, y + r * 0.05, r * 1.08, tones.near, opacity(0.35)),
    disc(x, y, r * 1.07, tones.near),
    disc(x, y, r, tones.paper),
    times(60, (i) => {
      const [x1, y1] = at(i / 60, 0.95);
      // Every fifth mark is an hour and reaches further in, to 0.78 of the radius instead of 0.91.
      const [x2, y2] = at(i / 60, i % 5 ? 0.91 : 0.78);
      return line(x1, y1, x2, y2, tones.ink, i % 5 ? r * 0.008 : r * 0.045);
    }),
    hand(0.245, 0.84, r * 0.045),
    hand(0.72, 0.52, r * 0.07),
    disc(x, y, r * 0.07, tones.accent),
    line(handX - r * 0.03, handY, handX - r * 0.06, handY + r * 0.2, tones.ink, r * 0.035),
    shape(
      'M-5-2q5-6 10 0l5 34l10 30l-7 3l-11-26l-8 28l-8-1l5-34z',
      handX - r * 0.07,
      handY + r * 0.33,
      r / 130,
      tones.ink,
    ),
    disc(handX - r * 0.065, handY + r * 0.25, r * 0.055, tones.ink),
  ].join('');
}
