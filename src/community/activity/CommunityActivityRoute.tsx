import type { ImageSourcePropType } from 'react-native';

import { ScreenRoute } from '../../chrome/screen/ScreenRoute';
import { useAuth } from '../../core/session/authContext';
import { usePageMember } from '../../core/session/usePageMember';
import { UnknownViewer } from '../screen/UnknownViewer';
import { CommunityActivityScreen } from './CommunityActivityScreen';

export function CommunityActivityRoute({ logo }: { logo?: ImageSourcePropType }) {
  const { status } = useAuth();
  const { isMember } = usePageMember();
  return (
    <ScreenRoute
      logo={logo}
      render={({ locale, topInset }) =>
        status === 'loading' ? (
          <UnknownViewer locale={locale} topInset={topInset} testID="community-activity-auth-pending" />
        ) : (
          <CommunityActivityScreen locale={locale} topInset={topInset} isSignedIn={isMember} />
        )
      }
    />
  );
}
