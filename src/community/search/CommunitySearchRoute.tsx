import { useLocalSearchParams, useRouter } from 'expo-router';
import type { ImageSourcePropType } from 'react-native';

import { ScreenRoute } from '../../chrome/screen/ScreenRoute';
import { communityThreadPath, firstParam, localePath } from '../../core/routes/routePaths';
import { useAuth } from '../../core/session/authContext';
import { CommunitySearchScreen } from './CommunitySearchScreen';

export function CommunitySearchRoute({ logo }: { logo?: ImageSourcePropType }) {
  const { q } = useLocalSearchParams();
  const router = useRouter();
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
          onOpenThread={(id) => router.push(localePath(locale, communityThreadPath(id)))}
        />
      )}
    />
  );
}
