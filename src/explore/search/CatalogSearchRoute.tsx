/*
 * Takes the query from the address and opens the search screen with it, with recent searches and
 * popular titles switched on.
 */
import { useLocalSearchParams } from 'expo-router';

import { HOME_APP_LUMORA } from '../../core/app/homeApps';
import { text } from '../../core/narrow';
import { useSafeArea } from '../../design/contentInsets';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { CatalogSearchScreen } from './CatalogSearchScreen';

/** Another query in the address starts a fresh screen. */
export function CatalogSearchRoute() {
  const locale = useAppLocale();
  const { top } = useSafeArea();
  // A repeated q comes as an array; flattening makes both forms one, and the first value counts.
  const query = text([useLocalSearchParams().q].flat()[0]) ?? '';
  return (
    <CatalogSearchScreen
      key={query}
      locale={locale}
      initialQuery={query}
      topInset={top}
      recentSearches
      popularHomeApp={HOME_APP_LUMORA}
    />
  );
}
