/*
 * Draws a centred retry chip, with the text of the failure above it when there is one. It holds no
 * state of its own: the message comes from the caller, and a press goes straight back through
 * `onRetry`.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Chip } from '../../chrome/chips';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

/** Stands under the rows when their next page didn't come. */
export function MoreFooter({
  locale,
  message,
  onRetry,
  testID,
}: {
  locale: LocaleCode;
  /**
   * With null the chip stands alone.
   */
  message: string | null;
  onRetry: () => void;
  /**
   * Names the chip itself; the message takes the same id with `-error` behind it.
   */
  testID: string;
}) {
  const { colors } = useTheme();
  return (
    <View style={styles.footer}>
      {message && (
        <Text
          accessibilityLiveRegion="polite"
          testID={`${testID}-error`}
          style={[Type.small, styles.message, { color: colors.textSecondary }]}
        >
          {message}
        </Text>
      )}
      <Chip kind="assist" label={t(locale, 'common.retry')} onPress={onRetry} testID={testID} />
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { alignItems: 'center', gap: Spacing.two, paddingVertical: Spacing.three },
  message: { textAlign: 'center' },
});
