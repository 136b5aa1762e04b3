/*
 * Draws twelve scenes, among them an eye, a web, a chequered board in perspective and a rose, as
 * strings of SVG markup. Geometry that repeats sits in small local functions, called with a side,
 * an index or a place and joined with the shared shape helpers. They read the size or tones of the
 * enclosing scene, so they can't be lifted out without passing those along. Scenes that use random
 * draw from it while the array is being built, in painting order.
 */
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

export function greatEye(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  const y = h * 0.42;
  // Control points 46u above and below open the lids by half that, 23u, which leaves room for the
  // iris of 19.5u. Nothing clips the iris, so a radius beyond the opening would spill over the
  // lids.
  const lid = `M${x - u * 45} ${y}Q${x} ${y - u * 46} ${x + u * 45} ${y}Q${x} ${y + u * 46} ${x - u * 45} ${y}Z`;
  return [
    sky(stage),
    `<g opacity="0.4">${rays(x, y, w + h, 32, tones.mid)}</g>`,
    `<path d="${lid}" fill="${tones.paper}" stroke="${tones.ink}" stroke-width="${u * 2.2}"/>`,
    disc(x, y, u * 19.5, tones.accent),
    times(36, (i) => {
      const a = (i / 36) * Math.PI * 2;
      return line(
        x + Math.cos(a) * u * 10,
        y + Math.sin(a) * u * 10,
        x + Math.cos(a) * u * 18.5,
        y + Math.sin(a) * u * 18.5,
        tones.ink,
        u * 0.6,
        opacity(0.6),
      );
    }),
    disc(x, y, u * 9.5, tones.ink),
    disc(x + u * 4, y - u * 4, u * 2.8, tones.paper),
    times(11, (i) => {
      // The angles go from 1.16 to 1.84 pi, centred on 1.5 pi, which points up because y grows
      // downwards. Another count needs a new start or step to keep the lashes even on both sides.
      const a = Math.PI * (1.16 + i * 0.068);
      return line(
        x + Math.cos(a) * u * 39,
        y + u * 9 + Math.sin(a) * u * 37,
        x + Math.cos(a) * u * 47,
        y + u * 9 + Math.sin(a) * u * 48,
        tones.ink,
        u * 1.3,
      );
    }),
    person(x, h * 0.93, h * 0.17, tones.ink),
  ].join('');
}

export function stageCurtain(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  // Six strips are laid from the outer edge inwards and close off 0.312w of the top on either
  // side. At the foot their inner corners are pulled 0.07w back towards the edge, so the curtain
  // looks drawn aside.
  const fold = (side: -1 | 1) =>
    times(6, (i) => {
      const edge = side < 0 ? 0 : w;
      // Subtracting side * i moves inwards from both edges, so a is the outer border of a strip
      // and b the inner one: 0.104w and 0.156w for i = 2 on the left.
      const a = edge - side * i * w * 0.052;
      const b = edge - side * (i + 1) * w * 0.052;
      const sweep = h * (0.92 - i * 0.035);
      return `<path d="M${a} 0H${b}Q${b + side * w * 0.02} ${h * 0.5} ${b + side * w * 0.07} ${sweep}L${a + side * w * 0.03} ${sweep}Z" fill="${i % 2 ? tones.accent : tones.mid}"/>`;
    });
  const floor = h * 0.78;
  // An ink rect takes the place of the sky. The light cone ends at floor + 5u, 27u to either side,
  // and the pool has the same centre and half width, so the two must change together. The boards
  // fan out from 9u to 22u apart to give depth.
  return [
    rect(0, 0, w, h, tones.ink),
    poly(
      [
        [w * 0.5 - u * 4, 0],
        [w * 0.5 + u * 4, 0],
        [w * 0.5 + u * 27, floor + u * 5],
        [w * 0.5 - u * 27, floor + u * 5],
      ],
      tones.glow,
      opacity(0.35),
    ),
    rect(0, floor, w, h - floor, tones.near),
    times(9, (i) =>
      line(w * 0.5 + (i - 4) * u * 9, floor, w * 0.5 + (i - 4) * u * 22, h, tones.ink, u * 0.5),
    ),
    `<ellipse cx="${w * 0.5}" cy="${floor + u * 5}" rx="${u * 27}" ry="${u * 5}" fill="${tones.glow}" opacity="0.85"/>`,
    person(w * 0.5, floor + u * 6, h * 0.3, tones.ink, 'bowler'),
    fold(-1),
    fold(1),
    times(
      8,
      (i) =>
        `<path d="M${(i * w) / 8} 0h${w / 8}q${-w / 16} ${u * 22} ${-w / 8} 0z" fill="${i % 2 ? tones.mid : tones.accent}"/>`,
    ),
    times(9, (i) => disc(w * (0.06 + i * 0.11), h * 0.965, u * 2.6, tones.glow)),
  ].join('');
}

export function flames(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const u = Math.min(w, h) / 100;
  // Rises 100 units from a base that runs from 0 to 18. The bulk of it lies around x = 10, which
  // is why wall shifts a tongue left by size * 10.
  const tongue =
    'M0 0q-26-16-22-46q4-20 18-34q-2 18 8 26q4-26 0-46q26 22 26 54q4-8 2-18q18 22 8 46q-8 16-22 18z';
  // A tongue is placed at random within its own column of w / count, so no column stays empty. The
  // rect begins 8 sizes above y and joins the tongues into one mass. With size 0.4u they stand 32u
  // to 54u high.
  const wall = (count: number, y: number, size: number, fill: string) =>
    times(count, (i) =>
      shape(
        tongue,
        (w * (i + random.between(0.1, 0.9))) / count - size * 10,
        y,
        size * random.between(0.8, 1.35),
        fill,
      ),
    ) + rect(0, y - size * 8, w, h, fill);
  // The walls go from back to front. The two people come before the last one, which rises over
  // them from below.
  return [
    sky(stage),
    times(7, (i) =>
      ring(
        w * 0.5,
        h * 0.36,
        u * (12 + i * 8),
        tones.glow,
        u * 1.6,
        opacity(Number((0.7 - i * 0.085).toFixed(2))),
      ),
    ),
    disc(w * 0.5, h * 0.36, u * 9, tones.ink),
    wall(6, h * 0.78, u * 0.42, tones.far),
    wall(5, h * 0.87, u * 0.4, tones.accent),
    person(w * 0.46, h * 0.86, h * 0.2, tones.ink, 'none'),
    person(w * 0.57, h * 0.87, h * 0.18, tones.ink, 'none'),
    wall(7, h * 0.98, u * 0.3, tones.near),
  ].join('');
}

/** A mask over the town, and whoever wears it. */
export function greatMask(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  const y = h * 0.34;
  const eye = (side: -1 | 1) =>
    `<path d="M${x + side * u * 5} ${y + u * 2}q${side * u * 9} ${-u * 10} ${side * u * 20} ${-u * 1}q${-side * u * 9} ${u * 9} ${-side * u * 20} ${u * 1}z" fill="${tones.glow}"/>` +
    disc(x + side * u * 14, y, u * 2.2, tones.ink);
  // The roofs step down by 0, 1, 2 and 3 times 0.035h, then repeat. The extra 1 in their width
  // overlaps the neighbour and keeps hairline gaps from showing. The eyes must follow the dark
  // mask, which would cover them.
  return [
    sky(stage),
    times(8, (i) => rect((i * w) / 8, h * (0.66 + ((i * 5) % 4) * 0.035), w / 8 + 1, h, tones.far)),
    `<path d="M${x - u * 43} ${h}Q${x - u * 42} ${h * 0.6} ${x - u * 24} ${y + u * 24}L${x + u * 24} ${y + u * 24}Q${x + u * 42} ${h * 0.6} ${x + u * 43} ${h}Z" fill="${tones.near}"/>`,
    `<ellipse cx="${x}" cy="${y + u * 5}" rx="${u * 26}" ry="${u * 33}" fill="${tones.paper}"/>`,
    `<path d="M${x - u * 33} ${y - u * 10}Q${x} ${y - u * 19} ${x + u * 33} ${y - u * 10}Q${x + u * 31} ${y + u * 15} ${x + u * 9} ${y + u * 11}Q${x} ${y + u * 4} ${x - u * 9} ${y + u * 11}Q${x - u * 31} ${y + u * 15} ${x - u * 33} ${y - u * 10}Z" fill="${tones.ink}"/>`,
    eye(-1),
    eye(1),
    `<path d="M${x - u * 11} ${y + u * 25}Q${x} ${y + u * 30} ${x + u * 11} ${y + u * 24}Q${x} ${y + u * 27} ${x - u * 11} ${y + u * 25}Z" fill="${tones.accent}"/>`,
    `<path d="M${x - u * 47} ${y - u * 17}Q${x} ${y - u * 31} ${x + u * 47} ${y - u * 17}L${x + u * 26} ${y - u * 22}L${x + u * 23} ${y - u * 45}Q${x} ${y - u * 52} ${x - u * 23} ${y - u * 45}L${x - u * 26} ${y - u * 22}Z" fill="${tones.ink}"/>`,
    `<path d="M${x - u * 26} ${y - u * 23}Q${x} ${y - u * 31} ${x + u * 26} ${y - u * 23}L${x + u * 25} ${y - u * 29}Q${x} ${y - u * 37} ${x - u * 25} ${y - u * 29}Z" fill="${tones.accent}"/>`,
  ].join('');
}

export function spiderWeb(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  const y = h * 0.4;
  const spokes = 14;
  // i counts in spokes and may be fractional: 2.5 lies halfway between spokes 2 and 3. The 0.1
  // radian tilt keeps the web off the exact horizontal.
  const at = (i: number, r: number) => {
    const a = (i / spokes) * Math.PI * 2 + 0.1;
    return [x + Math.cos(a) * r, y + Math.sin(a) * r] as const;
  };
  const thread = ` stroke="${tones.paper}" fill="none" stroke-width="${u * 0.45}"`;
  const leg = (side: -1 | 1, i: number) => {
    // reach and rise place the foot. The knee sits at 0.62 of reach, 9u above half of rise: the
    // first leg has its foot at 17u, -20u and its knee at 10.5u, -19u. With i from 0 to 3 the
    // fallbacks aren't reached.
    const reach = [17, 21, 20, 15][i] ?? 16;
    const rise = [-20, -9, 6, 20][i] ?? 0;
    return `<path d="M${x} ${y}L${x + side * u * reach * 0.62} ${y + u * (rise * 0.5 - 9)}L${x + side * u * reach} ${y + u * rise}" stroke="${tones.ink}" stroke-width="${u * 1.3}" fill="none"/>`;
  };
  return [
    sky(stage),
    disc(x, y, u * 33, tones.glow, opacity(0.85)),
    times(spokes, (i) => {
      // w + h is longer than the canvas diagonal, so the threads leave the picture in every
      // direction.
      const [ex, ey] = at(i, w + h);
      return `<path d="M${x} ${y}L${ex.toFixed(1)} ${ey.toFixed(1)}"${thread}/>`;
    }),
    times(9, (row) => {
      const r = u * (9 + row * 8.5);
      // One point more than there are spokes: the last comes round to the first and closes the
      // ring.
      const points = Array.from({ length: spokes + 1 }, (_, i) => at(i, r));
      const [[sx, sy] = [x, y]] = points;
      // slice(1) renumbers the points, so i is the spoke before the arc's end and i + 0.5 the
      // middle between the two. The control point at 0.86r lies inside the chord and makes the
      // thread sag to about 0.92r.
      const arcs = points.slice(1).map(([px, py], i) => {
        const [mx, my] = at(i + 0.5, r * 0.86);
        return `Q${mx.toFixed(1)} ${my.toFixed(1)} ${px.toFixed(1)} ${py.toFixed(1)}`;
      });
      return `<path d="M${sx.toFixed(1)} ${sy.toFixed(1)}${arcs.join('')}"${thread}/>`;
    }),
    times(4, (i) => leg(-1, i) + leg(1, i)),
    `<ellipse cx="${x}" cy="${y + u * 7}" rx="${u * 7}" ry="${u * 9.5}" fill="${tones.ink}"/>`,
    disc(x, y - u * 3, u * 4.6, tones.ink),
    poly(
      [
        [x - u * 2.4, y + u * 3],
        [x + u * 2.4, y + u * 3],
        [x, y + u * 7],
        [x + u * 2.4, y + u * 12],
        [x - u * 2.4, y + u * 12],
        [x, y + u * 7],
      ],
      tones.accent,
    ),
    times(10, (i) => rect((i * w) / 10, h * (0.82 + ((i * 3) % 5) * 0.025), w / 10 + 1, h, tones.near)),
  ].join('');
}

export function umbrellas(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const u = Math.min(w, h) / 100;
  const umbrella = (x: number, y: number, r: number, fill: string, rib: string) => {
    const points = Array.from({ length: 8 }, (_, i) => {
      const a = ((i + 0.3) / 8) * Math.PI * 2;
      return [x + Math.cos(a) * r, y + Math.sin(a) * r] as const;
    });
    return (
      poly(
        points.map(([px, py]) => [px + u * 2, py + u * 3] as const),
        tones.ink,
        opacity(0.25),
      ) +
      poly(points, fill) +
      points
        .map(([px, py], i) => {
          // For the last corner (7 + 1) % 8 gives 0 and wraps to the first. Tinting the odd panels
          // shades four of the eight.
          const next = points[(i + 1) % 8] ?? [px, py];
          return i % 2 ? poly([[x, y], [px, py], next], rib, opacity(0.28)) : '';
        })
        .join('') +
      disc(x, y, r * 0.06, tones.ink)
    );
  };
  // Rounding up and adding one leaves a margin for the half-step shift and the jitter. On 800 by
  // 1200, with u 8, this gives 7 rows and 5 columns.
  const rows = Math.ceil(h / (u * 27)) + 1;
  const columns = Math.ceil(w / (u * 29)) + 1;
  // The middle row and column, 3 * 5 + 2 = 17 in that grid. It is computed and not drawn at
  // random, so a single umbrella near the centre gets the accent tone.
  const chosen = Math.floor(rows / 2) * columns + Math.floor(columns / 2);
  return [
    sky(stage),
    times(rows * columns, (i) => {
      const row = Math.floor(i / columns);
      const x = ((i % columns) + (row % 2) * 0.5) * u * 29 + random.between(-3, 3) * u;
      const y = row * u * 27 + random.between(-3, 3) * u;
      const isChosen = i === chosen;
      return umbrella(
        x,
        y,
        u * random.between(11, 15),
        isChosen ? tones.accent : i % 3 ? tones.near : tones.mid,
        tones.paper,
      );
    }),
    times(60, () => {
      const x = random.between(0, w);
      const y = random.between(0, h);
      return line(x, y, x - u * 2, y + u * 6, tones.paper, u * 0.3, opacity(0.5));
    }),
  ].join('');
}

/** One window, and the light that falls through it on one person. */
export function tallWindow(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.34;
  // width is half the opening, since the path runs from x - width to x + width. The arches of 19u
  // and 16.5u nest and leave a 2.5u frame at the sides.
  const arch = (width: number, top: number, foot: number) =>
    `M${x - width} ${foot}V${top + width * 1.3}Q${x - width} ${top + width * 0.3} ${x} ${top}Q${x + width} ${top + width * 0.3} ${x + width} ${top + width * 1.3}V${foot}Z`;
  const floor = h * 0.82;
  // The beam's foot runs from 0.46w to 0.98w at floor + 8u. The pool has its middle at 0.72w and a
  // half width of 0.26w, the same span, so they have to move together.
  return [
    sky(stage),
    rect(0, floor, w, h - floor, tones.near),
    `<path d="${arch(u * 19, h * 0.08, h * 0.58)}" fill="${tones.ink}"/>`,
    `<path d="${arch(u * 16.5, h * 0.1, h * 0.565)}" fill="${tones.glow}"/>`,
    [-1, 0, 1]
      .map((i) => line(x + i * u * 8, h * 0.12, x + i * u * 8, h * 0.57, tones.ink, u * 1.2))
      .join(''),
    times(5, (i) =>
      line(x - u * 17, h * (0.24 + i * 0.075), x + u * 17, h * (0.24 + i * 0.075), tones.ink, u * 0.9),
    ),
    disc(x, h * 0.205, u * 5.4, tones.accent),
    poly(
      [
        [x - u * 16, h * 0.2],
        [x + u * 16, h * 0.12],
        [w * 0.98, floor + u * 8],
        [w * 0.46, floor + u * 8],
      ],
      tones.glow,
      opacity(0.2),
    ),
    `<ellipse cx="${w * 0.72}" cy="${floor + u * 8}" rx="${w * 0.26}" ry="${u * 4}" fill="${tones.glow}" opacity="0.5"/>`,
    person(w * 0.7, floor + u * 9, h * 0.3, tones.ink, 'none'),
  ].join('');
}

export function greatPlant(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  // The leaf grows 90 units up from its origin and turns about that point, so its foot stays where
  // it is placed at any angle.
  const leaf = (lx: number, ly: number, size: number, turn: number, fill: string) =>
    `<g transform="translate(${lx} ${ly}) rotate(${turn}) scale(${size})"><path d="M0 0q-26-34 0-90q26 56 0 90z" fill="${fill}"/><path d="M0 0v-76" stroke="${tones.ink}" stroke-width="1.6" opacity="0.5"/></g>`;
  // i - 5.5 centres the twelve leaves, with angles from -71.5 to 71.5 degrees. The teeth follow
  // both halves of the head, or these would cover them. The stem's foot at 0.86h disappears behind
  // the pot, whose rim is at 0.85h.
  return [
    sky(stage),
    disc(x, h * 0.36, u * 38, tones.glow, opacity(0.6)),
    times(12, (i) =>
      leaf(
        x + (i - 5.5) * u * 7,
        h * 0.88,
        u * random.between(0.42, 0.7),
        (i - 5.5) * 13,
        i % 2 ? tones.mid : tones.far,
      ),
    ),
    `<path d="M${x - u * 3} ${h * 0.86}Q${x - u * 14} ${h * 0.66} ${x} ${h * 0.46}L${x + u * 5} ${h * 0.47}Q${x - u * 6} ${h * 0.66} ${x + u * 4} ${h * 0.86}Z" fill="${tones.near}"/>`,
    shape('M-40 2q-6-44 40-48q46 4 40 48q-18 10-40 8q-22 2-40-8z', x, h * 0.37, u / 1.5, tones.accent),
    shape('M-40 4q18 12 40 10q22 2 40-10q2 34-40 36q-42-2-40-36z', x, h * 0.4, u / 1.5, tones.near),
    times(9, (i) =>
      poly(
        [
          [x - u * 24 + i * u * 5.4, h * 0.385],
          [x - u * 19.6 + i * u * 5.4, h * 0.385],
          [x - u * 21.8 + i * u * 5.4, h * 0.385 + u * 6],
        ],
        tones.paper,
      ),
    ),
    poly(
      [
        [x - u * 20, h * 0.85],
        [x + u * 20, h * 0.85],
        [x + u * 14, h],
        [x - u * 14, h],
      ],
      tones.ink,
    ),
    person(x + u * 33, h * 0.97, h * 0.2, tones.ink, 'none'),
  ].join('');
}

export function playedKing(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  const far = h * 0.52;
  const vanish = w * 0.5;
  // The exponent squeezes the far rows together: row 1 lies 3.7 percent of the way down, while the
  // last row takes up 23 percent. Rows 0 and 7 fall on far and h.
  const y = (row: number) => far + (h - far) * (row / 7) ** 1.7;
  // Column 4 stays on vanish, and the spacing grows from 0.05w to 0.25w. Using the same power as y
  // keeps the column borders straight; changing one exponent alone would bend them.
  const x = (column: number, row: number) => vanish + (column - 4) * (w * 0.05 + w * 0.2 * (row / 7) ** 1.7);
  // dx and dy give the left corner of the top face. The three faces repeat each other's corners,
  // so a change to one has to be made in its neighbours.
  const die = (dx: number, dy: number, size: number) =>
    poly(
      [
        [dx, dy],
        [dx + size, dy - size * 0.4],
        [dx + size * 2, dy],
        [dx + size, dy + size * 0.4],
      ],
      tones.paper,
    ) +
    poly(
      [
        [dx, dy],
        [dx + size, dy + size * 0.4],
        [dx + size, dy + size * 1.5],
        [dx, dy + size * 1.1],
      ],
      tones.far,
    ) +
    poly(
      [
        [dx + size * 2, dy],
        [dx + size, dy + size * 0.4],
        [dx + size, dy + size * 1.5],
        [dx + size * 2, dy + size * 1.1],
      ],
      tones.glow,
    ) +
    disc(dx + size, dy, size * 0.13, tones.ink) +
    disc(dx + size * 0.5, dy + size * 0.75, size * 0.11, tones.ink) +
    disc(dx + size * 1.35, dy + size * 0.65, size * 0.11, tones.ink) +
    disc(dx + size * 1.65, dy + size * 1, size * 0.11, tones.ink);
  // Where row + column is odd no square is drawn, and the mid-toned rect beneath shows through as
  // the second colour.
  return [
    sky(stage),
    `<g opacity="0.25">${rays(vanish, far - u * 18, w + h, 24, tones.glow)}</g>`,
    disc(vanish, far - u * 16, u * 22, tones.glow),
    rect(0, far, w, h - far, tones.mid),
    times(7, (row) =>
      times(8, (column) =>
        (row + column) % 2
          ? ''
          : poly(
              [
                [x(column, row), y(row)],
                [x(column + 1, row), y(row)],
                [x(column + 1, row + 1), y(row + 1)],
                [x(column, row + 1), y(row + 1)],
              ],
              tones.near,
            ),
      ),
    ),
    shape(
      'M-22 40h44l-4-12h-4q-10-22-6-46h6v-6h-8l4-12q12-10 0-18q-8-4-8 4v-8h5v-5h-5v-6h-4v6h-5v5h5v8q0-8-8-4q-12 8 0 18l4 12h-8v6h6q4 24-6 46h-4z',
      vanish - u * 5,
      far + u * 6,
      u / 1.5,
      tones.ink,
    ),
    die(vanish + u * 14, h * 0.76, u * 7),
    die(vanish - u * 37, h * 0.84, u * 8),
  ].join('');
}

export function crossedBlades(stage: Stage): string {
  const { w, h, tones, random } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  const y = h * 0.42;
  // Drawn upright with the tip at -56 and the pommel at 50.5, then turned about its origin, so
  // angles of -38 and 38 cross the pair at (x, y).
  const blade = (turn: number) =>
    `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${u})"><path d="M-1.300 34L-1.600-50L0-56L1.600-50L1.300 34z" fill="${tones.paper}"/><path d="M0 34V-54" stroke="${tones.far}" stroke-width="0.500"/><path d="M-9 33h18v2.600h-18z" fill="${tones.accent}"/><path d="M-1.700 35h3.400v14h-3.400z" fill="${tones.ink}"/><circle cx="0" cy="50.500" r="2.600" fill="${tones.accent}"/></g>`;
  // The stripes take the low sky tone and cut the lower part of the disc into bands that widen
  // downwards. The blades come later and stay whole.
  return [
    sky(stage),
    disc(x, y, u * 33, tones.accent),
    times(9, (i) => rect(0, y + u * (8 + i * 3.6), w, u * (0.5 + i * 0.22), tones.skyLow)),
    blade(-38),
    blade(38),
    times(13, (i) => {
      const gx = (i * w) / 12;
      return `<path d="M${gx} ${h}Q${gx + u * random.between(-4, 4)} ${h * 0.9} ${gx + u * random.between(-14, 14)} ${h * random.between(0.74, 0.86)}Q${gx + u * 3} ${h * 0.92} ${gx + u * 4} ${h}Z" fill="${i % 2 ? tones.near : tones.ink}"/>`;
    }),
  ].join('');
}

export function rose(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  const y = h * 0.34;
  // Rings go from the outside in, so smaller petals lie over larger ones. The underscore in ring_
  // keeps the imported ring helper from being shadowed.
  const petals = times(5, (ring_) =>
    times(6, (i) => {
      // Petals stand 60 degrees apart, and half a step per ring sets the next ring's petals over
      // the joints of the one beneath.
      const a = ((i + ring_ * 0.5) / 6) * 360;
      // Gives 23, 18.6, 14.2, 9.8 and 5.4. A sixth ring would be down to 1 and a seventh negative,
      // so more rings need a smaller step.
      const r = 23 - ring_ * 4.4;
      return `<ellipse cx="0" cy="${-r * 0.62}" rx="${r * 0.62}" ry="${r * 0.56}" transform="rotate(${a})" fill="${ring_ % 2 ? tones.accent : tones.glow}" stroke="${tones.ink}" stroke-width="0.350"/>`;
    }),
  );
  // The stem starts at the flower's middle and is painted before it, so its upper end is hidden.
  // side also shifts the leaves in height: the left one starts at 0.67h, the right one at 0.77h.
  return [
    sky(stage),
    stars(stage, 24, 1),
    disc(x, y, u * 42, tones.far, opacity(0.6)),
    `<path d="M${x} ${y}Q${x - u * 8} ${h * 0.62} ${x + u * 4} ${h}" stroke="${tones.near}" stroke-width="${u * 2.4}" fill="none"/>`,
    [-1, 1]
      .map(
        (side) =>
          `<path d="M${x - u * 3} ${h * (0.72 + side * 0.05)}q${side * u * 14} ${-u * 17} ${side * u * 32} ${-u * 11}q${-side * u * 8} ${u * 17} ${-side * u * 32} ${u * 11}z" fill="${tones.near}"/>`,
      )
      .join(''),
    `<g transform="translate(${x} ${y}) scale(${u * 1.15})">${petals}</g>`,
    disc(x, y, u * 3, tones.ink),
  ].join('');
}

/** A hat for the grown-up, a cap for the child. */
export function twoHats(stage: Stage): string {
  const { w, h, tones } = stage;
  const u = Math.min(w, h) / 100;
  const x = w * 0.5;
  const wall = h * 0.76;
  // Bricks of 15u by 7u on a 16u by 8u grid leave joints of 1u. Odd rows start 8u further left,
  // and the extra brick fills what this would leave open on the right. The large hat and its band
  // share position and scale, so they have to be moved as a pair.
  return [
    sky(stage),
    times(11, (row) =>
      times(Math.ceil(w / (u * 16)) + 1, (i) =>
        rect(
          i * u * 16 - (row % 2) * u * 8,
          row * u * 8,
          u * 15,
          u * 7,
          row % 3 ? tones.far : tones.mid,
          opacity(0.32),
        ),
      ),
    ),
    rect(0, wall, w, h - wall, tones.mid),
    rect(0, wall, w, u * 2, tones.near),
    shape(
      'M-46 0q46-10 92 0q-2 8-46 8t-46-8zM-28-2q-4-36 28-36t28 36q-28 6-56 0z',
      x - u * 12,
      h * 0.33,
      u / 1.6,
      tones.ink,
    ),
    shape('M-28-4q28 5 56 0v-7q-28 6-56 0z', x - u * 12, h * 0.33, u / 1.6, tones.accent),
    rect(x + u * 28, h * 0.3, u * 2, wall - h * 0.3, tones.ink),
    `<path d="M${x + u * 29} ${h * 0.305}q0 ${-u * 9} ${-u * 8} ${-u * 9}t${-u * 8} ${u * 8}" stroke="${tones.ink}" stroke-width="${u * 2}" fill="none"/>`,
    shape('M-30 2q-2-24 26-26q30 0 30 24l14 4q-4 6-18 4q-28 2-52-6z', x - u * 8, h * 0.6, u / 2, tones.near),
    disc(x - u * 9, h * 0.6 - u * 12, u * 1.4, tones.accent),
    [-1, 1]
      .map((side) =>
        shape(
          'M0 0q2-14 16-12l12 6q16 0 16 12h-44z',
          x - u * 12 + side * u * 15,
          wall,
          (u / 3) * 0.9,
          tones.ink,
        ),
      )
      .join(''),
  ].join('');
}
