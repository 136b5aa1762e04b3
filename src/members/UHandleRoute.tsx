import { useLocalSearchParams } from 'expo-router';

import { ScreenRoute } from '../chrome/screen/ScreenRoute';
import { firstParam } from '../core/routes/routePaths';
import { BRAND_MARK } from '../design/brandMark';
import { PublicProfileScreen } from './PublicProfileScreen';

export function UHandleRoute() {
  const { handle } = useLocalSearchParams();
  return (
    <ScreenRoute
      logo={BRAND_MARK}
      render={(page) => <PublicProfileScreen {...page} handle={firstParam(handle) ?? ''} />}
    />
  );
}
