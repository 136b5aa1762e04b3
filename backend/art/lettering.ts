import abril from './fonts/abril.json';
import bebas from './fonts/bebas.json';
import cinzel from './fonts/cinzel.json';
import josefin from './fonts/josefin.json';
import limelight from './fonts/limelight.json';
import playfair from './fonts/playfair.json';
import playfairItalic from './fonts/playfairItalic.json';
import righteous from './fonts/righteous.json';
import rye from './fonts/rye.json';

/** Drawn letters, because a picture can't rely on the fonts of the device that shows it. Sizes are in units of 1000. */
type Font = {
  capHeight: number;
  glyphs: Record<string, (string | number)[]>;
  kerning: Record<string, number>;
  onlyCapitals: boolean;
};

const face = (font: Omit<Font, 'onlyCapitals'>, onlyCapitals = false): Font => ({ ...font, onlyCapitals });

const FONTS = {
  abril: face(abril),
  bebas: face(bebas, true),
  cinzel: face(cinzel, true),
  josefin: face(josefin),
  limelight: face(limelight, true),
  playfair: face(playfair),
  playfairItalic: face(playfairItalic),
  righteous: face(righteous, true),
  rye: face(rye, true),
} as const;

export type FontName = keyof typeof FONTS;

type Glyph = { path: string; x: number };

function layOut(text: string, fontName: FontName, spacing: number): { glyphs: Glyph[]; width: number } {
  const font = FONTS[fontName];
  const letters = [...(font.onlyCapitals ? text.toUpperCase() : text)];
  const glyphs: Glyph[] = [];
  let x = 0;
  letters.forEach((letter, i) => {
    const [advance = 0, path = ''] = font.glyphs[letter] ?? font.glyphs['-'] ?? [];
    if (path !== '') glyphs.push({ path: String(path), x: Math.round(x) });
    x += Number(advance) + (font.kerning[letter + (letters[i + 1] ?? '')] ?? 0) + spacing;
  });
  return { glyphs, width: x - spacing };
}

export type Line = {
  text: string;
  font: FontName;
  size: number;
  /** Extra space between letters, in thousandths of the size. */
  spacing?: number;
};

export function widthOf({ text, font, size, spacing = 0 }: Line): number {
  return (layOut(text, font, spacing).width * size) / 1000;
}

export function capHeightOf({ font, size }: Pick<Line, 'font' | 'size'>): number {
  return (FONTS[font].capHeight * size) / 1000;
}

/** One line of letters. `y` is the line on which they stand. */
export function letters(
  line: Line,
  x: number,
  y: number,
  fill: string,
  anchor: 'start' | 'middle' | 'end' = 'start',
): string {
  const { glyphs, width } = layOut(line.text, line.font, line.spacing ?? 0);
  const scale = line.size / 1000;
  const shift = { start: 0, middle: width / 2, end: width }[anchor];
  const place = `translate(${(x - shift * scale).toFixed(1)} ${y.toFixed(1)}) scale(${scale.toFixed(4)})`;
  const drawn = glyphs.map((glyph) => `<path transform="translate(${glyph.x} 0)" d="${glyph.path}"/>`);
  return `<g fill="${fill}" transform="${place}">${drawn.join('')}</g>`;
}

const SMALL_WORDS = [
  'the',
  'a',
  'an',
  'of',
  'on',
  'in',
  'with',
  'and',
  'le',
  'la',
  'les',
  'das',
  'der',
  'die',
];

/** Breaks a title where its lines come out closest in length, and never after a small word. */
export function brokenInto(title: string, lineCount: number): string[] {
  const words = title.split(' ');
  if (lineCount <= 1 || words.length < 2) return [title];
  const candidates = words.slice(0, -1).map((word, i) => {
    const head = words.slice(0, i + 1).join(' ');
    const rest = brokenInto(words.slice(i + 1).join(' '), lineCount - 1);
    const lengths = [head, ...rest].map(({ length }) => length);
    const penalty = SMALL_WORDS.includes(word.toLowerCase()) ? 6 : 0;
    return { lines: [head, ...rest], cost: Math.max(...lengths) - Math.min(...lengths) / 3 + penalty };
  });
  return candidates.sort((a, b) => a.cost - b.cost)[0]?.lines ?? [title];
}

export type Block = { lines: Line[]; width: number; height: number; leading: number };

/** The title as large as the box allows, in as many lines as serve that best. */
export function fitted(
  title: string,
  font: FontName,
  box: { width: number; height: number },
  {
    spacing = 0,
    leading = 1.22,
    maxSize = Infinity,
  }: { spacing?: number; leading?: number; maxSize?: number } = {},
): Block {
  const words = title.split(' ').length;
  const blocks = Array.from({ length: Math.min(5, words) }, (_, i) => {
    const texts = brokenInto(title, i + 1);
    const widest = Math.max(...texts.map((text) => widthOf({ text, font, size: 1000, spacing })));
    const cap = capHeightOf({ font, size: 1 });
    const size = Math.min(
      maxSize,
      (box.width / widest) * 1000,
      box.height / (cap * (1 + leading * 1.12 * (texts.length - 1))),
    );
    const lines = texts.map((text) => ({ text, font, size, spacing }));
    const step = cap * size * leading * 1.12;
    return {
      lines,
      width: (widest * size) / 1000,
      height: cap * size + step * (lines.length - 1),
      leading: step,
    };
  });
  return blocks.reduce((best, block) =>
    (block.lines[0]?.size ?? 0) > (best.lines[0]?.size ?? 0) * 1.06 ? block : best,
  );
}

/** A block of lines whose top edge is at `y`. */
export function blockLetters(
  block: Block,
  x: number,
  y: number,
  fill: string,
  anchor: 'start' | 'middle' | 'end' = 'start',
): string {
  return block.lines
    .map((line, i) => letters(line, x, y + capHeightOf(line) + i * block.leading, fill, anchor))
    .join('');
}
