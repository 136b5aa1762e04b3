/*
 * Draws the two invitation bands of home, one into the catalogue and one to sign up. Both hand
 * their translated words, ground colour and press action to one private component, which owns the
 * layout and takes the remaining colours from the theme. They keep no state, and a press ends in
 * the app's router.
 */
import { StyleSheet, Text, View } from 'react-native';

import { runBrowseAd } from '../../ads/browseAds';
import type { HomeApp } from '../../core/app/homeApps';
import { ROUTES } from '../../core/routes/routePaths';
import { designEl } from '../../design/elementIds';
import { Pressable } from '../../design/Pressable';
import { actionFill, actionLabel } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, MIN_TOUCH_TARGET, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { HOME_GUTTER } from '../../titles/cards/posterGrid';
import { HOME_COPY } from '../feed/homeApi';

/** Where the rows end: an invitation into the whole catalogue. */
export function ExploreCta({ locale }: { locale: LocaleCode }) {
  const { colors } = useTheme();
  // Nothing is put between the two parts, so the route has to bring its own leading slash. The
  // same path goes to `runBrowseAd` and to the router. Navigation is handed over as a callback and
  // happens when `runBrowseAd` calls it; pushing beside that call would not wait for it.
  const path = `/${locale}${ROUTES.EXPLORE}`;
  return (
    <Band
      testID={designEl('exploreCta')}
      fill={colors.surfaceElevated}
      title={t(locale, 'home.exploreCta.title')}
      body={t(locale, 'home.exploreCta.body')}
      action={t(locale, 'home.exploreCta.action')}
      actionLines={1}
      actionTestID="home-explore-cta"
      onPress={() => void runBrowseAd(path, () => appRouter.push(path))}
    />
  );
}

/** What an account is good for. */
export function GuestCommunityBand({ locale, app }: { locale: LocaleCode; app: HomeApp }) {
  // The words of the body depend on the home app, while title and action are the same for all.
  // This press goes straight to the router, without `runBrowseAd`.
  const { colors } = useTheme();
  return (
    <Band
      testID={designEl('guestCommunityBand')}
      fill={colors.surface}
      title={t(locale, 'home.signUpBand.title')}
      body={t(locale, HOME_COPY[app].signUpBandBodyKey)}
      action={t(locale, 'home.signUpBand.action')}
      actionTestID="home-signup-band-action"
      onPress={() => appRouter.push(`/${locale}${ROUTES.AUTH}`)}
    />
  );
}

type BandProps = {
  title: string;
  body: string;
  action: string;
  /**
   * Left out, the label may wrap onto as many lines as it needs, as in the sign-up band.
   */
  actionLines?: number;
  actionTestID: string;
  /**
   * Its result is not awaited, so a caller with asynchronous work has to discard the promise
   * itself.
   */
  onPress: () => void;
  /**
   * The ground colour, chosen by the caller: raised for explore, plain surface for signing up.
   */
  fill: string;
  testID: string;
};

/**
 * The title is announced as a header and only the button reacts to a press, not the whole band.
 */
function Band({ title, body, action, actionLines, actionTestID, onPress, fill, testID }: BandProps) {
  const { colors } = useTheme();
  return (
    <View testID={testID} style={[styles.band, { borderColor: colors.border, backgroundColor: fill }]}>
      <View style={styles.copy}>
        <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
          {title}
        </Text>
        <Text style={[styles.body, { color: colors.textMuted }]}>{body}</Text>
      </View>
      <Pressable
        testID={actionTestID}
        accessibilityRole="button"
        onPress={onPress}
        style={({ pressed }) => [styles.button, actionFill(colors, pressed)]}
      >
        <Text numberOfLines={actionLines} style={[styles.label, actionLabel(colors)]}>
          {action}
        </Text>
      </Pressable>
    </View>
  );
}

/**
 * Holds fixed measures only. Colours are added while rendering, so a change of theme reaches them.
 * `flex-start` keeps the button as wide as its label instead of stretching it across the band.
 */
const styles = StyleSheet.create({
  band: {
    alignItems: 'flex-start',
    gap: 14,
    marginHorizontal: HOME_GUTTER,
    padding: 22,
    borderWidth: 1,
    borderRadius: 14,
  },
  copy: { gap: 5 },
  title: { fontFamily: FontFamily.semibold, fontSize: 19 },
  body: { fontFamily: FontFamily.regular, fontSize: 13.5 },
  button: {
    minHeight: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: Spacing.four,
    paddingVertical: Spacing.two,
    borderRadius: 10,
  },
  label: { fontFamily: FontFamily.semibold, fontSize: 15 },
});
