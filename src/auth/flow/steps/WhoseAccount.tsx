import { StyleSheet, Text, View } from 'react-native';

import { useTheme } from '../../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../../design/theme/tokens';
import { LinkButton } from '../../../forms/buttons';
import { t } from '../../../i18n/translate';
import { startState } from '../flowState';
import type { StepProps } from './stepParts';

/** For whom a link brought to an account that may not be theirs: names it, with the way out beside it. */
export function WhoseAccount({ flow, host: { locale, auth } }: Pick<StepProps, 'flow' | 'host'>) {
  const { colors } = useTheme();
  const { user, signOut } = auth;
  if (!user) return null;
  const leave = () => {
    flow.change({ isLeaving: true });
    void flow.runNext(async () => {
      await signOut();
      flow.change(startState('entry'));
    });
  };
  return (
    <View style={styles.row} testID="auth-whose-account">
      <View accessible accessibilityLiveRegion="polite" style={styles.account}>
        <Text style={[Type.small, { color: colors.textSecondary }]}>{t(locale, 'settings.account')}</Text>
        <Text style={[Type.smallSemibold, { color: colors.text }]}>
          {user.email ?? user.username ?? user.displayName}
        </Text>
      </View>
      <LinkButton label={t(locale, 'nav.logOut')} onPress={leave} testID="auth-leave-account" />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.three },
  account: { flex: 1, gap: Spacing.half },
});
