/*
 * Lets a member through to a forced page and gives others something to look at instead. The status
 * from `useAuth` picks one of three: the children for a member, a placeholder while it is loading,
 * and otherwise the guest page with a button home at its foot. Since the choice is made anew on
 * each render, signing in brings up the children without any navigation here.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { GuestState } from '../../chrome/account/GuestState';
import { HOME_TAB_PATH } from '../../chrome/screen/screenRoles';
import { useAuth } from '../../core/session/authContext';
import { useSafeArea, useUncoveredSideInsets } from '../../design/contentInsets';
import { Spacing } from '../../design/theme/tokens';
import { SecondaryButton } from '../../forms/buttons';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import type { ForcedActionKind } from './ForcedActionBanner';
import { ForcedActionGhost } from './ForcedActionGhost';

/** Only a member can do what is demanded of one. Whoever signs in here goes on at once. */
export function SessionGate({
  locale,
  kind,
  children,
}: {
  locale: LocaleCode;
  kind: ForcedActionKind;
  children: ReactNode;
}) {
  const { status } = useAuth();
  const { top } = useSafeArea();
  // The children are mounted in this case alone, so a change of status unmounts them and runs the
  // cleanups of their hooks.
  if (status === 'authenticated') return children;
  if (status === 'loading') return <ForcedActionGhost locale={locale} kind={kind} />;
  return (
    <GuestState
      locale={locale}
      reasonKey="library.signIn.settings"
      topInset={top}
      testID="forced-guest"
      footer={<WayHome locale={locale} />}
    />
  );
}

function WayHome({ locale }: { locale: LocaleCode }) {
  const { bottom } = useSafeArea();
  const sides = useUncoveredSideInsets();
  return (
    <View
      style={[
        styles.footer,
        {
          paddingBottom: Spacing.five + bottom,
          paddingStart: Spacing.five + sides.start,
          paddingEnd: Spacing.five + sides.end,
        },
      ]}
      testID="forced-guest-footer"
    >
      <HomeButton locale={locale} />
    </View>
  );
}

export function HomeButton({ locale }: { locale: LocaleCode }) {
  const router = useLocaleRouter(locale);
  return (
    <SecondaryButton
      label={t(locale, 'forcedAction.deletionStatus.goHome')}
      onPress={() => router.dismissTo(HOME_TAB_PATH)}
      testID="forced-guest-home"
    />
  );
}

/**
 * Full width up to 448: a parent 390 wide gives a footer of 390, one 800 wide gives 448 with 176
 * free on either side.
 */
const styles = StyleSheet.create({ footer: { width: '100%', maxWidth: 448, alignSelf: 'center' } });
