import { StyleSheet, Text, View } from 'react-native';

import { useSignOutFlow } from '../chrome/account/signOutFlow';
import { ROUTES } from '../core/routes/routePaths';
import { useAuth } from '../core/session/authContext';
import { Pressable } from '../design/Pressable';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { useLocaleRouter } from '../navigation/localeRouter';

/** The way in or out of an account, at the foot of the settings. */
export function SettingsAccountAction({ locale }: { locale: LocaleCode }) {
  const { colors } = useTheme();
  const { status, isLoading } = useAuth();
  const router = useLocaleRouter(locale);
  const signOut = useSignOutFlow(locale);

  if (status === 'loading') return <View style={styles.button} testID="settings-account-pending" />;
  if (status === 'authenticated') {
    return (
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ disabled: isLoading }}
        disabled={isLoading}
        onPress={() => void signOut()}
        style={[styles.button, { borderColor: colors.border }, isLoading && styles.busy]}
        testID="settings-sign-out"
      >
        <Text style={[styles.label, { color: colors.danger }]}>{t(locale, 'nav.logOut')}</Text>
      </Pressable>
    );
  }
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => router.push(ROUTES.AUTH)}
      style={[styles.button, { borderColor: colors.accent, backgroundColor: colors.accent }]}
      testID="settings-sign-in"
    >
      <Text style={[styles.label, { color: colors.onAccent }]}>{t(locale, 'nav.signIn')}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    minHeight: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: Spacing.three,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: Radius.lg,
  },
  busy: { opacity: 0.5 },
  label: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub },
});
