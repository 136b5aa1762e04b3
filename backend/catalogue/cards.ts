/*
 * Turns catalogue records into the cards, credits and filmography entries that the app shows.
 * Everything about one reader, the language and the origin for image addresses, comes in through
 * the reader argument. titleCard is the base: season and episode cards take their shared fields
 * from it by way of partOf, and filmography entries pick from it. Credits name people by key, so
 * they are joined to the person records here.
 */
import { t } from '../../src/i18n/translate';
import type {
  CatalogCard,
  CatalogCredit,
  CatalogPersonCard,
  PersonFilmographyEntry,
} from '../../src/titles/types';
import { imageRecord } from '../art/imageRecords';
import { catalogue, GENRES, type PersonTitle } from '../data/catalogue';
import type { Credit, Episode, Person, Season, Title } from '../data/model';
import { slugOf } from '../data/publicIds';
import { said, type Reader } from './reader';

const genreNames = new Map(GENRES.map(({ id, name }) => [id, name]));

/**
 * The kind is read from the ref's prefix, so refs of series must keep starting with "sr_".
 */
export function isSeriesTitle({ ref }: Title): boolean {
  return ref.startsWith('sr_');
}

/** A German film has its own name in German. */
export function titleFor(
  { title, originalTitle, originalLanguage }: Title,
  { locale }: Pick<Reader, 'locale'>,
): string {
  // Only a reader whose language is the original one sees the original title; others get the
  // catalogue's title.
  return originalLanguage === locale ? originalTitle : title;
}

/**
 * The slug comes from the catalogue's title and not from titleFor, so a title has one path in all
 * languages.
 */
export function titlePath(title: Title): string {
  return `/${isSeriesTitle(title) ? 'series' : 'movie'}/${title.ref}-${slugOf(title.title)}`;
}

/**
 * A title without a score gets no maximum and no source either, so the three are null together. A
 * genre slug with no known name is shown as it stands. For a series hasFile is null, as files
 * belong to its episodes.
 */
export function titleCard(title: Title, reader: Reader): CatalogCard {
  const { ref, type, year, score, runtimeMinutes, genres, seasons, hasFile } = title;
  return {
    id: ref,
    type,
    title: titleFor(title, reader),
    seriesTitle: null,
    year,
    score,
    maxScore: score === null ? null : 10,
    scoreSource: score === null ? null : 'IMDB',
    seasonNumber: null,
    episodeNumber: null,
    episodeCount: isSeriesTitle(title) ? seasons.filter(({ number }) => number > 0).length : null,
    runtimeMinutes,
    airDate: null,
    genres: genres.map((slug) => ({ slug, name: said(genreNames.get(slug) ?? { en: slug }, reader.locale) })),
    poster: imageRecord('poster', ref, reader.origin),
    seriesPoster: null,
    backdrop: imageRecord('titled', ref, reader.origin),
    backdropTitled: true,
    seriesBackdrop: null,
    plainBackdrop: imageRecord('backdrop', ref, reader.origin),
    still: null,
    canonicalPath: titlePath(title),
    hasFile: isSeriesTitle(title) ? null : hasFile,
  };
}

/** What a season's and an episode's card take from their series. */
function partOf(series: Title, reader: Reader) {
  // The series' poster moves to seriesPoster, leaving poster free for the part's own art. The
  // score is left out because it was given to the series as a whole.
  const { genres, plainBackdrop, poster } = titleCard(series, reader);
  return {
    seriesTitle: titleFor(series, reader),
    genres,
    poster: null,
    seriesPoster: poster,
    backdrop: null,
    backdropTitled: false,
    seriesBackdrop: imageRecord('titled', series.ref, reader.origin),
    plainBackdrop,
    score: null,
    maxScore: null,
    scoreSource: null,
  };
}

export function seasonPath({ ref, slug }: Season): string {
  return `/season/${ref}-${slug}`;
}

/**
 * Season 0 holds the specials and is named so in place of a number.
 */
export function seasonName({ number }: Season, { locale }: Reader): string {
  return number === 0
    ? t(locale, 'catalog.unit.specials')
    : t(locale, 'catalog.unit.seasonNumber', { season: number });
}

export function seasonCard(series: Title, season: Season, reader: Reader): CatalogCard {
  // Episodes without a date add nothing to the list, so this is the first dated one in the
  // season's order. With dates of null and 1965-09-12 the card's year becomes 1965; with no dates
  // at all it is the series' year.
  const [firstDate] = season.episodes.flatMap(({ airDate }) => airDate ?? []);
  const part = partOf(series, reader);
  // The shared fields must come first, so that the poster set below replaces the null among them.
  return {
    ...part,
    // Specials have no art of their own.
    poster: season.number > 0 ? part.seriesPoster : null,
    id: season.ref,
    type: 'SEASON',
    title: seasonName(season, reader),
    year: firstDate ? Number(firstDate.slice(0, 4)) : series.year,
    seasonNumber: season.number,
    seasonNumberTo: null,
    episodeNumber: null,
    episodeCount: season.episodes.length,
    runtimeMinutes: null,
    airDate: null,
    still: null,
    canonicalPath: seasonPath(season),
    hasFile: null,
  };
}

export function episodePath({ ref, slug }: Episode): string {
  return `/episode/${ref}-${slug}`;
}

/**
 * The year is cut from the episode's own date, so 1966-01-05 gives 1966, and the series' year
 * stands in when there is none. The episode counts as having a file once it has at least one
 * encode.
 */
export function episodeCard(series: Title, season: Season, episode: Episode, reader: Reader): CatalogCard {
  const { ref, title, airDate, number, runtimeMinutes, hasStill, encodes } = episode;
  return {
    ...partOf(series, reader),
    id: ref,
    type: 'EPISODE',
    title,
    year: airDate ? Number(airDate.slice(0, 4)) : series.year,
    seasonNumber: season.number,
    episodeNumber: number,
    episodeCount: null,
    runtimeMinutes,
    airDate,
    still: hasStill ? imageRecord('still', ref, reader.origin) : null,
    canonicalPath: episodePath(episode),
    hasFile: encodes.length > 0,
  };
}

export function personPath({ ref, name }: Person): string {
  return `/person/${ref}-${slugOf(name)}`;
}

/** A portrait needs a life to draw: those of whom nothing is known have none. */
export function photoOf({ ref, birthplace }: Person, { origin }: Reader) {
  // The birthplace serves as the sign that something is known of the person.
  return birthplace ? imageRecord('portrait', ref, origin) : null;
}

/**
 * What one credit weighs in knownFor; a department not listed here weighs 1.
 */
const DEPARTMENTS_KNOWN_FOR = new Map([
  ['Directing', 3],
  ['Acting', 2],
]);

/** The department of most credits; directing and acting win over what came along with them. */
export function knownFor(person: Person): string | null {
  const shares = new Map<string, number>();
  for (const { credits } of catalogue().titlesOfPerson.get(person.key) ?? []) {
    for (const { department } of credits) {
      // The weights add up per credit. One directing credit (3) beats two in a department of
      // weight 1 (2), but four of those (4) beat it.
      shares.set(department, (shares.get(department) ?? 0) + (DEPARTMENTS_KNOWN_FOR.get(department) ?? 1));
    }
  }
  // The sort is stable, so on a tie the department met first wins. Somebody without credits leaves
  // the list empty and gets null.
  const [best] = [...shares].sort(([, a], [, b]) => b - a);
  return best?.[0] ?? null;
}

export function personCard(person: Person, reader: Reader): CatalogPersonCard {
  return {
    id: person.ref,
    primaryName: person.name,
    photo: photoOf(person, reader),
    knownForDepartment: knownFor(person),
    canonicalPath: personPath(person),
  };
}

/**
 * Gives undefined for a credit whose person is not in the catalogue; creditEntries filters those
 * out.
 */
export function creditEntry(credit: Credit, order: number, reader: Reader): CatalogCredit | undefined {
  const person = catalogue().personByKey.get(credit.person);
  if (!person) return undefined;
  const photoImage = photoOf(person, reader);
  return {
    id: person.ref,
    name: person.name,
    photo: photoImage?.url ?? null,
    photoImage,
    character: credit.character ?? null,
    job: credit.job ?? null,
    department: credit.department,
    creditType: credit.cast ? 'CAST' : 'CREW',
    order,
    canonicalPath: personPath(person),
  };
}

/**
 * The order is the place in the full list, taken before unknown people are dropped. If the second
 * of three is unknown, the other two keep 0 and 2, so the numbers may have gaps.
 */
export function creditEntries(credits: readonly Credit[], reader: Reader): CatalogCredit[] {
  return credits
    .map((credit, order) => creditEntry(credit, order, reader))
    .filter((credit) => credit !== undefined);
}

export function filmographyEntry({ title, credits }: PersonTitle, reader: Reader): PersonFilmographyEntry {
  // The first cast credit speaks for the person's role in this title; without one, character is
  // null.
  const role = credits.find(({ cast }) => cast);
  // Credits without a job add nothing, so the list is empty for somebody who only acted.
  const jobs = credits.flatMap(({ job }) => job ?? []);
  // Takes the name from the card, so it follows the reader's language as cards do.
  const { id, type, year, poster, canonicalPath, title: name } = titleCard(title, reader);
  return {
    id,
    title: name,
    type,
    year,
    poster,
    // An empty role still says that the person appears.
    character: role ? (role.character ?? '') : null,
    job: jobs[0] ?? null,
    jobs,
    appearanceCount:
      role && isSeriesTitle(title) ? title.seasons.flatMap(({ episodes }) => episodes).length : null,
    canonicalPath,
  };
}
