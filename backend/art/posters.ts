/*
 * Turns a title into a finished SVG poster, and can also give that poster's colours without
 * drawing it. A generator seeded with the title's key chooses a layout and a font, and the layout
 * then places the name, the byline and the scene. Both exported functions go through designOf, so
 * poster and bands agree as long as equal seeds give equal draws.
 */
import { catalogue } from '../data/catalogue';
import type { Title } from '../data/model';
import { randomFor } from '../data/random';
import { tonesOf } from './colours';
import type { FontName } from './lettering';
import { H, type Layout, LAYOUTS, W } from './posterLayouts';
import { sceneOf } from './scenes';
import { svg } from './shapes';

const FONTS: readonly FontName[] = [
  'abril',
  'bebas',
  'cinzel',
  'limelight',
  'playfair',
  'righteous',
  'josefin',
];

const { fullSheet, archedWindow, greatLetters, roundWindow, woodcut, colourField, sunburst, sideways } =
  LAYOUTS;

/** Layouts that suit a kind of film come up more often for it. */
const SUITS: Partial<Record<string, readonly Layout[]>> = {
  horror: [fullSheet, woodcut, sideways],
  western: [woodcut, greatLetters],
  thriller: [greatLetters, sideways, colourField],
  crime: [greatLetters, sideways, colourField],
  romance: [archedWindow, roundWindow],
  comedy: [colourField, roundWindow, greatLetters],
  'science-fiction': [sunburst, fullSheet, colourField],
  history: [sunburst, woodcut, archedWindow],
  adventure: [fullSheet, archedWindow, woodcut],
};

function designOf({ key, genres }: Title): { layout: Layout; font: FontName } {
  const { pick, chance } = randomFor(`poster of ${key}`);
  // Repeats stay in: thriller with comedy lists greatLetters and colourField twice among six
  // entries. Genres without an entry add nothing.
  const suiting = genres.flatMap((genre) => SUITS[genre] ?? []);
  // With nothing suiting, chance isn't drawn, so a new entry in SUITS can also shift the font that
  // follows.
  const layout = suiting.length > 0 && chance(0.6) ? pick(suiting) : pick(Object.values(LAYOUTS));
  return { layout, font: pick(FONTS) };
}

export function posterOf(title: Title): string {
  const { layout, font } = designOf(title);
  const tones = tonesOf(title.palette);
  const scene = sceneOf(title);
  const drawn = layout.draw({
    name: title.title,
    title,
    tones,
    by: byline(title),
    font,
    // A fresh generator per call keeps the scene's draws apart from those of the design.
    scene: (w, h) => scene({ w, h, tones, random: randomFor(title.key) }),
  });
  return svg(W, H, drawn);
}

/** The poster's colours from top to bottom. */
export function posterBands(title: Title): string[] {
  return designOf(title).layout.bands(tonesOf(title.palette));
}

/** "By" needs translating; a name doesn't. */
function byline({ credits, countries, year }: Title): string {
  const directors = credits
    .filter(({ job }) => job === 'Director')
    .flatMap(({ person }) => catalogue().personByKey.get(person)?.name ?? []);
  // Stands in when no director is found in the catalogue, as in "FRANCE/ITALY  ·  1925".
  const made = [countries.join('/'), year].join('  ·  ');
  return (directors.length > 0 ? directors.slice(0, 2).join('  &  ') : made).toUpperCase();
}
