/*
 * Fills a route with the coming-soon notice in the app's language and colours. Inside a tab stack
 * the notice stands alone; elsewhere a button below it leads home. The button replaces the page
 * instead of pushing, so that going back from home doesn't end here again.
 */
import { ScrollView, StyleSheet, View } from 'react-native';

import { ComingSoon } from '../chrome/screen/ComingSoon';
import { useInTabStack } from '../chrome/screen/screenRoles';
import { ROUTES } from '../core/routes/routePaths';
import { useTheme } from '../design/theme/ThemeProvider';
import { Spacing } from '../design/theme/tokens';
import { PrimaryButton } from '../forms/buttons';
import { useAppLocale } from '../i18n/LocaleProvider';
import { t } from '../i18n/translate';
import { useLocaleRouter } from '../navigation/localeRouter';

/** The page of every route whose screen isn't built yet. Outside the tabs it needs a way out of its own. */
export function RoutePlaceholder() {
  const locale = useAppLocale();
  const { colors } = useTheme();
  const router = useLocaleRouter(locale);
  const inTabStack = useInTabStack();
  return (
    <ScrollView style={{ backgroundColor: colors.background }} contentContainerStyle={styles.page}>
      <ComingSoon locale={locale} />
      {!inTabStack && (
        <View style={styles.wayOut}>
          <PrimaryButton
            label={t(locale, 'comingSoon.backHome')}
            onPress={() => router.replace(ROUTES.HOME)}
          />
        </View>
      )}
    </ScrollView>
  );
}

/**
 * With flexGrow a short page still fills the height of the scroll view, and a longer one can
 * scroll. The button takes the full width up to 360 and is centred beyond that.
 */
const styles = StyleSheet.create({
  page: { flexGrow: 1 },
  wayOut: { width: '100%', maxWidth: 360, alignSelf: 'center', padding: Spacing.four },
});
