/*
 * Draws a download's progress bar inside the notice sheet, with the percentage below it once the
 * share is known.
 */
import { StyleSheet, Text, View } from 'react-native';

import { LinearProgress } from '../../design/LinearProgress';
import type { NoticeProgressSource } from '../../design/noticeContext';
import { NOTICE_SHEET } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { formatPercent } from '../../i18n/numbers';

export const NOTICE_PROGRESS_HEIGHT = 4;

export function NoticeProgress({
  source,
  locale,
  testID,
}: {
  /**
   * An object with a hook, so this component subscribes by itself and a new value need not
   * re-render the whole sheet.
   */
  source: NoticeProgressSource;
  locale: LocaleCode;
  testID: string;
}) {
  const { colors } = useTheme();
  // As a hook it must run on every render, before any condition. Null hides the percentage, while
  // 0 is a known value and still shows as text.
  const value = source.useValue();
  return (
    <View style={styles.block}>
      <LinearProgress
        active
        value={value}
        height={NOTICE_PROGRESS_HEIGHT}
        locale={locale}
        testID={`${testID}-bar`}
      />
      {value !== null && (
        <Text testID={`${testID}-percent`} style={[styles.percent, { color: colors.textSecondary }]}>
          {formatPercent(locale, value)}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  block: {
    alignSelf: 'stretch',
    gap: Spacing.two,
    paddingHorizontal: NOTICE_SHEET.foot.paddingPx.horizontal,
  },
  percent: { fontFamily: FontFamily.medium, fontSize: FontSize.small, textAlign: 'center' },
});
