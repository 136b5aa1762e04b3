/*
 * Holds the pieces that report pages are built from: the scrolling column, the text box, the lines
 * of text and the page of thanks. ReportSent sets its lines in a ReportColumn, and TitleReportSent
 * fills it from a receipt. The pieces keep no state; what they show comes from their props, the
 * theme and the safe area.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { useSafeArea } from '../../design/contentInsets';
import { TextInput, type AppTextInputProps } from '../../design/textInput';
import { useTheme } from '../../design/theme/ThemeProvider';
import {
  FontFamily,
  INPUT_FONT_SIZE,
  MIN_TOUCH_TARGET,
  Radius,
  Spacing,
  Type,
} from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { HelpPrimary } from '../help/controls';
import type { ReportReceipt } from './reportsApi';

/**
 * Also the height of the skeleton shown before the form, so the two stay alike.
 */
export const REPORT_BOX_HEIGHT = 120;

/** A report's page. Its buttons answer while the keyboard is up. */
export function ReportColumn({ children }: { children: ReactNode }) {
  // The bottom inset is added to the padding, so the last button can scroll clear of the system's
  // edge.
  const { bottom } = useSafeArea();
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      style={styles.fill}
      contentContainerStyle={[styles.column, { paddingBottom: bottom + Spacing.five }]}
    >
      {children}
    </ScrollView>
  );
}

/** A text field whose label stands above it, or is only spoken. */
export function ReportBox({
  minHeight = MIN_TOUCH_TARGET,
  maxHeight,
  ...input
}: AppTextInputProps & {
  /**
   * Required here, because the box draws no label of its own and would otherwise have no name for
   * a screen reader.
   */
  accessibilityLabel: string;
  minHeight?: number;
  maxHeight?: number;
}) {
  const { colors } = useTheme();
  // The order of the props matters: a caller can replace the placeholder colour, which comes
  // before the spread, but a style passed in is overridden by the one after it.
  return (
    <TextInput
      placeholderTextColor={colors.textMuted}
      {...input}
      style={[styles.box, { minHeight, maxHeight, color: colors.text, borderColor: colors.border }]}
    />
  );
}

/**
 * The lines are a polite live region, so a screen reader can read them without interrupting. The
 * button stands outside it and is left out when there is nothing to close.
 */
export function ReportSent({
  locale,
  children,
  onClose,
}: {
  locale: LocaleCode;
  children: ReactNode;
  onClose?: () => void;
}) {
  const { colors } = useTheme();
  return (
    <ReportColumn>
      <View aria-live="polite" style={styles.lines}>
        <Text accessibilityRole="header" style={[Type.h3, { color: colors.text }]}>
          {t(locale, 'catalog.report.successTitle')}
        </Text>
        {children}
      </View>
      {onClose && <HelpPrimary label={t(locale, 'common.done')} onPress={onClose} haptic="tap" />}
    </ReportColumn>
  );
}

export function ReportLine({ children }: { children: ReactNode }) {
  const { colors } = useTheme();
  return <Text style={[Type.sub, { color: colors.textSecondary }]}>{children}</Text>;
}

/** Not announced: it changes every second. */
export function RateLimitLine({ locale, seconds }: { locale: LocaleCode; seconds: number }) {
  const { colors } = useTheme();
  // With no wait left there is no line at all, so callers can render this without a condition.
  if (seconds <= 0) return null;
  return (
    <Text style={[Type.small, { color: colors.danger }]}>
      {t(locale, 'catalog.report.rateLimited', { seconds })}
    </Text>
  );
}

export function TitleReportSent({
  locale,
  receipt: { message, ticketReference, responseCommitment },
  onClose,
}: {
  locale: LocaleCode;
  receipt: ReportReceipt;
  onClose?: () => void;
}) {
  // The comparisons yield false for an empty text. A bare empty string could end up as a child of
  // a View, where React Native wants text inside Text. The commitment may be missing altogether,
  // so it is tested for any empty value.
  return (
    <ReportSent locale={locale} onClose={onClose}>
      {message !== '' && <ReportLine>{message}</ReportLine>}
      {ticketReference !== '' && (
        <ReportLine>{t(locale, 'catalog.report.ticketReference', { reference: ticketReference })}</ReportLine>
      )}
      {responseCommitment ? <ReportLine>{responseCommitment}</ReportLine> : null}
    </ReportSent>
  );
}

/**
 * The box sets its text at the top because Android would otherwise centre it vertically in a tall
 * field.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  column: { padding: Spacing.three, gap: Spacing.three },
  box: {
    borderWidth: 1,
    borderRadius: Radius.lg,
    padding: Spacing.two,
    fontFamily: FontFamily.regular,
    fontSize: INPUT_FONT_SIZE,
    textAlignVertical: 'top',
  },
  lines: { gap: Spacing.two },
});
