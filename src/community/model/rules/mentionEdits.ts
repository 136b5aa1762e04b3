import type { CommunityReferenceSpan } from '../records/posts';
import {
  findFreePlace,
  resolveMentionReferenceSpans,
  SCOPE_OF_KIND,
  type CommunityMentionChip,
  type Stretch,
} from './mentions';

/** Whether an edit added, dropped or replaced a mention; their order says nothing. */
export function communityMentionChipsChanged(
  before: readonly CommunityMentionChip[],
  after: readonly CommunityMentionChip[],
): boolean {
  const sorted = (chips: readonly CommunityMentionChip[]) =>
    JSON.stringify(
      chips.map(({ scope, targetId, rawText }) => JSON.stringify([scope, targetId, rawText])).sort(),
    );
  return sorted(before) !== sorted(after);
}

/** The mentions of a text that comes back into an editor. */
export function communityMentionChipsFromReferences(
  references: readonly CommunityReferenceSpan[] | null | undefined,
): CommunityMentionChip[] {
  return (references ?? []).flatMap(({ kind, targetId, rawText }) => {
    const scope = SCOPE_OF_KIND.get(kind);
    return scope && targetId && rawText ? { scope, targetId, rawText } : [];
  });
}

/**
 * The links that an edit sends; none where its mentions are as they were, so that the backend keeps its own. People of
 * films are linked by the backend alone, so their links are carried over as far as their names still stand.
 */
export function communityEditReferenceSpans(
  startingChips: readonly CommunityMentionChip[],
  chips: readonly CommunityMentionChip[],
  body: string,
  stored: readonly CommunityReferenceSpan[] | null | undefined,
): CommunityReferenceSpan[] | undefined {
  if (!communityMentionChipsChanged(startingChips, chips)) return undefined;
  const spans = resolveMentionReferenceSpans(body, chips);
  const taken: Stretch[] = spans.map((span) => ({ start: span.startOffset ?? 0, end: span.endOffset ?? 0 }));
  for (const { kind, targetId, rawText } of stored ?? []) {
    const place = kind === 'PERSON' && targetId && rawText ? findFreePlace(body, rawText, taken) : undefined;
    if (!place) continue;
    taken.push(place);
    spans.push({ kind, targetId, rawText, startOffset: place.start, endOffset: place.end });
  }
  return spans.sort((one, other) => (one.startOffset ?? 0) - (other.startOffset ?? 0));
}
