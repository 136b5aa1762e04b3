import type { CommunityReferenceSpan } from '../records/posts';
import type { CommunityMentionScope } from './mentionPicker';

/** What a mention in a text that is being written points to. */
export type CommunityMentionChip = {
  scope: CommunityMentionScope;
  targetId: string;
  /** Exactly what stands in the text for it. */
  rawText: string;
  /** Nobody has to ask for this title: the app has it. */
  alreadyAvailable?: true;
  /** Comes with `alreadyAvailable`. */
  title?: string;
};

export type CommunityMentionRange = { start: number; end: number; chip: CommunityMentionChip };

/** Members are mentioned in plain words, so they have no kind. */
const KIND_OF_SCOPE: Partial<Record<CommunityMentionScope, string>> = {
  TITLES: 'TITLE',
  EPISODES: 'EPISODE',
  COLLECTIONS: 'COLLECTION',
};

export const SCOPE_OF_KIND = new Map(
  Object.entries(KIND_OF_SCOPE).map(([scope, kind]) => [kind, scope as CommunityMentionScope]),
);

export type Stretch = { start: number; end: number };
export const overlap = (one: Stretch, other: Stretch) => one.start < other.end && other.start < one.end;

/** The first place of a text that no other mention has taken. */
export function findFreePlace(body: string, text: string, taken: readonly Stretch[]): Stretch | undefined {
  for (let start = body.indexOf(text); start >= 0; start = body.indexOf(text, start + 1)) {
    const place = { start, end: start + text.length };
    if (!taken.some((other) => overlap(place, other))) return place;
  }
  return undefined;
}

/** Where each mention stands, in the order in which they were picked; those whose text is gone have no place. */
function placeMentions(body: string, chips: readonly CommunityMentionChip[]) {
  const ranges: CommunityMentionRange[] = [];
  const dropped: CommunityMentionChip[] = [];
  for (const chip of chips) {
    if (!KIND_OF_SCOPE[chip.scope] || chip.rawText === '') continue;
    const place = findFreePlace(body, chip.rawText, ranges);
    if (place) ranges.push({ ...place, chip });
    else dropped.push(chip);
  }
  return { ranges, dropped };
}

/** What is sent with a text, so that readers find links in it. */
export function resolveMentionReferenceSpans(
  body: string,
  chips: readonly CommunityMentionChip[],
): CommunityReferenceSpan[] {
  return placeMentions(body, chips).ranges.map(({ start, end, chip }) => ({
    kind: KIND_OF_SCOPE[chip.scope] ?? '',
    targetId: chip.targetId,
    rawText: chip.rawText,
    startOffset: start,
    endOffset: end,
  }));
}

/** The mentions that were typed over: what is left of them goes out as plain words. */
export function droppedMentionChips(
  body: string,
  chips: readonly CommunityMentionChip[],
): CommunityMentionChip[] {
  return placeMentions(body, chips).dropped;
}

export function communityMentionRanges(
  body: string,
  chips: readonly CommunityMentionChip[],
): CommunityMentionRange[] {
  return placeMentions(body, chips).ranges.sort((one, other) => one.start - other.start);
}

/** Widens what is selected over the mentions that it touches, so that each stays or goes as a whole. */
export function expandMentionSelection(
  ranges: readonly CommunityMentionRange[],
  start: number,
  end: number,
  direction: 'forward' | 'backward' | 'replace',
): { start: number; end: number; changed: boolean } {
  if (start === end) {
    const touched = ranges.find(
      (range) =>
        (range.start < start && start < range.end) ||
        (direction === 'backward' && start === range.end) ||
        (direction === 'forward' && start === range.start),
    );
    return touched
      ? { start: touched.start, end: touched.end, changed: true }
      : { start, end, changed: false };
  }
  const touched = ranges.filter((range) => overlap(range, { start, end }));
  const widest = {
    start: Math.min(start, ...touched.map((range) => range.start)),
    end: Math.max(end, ...touched.map((range) => range.end)),
  };
  return { ...widest, changed: widest.start !== start || widest.end !== end };
}

export function applyMentionEdit(
  value: string,
  chips: readonly CommunityMentionChip[],
  start: number,
  end: number,
  text: string,
): { value: string; caret: number; chips: CommunityMentionChip[] } {
  const edited = value.slice(0, start) + text + value.slice(end);
  const dropped = droppedMentionChips(edited, chips);
  return {
    value: edited,
    caret: start + text.length,
    chips: chips.filter((chip) => !dropped.includes(chip)),
  };
}
