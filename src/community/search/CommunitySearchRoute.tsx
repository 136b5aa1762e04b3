import { useLocalSearchParams } from 'expo-router';
import type { ImageSourcePropType } from 'react-native';

import { ScreenRoute } from '../../chrome/screen/ScreenRoute';
import { firstParam } from '../../core/routes/routePaths';
import { useAuth } from '../../core/session/authContext';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { useCommunityLinks } from '../routeFrame';
import { CommunitySearchScreen } from './CommunitySearchScreen';

export function CommunitySearchRoute({ logo }: { logo?: ImageSourcePropType }) {
  const { q } = useLocalSearchParams();
  const { onOpenThread } = useCommunityLinks(useAppLocale());
  const viewerHandle = useAuth().user?.username ?? null;
  const initialQuery = firstParam(q) ?? '';
  return (
    <ScreenRoute
      logo={logo}
      render={({ locale, topInset }) => (
        <CommunitySearchScreen
          // Other words from outside are another search.
          key={initialQuery}
          locale={locale}
          topInset={topInset}
          initialQuery={initialQuery}
          viewerHandle={viewerHandle}
          onOpenThread={onOpenThread}
        />
      )}
    />
  );
}
