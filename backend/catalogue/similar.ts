/*
 * Scores the other titles against the given one and makes cards of the best, then gathers a group
 * for each of its directors who has other work. Both parts draw on `others`, which leaves out the
 * title itself.
 */
import { catalogue } from '../data/catalogue';
import type { Title } from '../data/model';
import { titleCard } from './cards';
import type { Reader } from './reader';

const shared = (a: readonly string[], b: readonly string[]) => a.filter((value) => b.includes(value)).length;

const directorsOf = ({ credits }: Title) =>
  credits.filter(({ department }) => department === 'Directing').map(({ person }) => person);

/** Titles of the same taste, and what else the same director made. */
export function similarTo(title: Title, limit: number, reader: Reader) {
  const { titles, personByKey } = catalogue();
  const others = titles.filter(({ ref }) => ref !== title.ref);
  const entries = (found: Title[]) => found.map((other) => ({ card: titleCard(other, reader) }));

  // One shared genre and one shared mood make 3 + 2 = 5, just enough to pass below. Votes add 1 at
  // most, from 100,000 on.
  const kinship = (other: Title) =>
    3 * shared(title.genres, other.genres) +
    2 * shared(title.moods, other.moods) +
    (title.countries[0] === other.countries[0] ? 1 : 0) +
    Math.min(1, other.votes / 100_000);
  const similar = others
    .map((other) => ({ other, score: kinship(other) }))
    .filter(({ score }) => score >= 5)
    .sort((a, b) => b.score - a.score)
    .slice(0, limit)
    .map(({ other }) => other);

  const groups = directorsOf(title).flatMap((key) => {
    const director = personByKey.get(key);
    const theirs = others
      .filter((other) => directorsOf(other).includes(key))
      .sort((a, b) => b.votes - a.votes)
      .slice(0, limit);
    return director && theirs.length > 0 ? [{ director, theirs }] : [];
  });
  // A film by two of the directors is in both groups but only once in `collection`. The limit
  // holds for each director, so `collection` can be longer.
  return {
    similar: entries(similar),
    collection: entries([...new Set(groups.flatMap(({ theirs }) => theirs))]),
    collectionGroups: groups.map(({ director, theirs }) => ({
      basis: 'CREATOR',
      name: director.name,
      personRef: director.ref,
      entries: entries(theirs),
    })),
    generation: 1,
  };
}
