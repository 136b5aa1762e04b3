/*
 * Turns the source records of films and serials into the catalogue's titles, once, when the module
 * loads. Each record passes through one mapping that settles its type, credits, seasons and files.
 * Votes and picture sizes follow from a title's key and position, so a restart gives the same
 * values. The order of the records matters: votes fall with the position, and other data modules
 * take slices of the finished list.
 */
import films from './films.json';
import type { Credit, Encode, Title } from './model';
import { publicId, slugOf } from './publicIds';
import { hashOf, randomFor } from './random';
import { SCORES } from './scores';
import { seasonOf } from './seasons';

/** The app knows these departments by the names on the left; the material names them its own way. */
const DEPARTMENTS = new Map([
  ['camera', 'Camera'],
  ['production', 'Production'],
  ['writing', 'Writing'],
  ['sound', 'Sound'],
  ['art', 'Art'],
  ['editing', 'Editing'],
  ['visualEffects', 'Visual Effects'],
  ['costumeMakeUp', 'Costume & Make-up'],
]);

type SourceTitle = {
  id: string;
  kind: string;
  title: string;
  originalTitle: string;
  originalLanguage: string;
  year: number;
  runtimeMinutes?: number;
  countries: string[];
  languages: string[];
  silent: boolean;
  genres: string[];
  moods: string[];
  palette: string[];
  tagline: string;
  synopsis: Title['synopsis'];
  directors: string[];
  writers: string[];
  cast: { person: string; character?: string }[];
  crew: { person: string; job: string; department: string }[];
  episodes?: { id: string; number: number; title: string; synopsis: string }[];
};

/**
 * The annotation checks the material's shape when compiling; nothing checks it at run time.
 */
const SOURCES: SourceTitle[] = films.titles;

/** What there is to hand over, where it differs from the rule. */
const FILES: Partial<Record<string, Pick<Title, 'hasFile' | 'encodes'>>> = {
  'the-cursed-village': { hasFile: false, encodes: [] },
  sunrise: { hasFile: true, encodes: [] },
  'the-general': { hasFile: true, encodes: [encode('the-general', 1080, 'en')] },
  'night-of-the-living-dead': {
    hasFile: true,
    encodes: [
      encode('night-of-the-living-dead', 2160, 'en'),
      encode('night-of-the-living-dead', 1080, 'en'),
      encode('night-of-the-living-dead', 1080, 'de'),
      encode('night-of-the-living-dead', 480, 'en'),
    ],
  },
};

/** Films and serials of which anyone may make copies. */
export const FILMS: Title[] = SOURCES.map((film, index) => {
  const isSerial = film.kind === 'serial';
  // Only a known runtime can make a short: 39 minutes gives SHORT, 40 gives MOVIE, and a film
  // without a runtime counts as 60 and becomes a MOVIE. A serial stays a SERIES however short it
  // is.
  const type = isSerial ? 'SERIES' : (film.runtimeMinutes ?? 60) < 40 ? 'SHORT' : 'MOVIE';
  // An entry in FILES replaces `hasFile` and `encodes` together. A serial gets no encodes of its
  // own because its episodes carry them.
  return {
    ref: publicId(isSerial ? 'series' : 'movie', film.id),
    key: film.id,
    type,
    title: film.title,
    originalTitle: film.originalTitle,
    originalLanguage: film.originalLanguage,
    year: film.year,
    runtimeMinutes: film.runtimeMinutes ?? null,
    countries: film.countries,
    languages: film.languages,
    silent: film.silent,
    genres: film.genres,
    moods: film.moods,
    palette: film.palette,
    tagline: film.tagline,
    synopsis: film.synopsis,
    score: SCORES[film.id] ?? null,
    // The material lists the best-known films first.
    votes: Math.round(190_000 * 0.95 ** index) + (hashOf(film.id) % 900),
    credits: creditsOf(film),
    seasons: film.episodes ? [serialSeason(film, film.episodes)] : [],
    ...(FILES[film.id] ?? { hasFile: true, encodes: isSerial ? [] : encodesOf(film.id, film.languages[0]) }),
    airing: false,
  };
});

/**
 * Somebody who directed, wrote and acted gets one credit for each, in the order cast, directors,
 * writers, crew. A crew department that the map doesn't know becomes "Crew".
 */
function creditsOf({ cast, directors, writers, crew }: SourceTitle): Credit[] {
  return [
    ...cast.map(({ person, character }) => ({ person, character, cast: true, department: 'Acting' })),
    ...directors.map((person) => ({ person, cast: false, job: 'Director', department: 'Directing' })),
    ...writers.map((person) => ({ person, cast: false, job: 'Writer', department: 'Writing' })),
    ...crew.map(({ person, job, department }) => ({
      person,
      job,
      cast: false,
      department: DEPARTMENTS.get(department) ?? 'Crew',
    })),
  ];
}

/**
 * A serial is always season 1. The source gives the runtime of the whole serial, so it is shared
 * out evenly: 400 minutes over 12 episodes give 33 each. Without a runtime it is null.
 */
function serialSeason(film: SourceTitle, episodes: NonNullable<SourceTitle['episodes']>) {
  return seasonOf(film.id, film.title, 1, (slug) =>
    episodes.map(({ id, number, title, synopsis }) => ({
      ref: publicId('episode', id),
      slug: `${slug}e${String(number).padStart(2, '0')}-${slugOf(title)}`,
      number,
      title,
      synopsis,
      airDate: null,
      runtimeMinutes: film.runtimeMinutes ? Math.round(film.runtimeMinutes / episodes.length) : null,
      hasStill: true,
      encodes: encodesOf(id, film.languages[0]),
    })),
  );
}

/** One to three picture sizes, the best first. */
export function encodesOf(key: string, language?: string) {
  const { whole } = randomFor(`encodes of ${key}`);
  // The start is 0, 1 or 2, so 480 is always among the sizes and 1080 only when the start is 0.
  return [1080, 720, 480].slice(whole(0, 2)).map((heightPx) => encode(key, heightPx, language));
}

function encode(key: string, heightPx: number, language?: string): Encode {
  // The id is unique only as long as key, height and language differ together, as in
  // "cv-the-general-1080-en". Without a language it ends in a hyphen, because `join` writes
  // undefined as nothing.
  return { contentVideoId: ['cv', key, heightPx, language].join('-'), heightPx, language };
}
