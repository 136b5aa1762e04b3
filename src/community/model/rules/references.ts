import { isBareCatalogPublicId, toBareCatalogRef } from '../../../core/catalogRefs';
import { entryOf } from '../../../core/narrow';
import type { CommunityReferenceSpan } from '../records/posts';

export const COMMUNITY_REFERENCE_ROUTE_BY_PREFIX: Readonly<Record<string, string>> = {
  mv: 'movie',
  sr: 'series',
  sn: 'season',
  ep: 'episode',
  pn: 'person',
};

/** The page of a record that the backend named; the locale goes in front. */
export function communityCatalogRecordHref(publicId: string): string | null {
  const route = entryOf(COMMUNITY_REFERENCE_ROUTE_BY_PREFIX, publicId.slice(0, 2));
  return route ? `/${route}/${encodeURIComponent(publicId)}` : null;
}

/** Where a link in a text leads; null where its target can't be opened. The locale goes in front. */
export function communityReferenceHref(
  span: Pick<CommunityReferenceSpan, 'kind' | 'targetId' | 'targetHandle'>,
): string | null {
  const handle = span.targetHandle?.trim();
  if (span.kind === 'MEMBER') return handle ? `/u/${encodeURIComponent(handle.replace(/^@/, ''))}` : null;
  const id = span.targetId?.trim();
  if (!id) return null;
  if (span.kind === 'COLLECTION') return `/collections/${encodeURIComponent(id)}`;
  const ref = toBareCatalogRef(id);
  return ref !== null && isBareCatalogPublicId(ref) ? communityCatalogRecordHref(ref) : null;
}

/** A link as a write may carry it: an offset that is missing counts as 0. */
export function buildCommunityReferenceSpan(
  kind: string,
  targetId: string,
  rawText: string,
  startOffset?: number,
  endOffset?: number,
): CommunityReferenceSpan {
  return {
    kind,
    targetId,
    rawText,
    ...(startOffset && { startOffset }),
    ...(endOffset && { endOffset }),
  };
}

/** The stretches of a text that its links stand for, in order; what overlaps or runs over the end is left out. */
export function placedReferences<Span extends Pick<CommunityReferenceSpan, 'startOffset' | 'endOffset'>>(
  body: string,
  references: readonly Span[] | null | undefined,
): { start: number; end: number; span: Span }[] {
  const usable = (references ?? [])
    .map((span) => ({ start: span.startOffset ?? 0, end: span.endOffset ?? 0, span }))
    .filter(({ start, end }) => start >= 0 && start < end && end <= body.length)
    .sort((one, other) => one.start - other.start);
  let drawnTo = 0;
  return usable.filter(({ start, end }) => {
    if (start < drawnTo) return false;
    drawnTo = end;
    return true;
  });
}
