import { useLocalSearchParams } from 'expo-router';
import type { ImageSourcePropType } from 'react-native';

import { ScreenRoute } from '../../chrome/screen/ScreenRoute';
import { firstParam } from '../../core/routes/routePaths';
import { CommunityGuidelinesScreen } from './CommunityGuidelinesScreen';

export function CommunityGuidelinesRoute({ logo }: { logo?: ImageSourcePropType }) {
  const section = firstParam(useLocalSearchParams().section) ?? null;
  return (
    <ScreenRoute
      logo={logo}
      render={({ locale, topInset }) => (
        <CommunityGuidelinesScreen locale={locale} section={section} topInset={topInset} />
      )}
    />
  );
}
