import type { Person } from '../data/model';
import { randomFor } from '../data/random';
import { lightness, tonesOf, type Tones } from './colours';
import { capHeightOf, letters, widthOf, type FontName, type Line } from './lettering';
import { disc, line, opacity, poly, rays, rect, ring, svg, times } from './shapes';

const W = 600;
const H = 900;
const X = W / 2;
const Y = 410;

/** Nobody's face is made up: a portrait is a monogram, as it stood on dressing-room doors. */
const PALETTES = [
  ['#20242c', '#c9a227', '#8a3b2a'],
  ['#2f4858', '#e2c58b', '#a5482f'],
  ['#3a1f2b', '#d9b382', '#6b8f9c'],
  ['#e6d8bd', '#7a3b2e', '#2b3a42'],
  ['#1d3530', '#d8b36a', '#b04a3a'],
  ['#d9d2c5', '#2c3550', '#9c4f63'],
  ['#4a2f24', '#e8c99a', '#7f9a8a'],
  ['#26314a', '#e0b9a0', '#c2554d'],
  ['#c9b38c', '#3b2a3f', '#8c3b2e'],
  ['#33383f', '#b9c7c9', '#d08c3f'],
];

const FONTS: readonly FontName[] = ['limelight', 'cinzel', 'abril', 'playfair', 'righteous'];

type Ornament = (tones: Tones, line: string) => string;

const oval: Ornament = ({ mid, glow }, ink) =>
  `<ellipse cx="${X}" cy="${Y}" rx="214" ry="272" fill="${mid}" stroke="${ink}" stroke-width="6"/>` +
  `<ellipse cx="${X}" cy="${Y}" rx="194" ry="252" fill="none" stroke="${ink}" stroke-width="2"/>` +
  times(36, (i) => {
    const a = (i / 36) * Math.PI * 2;
    return disc(X + Math.cos(a) * 234, Y + Math.sin(a) * 292, 5, glow);
  });

const sun: Ornament = ({ far, mid, glow }, ink) =>
  `<g opacity="0.5">${rays(X, Y, 900, 30, far)}</g>` +
  disc(X, Y, 222, mid) +
  ring(X, Y, 222, ink, 6) +
  ring(X, Y, 204, glow, 2);

const laurel: Ornament = ({ mid, glow }, ink) =>
  disc(X, Y, 196, mid) +
  ring(X, Y, 196, ink, 3) +
  [-1, 1]
    .map((side) =>
      times(13, (i) => {
        const a = Math.PI / 2 + side * (0.16 + i * 0.2);
        const [x, y] = [X + Math.cos(a) * 236, Y + Math.sin(a) * 236];
        const turn = (a * 180) / Math.PI + (side > 0 ? 112 : 68);
        return `<ellipse cx="${x.toFixed(1)}" cy="${y.toFixed(1)}" rx="11" ry="34" fill="${glow}" transform="rotate(${turn.toFixed(0)} ${x.toFixed(1)} ${y.toFixed(1)})"/>`;
      }),
    )
    .join('');

const lozenge: Ornament = ({ mid, glow, accent }, ink) =>
  times(4, (i) => {
    const r = 318 - i * 24;
    const fill = i === 3 ? mid : 'none';
    const stroke = ` stroke="${i % 2 ? glow : ink}" stroke-width="${i === 0 ? 7 : 3}"`;
    return poly(
      [
        [X, Y - r],
        [X + r * 0.84, Y],
        [X, Y + r],
        [X - r * 0.84, Y],
      ],
      fill,
      stroke,
    );
  }) + [-1, 1].map((side) => disc(X, Y + side * 196, 9, accent)).join('');

const curtain: Ornament = ({ far, mid, glow }, ink) =>
  times(9, (i) => rect(i * 67, 0, 34, H, far, opacity(0.45))) +
  `<path d="M96 690V330Q96 120 300 104Q504 120 504 330V690Z" fill="${mid}" stroke="${ink}" stroke-width="6"/>` +
  `<path d="M114 672V334Q114 140 300 124Q486 140 486 334V672Z" fill="none" stroke="${glow}" stroke-width="2"/>`;

const ORNAMENTS: readonly Ornament[] = [oval, sun, laurel, lozenge, curtain];

export function portraitTones({ key }: Person): Tones {
  return tonesOf(randomFor(`portrait of ${key}`).pick(PALETTES));
}

export function portraitOf(person: Person): string {
  const tones = portraitTones(person);
  const { pick } = randomFor(`ornament of ${person.key}`);
  const ink = tones.isDark ? tones.glow : tones.ink;
  const words = person.name.split(/[\s-]+/);
  const initials = [words[0], words.length > 1 ? words.at(-1) : ''].map((word) => word?.[0] ?? '').join('');
  const unit: Line = { text: initials, font: pick(FONTS), size: 1000, spacing: 10 };
  const monogram = { ...unit, size: Math.min(270, (286 / widthOf(unit)) * 1000) };
  const name: Line = { text: person.name.toUpperCase(), font: 'josefin', size: 30, spacing: 160 };
  const fill = lightness(tones.mid) > 0.5 ? tones.ink : tones.paper;
  return svg(
    W,
    H,
    [
      rect(0, 0, W, H, tones.skyTop),
      pick(ORNAMENTS)(tones, ink),
      letters(monogram, X, Y + capHeightOf(monogram) / 2, fill, 'middle'),
      line(250, 768, 350, 768, ink, 3),
      letters({ ...name, size: Math.min(30, (30 * 500) / widthOf(name)) }, X, 822, ink, 'middle'),
    ].join(''),
  );
}
