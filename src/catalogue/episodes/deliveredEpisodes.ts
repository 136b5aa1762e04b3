/*
 * Reads the ids of delivered episodes from the community discussion of a series, and gives an
 * empty set while there is no answer.
 */
import { fetchTitleDiscussion, toBareCommunityDiscussionRef } from '../../community/model/client/reads';
import { useRead } from '../../core/state/useRead';

/**
 * Shared, so that its identity stays the same between renders.
 */
const NONE: ReadonlySet<string> = new Set();

/** The episodes of a series that staff delivered because somebody asked for them. */
export function useDeliveredEpisodeIds(
  seriesRef: string | null | undefined,
  enabled: boolean,
): ReadonlySet<string> {
  // Disabled, missing and blank refs all become null, leaving no series to read.
  const ref = enabled && seriesRef?.trim() ? toBareCommunityDiscussionRef(seriesRef) : null;
  const delivered = useRead(
    ref,
    async (signal, series) =>
      new Set((await fetchTitleDiscussion(series, { size: 1 }, { signal })).deliveredEpisodeIds),
    { warning: { namespace: 'CommunityDelivery', message: 'delivered-episodes read failed' } },
  );
  return delivered.value ?? NONE;
}
