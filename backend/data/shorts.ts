import { encodesOf } from './films';
import type { Title } from './model';
import { publicId, slugOf } from './publicIds';
import { hashOf, randomFor } from './random';
import { STAR_FILMS, type StarFilm } from './starFilms';

const FOUNDER = 'georges-melies';

/** The studio's films were coloured by hand: these are its paints. */
const PAINTS = [
  ['#1f2a44', '#e8d9a0', '#b5523b'],
  ['#2c1a2e', '#e0a458', '#6fa8a0'],
  ['#14302f', '#f0dfb0', '#c8553d'],
  ['#40241a', '#f2c57c', '#7a8b6f'],
  ['#101c3a', '#c9d6df', '#d9a441'],
  ['#3a1020', '#eccfb0', '#4f7f86'],
  ['#f0e4c8', '#35524a', '#bf4e30'],
  ['#e9dcc9', '#283250', '#d08c3f'],
] as const;

const MOODS = new Map([
  ['fantasy', ['wonder', 'dreamlike']],
  ['comedy', ['playful']],
  ['horror', ['eerie']],
  ['science-fiction', ['wonder', 'adventurous']],
  ['adventure', ['adventurous']],
  ['drama', ['thoughtful']],
  ['history', ['epic']],
  ['romance', ['romantic']],
]);

export const SHORTS: Title[] = STAR_FILMS.map((film) => {
  const [year, title, originalTitle, genreList, role] = film;
  const key = keyOf(film);
  const genres = genreList.split(' ');
  const { pick, whole } = randomFor(key);
  return {
    ref: publicId('movie', key),
    key,
    type: 'SHORT',
    title,
    originalTitle,
    originalLanguage: 'fr',
    year,
    runtimeMinutes: whole(1, 3) + (year > 1901 ? whole(0, 12) : 0),
    countries: ['FR'],
    languages: ['fr'],
    silent: true,
    genres,
    moods: [...new Set(genres.flatMap((genre) => MOODS.get(genre) ?? []))],
    palette: [...pick(PAINTS)],
    score: Math.round((5.6 + (hashOf(key) % 20) / 10) * 10) / 10,
    votes: 90 + (hashOf(key) % 4000),
    credits: [
      ...(role ? [{ person: FOUNDER, character: role, cast: true, department: 'Acting' }] : []),
      { person: FOUNDER, job: 'Director', cast: false, department: 'Directing' },
      { person: FOUNDER, job: 'Producer', cast: false, department: 'Production' },
    ],
    seasons: [],
    hasFile: true,
    encodes: encodesOf(key, 'fr').slice(-1),
    airing: false,
  };
});

/** A title alone would not do: the studio filmed some stories twice. */
function keyOf([year, title]: StarFilm): string {
  return `${slugOf(title)}-${year}`;
}
