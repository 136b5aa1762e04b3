import { useLocalSearchParams } from 'expo-router';

import { useSafeArea } from '../design/contentInsets';
import { useAppLocale } from '../i18n/LocaleProvider';
import { decodeCatalogFacets, isCatalogExploreSort } from '../titles/discovery/facets';
import { CatalogExploreScreen, type CatalogExploreScreenProps } from './ExploreScreen';

type RouteParams = Record<string, string | string[] | undefined>;

/** The explore screen as its address asks for it. */
export function ExploreTabRoute(props: Partial<CatalogExploreScreenProps>) {
  const locale = useAppLocale();
  const { top } = useSafeArea();
  const params: RouteParams = useLocalSearchParams();
  return (
    <CatalogExploreScreen
      {...props}
      locale={locale}
      topInset={top}
      initialFacets={decodeCatalogFacets(queryOf(params))}
      initialSort={isCatalogExploreSort(params.sort) ? params.sort : undefined}
    />
  );
}

export function CatalogExploreRoute() {
  return <ExploreTabRoute accountGuest="pill" />;
}

function queryOf(params: RouteParams): URLSearchParams {
  const query = new URLSearchParams();
  for (const [name, values] of Object.entries(params)) {
    for (const value of [values ?? []].flat()) query.append(name, value);
  }
  return query;
}
