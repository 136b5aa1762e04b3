import type { ComponentType } from 'react';
import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';

import { Pressable } from '../design/Pressable';
import { useRetryPress, useSharedRetry } from '../design/sharedRetry';
import { useTheme } from '../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Spacing, Type } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';

export type RetryButtonProps = { label: string; onPress: () => void; disabled?: boolean; testID?: string };

/** Stands where more rows would be when they couldn't be read. They are read again when the connection is back, too. */
export function NextPageFailure({
  locale,
  message,
  waitNote = null,
  disabled = waitNote !== null,
  onRetry,
  flush = false,
  Button,
  style,
  testID,
  retryTestID = `${testID}-retry`,
}: {
  locale: LocaleCode;
  /** Null where the button says enough. */
  message: string | null;
  /** How long the backend wants to be left alone. */
  waitNote?: string | null;
  disabled?: boolean;
  onRetry: () => void;
  /** Whether the button's label begins where the message does. */
  flush?: boolean;
  /** Where the page's other ways on look different. */
  Button?: ComponentType<RetryButtonProps>;
  style?: StyleProp<ViewStyle>;
  testID: string;
  retryTestID?: string;
}) {
  const { colors } = useTheme();
  useSharedRetry(disabled ? undefined : onRetry);
  const label = t(locale, 'common.retry');
  const pressRetry = useRetryPress(onRetry);
  return (
    <View style={[styles.failure, style]}>
      {message !== null && (
        <Text
          accessibilityLiveRegion="polite"
          testID={`${testID}-error`}
          style={[Type.small, { color: colors.danger }]}
        >
          {message}
        </Text>
      )}
      {waitNote !== null && (
        <Text testID={`${testID}-rate-limited`} style={[Type.small, { color: colors.textSecondary }]}>
          {waitNote}
        </Text>
      )}
      {Button ? (
        <Button label={label} onPress={pressRetry} disabled={disabled} testID={retryTestID} />
      ) : (
        <Pressable
          role="button"
          disabled={disabled}
          onPress={pressRetry}
          testID={retryTestID}
          style={[styles.retry, flush && styles.flush]}
        >
          <Text style={[Type.smallSemibold, { color: colors.text }]}>{label}</Text>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  failure: { alignItems: 'flex-start', gap: Spacing.one },
  retry: {
    minWidth: MIN_TOUCH_TARGET,
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.two,
    alignItems: 'center',
    justifyContent: 'center',
  },
  flush: { paddingHorizontal: 0, alignItems: 'stretch' },
});
