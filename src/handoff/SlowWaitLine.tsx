/*
 * Tells the viewer that a long wait is still going on. A caller passes its busy flag to
 * `useSlowWait` and gives the result to `SlowWaitLine` as `visible`.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../design/chromeText';
import { HAIRLINE } from '../design/sharedStyles';
import { useTheme } from '../design/theme/ThemeProvider';
import { Radius, Spacing, Type } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';

export const SLOW_WAIT_MS = 2_000;

/** True once `active` has lasted for `ms` without a break. */
export function useSlowWait(active: boolean, ms = SLOW_WAIT_MS): boolean {
  const [slow, setSlow] = useState(false);
  // The cleanup drops both timer and result, so each wait counts from zero: two waits of 1.5
  // seconds with a pause between them never reach the default of 2.
  useEffect(() => {
    if (!active) return;
    const timer = setTimeout(() => setSlow(true), ms);
    return () => {
      clearTimeout(timer);
      setSlow(false);
    };
  }, [active, ms]);
  // `active` is checked again because the cleanup runs only after the render in which the wait
  // ended; `slow` alone would still be true there.
  return active && slow;
}

/** Says under a waiting control that it is still at work. */
export function SlowWaitLine({
  locale,
  visible,
  testID,
}: {
  locale: LocaleCode;
  visible: boolean;
  testID?: string;
}) {
  const { colors } = useTheme();
  if (!visible) return null;
  return (
    <View style={styles.place}>
      <Text
        {...CHROME_TEXT}
        accessibilityRole="text"
        aria-live="polite"
        style={[
          styles.pill,
          { borderColor: colors.border, backgroundColor: colors.surface, color: colors.textSecondary },
        ]}
        testID={testID}
      >
        {t(locale, 'common.stillWorking')}
      </Text>
    </View>
  );
}

/**
 * Touches pass through the line, and the hidden overflow clips the background to the rounded
 * corners.
 */
const styles = StyleSheet.create({
  place: { alignItems: 'center', paddingTop: Spacing.two, pointerEvents: 'none' },
  pill: {
    ...Type.small,
    lineHeight: 21,
    paddingHorizontal: 12,
    paddingVertical: Spacing.one,
    borderWidth: HAIRLINE,
    borderRadius: Radius.full,
    overflow: 'hidden',
  },
});
