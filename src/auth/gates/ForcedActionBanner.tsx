/*
 * Names the action a member has to take and why, as a tinted box that is also spoken. The action
 * picks the texts, the tone and the testID.
 */
import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { withAlpha } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Radius, Spacing, Type } from '../../design/theme/tokens';
import { announce } from '../../device/accessibility';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

/** What the backend can demand of a member before it serves them again. */
export type ForcedActionKind =
  'password_change' | 'email_verification' | 'terms_acceptance' | 'account_deletion';

export function ForcedActionBanner({ locale, action }: { locale: LocaleCode; action: ForcedActionKind }) {
  const { colors } = useTheme();
  // Deletion alone takes the danger colour. The tone tints the border at 0.5 and the fill at 0.1;
  // the text keeps its normal colours and stays readable in both cases.
  const tone = action === 'account_deletion' ? colors.danger : colors.warning;
  // The action is part of the translation key, so a new kind needs a title and a message under its
  // own name.
  const title = t(locale, `security.forcedAction.${action}.title`);
  const message = t(locale, `security.forcedAction.${action}.message`);
  // Strings are compared by value, so a plain re-render stays silent and a change of language or
  // action is spoken again.
  useEffect(() => announce(`${title}. ${message}`), [title, message]);

  return (
    <View
      accessible
      accessibilityRole="alert"
      accessibilityLiveRegion="polite"
      style={[styles.banner, { borderColor: withAlpha(tone, 0.5), backgroundColor: withAlpha(tone, 0.1) }]}
      testID={`forced-action-banner-${action}`}
    >
      <Text style={[Type.smallSemibold, { color: colors.text }]}>{title}</Text>
      <Text style={[Type.small, { color: colors.textSecondary }]}>{message}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: { gap: Spacing.one, padding: Spacing.three, borderWidth: 1, borderRadius: Radius.lg },
});
