import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { AsyncBoundary } from '../../design/AsyncBoundary';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { RateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { NextPageFailure, type RetryButtonProps } from '../../lists/NextPageFailure';
import type { ItemStyle } from '../../titles/cards/itemStyles';
import { HOME_GUTTER } from '../../titles/cards/posterGrid';
import type { HomeFeedState } from '../feed/homeFeed';
import { HomeSkeleton } from '../HomeSkeleton';

type HomeHeaderProps = {
  locale: LocaleCode;
  phase: HomeFeedState['phase'];
  error: HomeFeedState['error'];
  itemStyle: ItemStyle;
  rateLimit: RateLimit;
  onRetry: () => void;
  spotlight: ReactNode;
  quickFilters: ReactNode;
};

/** What stands above the rows, or in their place: ghosts, a wait, a failure, a catalogue that isn't open yet. */
export function HomeHeader({
  locale,
  phase,
  error,
  itemStyle,
  rateLimit,
  onRetry,
  spotlight,
  quickFilters,
}: HomeHeaderProps) {
  const { colors } = useTheme();
  return (
    <>
      {spotlight}
      {quickFilters}
      {rateLimit.isRateLimited && (
        <Text style={[styles.wait, { color: colors.textSecondary }]}>
          {t(locale, 'home.rows.rateLimited', { seconds: rateLimit.retryAfter })}
        </Text>
      )}
      {phase === 'loading' && (
        <View testID="home-skeleton-lead" style={styles.lead}>
          <HomeSkeleton testID="home-skeleton-rails" withBand={false} variant={itemStyle} />
        </View>
      )}
      {phase === 'error' && error?.prelaunch && (
        <View testID="home-prelaunch" style={styles.prelaunch}>
          <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
            {t(locale, 'comingSoon.heading')}
          </Text>
          <Text style={[Type.small, styles.centred, { color: colors.textSecondary }]}>
            {t(locale, 'home.prelaunch.body')}
          </Text>
        </View>
      )}
      {phase === 'error' && error && !error.prelaunch && (
        <AsyncBoundary
          phase="error"
          locale={locale}
          errorMessage={error.message}
          onRetry={onRetry}
          retryDisabled={rateLimit.isRateLimited}
        />
      )}
    </>
  );
}

/** Stands at the list's end when the next page didn't come. */
export function PageFailure({
  locale,
  message,
  disabled,
  onRetry,
}: {
  locale: LocaleCode;
  message: string;
  disabled: boolean;
  onRetry: () => void;
}) {
  return (
    <View testID="home-more-failed">
      <NextPageFailure
        locale={locale}
        message={message}
        disabled={disabled}
        onRetry={onRetry}
        Button={OutlinedRetry}
        style={styles.failure}
        testID="home-more"
      />
    </View>
  );
}

function OutlinedRetry({ label, disabled = false, ...press }: RetryButtonProps) {
  const { colors } = useTheme();
  return (
    <Pressable
      {...press}
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      style={[styles.retry, { borderColor: colors.border }, disabled && styles.disabled]}
    >
      <Text style={[styles.retryLabel, { color: colors.text }]}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  wait: { ...Type.small, paddingHorizontal: HOME_GUTTER },
  lead: { marginTop: Spacing.three },
  prelaunch: {
    alignItems: 'center',
    gap: Spacing.two,
    paddingHorizontal: HOME_GUTTER,
    paddingVertical: Spacing.five,
  },
  heading: { fontFamily: FontFamily.bold, fontSize: 17 },
  centred: { textAlign: 'center' },
  failure: { gap: Spacing.two, paddingHorizontal: HOME_GUTTER },
  retry: {
    minWidth: MIN_TOUCH_TARGET,
    minHeight: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: Spacing.three,
    borderWidth: 1,
    borderRadius: Radius.md,
  },
  retryLabel: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
  disabled: { opacity: 0.5 },
});
