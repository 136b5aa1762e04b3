/*
 * Builds two large titles out of the existing films: a running series whose episodes are each
 * about one of the shorts, and a compilation film that borrows its credits from the feature list.
 * Both are put together while the module loads, so the constants they read have to stand above
 * them. The series goes through numbered seasons, then specials, and last a pass that takes some
 * details away at fixed positions. The compilation gathers credits by department and notes beside
 * each the film it came from.
 */
import { encodesOf, FILMS } from './films';
import type { Credit, Episode, Title } from './model';
import { publicId, slugOf } from './publicIds';
import { seasonOf } from './seasons';
import { SHORTS } from './shorts';

/** Programmes put together from the catalogue's own films: long lists of episodes and credits to scroll through. */

const HOUR = 'the-magic-lantern-hour';
const HOUR_TITLE = 'The Magic Lantern Hour';
/**
 * The lengths add up to 126, and each numbered episode uses up one short; with fewer shorts the
 * last seasons would come out shorter. All three starts are Saturdays, as the tagline promises.
 * Season 1 ends 59 weeks after its start, before season 2 begins.
 */
const HOUR_SEASONS = [
  { number: 1, length: 60, starts: '2024-01-06' },
  { number: 2, length: 40, starts: '2025-03-08' },
  { number: 3, length: 26, starts: '2026-07-04' },
];
const SPECIALS = [
  [
    'The Projectionist Explains',
    'How a strip of pictures learns to move, with the lamp on and the audience watching.',
  ],
  ['Paint by Hand', 'A film has thousands of frames. Each of them was coloured with a brush.'],
  ['The Lost Reels', 'What was melted down for boot heels, and what turned up in an attic.'],
  ['New Year at the Fairground', 'Four shows an hour, a barrel organ, and snow on the tent.'],
] as const;

/** The app offers the current year as a filter, which has to find something. */
const THIS_YEAR = new Date().getFullYear();

const WEEK_MS = 7 * 24 * 3600 * 1000;

/**
 * A day without a time is parsed as UTC and written back as UTC, so neither the machine's time
 * zone nor a clock change can shift the result. Zero weeks give the day itself.
 */
function weeksAfter(day: string, weeks: number): string {
  return new Date(Date.parse(day) + weeks * WEEK_MS).toISOString().slice(0, 10);
}

/**
 * The given fields are spread last and win over the defaults. A special passes only title and
 * synopsis, so it keeps a null number and a null air date. The key feeds the public id and the
 * encodes; changing its form changes both.
 */
function hourEpisode(key: string, slug: string, episode: Partial<Episode> & { title: string }): Episode {
  return {
    ref: publicId('episode', `${HOUR}/${key}`),
    slug: `${slug}-${slugOf(episode.title)}`,
    number: null,
    airDate: null,
    runtimeMinutes: 52,
    hasStill: true,
    encodes: encodesOf(key, 'en'),
    ...episode,
  };
}

function hourSeasons() {
  let shown = 0;
  // `shown` carries the position in the shorts from one season to the next: 0 to 59, 60 to 99,
  // then 100 to 125. It works because arguments are evaluated from left to right, so `slice` gets
  // the old value before the new one, and because `seasonOf` calls its callback at once.
  const seasons = HOUR_SEASONS.map(({ number, length, starts }) =>
    seasonOf(HOUR, HOUR_TITLE, number, (slug) =>
      SHORTS.slice(shown, (shown += length)).map(({ title, originalTitle, year }, week) =>
        hourEpisode(`${number}/${week + 1}`, `${slug}e${String(week + 1).padStart(2, '0')}`, {
          number: week + 1,
          title,
          synopsis: `“${originalTitle}”, made in ${year}, with the story of how its tricks were done.`,
          airDate: weeksAfter(starts, week),
        }),
      ),
    ),
  );
  // Specials are season 0 but come last in the list. Having no number, their slugs go straight
  // from "s00" to the title, as in "the-magic-lantern-hour-s00-paint-by-hand".
  const specials = seasonOf(HOUR, HOUR_TITLE, 0, (slug) =>
    SPECIALS.map(([title, synopsis], index) => hourEpisode(`0/${index}`, slug, { title, synopsis })),
  );
  return [...seasons, specials].map((season) => ({ ...season, episodes: season.episodes.map(withGaps) }));
}

/** Real listings have holes. These are always in the same places. */
function withGaps(episode: Episode, index: number): Episode {
  // The index counts from 0 within a season, so a season of 60 has episodes without a still at 3,
  // 23 and 43. The four remainders differ, so no episode falls under two rules. Of the four
  // specials only the last is touched, here.
  if (index % 20 === 3) return { ...episode, hasStill: false };
  if (index % 20 === 7) return { ...episode, encodes: [] };
  if (index % 20 === 11) return { ...episode, airDate: null };
  if (index % 20 === 15) return { ...episode, synopsis: undefined, runtimeMinutes: null };
  return episode;
}

/**
 * The files hang on the episodes, so the series has no encodes of its own although `hasFile` is
 * true.
 */
const magicLanternHour: Title = {
  ref: publicId('series', HOUR),
  key: HOUR,
  type: 'SERIES',
  title: HOUR_TITLE,
  originalTitle: HOUR_TITLE,
  originalLanguage: 'en',
  year: 2024,
  runtimeMinutes: 52,
  countries: ['FR', 'GB'],
  languages: ['en', 'fr'],
  silent: false,
  genres: ['documentary', 'fantasy', 'history'],
  moods: ['wonder', 'thoughtful', 'playful'],
  palette: ['#10182b', '#f1c232', '#9c3d2e'],
  tagline: 'One lamp, one lens, and every Saturday another impossible thing.',
  synopsis: {
    en: 'Every Saturday the lamp is lit and one of the first trick films goes through the gate: vanishing ladies, rubber heads, devils with a sense of humour. Before the reel comes its story, told at the workbench where its tricks are done again by hand.',
    de: 'Jeden Samstag geht die Lampe an, und einer der ersten Trickfilme läuft durch das Bildfenster: verschwindende Damen, Köpfe aus Gummi, Teufel mit Humor. Vor der Rolle kommt ihre Geschichte, erzählt an der Werkbank, an der die Tricks von Hand noch einmal entstehen.',
    es: 'Cada sábado se enciende la lámpara y pasa por la ventanilla una de las primeras películas de trucos: damas que desaparecen, cabezas de goma, diablos con sentido del humor. Antes del rollo llega su historia, contada en el banco de trabajo donde los trucos vuelven a hacerse a mano.',
    ar: 'كل سبت تُضاء المصابيح ويمرّ أمام العدسة أحد أوائل أفلام الخدع: سيدات يختفين، ورؤوس من مطاط، وشياطين تملك حسّ الدعابة. وقبل العرض تُروى حكاية الفيلم عند طاولة العمل التي تُصنع عليها خدعه من جديد باليد.',
  },
  score: 8.4,
  votes: 5210,
  credits: [
    { person: 'georges-melies', character: 'Himself (archive footage)', cast: true, department: 'Acting' },
  ],
  seasons: hourSeasons(),
  hasFile: true,
  encodes: [],
  airing: true,
};

/** Everyone here did the work that they are credited for, in the film that is named beside it. */
function anthologyCredits(): Credit[] {
  const all = FILMS.flatMap(({ title, credits }) => credits.map((credit) => ({ ...credit, film: title })));
  const from = (department: string, count: number) => {
    // One credit for each person in a department. A repeated key keeps its first place in the Map
    // but takes the latest value, so someone in several films stands where their first film put
    // them, with the credit from their last.
    const once = new Map(
      all.filter((credit) => credit.department === department).map((credit) => [credit.person, credit]),
    );
    return [...once.values()].slice(0, count);
  };
  // At most 82 + 30 + 8 = 120 credits, which may be fewer people, as one person can appear under
  // several departments. `film` is taken out of each credit because it serves only to build the
  // text.
  return [
    ...from('Acting', 82).map(({ film, character, ...credit }) => ({
      ...credit,
      character: character ? `${character} (${film})` : film,
    })),
    ...['Directing', 'Writing', 'Camera'].flatMap((department) =>
      from(department, 10).map(({ film, job, ...credit }) => ({ ...credit, job: `${job} (${film})` })),
    ),
    // A department that the app has no word for.
    ...from('Sound', 8).map(({ film, ...credit }) => ({
      ...credit,
      job: `Live accompaniment (${film})`,
      department: 'Projection',
    })),
  ];
}

const anthology: Title = {
  ref: publicId('movie', 'a-hundred-and-twenty-faces'),
  key: 'a-hundred-and-twenty-faces',
  type: 'MOVIE',
  title: 'A Hundred and Twenty Faces',
  originalTitle: 'A Hundred and Twenty Faces',
  originalLanguage: 'en',
  year: THIS_YEAR,
  runtimeMinutes: 121,
  countries: ['DE', 'US'],
  languages: ['en'],
  silent: true,
  genres: ['documentary', 'history'],
  moods: ['thoughtful', 'tender', 'wonder'],
  palette: ['#efe7d8', '#2a2a33', '#b4442f'],
  tagline: 'Half a century of looks, without a word.',
  synopsis: {
    en: 'One minute for each of them: the tramp, the vampire, the queen, the man on the clock. This compilation cuts from face to face through fifty years of film and lets nobody speak.',
    de: 'Eine Minute für jeden: den Tramp, den Vampir, die Königin, den Mann an der Uhr. Diese Montage schneidet von Gesicht zu Gesicht durch fünfzig Jahre Film und lässt niemanden sprechen.',
    es: 'Un minuto para cada uno: el vagabundo, el vampiro, la reina, el hombre del reloj. Este montaje salta de rostro en rostro por cincuenta años de cine y no deja hablar a nadie.',
    ar: 'دقيقة واحدة لكل وجه: المتشرد، ومصاص الدماء، والملكة، والرجل المعلّق بالساعة. ينتقل هذا الفيلم من وجه إلى وجه عبر خمسين عامًا من السينما ولا يدع أحدًا يتكلم.',
  },
  score: 7.6,
  votes: 1840,
  credits: anthologyCredits(),
  seasons: [],
  hasFile: true,
  encodes: encodesOf('a-hundred-and-twenty-faces', 'en'),
  airing: false,
};

/**
 * The order shows elsewhere: a member's past takes its saved titles from the front of this list.
 */
export const PROGRAMMES: Title[] = [magicLanternHour, anthology];
