/*
 * Cuts the mentions of attached titles out of a reply's text and moves the remaining references to
 * fit the shorter text. The stretches to cut are first checked, sorted and merged, then widened by
 * a space; only after that is the text cut and each surviving offset shifted by what went before
 * it. A separate function words the reply whose text is empty and which only brought titles.
 */
import type { CommunityAddedTitle, CommunityReferenceSpan, Maybe } from '../records/posts';
import type { CommunityLine } from '../records/labels';
import { overlap, type Stretch } from './mentions';

export const COMMUNITY_TITLES_ADDED_LINE_KEY = 'community.reply.titlesAdded';

/** The titles that a reply brought stand below it as cards, so their mentions are cut out of its text. */
export function stripAttachedTitleMentions(
  body: string,
  references: readonly CommunityReferenceSpan[],
  attachedIds: readonly string[],
): { body: string; references: CommunityReferenceSpan[] } {
  const isAttached = ({ kind, targetId, ...span }: CommunityReferenceSpan) => {
    // A missing offset is read as 0, so a reference without an end is an empty stretch, fails
    // `start < end` and is never cut. Offsets beyond the text are refused as well.
    const { start, end } = stretchOf(span);
    const isTitle = kind === 'TITLE' || kind === 'EPISODE';
    return isTitle && attachedIds.includes(targetId ?? '') && start >= 0 && start < end && end <= body.length;
  };
  // Merging comes before widening: two mentions with one space between them would otherwise both
  // claim that space, and the cuts would overlap.
  const cuts = merged(body, references.filter(isAttached).map(stretchOf)).map((cut) =>
    withOneSpace(body, cut),
  );
  if (cuts.length === 0) return { body, references: [...references] };

  // Cuts from the end towards the start, so that the offsets of the earlier cuts still hold.
  const left = cuts.reduceRight((text, { start, end }) => text.slice(0, start) + text.slice(end), body);
  // The final trim removes these blanks too, so every offset has to move by them; blanks at the
  // end shift nothing.
  const leadingBlanks = left.length - left.trimStart().length;
  const moved = references.flatMap((span) => {
    const stretch = stretchOf(span);
    if (isAttached(span) || cuts.some((cut) => overlap(cut, stretch))) return [];
    const before = cuts.filter(({ end }) => end <= stretch.start);
    const shift = before.reduce((sum, { start, end }) => sum + end - start, leadingBlanks);
    return { ...span, startOffset: stretch.start - shift, endOffset: stretch.end - shift };
  });
  return { body: left.trim(), references: moved };
}

/** What a reply says that only brought titles. */
export function attachedTitlesOnlyLine(
  body: string | null | undefined,
  removed: boolean,
  attached: readonly Pick<CommunityAddedTitle, 'title'>[],
): CommunityLine | null {
  const [first, ...others] = attached;
  // Only an empty or blank string counts as a reply without words; a body that is null or
  // undefined gives no line.
  if (removed || !first || typeof body !== 'string' || body.trim() !== '') return null;
  // The count leaves out the title that is named: three attached titles give the first title and a
  // count of 2.
  return { key: COMMUNITY_TITLES_ADDED_LINE_KEY, params: { title: first.title, count: others.length } };
}

function stretchOf({
  startOffset,
  endOffset,
}: {
  startOffset?: Maybe<number>;
  endOffset?: Maybe<number>;
}): Stretch {
  return { start: startOffset ?? 0, end: endOffset ?? 0 };
}

/** Mentions with nothing but blanks between them go in one cut. */
function merged(body: string, stretches: Stretch[]): Stretch[] {
  const cuts: Stretch[] = [];
  // `sort` changes the array in place, which is harmless to the caller because it is handed a
  // fresh one from `map`. The order by start is what lets each stretch be compared with the last
  // cut alone.
  for (const next of stretches.sort((one, other) => one.start - other.start)) {
    const last = cuts.at(-1);
    // For overlapping stretches the slice is empty, so they merge too. `Math.max` keeps the longer
    // end when one lies within the other.
    if (last && body.slice(last.end, next.start).trim() === '') last.end = Math.max(last.end, next.end);
    else cuts.push({ ...next });
  }
  return cuts;
}

/** Takes a neighbouring space along, so that the words around a cut keep one between them. */
function withOneSpace(body: string, { start, end }: Stretch): Stretch {
  // 'I saw Dune today' loses the space after the title and becomes 'I saw today'; 'I saw Dune.'
  // has none there, so the space before goes and 'I saw.' remains. Line breaks mark a word start
  // but are never taken along.
  const isAtWordStart = start === 0 || /\s/.test(body.charAt(start - 1));
  if (isAtWordStart && body.charAt(end) === ' ') return { start, end: end + 1 };
  return body.charAt(start - 1) === ' ' ? { start: start - 1, end } : { start, end };
}
