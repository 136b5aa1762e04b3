import { StyleSheet, Text, View } from 'react-native';

import { Chip } from '../../chrome/controls/chips';
import { useSharedRetry } from '../../design/sharedRetry';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CatalogListProps } from '../../lists/CatalogList';
import type { useCursorPages } from './cursorPages';

type Paging = Pick<
  ReturnType<typeof useCursorPages>,
  'cursor' | 'loadingMore' | 'moreError' | 'loadMore' | 'retryMore'
>;

/** A list whose pages follow as it is scrolled, until one fails: then the reader asks for it. */
export function scrolledPages(
  { cursor, loadingMore, moreError, loadMore, retryMore }: Paging,
  { locale, testID }: { locale: LocaleCode; testID: string },
): Pick<CatalogListProps<unknown>, 'onEndReached' | 'loadingMore' | 'exhausted' | 'footer'> {
  return {
    onEndReached: loadMore,
    loadingMore,
    exhausted: cursor === null,
    footer: moreError !== null && (
      <MoreFooter locale={locale} message={moreError} onRetry={retryMore} testID={testID} />
    ),
  };
}

/** Stands under the rows when their next page didn't come. */
function MoreFooter({
  locale,
  message,
  onRetry,
  testID,
}: {
  locale: LocaleCode;
  message: string;
  onRetry: () => void;
  testID: string;
}) {
  const { colors } = useTheme();
  useSharedRetry(onRetry);
  return (
    <View style={styles.footer}>
      <Text
        accessibilityLiveRegion="polite"
        testID={`${testID}-error`}
        style={[Type.small, styles.message, { color: colors.textSecondary }]}
      >
        {message}
      </Text>
      <Chip kind="assist" label={t(locale, 'common.retry')} onPress={onRetry} testID={testID} />
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { alignItems: 'center', gap: Spacing.two, paddingVertical: Spacing.three },
  message: { textAlign: 'center' },
});
