/*
 * Frames a page with the brand's bar fixed on top, and offers a back button for pages to place
 * themselves. The bar and the flag given to `children` come from the same two hooks, so a page
 * that draws `PageBack` only when the flag is false shows one way back.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { BRAND_MARK } from '../../design/brandMark';
import { ArrowBackIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { useAppBar, useAppBarDrawsBack } from './AppBar';

/** A page outside the tabs. Its bar lies over it and doesn't leave; the page draws a way back where the bar has none. */
export function PageUnderBar({ children }: { children: (barCarriesBack: boolean) => ReactNode }) {
  const { colors } = useTheme();
  // Only `bar` is used: it never hides, so no scroll handler is needed, and the children see to
  // their own room at the top.
  const { bar } = useAppBar({ logo: BRAND_MARK, noHide: true });
  // The hook inside the braces must run in every render, so it can't move into a condition or into
  // the callback. The bar comes after the children to lie over them.
  return (
    <View style={[styles.page, { backgroundColor: colors.background }]}>
      {children(useAppBarDrawsBack({ logo: BRAND_MARK }))}
      {bar}
    </View>
  );
}

export function PageBack({ locale, testID }: { locale: LocaleCode; testID?: string }) {
  const { colors } = useTheme();
  const router = useLocaleRouter(locale);
  return (
    <Pressable
      ripple="borderless"
      role="button"
      aria-label={t(locale, 'common.back')}
      onPress={router.backOrHome}
      style={styles.back}
      testID={testID}
    >
      <ArrowBackIcon size={ICON} color={colors.text} />
    </Pressable>
  );
}

/**
 * Must stand above the styles, which read it as soon as the module loads. With a touch target of
 * 44 the margin would be (22 - 44) / 2 = -11.
 */
const ICON = 22;

const styles = StyleSheet.create({
  page: { flex: 1 },
  // The arrow itself stands on the content's edge.
  back: {
    width: MIN_TOUCH_TARGET,
    height: MIN_TOUCH_TARGET,
    marginStart: (ICON - MIN_TOUCH_TARGET) / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
