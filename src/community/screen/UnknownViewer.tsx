/*
 * Fills the screen with the bare background while the session is unsettled. A message with a retry
 * appears only when the device is offline or an attempt has already been repeated, so a quick
 * first attempt shows no error.
 */
import { StyleSheet, View } from 'react-native';

import { useNotice } from '../../chrome/sheets/notice';
import { useAuth } from '../../core/session/authContext';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { useTheme } from '../../design/theme/ThemeProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

/** Until it is known who looks there is nothing to show, but the reason where nobody can be asked. */
export function UnknownViewer({
  locale,
  topInset = 0,
  testID,
}: {
  locale: LocaleCode;
  topInset?: number;
  testID: string;
}) {
  const { colors } = useTheme();
  const { retryAttempt, retryAuth } = useAuth();
  // Offline is checked first for the wording: offline after two retries still reads as offline,
  // not as a network error.
  const { offline } = useNotice();
  return (
    <View style={[styles.fill, { paddingTop: topInset, backgroundColor: colors.background }]} testID={testID}>
      {(offline || retryAttempt > 0) && (
        <AsyncBoundary
          phase="error"
          locale={locale}
          errorMessage={t(locale, offline ? 'errors.offline' : 'errors.network')}
          onRetry={retryAuth}
        />
      )}
    </View>
  );
}

/**
 * Fills its parent, so that nothing behind shows through.
 */
const styles = StyleSheet.create({ fill: { flex: 1 } });
