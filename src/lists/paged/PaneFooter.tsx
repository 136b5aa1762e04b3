import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { GhostRegion, ListGhost } from '../../design/ghosts';
import { Pressable } from '../../design/Pressable';
import { useRetryPress, useSharedRetry } from '../../design/sharedRetry';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

/** What stands under the rows of a paged list: the next ones on their way, or why they didn't come. */
export function PaneMore({
  locale,
  loadingMore = false,
  moreError,
  onRetry,
  ghost = <ListGhost rows={2} leading="none" />,
  testID,
}: {
  locale: LocaleCode;
  /** Left out where the list itself shows that more rows are coming. */
  loadingMore?: boolean;
  moreError: string | null;
  onRetry: () => void;
  ghost?: ReactNode;
  testID: string;
}) {
  const { colors } = useTheme();
  useSharedRetry(moreError !== null && !loadingMore ? onRetry : undefined);
  const pressRetry = useRetryPress(onRetry);
  if (loadingMore) {
    return (
      <GhostRegion locale={locale} testID={`${testID}-loading`}>
        {ghost}
      </GhostRegion>
    );
  }
  if (moreError === null) return null;
  return (
    <View style={styles.failure}>
      <Text
        accessibilityLiveRegion="polite"
        testID={`${testID}-error`}
        style={[Type.small, { color: colors.danger }]}
      >
        {moreError}
      </Text>
      <Pressable role="button" onPress={pressRetry} testID={`${testID}-retry`} style={styles.retry}>
        <Text style={[Type.smallSemibold, { color: colors.text }]}>{t(locale, 'common.retry')}</Text>
      </Pressable>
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
});
