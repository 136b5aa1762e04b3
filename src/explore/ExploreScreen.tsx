import { useEffect, useState } from 'react';

import { useOnScreenBlur, useOnScreenRefocus, useOnTabBlur } from '../chrome/screen/screenEvents';
import { logger } from '../core/logger';
import { useStore } from '../core/state/store';
import { retryFailedArt } from '../design/images/artRetry';
import { useToast } from '../design/toast/ToastProvider';
import { useRateLimit } from '../forms/useRateLimit';
import type { LocaleCode } from '../i18n/locales';
import { appRouter } from '../navigation/routerBinding';
import {
  CATALOG_EXPLORE_FACETS,
  encodeCatalogFacets,
  normalizeLegacyLengthValues,
  type CatalogExploreSort,
  type CatalogFacetState,
} from '../titles/discovery/facets';
import { createExploreFeed, type ExploreSelection } from './exploreFeed';
import { ExploreLayout } from './ExploreLayout';
import { clearSurprisePick } from './surpriseSession';

export type CatalogExploreScreenProps = {
  locale: LocaleCode;
  /** Always applied, and never taken away. */
  pinnedGenre?: string;
  topInset?: number;
  /** What the address asks for. */
  initialFacets?: CatalogFacetState;
  initialSort?: CatalogExploreSort;
  linkToRecords?: boolean;
  libraryActions?: boolean;
  showTrailersAction?: boolean;
  showCollectionsAction?: boolean;
  /** How the account control looks to a guest, in apps that keep it in their bars. */
  accountGuest?: 'icon' | 'pill';
};

/** The whole catalogue, narrowed by filters and ordered by a sort. */
export function CatalogExploreScreen({
  locale,
  pinnedGenre,
  topInset = 0,
  initialFacets = {},
  initialSort,
  linkToRecords = true,
  libraryActions = true,
  showTrailersAction = false,
  showCollectionsAction = true,
  accountGuest = 'icon',
}: CatalogExploreScreenProps) {
  const toast = useToast();
  const rateLimit = useRateLimit();
  const route = { facets: normalizeLegacyLengthValues(initialFacets), sort: initialSort ?? null };
  const [feed] = useState(() =>
    createExploreFeed(
      { locale, pinnedGenre, ...route },
      {
        onRateLimited: rateLimit.setRateLimited,
        onAnswer: rateLimit.reset,
        onRefreshFailed: (message) => toast.show(message, { tone: 'error' }),
        onSelect: pinnedGenre === undefined ? nameInAddress : () => {},
      },
    ),
  );
  const state = useStore(feed.store);

  useEffect(() => {
    feed.open();
    return feed.close;
  }, [feed]);
  useEffect(() => feed.changeLocale(locale), [feed, locale]);
  useEffect(() => feed.followRoute(route));

  useEffect(clearSurprisePick, []);
  useOnScreenRefocus(() => {
    clearSurprisePick();
    retryFailedArt();
  });
  useOnScreenBlur(feed.discardDraft);
  useOnTabBlur(feed.leaveTab);

  return (
    <ExploreLayout
      locale={locale}
      topInset={topInset}
      feed={feed}
      state={state}
      waitSeconds={rateLimit.retryAfter}
      pinnedGenre={pinnedGenre}
      linkToRecords={linkToRecords}
      libraryActions={libraryActions}
      accountGuest={accountGuest}
      shortcuts={{
        trailers: showTrailersAction,
        collections: showCollectionsAction,
        surprise: linkToRecords,
      }}
    />
  );
}

/** The address always names the selection, so that it can be shared and opened again. */
function nameInAddress({ facets, sort }: ExploreSelection): void {
  const values = encodeCatalogFacets(facets, CATALOG_EXPLORE_FACETS);
  const params = CATALOG_EXPLORE_FACETS.map((facet) => [facet, values.get(facet) ?? undefined]);
  try {
    // An older link's name for the lowest score would bring it back.
    appRouter.setParams({ ...Object.fromEntries(params), rating: undefined, sort: sort ?? undefined });
  } catch (error) {
    logger.warn('CatalogExplore', 'route params not written', { error });
  }
}
