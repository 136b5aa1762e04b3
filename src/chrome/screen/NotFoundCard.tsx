import { StyleSheet, Text, View } from 'react-native';

import { ROUTES } from '../../core/routes/routePaths';
import { Pressable } from '../../design/Pressable';
import { actionFill, actionLabel } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';

/** Stands where a page would be whose thing doesn't exist, and leads away from there. */
export function NotFoundCard({
  locale,
  title,
  body,
  testID = 'not-found-card',
}: {
  locale: LocaleCode;
  /** Null leaves the heading out. */
  title?: string | null;
  body?: string;
  testID?: string;
}) {
  const { colors } = useTheme();
  const router = useLocaleRouter(locale);
  const goHome = () => {
    router.dismissAll();
    router.navigate(ROUTES.HOME);
  };

  return (
    <View testID={testID} style={styles.card}>
      {title !== null && (
        <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
          {title ?? t(locale, 'errors.notFound')}
        </Text>
      )}
      <Text style={[styles.body, { color: colors.textSecondary }]}>
        {body ?? t(locale, 'errors.notFoundDescription')}
      </Text>
      <View style={styles.buttons}>
        {router.canGoBack() && (
          <Pressable
            role="button"
            onPress={() => router.back()}
            style={({ pressed }) => [
              styles.button,
              { borderWidth: 1, borderColor: colors.border },
              pressed && { backgroundColor: colors.surface },
            ]}
            testID={`${testID}-back`}
          >
            <Text style={[styles.label, { color: colors.text }]}>{t(locale, 'common.back')}</Text>
          </Pressable>
        )}
        <Pressable
          role="button"
          onPress={goHome}
          style={({ pressed }) => [styles.button, actionFill(colors, pressed)]}
          testID={`${testID}-home`}
        >
          <Text style={[styles.label, actionLabel(colors)]}>
            {t(locale, 'forcedAction.deletionStatus.goHome')}
          </Text>
        </Pressable>
      </View>
    </View>
  );
}

/** Names a record that was taken out of the catalogue. The way out is the header's. */
export function CatalogRemovedScreen({ title, locale }: { title?: string | null; locale: LocaleCode }) {
  const { colors } = useTheme();
  const name = title?.trim();
  return (
    <View style={[styles.removed, { backgroundColor: colors.background }]}>
      <Text testID="catalog-removed-heading" style={[styles.heading, { color: colors.text }]}>
        {name ? t(locale, 'catalog.gone.headingTitled', { title: name }) : t(locale, 'catalog.gone.heading')}
      </Text>
      <Text style={[styles.body, { color: colors.textSecondary }]}>
        {name ? t(locale, 'catalog.gone.body') : t(locale, 'catalog.gone.bodyUntitled')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    flexGrow: 1,
    justifyContent: 'center',
    alignItems: 'center',
    gap: Spacing.three,
    padding: Spacing.four,
  },
  removed: {
    flex: 1,
    justifyContent: 'center',
    alignItems: 'center',
    gap: Spacing.two,
    padding: Spacing.four,
  },
  heading: { ...Type.h3, textAlign: 'center' },
  body: { ...Type.sub, textAlign: 'center' },
  buttons: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    gap: Spacing.two,
    marginTop: Spacing.two,
  },
  button: {
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.four,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.lg,
  },
  label: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub },
});
