import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { HAIRLINE } from '../design/sharedStyles';
import { AUTH_NATIVE_SHELL, NOTICE_SHEET } from '../design/tables/surfaces';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing } from '../design/theme/tokens';
import { useProblemText } from './lasting';

export function Head({
  title,
  subtitle,
  align = 'left',
}: {
  title: string;
  subtitle?: string | null;
  align?: 'left' | 'center';
}) {
  const { colors } = useTheme();
  const centred = align === 'center' && styles.centred;
  return (
    <View style={styles.head}>
      <Text
        accessibilityRole="header"
        testID="auth-head-title"
        style={[styles.headTitle, { color: colors.text }, centred]}
      >
        {title}
      </Text>
      {subtitle ? (
        <Text style={[styles.headSubtitle, { color: colors.textSecondary }, centred]}>{subtitle}</Text>
      ) : null}
    </View>
  );
}

export function Tagline({ children }: { children: ReactNode }) {
  const { colors } = useTheme();
  return (
    <Text testID="auth-tagline" style={[styles.tagline, { color: colors.textSecondary }]}>
      {children}
    </Text>
  );
}

export function Note({ children, centered = false }: { children: ReactNode; centered?: boolean }) {
  const { colors } = useTheme();
  return (
    <Text style={[styles.note, { color: colors.textMuted }, centered && styles.centred]}>{children}</Text>
  );
}

/** What went wrong with the form as a whole. */
export function FormError({ message }: { message?: unknown }) {
  const { colors } = useTheme();
  const text = useProblemText(message);
  if (!text) return null;
  return (
    <Text
      accessibilityLiveRegion="assertive"
      testID="form-error"
      style={[styles.formError, { color: colors.danger }]}
    >
      {text}
    </Text>
  );
}

/** What is wrong with one field of the form. */
export function FieldError({ problem }: { problem?: unknown }) {
  const { colors } = useTheme();
  const text = useProblemText(problem);
  if (!text) return null;
  return (
    <Text accessibilityLiveRegion="polite" style={[styles.fieldError, { color: colors.danger }]}>
      {text}
    </Text>
  );
}

export function Divider({ children }: { children: ReactNode }) {
  const { colors } = useTheme();
  const rule = <View style={[styles.rule, { backgroundColor: colors.border }]} />;
  return (
    <View style={styles.divider}>
      {rule}
      <Text style={[styles.caption, { color: colors.textMuted }]}>{children}</Text>
      {rule}
    </View>
  );
}

const styles = StyleSheet.create({
  centred: { textAlign: 'center' },
  head: { gap: AUTH_NATIVE_SHELL.head.gapPx },
  headTitle: { fontFamily: FontFamily.semibold, fontSize: NOTICE_SHEET.head.titlePx },
  headSubtitle: { fontFamily: FontFamily.regular, fontSize: NOTICE_SHEET.head.bodyPx, lineHeight: 21 },
  tagline: { fontFamily: FontFamily.regular, fontSize: FontSize.small, textAlign: 'center' },
  note: { fontFamily: FontFamily.regular, fontSize: FontSize.small, lineHeight: 18 },
  formError: { fontFamily: FontFamily.regular, fontSize: FontSize.sub },
  fieldError: { fontFamily: FontFamily.regular, fontSize: FontSize.small },
  divider: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two },
  rule: { flex: 1, height: HAIRLINE },
  caption: { fontFamily: FontFamily.regular, fontSize: AUTH_NATIVE_SHELL.dividerSizePx },
});
