import { use, type ReactNode } from 'react';
import { KeyboardAvoidingView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Pressable } from '../design/Pressable';
import { screenKeyboardBehavior } from '../design/sharedStyles';
import { AUTH_NATIVE_SHELL, NOTICE_SHEET } from '../design/tables/surfaces';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius } from '../design/theme/tokens';
import { isLayoutRTL } from '../i18n/layoutDirection';
import { FormInSheetContext, SHEET_BUTTON_HEIGHT, SHEET_BUTTON_SLOP } from './PrimaryButton';

/** The pieces from which every page around an account is made; in a sheet they are a little lower. */

export function useAuthInSheet(): boolean {
  return use(FormInSheetContext);
}

export function AuthScreenShell({ children, inSheet = false }: { children: ReactNode; inSheet?: boolean }) {
  if (inSheet) {
    return (
      <FormInSheetContext value>
        <View testID="auth-screen-shell" style={styles.sheetColumn}>
          {children}
        </View>
      </FormInSheetContext>
    );
  }
  return <Page>{children}</Page>;
}

function Page({ children }: { children: ReactNode }) {
  const { colors } = useTheme();
  const { top, bottom, left, right } = useSafeAreaInsets();
  const sides = isLayoutRTL() ? { start: right, end: left } : { start: left, end: right };
  return (
    <View
      testID="auth-screen-page"
      style={[
        styles.fill,
        { backgroundColor: colors.background, paddingTop: top, paddingBottom: bottom },
        { paddingStart: sides.start, paddingEnd: sides.end },
      ]}
    >
      <KeyboardAvoidingView behavior={screenKeyboardBehavior()} style={styles.fill}>
        <View testID="auth-screen-shell" style={styles.pageColumn}>
          {children}
        </View>
      </KeyboardAvoidingView>
    </View>
  );
}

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

type ButtonProps = { label: string; onPress: () => void; disabled?: boolean; testID?: string };

export function SecondaryButton({ label, onPress, disabled = false, testID }: ButtonProps) {
  const { colors } = useTheme();
  const inSheet = useAuthInSheet();
  return (
    <Pressable
      testID={testID}
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      hitSlop={inSheet ? SHEET_BUTTON_SLOP : undefined}
      style={({ pressed }) => [
        styles.button,
        styles.outlined,
        inSheet && styles.sheetButton,
        { borderColor: colors.border, backgroundColor: pressed ? colors.surfaceElevated : 'transparent' },
        disabled && styles.dimmed,
      ]}
    >
      <Text style={[styles.buttonLabel, { color: colors.text }]}>{label}</Text>
    </Pressable>
  );
}

export function FormError({ message }: { message?: string | null }) {
  const { colors } = useTheme();
  if (!message) return null;
  return (
    <Text
      accessibilityLiveRegion="assertive"
      testID="form-error"
      style={[styles.formError, { color: colors.danger }]}
    >
      {message}
    </Text>
  );
}

export function Note({ children, centered = false }: { children: ReactNode; centered?: boolean }) {
  const { colors } = useTheme();
  return (
    <Text style={[styles.note, { color: colors.textMuted }, centered && styles.centred]}>{children}</Text>
  );
}

const { padding, columnGapPx, button, head } = AUTH_NATIVE_SHELL;
const column = {
  paddingTop: padding.topBelowInset,
  paddingHorizontal: padding.horizontal,
  paddingBottom: padding.bottom,
  gap: columnGapPx,
};
const COLUMN_WIDTH = 448;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  sheetColumn: { ...column, flexShrink: 1 },
  pageColumn: {
    ...column,
    flex: 1,
    width: '100%',
    maxWidth: COLUMN_WIDTH + 2 * padding.horizontal,
    alignSelf: 'center',
  },
  head: { gap: head.gapPx },
  headTitle: { fontFamily: FontFamily.semibold, fontSize: NOTICE_SHEET.head.titlePx },
  headSubtitle: { fontFamily: FontFamily.regular, fontSize: NOTICE_SHEET.head.bodyPx, lineHeight: 21 },
  centred: { textAlign: 'center' },
  button: {
    minHeight: Math.max(MIN_TOUCH_TARGET, button.minHeightPx),
    borderRadius: Radius.md,
    paddingVertical: button.paddingPx.vertical,
    paddingHorizontal: button.paddingPx.horizontal,
    alignItems: 'center',
    justifyContent: 'center',
  },
  sheetButton: { minHeight: SHEET_BUTTON_HEIGHT, paddingVertical: 11 },
  outlined: { borderWidth: 1, flexDirection: 'row', gap: 10 },
  buttonLabel: { fontFamily: FontFamily.semibold, fontSize: button.fontSizePx },
  dimmed: { opacity: 0.5 },
  formError: { fontFamily: FontFamily.regular, fontSize: FontSize.sub },
  note: { fontFamily: FontFamily.regular, fontSize: FontSize.small, lineHeight: 18 },
});
