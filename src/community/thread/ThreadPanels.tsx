import { StyleSheet, Text, View } from 'react-native';

import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { CommunityTextButton } from '../screen/buttons';

/** In place of a thread that isn't there. */
export function MissingThread({ locale, onRetry }: { locale: LocaleCode; onRetry: () => void }) {
  const { colors } = useTheme();
  return (
    <View style={styles.panel} testID="community-thread-missing">
      <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
        {t(locale, 'community.thread.notFoundTitle')}
      </Text>
      <Text style={[Type.small, styles.centred, { color: colors.textSecondary }]}>
        {t(locale, 'community.thread.notFoundBody')}
      </Text>
      <View style={styles.button}>
        <CommunityTextButton label={t(locale, 'common.retry')} onPress={onRetry} />
      </View>
    </View>
  );
}

/** In place of a thread whose author was blocked a moment ago. */
export function BlockedThread({
  locale,
  onUndo,
  busy,
}: {
  locale: LocaleCode;
  onUndo: () => void;
  busy: boolean;
}) {
  const { colors } = useTheme();
  return (
    <View style={styles.panel} testID="community-thread-blocked">
      <Text
        accessibilityRole="header"
        accessibilityLiveRegion="polite"
        style={[styles.title, { color: colors.text }]}
      >
        {t(locale, 'settings.relationships.block.done')}
      </Text>
      <View style={styles.button}>
        <CommunityTextButton label={t(locale, 'common.undo')} onPress={onUndo} disabled={busy} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1, justifyContent: 'center', gap: Spacing.two, padding: Spacing.four },
  title: { fontFamily: FontFamily.semibold, fontSize: FontSize.body, textAlign: 'center' },
  centred: { textAlign: 'center' },
  button: { alignSelf: 'center' },
});
