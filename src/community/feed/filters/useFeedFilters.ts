import { useEffect, useEffectEvent, useState } from 'react';

import { logger } from '../../../core/logger';
import { useAuth } from '../../../core/session/authContext';
import { asyncStore } from '../../../device/asyncStore';
import {
  COMMUNITY_FEED_FILTER_PARAM_NAMES,
  communityFeedFilterParams,
  communityFeedFilterStorageKey,
  hasCommunityFeedFilterParams,
  parseCommunityFeedFilters,
} from '../../model/rules/feedFilterAddress';
import {
  DEFAULT_COMMUNITY_FEED_FILTERS,
  normalizeCommunityFeedFilters,
  type CommunityFeedFilterContext,
  type CommunityFeedFilters,
} from '../../model/rules/feedFilters';

type ParamName = (typeof COMMUNITY_FEED_FILTER_PARAM_NAMES)[number];
/** The filters as the address spells them. */
export type FeedFilterParams = Partial<Record<ParamName, string>>;

const LOG = 'CommunityFeed';

/**
 * The feed's filters. They stand in the address where the screen has one; an address without any gets those that this
 * viewer chose last.
 */
export function useFeedFilters(
  params: FeedFilterParams,
  onParamsChange: ((params: FeedFilterParams) => void) | undefined,
  context: CommunityFeedFilterContext,
): { filters: CommunityFeedFilters; choose: (next: CommunityFeedFilters) => CommunityFeedFilters } {
  const { status, user } = useAuth();
  const [own, setOwn] = useState<CommunityFeedFilters>(DEFAULT_COMMUNITY_FEED_FILTERS);
  const lookUp = (from: FeedFilterParams) => (name: string) => from[name as ParamName];
  const filters = onParamsChange
    ? parseCommunityFeedFilters(lookUp(params), context)
    : normalizeCommunityFeedFilters(own, context);

  const isViewerKnown = status !== 'loading' && status !== 'two_factor_pending';
  const storageKey = communityFeedFilterStorageKey(user?.userId);
  const restore = useEffectEvent((stored: string) => {
    if (hasCommunityFeedFilterParams(lookUp(params))) return;
    const remembered = parseCommunityFeedFilters(
      lookUp(Object.fromEntries(new URLSearchParams(stored))),
      context,
    );
    const entries = communityFeedFilterParams(remembered);
    if (entries.length > 0) onParamsChange?.(Object.fromEntries(entries));
  });
  const isInAddress = onParamsChange !== undefined;
  useEffect(() => {
    if (!isViewerKnown || !isInAddress) return;
    let isWanted = true;
    asyncStore.getItem(storageKey).then(
      (stored) => {
        if (isWanted && stored) restore(stored);
      },
      (error) => logger.warn(LOG, 'remembered filters unavailable', error),
    );
    return () => {
      isWanted = false;
    };
  }, [isViewerKnown, isInAddress, storageKey]);

  return {
    filters,
    /** Answers what the choice comes to. */
    choose(next) {
      const chosen = normalizeCommunityFeedFilters(next, context);
      const entries = communityFeedFilterParams(chosen);
      if (isViewerKnown) {
        asyncStore
          .setItem(storageKey, entries.map((entry) => entry.join('=')).join('&'))
          .catch((error) => logger.warn(LOG, 'could not remember the filters', error));
      }
      if (!onParamsChange) setOwn(chosen);
      else {
        const cleared = COMMUNITY_FEED_FILTER_PARAM_NAMES.map((name) => [name, undefined]);
        onParamsChange(Object.fromEntries([...cleared, ...entries]));
      }
      return chosen;
    },
  };
}
