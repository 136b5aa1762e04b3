/** A single letter would light up everywhere. */
export const SEARCH_HIGHLIGHT_MIN_TOKEN = 2;

export type SearchHighlightSegment = { text: string; match: boolean };

/** Parts a text where it has words of the query, in whatever letter case. */
export function searchHighlightSegments(
  text: string | null | undefined,
  query: string | null | undefined,
): SearchHighlightSegment[] {
  if (!text) return [];
  const tokens = (query ?? '')
    .trim()
    .split(/\s+/)
    .filter((token) => token.length >= SEARCH_HIGHLIGHT_MIN_TOKEN)
    // A word that begins like another one must not hide it.
    .sort((one, other) => other.length - one.length)
    .map((token) => token.replace(/[.*+?^${}()|[\]\\]/g, '\\$&'));
  if (tokens.length === 0) return [{ text, match: false }];
  return text
    .split(new RegExp(`(${tokens.join('|')})`, 'gi'))
    .map((piece, place) => ({ text: piece, match: place % 2 === 1 }))
    .filter((segment) => segment.text !== '');
}
