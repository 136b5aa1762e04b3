import type { Title } from '../data/model';
import { lightness, mix, type Tones } from './colours';
import { blockLetters, capHeightOf, fitted, letters, widthOf, type FontName, type Line } from './lettering';
import { disc, line, opacity, poly, rect, ring, times } from './shapes';

export const W = 600;
export const H = 900;
const MIDDLE = W / 2;

export type Poster = {
  name: string;
  title: Title;
  tones: Tones;
  by: string;
  font: FontName;
  scene: (w: number, h: number) => string;
};

/** A line that shrinks until it fits. */
function small(
  text: string,
  y: number,
  fill: string,
  width: number,
  options: Partial<Line> = {},
  x = MIDDLE,
  anchor: 'start' | 'middle' | 'end' = 'middle',
) {
  const wanted: Line = { text, font: 'josefin', size: 17, spacing: 130, ...options };
  const size = Math.min(wanted.size, (wanted.size * width) / widthOf(wanted));
  return letters({ ...wanted, size }, x, y, fill, anchor);
}

const frame = (inset: number, width: number, colour: string) =>
  `<rect x="${inset}" y="${inset}" width="${W - 2 * inset}" height="${H - 2 * inset}" fill="none" stroke="${colour}" stroke-width="${width}"/>`;

function clipped(id: string, outline: string, inside: string): string {
  return `<defs><clipPath id="${id}">${outline}</clipPath></defs><g clip-path="url(#${id})">${inside}</g>`;
}

const placed = (x: number, y: number, drawn: string) => `<g transform="translate(${x} ${y})">${drawn}</g>`;

const tagline = ({ title }: Poster) => title.tagline ?? `${title.originalTitle}, ${title.year ?? ''}`;

const wallOf = ({ isDark, ink, mid, paper }: Tones) => (isDark ? mix(ink, mid, 0.45) : paper);
const sheetOf = ({ isDark, skyLow, skyTop }: Tones) => (isDark ? skyLow : skyTop);
const quietOf = ({ isDark, ink, paper }: Tones) => (isDark ? ink : mix(paper, '#ffffff', 0.2));
const rawPaperOf = ({ paper }: Tones) => mix(paper, '#f3e6c8', 0.5);

/** The scene fills the sheet; the title stands in its shadow. */
function fullSheet(poster: Poster): string {
  const { name, tones, by, font, scene } = poster;
  const block = fitted(name, font, { width: 520, height: 190 }, { maxSize: 150 });
  const top = 800 - block.height;
  return [
    scene(W, H),
    `<defs><linearGradient id="shade" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="${tones.ink}" stop-opacity="0"/><stop offset="0.6" stop-color="${tones.ink}" stop-opacity="0.92"/><stop offset="1" stop-color="${tones.ink}"/></linearGradient></defs>`,
    rect(0, 480, W, 420, 'url(#shade)'),
    blockLetters(block, MIDDLE, top, tones.paper, 'middle'),
    small(tagline(poster), top - 24, tones.paper, 500, { font: 'playfairItalic', size: 22, spacing: 0 }),
    small(by, 856, tones.paper, 480, { size: 15 }),
  ].join('');
}

/** An arched window in a paper wall, with the rules of a theatre bill. */
function archedWindow(poster: Poster): string {
  const { name, tones, by, scene } = poster;
  const paper = wallOf(tones);
  const text = tones.isDark ? tones.glow : tones.ink;
  const block = fitted(name, 'limelight', { width: 470, height: 112 }, { maxSize: 104, spacing: 18 });
  const top = 700 + (116 - block.height) / 2;
  const arch = 'M70 668V330Q70 90 300 70Q530 90 530 330V668Z';
  return [
    rect(0, 0, W, H, paper),
    frame(22, 5, text),
    frame(32, 1.5, text),
    clipped('arch', `<path d="${arch}"/>`, placed(70, 60, scene(460, 612))),
    `<path d="${arch}" fill="none" stroke="${text}" stroke-width="5"/>`,
    times(
      5,
      (i) =>
        line(48 + i * 9, 48, 48 + i * 9, 190 - i * 26, text, 2) +
        line(552 - i * 9, 48, 552 - i * 9, 190 - i * 26, text, 2),
    ),
    blockLetters(block, MIDDLE, top, text, 'middle'),
    small(by, 860, text, 440, { size: 14 }),
  ].join('');
}

/** Every line as wide as the sheet: the title is the picture. */
function greatLetters(poster: Poster): string {
  const { name, tones, by, scene } = poster;
  const ground = sheetOf(tones);
  const text = lightness(ground) > 0.5 ? tones.ink : tones.paper;
  const words = name.split(' ');
  const lines = words.reduce<string[]>((found, word) => {
    const last = found.at(-1);
    const joins = last !== undefined && (last.length <= 3 || (last + word).length <= 7);
    return joins ? [...found.slice(0, -1), `${last} ${word}`] : [...found, word];
  }, []);
  const sized = lines.map((entry) => {
    const unit = { text: entry, font: 'bebas' as const, size: 1000, spacing: -8 };
    return { ...unit, size: Math.min(330, (536 / widthOf(unit)) * 1000) };
  });
  const total = sized.reduce((sum, entry) => sum + capHeightOf(entry) + 16, 0);
  const shrink = Math.min(1, 520 / total);
  let y = 34;
  const drawn = sized.map((entry) => {
    const fit = { ...entry, size: entry.size * shrink };
    y += capHeightOf(fit);
    const row = letters(fit, 32, y, text);
    y += 16;
    return row;
  });
  const sceneTop = y + 12;
  return [
    rect(0, 0, W, H, ground),
    ...drawn,
    clipped(
      'strip',
      `<rect x="32" y="${sceneTop}" width="536" height="${838 - sceneTop}"/>`,
      placed(32, sceneTop, scene(536, 838 - sceneTop)),
    ),
    small(by, 872, text, 536, { size: 15 }, 32, 'start'),
  ].join('');
}

/** A round picture on a quiet ground. */
function roundWindow(poster: Poster): string {
  const { name, title, tones, by, font, scene } = poster;
  const paper = quietOf(tones);
  const text = tones.isDark ? tones.paper : tones.ink;
  const block = fitted(name, font, { width: 480, height: 150 }, { maxSize: 100 });
  return [
    rect(0, 0, W, H, paper),
    small(String(title.year ?? ''), 72, tones.accent, 200, { font: 'bebas', size: 34, spacing: 160 }),
    clipped('round', '<circle cx="300" cy="350" r="240"/>', placed(60, 110, scene(480, 480))),
    ring(300, 350, 252, text, 2),
    ring(300, 350, 240, paper, 3),
    blockLetters(block, MIDDLE, 640 + (150 - block.height) / 2, text, 'middle'),
    line(240, 824, 360, 824, tones.accent, 3),
    small(by, 856, text, 460, { size: 14 }),
  ].join('');
}

/** A printed block: thick border, few inks, lines cut across the whole picture. */
function woodcut(poster: Poster): string {
  const { name, tones, by, scene } = poster;
  const paper = rawPaperOf(tones);
  const block = fitted(name, 'rye', { width: 470, height: 80 }, { maxSize: 78 });
  return [
    rect(0, 0, W, H, paper),
    clipped('block', '<rect x="44" y="44" width="512" height="640"/>', placed(44, 44, scene(512, 640))),
    times(72, (i) =>
      line(44, 50 + i * 8.9, 556, 46 + i * 8.9 + ((i * 7) % 5), paper, i % 3 ? 0.9 : 1.7, opacity(0.42)),
    ),
    frame(24, 10, tones.ink),
    `<rect x="44" y="44" width="512" height="640" fill="none" stroke="${tones.ink}" stroke-width="6"/>`,
    [60, 540]
      .map((x) =>
        poly(
          [
            [x, 712],
            [x + 8, 724],
            [x, 736],
            [x - 8, 724],
          ],
          tones.accent,
        ),
      )
      .join(''),
    line(84, 724, 516, 724, tones.ink, 2),
    blockLetters(block, MIDDLE, 744 + (84 - block.height) / 2, tones.ink, 'middle'),
    small(by, 860, tones.ink, 440, { size: 14 }),
  ].join('');
}

/** Colour field below, picture above, small letters far to the left. */
function colourField(poster: Poster): string {
  const { name, title, tones, by, scene } = poster;
  const field = tones.accent;
  const text = lightness(field) > 0.52 ? tones.ink : '#ffffff';
  const block = fitted(
    name,
    'josefin',
    { width: 490, height: 170 },
    { maxSize: 82, spacing: -12, leading: 1.32 },
  );
  return [
    scene(W, 620),
    rect(0, 610, W, 290, field),
    disc(528, 610, 34, text),
    small(String(title.year ?? ''), 618, field, 56, { font: 'bebas', size: 24, spacing: 0 }, 528),
    blockLetters(block, 40, 654, text),
    small(by, 862, text, 500, { size: 14 }, 40, 'start'),
  ].join('');
}

/** Rays, steps and gold lines. */
function sunburst(poster: Poster): string {
  const { name, tones, by, scene } = poster;
  const gold =
    [tones.isDark ? tones.glow : tones.accent, tones.glow, tones.paper].find(
      (colour) => lightness(colour) > 0.42,
    ) ?? tones.paper;
  const ground = tones.ink;
  const block = fitted(name, 'cinzel', { width: 460, height: 84 }, { maxSize: 84, spacing: 20 });
  const wedge = 'M300 690L52 250V52H548V250Z';
  return [
    rect(0, 0, W, H, ground),
    times(25, (i) => {
      const a = Math.PI * (1 + i / 24);
      return line(
        300,
        700,
        300 + Math.cos(a) * 900,
        700 + Math.sin(a) * 900,
        gold,
        i % 2 ? 1.4 : 4,
        opacity(0.75),
      );
    }),
    clipped('wedge', `<path d="${wedge}"/>`, placed(52, 52, scene(496, 640))),
    `<path d="${wedge}" fill="none" stroke="${gold}" stroke-width="6"/>`,
    times(4, (i) => rect(60 + i * 34, 700 + i * 9, 480 - i * 68, 4, gold)),
    rect(0, 738, W, 162, ground),
    blockLetters(block, MIDDLE, 748 + (84 - block.height) / 2, gold, 'middle'),
    small(by, 866, gold, 440, { size: 14 }),
    frame(20, 3, gold),
  ].join('');
}

/** The title runs up the side, beside a tall slice of the scene. */
function sideways(poster: Poster): string {
  const { name, tones, by, font, scene } = poster;
  const band = tones.isDark ? tones.accent : tones.near;
  const text = lightness(band) > 0.5 ? tones.ink : tones.paper;
  const title = fitted(name, font, { width: 800, height: 118 }, { maxSize: 128 });
  return [
    placed(170, 0, clipped('slice', `<rect width="430" height="${H}"/>`, scene(430, H))),
    rect(0, 0, 170, H, band),
    `<g transform="translate(0 ${H}) rotate(-90)">${blockLetters(title, 50, 30 + (112 - title.height) / 2, text)}</g>`,
    rect(170, 0, 6, H, tones.paper),
    small(by, 868, tones.paper, 370, { size: 14 }, 560, 'end'),
  ].join('');
}

/** A way to lay out a poster, and its colours from top to bottom, which stand in for it while it loads. */
export type Layout = { draw: (poster: Poster) => string; bands: (tones: Tones) => string[] };

const framed = (groundOf: (tones: Tones) => string) => (tones: Tones) => [
  groundOf(tones),
  mix(tones.skyTop, tones.skyLow, 0.5),
  tones.mid,
  groundOf(tones),
];

export const LAYOUTS = {
  fullSheet: { draw: fullSheet, bands: ({ skyTop, skyLow, ink }) => [skyTop, skyLow, ink, ink] },
  archedWindow: { draw: archedWindow, bands: framed(wallOf) },
  greatLetters: { draw: greatLetters, bands: framed(sheetOf) },
  roundWindow: { draw: roundWindow, bands: framed(quietOf) },
  woodcut: { draw: woodcut, bands: framed(rawPaperOf) },
  colourField: { draw: colourField, bands: ({ skyTop, skyLow, accent }) => [skyTop, skyLow, accent] },
  sunburst: { draw: sunburst, bands: framed(({ ink }) => ink) },
  sideways: { draw: sideways, bands: ({ skyTop, skyLow, near }) => [skyTop, skyLow, near] },
} satisfies Record<string, Layout>;
