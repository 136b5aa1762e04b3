import { StyleSheet, View, type ImageSourcePropType } from 'react-native';

import { ScreenRoute } from '../../chrome/screen/ScreenRoute';
import { useAuth } from '../../core/session/authContext';
import { CommunityActivityScreen } from './CommunityActivityScreen';

export function CommunityActivityRoute({ logo }: { logo?: ImageSourcePropType }) {
  const { status } = useAuth();
  return (
    <ScreenRoute
      logo={logo}
      render={({ locale, topInset }) =>
        status === 'loading' ? (
          <View testID="community-activity-auth-pending" style={styles.fill} />
        ) : (
          <CommunityActivityScreen
            locale={locale}
            topInset={topInset}
            isSignedIn={status === 'authenticated'}
          />
        )
      }
    />
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
