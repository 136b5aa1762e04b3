/** Letters and digits only, without accents: what a person types on a phone. */
export function plainWords(text: string): string[] {
  return text
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/['’.]/g, '')
    .split(/[^\p{L}\p{N}]+/u)
    .filter((word) => word !== '');
}

/** How many letters must change to make one word the other; swapped neighbours count once. Stops above `limit`. */
export function distance(a: string, b: string, limit: number): number {
  if (Math.abs(a.length - b.length) > limit) return limit + 1;
  let older: number[] = [];
  let previous = Array.from({ length: b.length + 1 }, (_, column) => column);
  for (let i = 1; i <= a.length; i += 1) {
    const row = [i];
    for (let j = 1; j <= b.length; j += 1) {
      const at = (values: number[], column: number) => values[column] ?? Infinity;
      const same = a[i - 1] === b[j - 1] ? 0 : 1;
      let cost = Math.min(at(row, j - 1) + 1, at(previous, j) + 1, at(previous, j - 1) + same);
      if (i > 1 && j > 1 && a[i - 1] === b[j - 2] && a[i - 2] === b[j - 1])
        cost = Math.min(cost, at(older, j - 2) + 1);
      row.push(cost);
    }
    [older, previous] = [previous, row];
  }
  return previous[b.length] ?? limit + 1;
}

const allowedSlips = (word: string) => (word.length < 4 ? 0 : word.length < 8 ? 1 : 2);

/** How well the query's words stand in a text, from 0 (not all of them do) to 1. */
export function wordScore(query: readonly string[], words: readonly string[]): number {
  if (query.length === 0) return 0;
  let sum = 0;
  for (const wanted of query) {
    const best = Math.max(
      0,
      ...words.map((word) => (word === wanted ? 1 : word.startsWith(wanted) ? 0.8 : 0)),
    );
    if (best === 0) return 0;
    sum += best;
  }
  // A title of which more was typed is the likelier one.
  return (sum / query.length) * (0.6 + 0.4 * Math.min(1, query.length / words.length));
}

/** The known word that was probably meant, or the word itself. */
export function likelyWord(word: string, known: readonly string[]): string {
  const limit = allowedSlips(word);
  if (limit === 0) return word;
  let best = { word, slips: limit + 1 };
  for (const candidate of known) {
    const slips = distance(word, candidate, limit);
    if (slips < best.slips) best = { word: candidate, slips };
  }
  return best.word;
}
