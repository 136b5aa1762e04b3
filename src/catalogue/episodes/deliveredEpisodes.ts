import { useEffect, useState } from 'react';

import { fetchTitleDiscussion, toBareCommunityDiscussionRef } from '../../community/model/client/reads';
import { isAbortError } from '../../core/errors';
import { logger } from '../../core/logger';

const NONE: ReadonlySet<string> = new Set();

/** The episodes of a series that staff delivered because somebody asked for them. */
export function useDeliveredEpisodeIds(
  seriesRef: string | null | undefined,
  enabled: boolean,
): ReadonlySet<string> {
  const ref = enabled && seriesRef?.trim() ? toBareCommunityDiscussionRef(seriesRef) : null;
  const [delivered, setDelivered] = useState<{ ref: string; ids: ReadonlySet<string> } | null>(null);

  useEffect(() => {
    if (ref === null) return;
    const token = new AbortController();
    fetchTitleDiscussion(ref, { size: 1 }, { signal: token.signal }).then(
      ({ deliveredEpisodeIds }) => {
        if (!token.signal.aborted) setDelivered({ ref, ids: new Set(deliveredEpisodeIds) });
      },
      (error) => {
        if (token.signal.aborted || isAbortError(error)) return;
        logger.warn('CommunityDelivery', 'delivered-episodes read failed', error);
      },
    );
    return () => token.abort();
  }, [ref]);

  return ref !== null && delivered?.ref === ref ? delivered.ids : NONE;
}
