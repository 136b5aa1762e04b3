import { StyleSheet, Text, View } from 'react-native';

import { useSharedRetry } from '../design/sharedRetry';
import { useTheme } from '../design/theme/ThemeProvider';
import { Spacing, Type } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { OutlineButton } from './OutlineButton';

/** Stands at the list's end when what comes next couldn't be read. */
export function MoreFailure({
  locale,
  message,
  waitNote,
  onRetry,
  testID,
}: {
  locale: LocaleCode;
  message: string;
  /** How long the backend wants to be left alone. */
  waitNote: string | null;
  onRetry: () => void;
  testID: string;
}) {
  const { colors } = useTheme();
  useSharedRetry(waitNote === null ? onRetry : undefined);
  return (
    <View style={styles.failure}>
      <Text accessibilityLiveRegion="polite" style={[Type.small, { color: colors.danger }]}>
        {message}
      </Text>
      {waitNote !== null && (
        <Text testID={`${testID}-rate-limited`} style={[Type.small, { color: colors.textSecondary }]}>
          {waitNote}
        </Text>
      )}
      <OutlineButton
        testID={`${testID}-retry`}
        label={t(locale, 'common.retry')}
        disabled={waitNote !== null}
        onPress={onRetry}
      />
    </View>
  );
}

const styles = StyleSheet.create({ failure: { gap: Spacing.two, paddingVertical: Spacing.three } });
