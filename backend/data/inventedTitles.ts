/*
 * Makes up any number of silent films by drawing names, years, genres and the rest from fixed
 * lists. Each film has its own generator, seeded with its position, so the first ten films are the
 * same whether ten or a thousand are asked for. Empty genres or moods make the draw throw as soon
 * as one film is wanted.
 */
import { encodesOf } from './films';
import type { Title } from './model';
import { publicId, slugOf } from './publicIds';
import { hashOf, randomFor, type Random } from './random';

const QUALITIES =
  'Silent,Last,Crooked,Borrowed,Second,Paper,Midnight,Distant,Painted,Reluctant,Hidden,Golden,Broken,Sleeping,Winter,Glass,Forgotten,Burning,Patient,Unlit'.split(
    ',',
  );
const THINGS =
  'Lighthouse,Telegram,Orchard,Staircase,Ferryman,Violin,Signal,Harbour,Clockmaker,Inheritance,Carousel,Witness,Compass,Masquerade,Expedition,Nightingale,Wager,Letter,Balcony,Locomotive,Garden,Duel,Alibi,Comet'.split(
    ',',
  );
const PLACES =
  'Trieste,the North Sea,Lisbon,Galata,the Quarry,Valparaíso,Number Nine,the Marshes,Odessa,the Third Floor,Tangier,the Old Mill'.split(
    ',',
  );
/**
 * Draws depend on a list's length and order, so adding an entry to any of these lists changes
 * films that already exist.
 */
const PALETTES = [
  ['#16222e', '#d9a441', '#8c3b2e'],
  ['#efe3cf', '#2d4a53', '#c2573a'],
  ['#241a2b', '#c9b6d3', '#7c4f8a'],
  ['#1e2d24', '#d6c58f', '#5e8c6a'],
  ['#2b1713', '#e2b07a', '#a63d2f'],
  ['#dfe5e3', '#31475e', '#c98a3b'],
  ['#14181f', '#8fb3c2', '#d05a4e'],
  ['#3b2f24', '#e6d3a7', '#6d7f5c'],
];

const NAMES: ((random: Random) => string)[] = [
  ({ pick }) => `The ${pick(QUALITIES)} ${pick(THINGS)}`,
  ({ pick }) => `The ${pick(THINGS)} of ${pick(PLACES)}`,
  ({ pick }) => `${pick(QUALITIES)} ${pick(THINGS)}`,
  ({ pick }) => `A ${pick(THINGS)} in ${pick(PLACES)}`,
  ({ pick }) => `The ${pick(THINGS)} and the ${pick(THINGS)}`,
];

/** As many more films as a test of long lists wants. Nobody made them, so they credit nobody. */
export function inventedTitles(count: number, genres: readonly string[], moods: readonly string[]): Title[] {
  return Array.from({ length: count }, (_, index) => {
    const key = `invented-${index}`;
    const random = randomFor(key);
    const { between, pick, whole } = random;
    // The generator moves on with each draw, so the order of the draws below is part of the
    // result: a new one in the middle changes every value drawn after it. Votes come from the hash
    // and use no draw.
    const title = pick(NAMES)(random);
    return {
      ref: publicId('movie', key),
      key,
      type: whole(0, 9) === 0 ? 'SHORT' : 'MOVIE',
      title,
      originalTitle: title,
      originalLanguage: 'en',
      year: whole(1908, 1931),
      runtimeMinutes: whole(9, 164),
      countries: [pick(['US', 'GB', 'DE', 'FR', 'IT', 'SE', 'DK'])],
      languages: ['en'],
      silent: true,
      genres: [...new Set([pick(genres), pick(genres)])],
      moods: [...new Set([pick(moods), pick(moods)])],
      palette: pick(PALETTES),
      score: Math.round(between(48, 79)) / 10,
      votes: hashOf(key) % 3000,
      credits: [],
      seasons: [],
      hasFile: true,
      encodes: encodesOf(slugOf(key), 'en'),
      airing: false,
    };
  });
}
