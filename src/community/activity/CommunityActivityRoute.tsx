import { StyleSheet, View, type ImageSourcePropType } from 'react-native';

import { ScreenRoute } from '../../chrome/screen/ScreenRoute';
import { useAuth } from '../../core/session/authContext';
import { usePageMember } from '../../core/session/usePageMember';
import { CommunityActivityScreen } from './CommunityActivityScreen';

export function CommunityActivityRoute({ logo }: { logo?: ImageSourcePropType }) {
  const { status } = useAuth();
  const { isMember } = usePageMember();
  return (
    <ScreenRoute
      logo={logo}
      render={({ locale, topInset }) =>
        status === 'loading' ? (
          <View testID="community-activity-auth-pending" style={styles.fill} />
        ) : (
          <CommunityActivityScreen locale={locale} topInset={topInset} isSignedIn={isMember} />
        )
      }
    />
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
