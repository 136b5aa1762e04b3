/*
 * Draws the You tab as one scrolling page with a heading and the app's own rows. YouAppRows
 * decides which rows there are and what they open, while BuiltRow, handed to it as the row
 * component, leaves out those whose screen isn't built. As long as settings is missing, a
 * coming-soon notice stands below the rows.
 */
import { ScrollView, StyleSheet, Text } from 'react-native';

import { ComingSoon } from '../chrome/screen/ComingSoon';
import { ScreenRoute } from '../chrome/screen/ScreenRoute';
import { isBuilt } from '../core/routes/builtScreens';
import { ROUTES } from '../core/routes/routePaths';
import { useUncoveredSideInsets } from '../design/contentInsets';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { PlainHubRow, YouAppRows, type HubRowProps } from './YouAppRows';

/** The You tab. A member's lists will stand above the app's own rows once there are accounts. */
export function MyListTabRoute() {
  return <ScreenRoute brandBar={false} render={(page) => <GuestHub {...page} />} />;
}

/**
 * The page adds the top inset to its own padding, inside the scrolled content, so the heading
 * starts below that space but scrolls up through it.
 */
function GuestHub({ locale, topInset }: { locale: LocaleCode; topInset: number }) {
  const { colors } = useTheme();
  const sides = useUncoveredSideInsets();
  return (
    <ScrollView
      style={{ backgroundColor: colors.background }}
      contentContainerStyle={{
        flexGrow: 1,
        paddingTop: topInset + Spacing.two,
        paddingBottom: Spacing.five,
        paddingStart: sides.start,
        paddingEnd: sides.end,
      }}
      testID="mylist-hub"
    >
      <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
        {t(locale, 'nav.you')}
      </Text>
      <YouAppRows locale={locale} row={BuiltRow} />
      {!isBuilt(ROUTES.SETTINGS) && <ComingSoon locale={locale} />}
    </ScrollView>
  );
}

function BuiltRow(props: HubRowProps) {
  const { key } = props.item;
  // Rows are held back by key, so one with another key, such as 'rate-app', is drawn whatever is
  // built. A new row that opens an unbuilt screen needs its own condition here.
  const waits =
    (key === 'settings' && !isBuilt(ROUTES.SETTINGS)) || (key === 'help' && !isBuilt(ROUTES.HELP));
  return waits ? null : <PlainHubRow {...props} />;
}

const styles = StyleSheet.create({
  heading: {
    paddingHorizontal: Spacing.three,
    paddingTop: Spacing.three,
    fontFamily: FontFamily.bold,
    fontSize: FontSize.h2,
  },
});
