/*
 * Builds the full records of titles, seasons, episodes and people from the catalogue's data.
 * titleRecord is the base: the season and episode records spread the record of their series and
 * then override what differs, so a field added there shows up in both unless they replace it.
 * Cards, names and paths come from the cards module. filmographyOf gives the ordered list behind a
 * person's record, and the search and filmography routes use it too.
 */
import type {
  CatalogEpisodeNeighbour,
  CatalogEpisodeRecord,
  CatalogPersonRecord,
  CatalogRating,
  CatalogSeasonNeighbour,
  CatalogSeasonRecord,
  CatalogTitleRecord,
} from '../../src/titles/types';
import { imageRecord } from '../art/imageRecords';
import { catalogue } from '../data/catalogue';
import type { Episode, Person, Season, Title } from '../data/model';
import { hashOf } from '../data/random';
import {
  creditEntries,
  episodeCard,
  episodePath,
  filmographyEntry,
  isSeriesTitle,
  personCard,
  seasonCard,
  seasonName,
  seasonPath,
  titleCard,
  titleFor,
  titlePath,
} from './cards';
import { said, type Reader } from './reader';

/**
 * Applies to cast and crew separately, and before creditEntries runs, so a record draws on at most
 * 40 credits.
 */
const PREVIEW_CREDITS = 20;
const PREVIEW_FILMS = 12;

/** Academy Awards, and the nominations that led to them. */
const AWARDS: Partial<Record<string, { totalWins: number; totalNominations: number }>> = {
  wings: { totalWins: 2, totalNominations: 2 },
  sunrise: { totalWins: 3, totalNominations: 4 },
  'all-quiet-on-the-western-front': { totalWins: 2, totalNominations: 4 },
  'the-stranger': { totalWins: 0, totalNominations: 1 },
  charade: { totalWins: 0, totalNominations: 1 },
};

export function titleRecord(title: Title, reader: Reader): CatalogTitleRecord {
  const { key, countries, languages, silent, credits, seasons, synopsis, year } = title;
  const isSeries = isSeriesTitle(title);
  // Episodes without a date drop out here. The sort compares text, which is chronological as long
  // as dates are written year first.
  const dates = seasons.flatMap(({ episodes }) => episodes.flatMap(({ airDate }) => airDate ?? [])).sort();
  // Specials count as episodes here, although seasonCount below leaves out season 0. Both are null
  // for a title that is not a series.
  const episodeCount = seasons.reduce((sum, { episodes }) => sum + episodes.length, 0);
  return {
    summary: {
      card: titleCard(title, reader),
      synopsis: synopsis ? said(synopsis, reader.locale) : null,
      originalTitle: title.originalTitle,
      originalLanguage: title.originalLanguage,
      status: title.airing ? 'AIRING' : isSeries ? 'ENDED' : 'RELEASED',
      certifications: certifications(title),
      countries,
      firstAirDate: dates[0] ?? null,
      lastAirDate: dates.at(-1) ?? null,
    },
    ratings: ratings(title),
    cast: creditEntries(credits.filter(({ cast }) => cast).slice(0, PREVIEW_CREDITS), reader),
    crew: creditEntries(credits.filter(({ cast }) => !cast).slice(0, PREVIEW_CREDITS), reader),
    backdrops: [imageRecord('backdrop', title.ref, reader.origin)],
    production: {
      companies: [],
      networks: [],
      countries,
      originCountry: countries.slice(0, 1),
      spokenLanguages: silent ? [] : languages,
      firstAirDate: null,
      lastAirDate: null,
    },
    awards: AWARDS[key] ?? null,
    trailer: year !== null && title.votes > 20_000 ? trailer(title) : null,
    totalEpisodeCount: isSeries ? episodeCount : null,
    seasonCount: isSeries ? seasons.filter(({ number }) => number > 0).length : null,
  };
}

function ratings({ key, score, votes }: Title): CatalogRating[] {
  // Without a score there are no ratings, however many votes there are.
  if (score === null) return [];
  const crowd = { source: 'IMDB', score, maxScore: 10, voteCount: votes };
  // Few of these films were ever counted by the critics.
  if (votes < 60_000) return [crowd];
  // A score of 7.0 gives 70 + 12 = 82, plus up to 4 taken from the key, which keeps the figure the
  // same on each request. The cap matters for high scores: 9.0 would start at 102.
  const percent = Math.min(99, Math.round(score * 10 + 12 + (hashOf(key) % 5)));
  return [crowd, { source: 'ROTTEN_TOMATOES', score: percent, maxScore: 100, voteCount: null }];
}

/**
 * The order of the list decides, not the order of the title's genres: a title with both family and
 * horror gets G. Without a listed genre the result is empty.
 */
function certifications({ genres }: Title) {
  const mark = [
    { genre: 'family', certification: 'G' },
    { genre: 'horror', certification: 'PG-13' },
    { genre: 'thriller', certification: 'PG' },
    { genre: 'war', certification: 'PG' },
  ].find(({ genre }) => genres.includes(genre));
  return mark ? [{ country: 'US', certification: mark.certification }] : [];
}

/** A search stands in for a video: videos come and go. */
function trailer({ title, year, key }: Title) {
  // The year must be known, which titleRecord checks before calling; otherwise the word "null"
  // would end up in the search.
  const search = new URLSearchParams({ search_query: `${title} ${year} trailer` });
  // Ten zeros are appended before the cut, so even a hash of one character gives a key of 11.
  return {
    youtubeKey: `${hashOf(key).toString(36)}0000000000`.slice(0, 11),
    watchUrl: `https://www.youtube.com/results?${search}`,
  };
}

function parentSeries(series: Title, reader: Reader) {
  return {
    id: series.ref,
    title: titleFor(series, reader),
    year: series.year,
    canonicalPath: titlePath(series),
  };
}

/** The specials stand beside the seasons, not between them. */
const inOrder = (series: Title) => series.seasons.filter(({ number }) => number > 0);

export function seasonRecord(series: Title, season: Season, reader: Reader): CatalogSeasonRecord {
  // Cast, crew, backdrops, production and synopsis stay those of the series.
  const record = titleRecord(series, reader);
  const seasons = inOrder(series);
  // Found by identity, so the season must be the very object held by the series. Specials give -1,
  // and the at >= 0 test in neighbour then keeps the first season, at index 0, from being named as
  // the next one.
  const at = seasons.indexOf(season);
  const neighbour = (other: Season | undefined): CatalogSeasonNeighbour | null =>
    at >= 0 && other
      ? { title: seasonName(other, reader), seasonNumber: other.number, canonicalPath: seasonPath(other) }
      : null;
  // Not sorted, unlike in titleRecord: the first and last dates follow the order in which the
  // season holds its episodes.
  const dates = season.episodes.flatMap(({ airDate }) => airDate ?? []);
  return {
    ...record,
    summary: {
      ...record.summary,
      card: seasonCard(series, season, reader),
      firstAirDate: dates[0] ?? null,
      lastAirDate: dates.at(-1) ?? null,
    },
    ratings: [],
    awards: null,
    trailer: null,
    totalEpisodeCount: season.episodes.length,
    seasonCount: null,
    parentSeries: parentSeries(series, reader),
    seasonTotal: seasons.length,
    previousSeason: neighbour(seasons[at - 1]),
    nextSeason: neighbour(seasons[at + 1]),
  };
}

export function episodeRecord(
  series: Title,
  season: Season,
  episode: Episode,
  reader: Reader,
): CatalogEpisodeRecord {
  const record = titleRecord(series, reader);
  const card = episodeCard(series, season, episode, reader);
  // Specials form a run of their own. The other seasons are joined into one, so the last episode
  // of season 1 leads on to the first of season 2.
  const run = season.number === 0 ? [season] : inOrder(series);
  const episodes = run.flatMap((place) => place.episodes.map((entry) => ({ season: place, entry })));
  // Compared by identity as well: the episode has to be the object from the series' own seasons.
  // The ends of the run need no special case, since an index outside the array gives undefined and
  // so a null neighbour.
  const at = episodes.findIndex(({ entry }) => entry === episode);
  const neighbour = (other: (typeof episodes)[number] | undefined): CatalogEpisodeNeighbour | null =>
    other
      ? {
          title: other.entry.title,
          seasonNumber: other.season.number,
          episodeNumber: other.entry.number,
          canonicalPath: episodePath(other.entry),
        }
      : null;
  return {
    ...record,
    summary: {
      ...record.summary,
      card,
      synopsis: episode.synopsis ?? null,
      originalTitle: null,
      status: 'RELEASED',
      firstAirDate: episode.airDate,
      lastAirDate: null,
    },
    ratings: [],
    awards: null,
    trailer: null,
    totalEpisodeCount: null,
    seasonCount: null,
    parentSeries: parentSeries(series, reader),
    parentSeason: { id: season.ref, seasonNumber: season.number },
    previousEpisode: neighbour(episodes[at - 1]),
    nextEpisode: neighbour(episodes[at + 1]),
    still: card.still,
  };
}

export function personRecord(person: Person, reader: Reader): CatalogPersonRecord {
  // The count covers the whole list, while the preview stops at PREVIEW_FILMS.
  const titles = filmographyOf(person);
  return {
    summary: {
      card: personCard(person, reader),
      birthYear: person.born ?? null,
      deathYear: person.died ?? null,
      birthplace: person.birthplace ?? null,
    },
    biography: person.biography ?? null,
    alsoKnownAs: [],
    filmographyCount: titles.length,
    filmographyPreview: titles.slice(0, PREVIEW_FILMS).map((title) => filmographyEntry(title, reader)),
  };
}

/** What the person is best known for comes first. */
export function filmographyOf(person: Person) {
  const titles = catalogue().titlesOfPerson.get(person.key) ?? [];
  // Sorting works in place, so the copy protects the catalogue's own array. It also lets callers
  // sort the result again, as the filmography route does.
  return [...titles].sort((a, b) => b.title.votes - a.title.votes);
}
