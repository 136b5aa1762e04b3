/*
 * Puts the statements screen into a `ScreenRoute`, passing the optional logo on and taking the
 * locale and top inset from it.
 */
import type { ImageSourcePropType } from 'react-native';

import { ScreenRoute } from '../../chrome/screen/ScreenRoute';
import { CommunityStatementsScreen } from './CommunityStatementsScreen';

export function CommunityStatementsRoute({ logo }: { logo?: ImageSourcePropType }) {
  return (
    <ScreenRoute
      logo={logo}
      render={({ locale, topInset }) => <CommunityStatementsScreen locale={locale} topInset={topInset} />}
    />
  );
}
