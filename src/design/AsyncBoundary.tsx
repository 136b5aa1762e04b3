import type { ComponentType, ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { GhostRegion, ListGhost } from './ghosts';
import { Pressable } from './Pressable';
import { useRetryPress, useSharedRetry } from './sharedRetry';
import { useTheme } from './theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from './theme/tokens';

export type AsyncPhase = 'loading' | 'error' | 'empty' | 'ready';

export type AsyncBoundaryProps = {
  phase: AsyncPhase;
  locale: LocaleCode;
  onRetry?: () => void;
  retryDisabled?: boolean;
  retryNote?: string | null;
  errorMessage?: string | null;
  emptyMessage?: string | null;
  /** What stands in for the content while it loads; a list's ghost without it. */
  loading?: ReactNode;
  fill?: boolean;
  /** Given where other parts of the page stand around it: the words are quiet then, and this button follows them. */
  InlineRetry?: ComponentType<{ label: string; onPress: () => void }>;
  /** Of the inline words. */
  testID?: string;
  children?: ReactNode;
};

/** Shows where a region stands that loads its data: its ghost, a way out of a failure, a word when empty, the content. */
export function AsyncBoundary({
  phase,
  locale,
  onRetry,
  retryDisabled = false,
  retryNote,
  errorMessage,
  emptyMessage,
  loading,
  fill = false,
  InlineRetry,
  testID,
  children,
}: AsyncBoundaryProps) {
  useSharedRetry(phase === 'error' && !retryDisabled ? onRetry : undefined);
  const pressRetry = useRetryPress(onRetry);
  const { colors } = useTheme();

  if (InlineRetry && (phase === 'error' || phase === 'empty')) {
    const words =
      phase === 'error'
        ? errorMessage || t(locale, 'errors.unexpected')
        : emptyMessage || t(locale, 'common.noResults');
    return (
      <View style={styles.inline} testID={testID}>
        <Text style={[Type.small, { color: colors.textMuted }]}>{words}</Text>
        {phase === 'error' && <InlineRetry label={t(locale, 'common.retry')} onPress={pressRetry} />}
      </View>
    );
  }
  switch (phase) {
    case 'loading':
      return (
        <GhostRegion locale={locale} style={fill && styles.fill} testID="async-loading">
          {loading ?? <ListGhost />}
        </GhostRegion>
      );
    case 'error':
      return (
        <View style={styles.message} testID="async-error">
          <Text style={[styles.line, { color: colors.text }]}>
            {errorMessage || t(locale, 'errors.unexpected')}
          </Text>
          {retryNote ? (
            <Text style={[styles.line, { color: colors.textSecondary }]} testID="async-retry-note">
              {retryNote}
            </Text>
          ) : null}
          <Pressable
            role="button"
            aria-disabled={retryDisabled}
            disabled={retryDisabled}
            onPress={pressRetry}
            style={[styles.button, { backgroundColor: colors.accent }, retryDisabled && styles.disabled]}
            testID="async-retry"
          >
            <Text style={[styles.buttonLabel, { color: colors.onAccent }]}>{t(locale, 'common.retry')}</Text>
          </Pressable>
        </View>
      );
    case 'empty':
      return (
        <View style={styles.message} testID="async-empty">
          <Text style={[styles.line, { color: colors.textSecondary }]}>
            {emptyMessage || t(locale, 'common.noResults')}
          </Text>
        </View>
      );
    default:
      return children;
  }
}

const styles = StyleSheet.create({
  fill: { flexGrow: 1 },
  inline: { gap: Spacing.two, paddingVertical: Spacing.three },
  message: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: Spacing.four,
    paddingVertical: Spacing.five,
    gap: Spacing.three,
  },
  line: { ...Type.sub, textAlign: 'center' },
  button: {
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.four,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.md,
  },
  disabled: { opacity: 0.5 },
  buttonLabel: { fontFamily: FontFamily.semibold, fontSize: FontSize.body },
});
