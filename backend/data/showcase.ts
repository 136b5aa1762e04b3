import { publicId } from './publicIds';

const movie = (key: string) => publicId('movie', key);
const series = (key: string) => publicId('series', key);
const person = (key: string) => publicId('person', key);
const HOUR = 'the-magic-lantern-hour';

/** Where to find each state that a screen can be in. Tests and journeys open these by name. */
export const SHOWCASE = {
  /** Two ratings and a long synopsis. */
  film: movie('metropolis'),
  filmWithoutFile: movie('the-cursed-village'),
  /** 120 credits in five departments, one of them unknown to the app. */
  filmWithManyCredits: movie('a-hundred-and-twenty-faces'),
  /** 410; the answer names it. */
  removedFilm: movie('london-after-midnight'),
  /** Its record's canonical address is that of `serialInTwoFilms`. */
  movedFilm: movie('the-golden-lake'),
  serialInTwoFilms: series('the-spiders'),

  /** Seven public collections hold it. */
  muchCollected: movie('the-great-train-robbery'),

  /** One season of ten episodes. */
  serial: series('les-vampires'),
  serialSeason: publicId('season', 'les-vampires/1'),
  serialEpisode: publicId('episode', 'les-vampires-1'),
  /** Specials and three seasons: 130 episodes, some without file, still, number or date. */
  longSeries: series(HOUR),
  specials: publicId('season', `${HOUR}/0`),
  /** 60 episodes. */
  longSeason: publicId('season', `${HOUR}/1`),
  episodeWithoutStill: publicId('episode', `${HOUR}/1/4`),
  episodeWithoutFile: publicId('episode', `${HOUR}/1/8`),
  episodeWithoutDate: publicId('episode', `${HOUR}/1/12`),
  episodeWithoutNumber: publicId('episode', `${HOUR}/0/0`),

  /** Acted in and made more than 90 films, often both in one. */
  busyPerson: person('georges-melies'),
  personWithBothInOneFilm: person('buster-keaton'),
  /** No photo, no biography. */
  plainPerson: person('alexander-granach'),
  removedPerson: person('gertie'),

  /** Several encodes and other sources. */
  getSeveral: movie('night-of-the-living-dead'),
  getOne: movie('the-general'),
  /** Available, but without an encode to choose. */
  getNone: movie('sunrise'),
  getNoFile: movie('the-cursed-village'),
  /** Listed as available; the link is refused. */
  getUnavailable: movie('charade'),
} as const;
