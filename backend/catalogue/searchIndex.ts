/*
 * Answers searches over the catalogue from memory: titles and episodes by name, titles by subject,
 * people by name, and spellings to try instead. Apart from `isFullName`, the exported functions
 * read one shared index, in which the catalogue is flattened into entries of plain words. A query
 * is compared as it comes, so callers must first put it through `plainWords`, or capitals and
 * accents would miss. Lists come back best first and uncut; a limit is the caller's task.
 */
import type { Episode, Person, Season, Title } from '../data/model';
import { catalogue, GENRES, MOODS } from '../data/catalogue';
import { likelyWord, plainWords, wordScore } from './wordMatch';

export type FoundTitle = { title: Title; season?: Season; episode?: Episode; matchedAka: string | null };

type TitleEntry = FoundTitle & { names: string[][]; aka: string; about: string[] };
type PersonEntry = { person: Person; name: string[]; films: number };
type SearchIndex = { titles: TitleEntry[]; people: PersonEntry[]; words: string[] };

/**
 * Held against the identity of the object that `catalogue()` returns: a change made inside that
 * same object would leave the old index in use.
 */
let built: { from: object; index: SearchIndex } | undefined;

/** Built on the first search, and again when the catalogue has changed. */
function searchIndex(): SearchIndex {
  const from = catalogue();
  if (built?.from === from) return built.index;
  const titles = from.titles.flatMap((title) => [
    titleEntry(title),
    ...title.seasons.flatMap((season) =>
      season.episodes.map((episode) => episodeEntry(title, season, episode)),
    ),
  ]);
  const people = [...from.personByRef.values()].map((person) => ({
    person,
    name: plainWords(person.name),
    films: from.titlesOfPerson.get(person.key)?.length ?? 0,
  }));
  const words = [
    ...new Set([...titles.flatMap(({ names }) => names.flat()), ...people.flatMap(({ name }) => name)]),
  ];
  const index = { titles, people, words };
  built = { from, index };
  return index;
}

/**
 * Made once, when the module loads, and not again with the index. Each value of a term's `name`
 * goes in, so a query may use whichever it likes.
 */
const termWords = new Map(
  [...GENRES, ...MOODS].map(({ id, name }) => [id, Object.values(name).flatMap(plainWords)]),
);

function titleEntry(title: Title): TitleEntry {
  const terms = [...title.genres, ...title.moods].flatMap((id) => termWords.get(id) ?? []);
  const texts = [title.tagline ?? '', ...Object.values(title.synopsis ?? {})];
  return {
    title,
    matchedAka: null,
    names: [plainWords(title.title), plainWords(title.originalTitle)],
    aka: title.originalTitle,
    about: [...terms, ...texts.flatMap(plainWords), String(title.year)],
  };
}

function episodeEntry(title: Title, season: Season, episode: Episode): TitleEntry {
  const names = [plainWords(episode.title)];
  return {
    title,
    season,
    episode,
    matchedAka: null,
    names,
    aka: '',
    about: plainWords(episode.synopsis ?? ''),
  };
}

/** A well-known film beats an episode of the same name. */
const weight = ({ title, episode }: TitleEntry) =>
  (episode ? 0.5 : 1) * (1 + Math.log10(10 + title.votes) / 20);

export function findTitles(query: readonly string[]): FoundTitle[] {
  return searchIndex()
    .titles.map((entry) => {
      const [own = 0, other = 0] = entry.names.map((name) => wordScore(query, name));
      const { title, season, episode } = entry;
      // An episode has one name, so `other` is 0 and this stays null. A tie, as when both names
      // are the same, counts for the title itself.
      const matchedAka = other > own ? entry.aka : null;
      // With 90 votes a film weighs 1 + 2/20 = 1.1, with 999,990 votes 1.3; an episode gets half
      // of that.
      return { found: { title, season, episode, matchedAka }, score: Math.max(own, other) * weight(entry) };
    })
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score)
    .map(({ found }) => found);
}

/** By what the films are about, when no name fits. */
export function findByMeaning(query: readonly string[]): FoundTitle[] {
  // Of three telling words two must occur, since 1 is less than 1.5; of two, one is enough. With
  // none left, nothing is found.
  const telling = query.filter((word) => word.length > 3);
  return searchIndex()
    .titles.filter(({ episode }) => !episode)
    .map((entry) => ({ entry, score: telling.filter((word) => entry.about.includes(word)).length }))
    .filter(({ score }) => score > 0 && score >= telling.length / 2)
    .sort((a, b) => b.score - a.score || b.entry.title.votes - a.entry.title.votes)
    .map(({ entry }) => ({ title: entry.title, matchedAka: null }));
}

export function findPeople(query: readonly string[]): Person[] {
  // One exact word of a two-word name scores 0.8; with 20 films that becomes 0.8 * 1.1 = 0.88.
  return searchIndex()
    .people.map(({ person, name, films }) => ({ person, score: wordScore(query, name) * (1 + films / 200) }))
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score)
    .map(({ person }) => person);
}

export function isFullName(query: readonly string[], person: Person): boolean {
  return plainWords(person.name).join(' ') === query.join(' ');
}

/** The query as it was probably meant; null when every word is as known as it can be. */
export function corrected(query: readonly string[]): string[] | null {
  const { words } = searchIndex();
  // The start of a known word may be half typed, so it stays: `metro` is left alone if
  // `metropolis` is known.
  const better = query.map((word) =>
    words.some((known) => known.startsWith(word)) ? word : likelyWord(word, words),
  );
  // Also null when an unknown word has no neighbour near enough.
  return better.join(' ') === query.join(' ') ? null : better;
}
