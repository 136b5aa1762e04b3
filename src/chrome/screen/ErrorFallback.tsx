import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';

import { logger } from '../../core/logger';
import { useSafeArea, useUncoveredSideInsets } from '../../design/contentInsets';
import { Pressable } from '../../design/Pressable';
import { Palette } from '../../design/theme/palettes';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { resolveLocaleSync } from '../../i18n/localeResolution';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { FirstScreenReady } from './FirstScreenReady';

// Drawn where every provider may have fallen, so its colours and insets come from nowhere else.
const { background, text, textSecondary } = Palette.dark;

export function ErrorFallback({
  onRetry,
  testID = 'error-fallback',
  locale = resolveLocaleSync(),
  onHome,
}: {
  onRetry: () => unknown;
  testID?: string;
  locale?: LocaleCode;
  onHome?: () => void;
}) {
  const insets = useSafeArea();
  const sides = useUncoveredSideInsets();

  const [busy, setBusy] = useState(false);
  const retry = async () => {
    if (busy) return;
    setBusy(true);
    try {
      await onRetry();
    } catch (error) {
      logger.warn('ErrorBoundary', 'the retry failed too', error);
    }
    setBusy(false);
  };

  return (
    <View
      testID={testID}
      style={[
        styles.page,
        {
          paddingTop: insets.top,
          paddingBottom: insets.bottom,
          paddingStart: Spacing.four + sides.start,
          paddingEnd: Spacing.four + sides.end,
        },
      ]}
    >
      <FirstScreenReady />
      <Text accessibilityRole="header" style={styles.title}>
        {t(locale, 'errors.unexpected')}
      </Text>
      <Pressable
        role="button"
        aria-label={t(locale, 'common.retry')}
        aria-busy={busy}
        disabled={busy}
        onPress={() => retry()}
        android_ripple={{ color: textSecondary }}
        style={[styles.button, styles.filled]}
        testID={`${testID}-retry`}
      >
        {busy ? (
          <ActivityIndicator color={background} />
        ) : (
          <Text style={[styles.label, { color: background }]}>{t(locale, 'common.retry')}</Text>
        )}
      </Pressable>
      {onHome && (
        <Pressable
          role="button"
          disabled={busy}
          onPress={onHome}
          android_ripple={{ color: textSecondary }}
          style={styles.button}
          testID={`${testID}-home`}
        >
          <Text style={[styles.label, { color: text }]}>{t(locale, 'nav.goToHome')}</Text>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: Spacing.four,
    backgroundColor: background,
  },
  title: { ...Type.h3, color: text, textAlign: 'center' },
  button: {
    minHeight: MIN_TOUCH_TARGET,
    minWidth: 160,
    paddingHorizontal: Spacing.four,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.full,
    overflow: 'hidden',
  },
  filled: { backgroundColor: text },
  label: { fontFamily: FontFamily.semibold, fontSize: FontSize.body },
});
