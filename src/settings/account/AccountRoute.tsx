import { useEffect, type ComponentType } from 'react';
import { StyleSheet, View, type ImageSourcePropType } from 'react-native';

import { DeletionScheduledState } from '../../auth/gates/DeletionScheduledState';
import { forgetScheduledDeletionAfterSignIn, useScheduledDeletion } from '../../auth/gates/scheduledDeletion';
import { GuestState } from '../../chrome/account/GuestState';
import { ScreenRoute } from '../../chrome/screen/ScreenRoute';
import {
  SettingsPageGhost,
  SettingsScroll,
  type SettingsScreenProps,
} from '../../chrome/settings/settingsPage';
import { AuthContext, useAuth } from '../../core/session/authContext';
import { usePageMember } from '../../core/session/usePageMember';
import { GhostRegion } from '../../design/ghosts';
import { t } from '../../i18n/translate';

/** A page about the member's account. Its ghost stands in until it is known who is signed in. */
export type AccountScreen = ComponentType<SettingsScreenProps> & {
  routeGhost?: ComponentType<SettingsScreenProps>;
};

export function AccountRoute({ screen, logo }: { screen: AccountScreen; logo: ImageSourcePropType }) {
  return <ScreenRoute logo={logo} noHide render={(page) => <Gate screen={screen} page={page} />} />;
}

function Gate({ screen: Screen, page }: { screen: AccountScreen; page: SettingsScreenProps }) {
  const { locale, topInset } = page;
  const { status } = useAuth();
  const { isMember, auth } = usePageMember();
  const scheduled = useScheduledDeletion();
  useEffect(() => {
    if (status === 'authenticated') forgetScheduledDeletionAfterSignIn();
  }, [status]);

  // A scheduled deletion ends the session, too, and says so itself.
  const isOpen = status === 'authenticated' || (isMember && !scheduled);
  if (isOpen) {
    return (
      <AuthContext value={auth}>
        <Screen locale={locale} topInset={topInset} />
      </AuthContext>
    );
  }
  if (status === 'loading') {
    const Ghost = Screen.routeGhost;
    return (
      <View style={styles.fill} testID="account-route-checking">
        {Ghost ? (
          <Ghost locale={locale} topInset={topInset} />
        ) : (
          <GhostRegion locale={locale}>
            <SettingsPageGhost topInset={topInset} />
          </GhostRegion>
        )}
      </View>
    );
  }
  if (!scheduled) {
    return <GuestState locale={locale} reasonKey="library.signIn.settings" topInset={topInset} />;
  }
  return (
    <SettingsScroll
      title={t(locale, 'settings.deleteAccount.title')}
      topInset={topInset}
      testID="account-deletion-scheduled"
    >
      <DeletionScheduledState locale={locale} scheduled={scheduled} />
    </SettingsScroll>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
