import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useTheme } from '../../design/theme/ThemeProvider';
import { Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

/** The frame of a title that a member keeps, also after it can no longer be had. */
export function LibraryRow({
  locale,
  available,
  children,
  action,
  secondaryAction,
}: {
  locale: LocaleCode;
  available: boolean;
  children: ReactNode;
  action?: ReactNode;
  secondaryAction?: ReactNode;
}) {
  const { colors } = useTheme();
  return (
    <View style={[styles.row, !available && styles.gone]}>
      <View style={styles.body}>{children}</View>
      {!available && (
        <View style={[styles.badge, { borderColor: colors.border, backgroundColor: colors.surface }]}>
          <Text style={[Type.caption, { color: colors.textSecondary }]}>
            {t(locale, 'library.common.unavailable')}
          </Text>
        </View>
      )}
      {action}
      {secondaryAction}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two },
  gone: { opacity: 0.7 },
  body: { flex: 1, minWidth: 0 },
  badge: {
    paddingHorizontal: Spacing.two,
    paddingVertical: Spacing.half,
    borderWidth: 1,
    borderRadius: Radius.lg,
  },
});
