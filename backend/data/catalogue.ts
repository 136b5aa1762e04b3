/*
 * Joins the films, programmes, shorts and invented titles into one catalogue, with a map for each
 * way of looking things up. build makes the list and its maps together, so they describe the same
 * titles. growCatalogue and a reset replace that set as a whole, so callers should ask catalogue()
 * each time rather than keep its answer.
 */
import type { CatalogRef } from '../../src/core/catalogRefs';
import { resettable } from '../state';
import { FILMS } from './films';
import source from './films.json';
import { inventedTitles } from './inventedTitles';
import type { Credit, Episode, Person, Season, Title, Words } from './model';
import { PROGRAMMES } from './programmes';
import { publicId } from './publicIds';
import { SHORTS } from './shorts';

export type Term = { id: string; name: Words };

/** A person's part in one title: a role, jobs behind the camera, or both. */
export type PersonTitle = { title: Title; credits: Credit[] };

export const GENRES: Term[] = source.genres;
export const MOODS: Term[] = source.moods;

type Catalogue = {
  titles: Title[];
  titleByRef: Map<CatalogRef, Title>;
  seasonByRef: Map<CatalogRef, { series: Title; season: Season }>;
  episodeByRef: Map<CatalogRef, { series: Title; season: Season; episode: Episode }>;
  personByRef: Map<CatalogRef, Person>;
  personByKey: Map<string, Person>;
  titlesOfPerson: Map<string, PersonTitle[]>;
};

const PEOPLE: Person[] = source.people.map((person) => ({
  ...person,
  key: person.id,
  ref: publicId('person', person.id),
}));

const MANY_TITLES = Number(process.env.LUMORA_EXTRA_TITLES ?? 0);
const current = resettable(() => build(MANY_TITLES));

export function catalogue(): Catalogue {
  return current.current;
}

/** Adds invented titles, to see long lists. A reset takes them away again. */
export function growCatalogue(extraTitles: number): void {
  // Built anew from the fixed lists, so the number replaces the earlier one: 100 and then 50 asks
  // for 50 invented titles, not 150.
  current.current = build(extraTitles);
}

function build(extraTitles: number): Catalogue {
  const invented = inventedTitles(
    extraTitles,
    GENRES.map(({ id }) => id),
    MOODS.map(({ id }) => id),
  );
  const titles = [...FILMS, ...PROGRAMMES, ...SHORTS, ...invented];
  // Each season, and below it each episode, keeps its series beside it, so a lookup by ref also
  // gives the way back up.
  const seasons = titles.flatMap((series) => series.seasons.map((season) => ({ series, season })));
  const episodes = seasons.flatMap((place) =>
    place.season.episodes.map((episode) => ({ ...place, episode })),
  );
  return {
    titles,
    titleByRef: new Map(titles.map((title) => [title.ref, title])),
    seasonByRef: new Map(seasons.map((place) => [place.season.ref, place])),
    episodeByRef: new Map(episodes.map((place) => [place.episode.ref, place])),
    personByRef: new Map(PEOPLE.map((person) => [person.ref, person])),
    personByKey: new Map(PEOPLE.map((person) => [person.key, person])),
    titlesOfPerson: titlesOfPeople(titles),
  };
}

function titlesOfPeople(titles: Title[]): Catalogue['titlesOfPerson'] {
  const found = new Map<string, PersonTitle[]>();
  for (const title of titles) {
    for (const credit of title.credits) {
      const theirs = found.get(credit.person) ?? [];
      if (theirs.length === 0) found.set(credit.person, theirs);
      // Titles are taken one after another, so a second credit in the same title can only belong
      // to the last entry. Two credits in one title give one entry with both, and a credit in the
      // next title opens another. The credits array is a new one, so pushing to it leaves the
      // title's own alone.
      const last = theirs.at(-1);
      if (last?.title === title) last.credits.push(credit);
      else theirs.push({ title, credits: [credit] });
    }
  }
  return found;
}
