import { useEffect, useState } from 'react';

import { useOnScreenRefocus } from '../../chrome/screen/screenEvents';
import type { HomeApp } from '../../core/app/homeApps';
import { idleMoment } from '../../core/calm';
import { useStore } from '../../core/state/store';
import { retryFailedArt } from '../../design/images/artRetry';
import { onAppStateChange } from '../../device/appState';
import { useRateLimit, type RateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import { createHomeFeed, type HomeFeed, type HomeFeedState } from './homeFeed';
import { HOME_PLAN_FRESH_MS, isHomePlanExpired } from './planStore';

/** The feed of one home screen, for as long as it is there. */
export function useHomeFeed(
  app: HomeApp,
  locale: LocaleCode,
): { feed: HomeFeed; state: HomeFeedState; rateLimit: RateLimit } {
  const rateLimit = useRateLimit();
  const [feed] = useState(() => createHomeFeed({ app, locale }, rateLimit.setRateLimited));
  const state = useStore(feed.store);

  useEffect(() => feed.open({ app, locale }), [feed, app, locale]);
  useEffect(() => feed.close, [feed]);
  useEffect(() => feed.keep(), [feed, state.fetchedAt]);
  // Writing a whole plan takes longer than a frame, and later pages come while somebody scrolls.
  useEffect(() => void idleMoment().then(feed.keep), [feed, state]);
  useEffect(() => onReturnToApp(feed.check), [feed]);
  useOnScreenRefocus(() => {
    retryFailedArt();
    const { fetchedAt } = feed.store.get();
    if (fetchedAt !== 0 && isHomePlanExpired({ fetchedAt })) feed.check();
  });
  return { feed, state, rateLimit };
}

/** After a while in the background, or one that a changed clock can't measure. */
function onReturnToApp(check: () => void): () => void {
  let leftAt: number | null = null;
  return onAppStateChange((state) => {
    if (state === 'background') leftAt = Date.now();
    if (state !== 'active' || leftAt === null) return;
    const away = Date.now() - leftAt;
    leftAt = null;
    if (away < 0 || away > HOME_PLAN_FRESH_MS) check();
  });
}
