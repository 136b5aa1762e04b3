import { useLocalSearchParams } from 'expo-router';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { HOME_APP_LUMORA } from '../../core/app/homeApps';
import { text } from '../../core/narrow';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { CatalogSearchScreen } from './CatalogSearchScreen';

/** Another query in the address starts a fresh screen. */
export function CatalogSearchRoute() {
  const locale = useAppLocale();
  const { top } = useSafeAreaInsets();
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
