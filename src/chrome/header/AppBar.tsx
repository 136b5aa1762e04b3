/*
 * Draws the top bar that lies over a screen's content, and tells the screen how much room to leave
 * for it. `useAppBar` hands out the bar, a scroll handler and a height; all three rest on one
 * quick-return object, which the bar reports its layout to and takes its vertical shift from.
 * Screens in the 'pushed' role get no bar at all. One shared rule decides when the logo turns into
 * a back arrow, so what the bar draws and what `useAppBarDrawsBack` tells other pages agree.
 */
import type { ReactNode } from 'react';
import {
  Animated,
  Image,
  StyleSheet,
  Text,
  View,
  type ImageSourcePropType,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
} from 'react-native';

import { ROUTES } from '../../core/routes/routePaths';
import { CHROME_TEXT } from '../../design/chromeText';
import { useUncoveredSideInsets, useSafeArea } from '../../design/contentInsets';
import { ArrowBackIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing } from '../../design/theme/tokens';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { AccountAffordance } from '../account/AccountAffordance';
import { useAccountInBars } from '../screen/posture';
import { HOME_TAB_PATH, useInTabStack, useScreenRole } from '../screen/screenRoles';
import { useQuickReturn, type QuickReturn } from './quickReturn';

export const APP_BAR_HEIGHT = 56;
/**
 * Android stacks by elevation as well as by order, so the backing needs one of its own to stay
 * over what slides beneath it.
 */
export const STATUS_BAR_BACKING_ELEVATION = 16;
export const APP_BAR_TESTIDS = { home: 'appbar-home', account: 'appbar-account' } as const;

/**
 * The height of a plain bar with nothing below it: a top inset of 24 gives 56 + 24 = 80.
 */
export function appBarInsetHeight(topInset: number): number {
  return APP_BAR_HEIGHT + topInset;
}

/** Where no account stands in the bars, a logo gives its place to the way back. */
export function barFallsBackToBack(accountInBars: boolean, logo: unknown): boolean {
  return !accountInBars && Boolean(logo);
}

type BarOptions = {
  /**
   * Drawn only while no back action applies; the arrow takes the same place.
   */
  logo?: ImageSourcePropType;
  /**
   * Keeps the bar still. It then covers the status bar's area with its own top padding and needs
   * no separate backing.
   */
  noHide?: boolean;
  title?: string;
  /** Stands under the bar's row and slides with it. */
  below?: ReactNode;
  /**
   * Wins over the logo and over the default way back.
   */
  back?: () => void;
  /**
   * Shows only together with a title, though it makes the row flexible even without one.
   */
  subtitle?: string;
  titleLines?: number;
};

/**
 * Has to follow the same conditions as `useBackAction`, or a page would show two ways back or
 * none. A pushed screen answers false, because no bar is drawn there.
 */
export function useAppBarDrawsBack({ logo, back }: Pick<BarOptions, 'logo' | 'back'>): boolean {
  const pushed = useScreenRole() === 'pushed';
  const accountInBars = useAccountInBars();
  return !pushed && (back !== undefined || barFallsBackToBack(accountInBars, logo));
}

export type AppBarParts = {
  /** To be drawn last, over the content. */
  bar: ReactNode;
  /**
   * Belongs on the screen's scroll view; this is how the quick return learns of movement.
   */
  onScroll: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
  /** What the content leaves free at its top. */
  blockHeight: number;
};

const ignoreScroll = () => undefined;

/** The top bar of screens without a native header; it leaves on the way down and comes back on the way up. */
export function useAppBar(options: BarOptions = {}): AppBarParts {
  const pushed = useScreenRole() === 'pushed';
  const { top } = useSafeArea();
  // Until the bar has reported a height, `blockHeight` falls back to the plain bar's. The measured
  // one then counts in `below` and a row that has grown.
  const quick = useQuickReturn({ disabled: options.noHide });

  // Must stay after the hooks above, which have to run in the same order in each render, whatever
  // the role.
  if (pushed) return { bar: null, onScroll: ignoreScroll, blockHeight: 0 };
  return {
    bar: <AppBar {...options} quick={quick} />,
    onScroll: quick.onScroll,
    blockHeight: quick.height || appBarInsetHeight(top),
  };
}

export function AppBar({
  logo,
  noHide = false,
  title,
  below,
  back,
  subtitle,
  titleLines = 1,
  quick,
}: BarOptions & { quick: QuickReturn }) {
  const { colors } = useTheme();
  const { top } = useSafeArea();
  const sides = useUncoveredSideInsets();
  const goBack = useBackAction(back, logo);
  // A growing row has a minimum height instead of a fixed one. An arrow alone still gives 48 + 2 *
  // 4 = 56, the fixed height; two title lines and a subtitle give 20 + 20 + 17 + 8 = 65 at normal
  // text size.
  const grows = goBack !== undefined || Boolean(subtitle) || titleLines > 1;

  // The backing is a sibling of the bar, not a child, so it stays in place while the bar slides
  // away.
  return (
    <>
      <Animated.View
        onLayout={quick.onLayout}
        style={[
          styles.bar,
          {
            paddingTop: top,
            backgroundColor: colors.background,
            borderBottomColor: colors.border,
            transform: noHide ? [] : [{ translateY: quick.translateY }],
          },
        ]}
      >
        <View
          accessibilityRole="header"
          testID="app-bar-row"
          style={[
            styles.row,
            grows ? styles.growingRow : styles.fixedRow,
            { paddingStart: Spacing.three + sides.start, paddingEnd: Spacing.three + sides.end },
          ]}
        >
          {goBack ? <BackButton onPress={goBack} /> : logo && <HomeLogo logo={logo} />}
          {title && (grows ? <TitleBlock {...{ title, subtitle, titleLines }} /> : <Title title={title} />)}
          <View style={styles.spacer} />
          <AccountAffordance />
        </View>
        {below}
      </Animated.View>
      {!noHide && <StatusBarBacking />}
    </>
  );
}

/**
 * Undefined means that no arrow is drawn and the logo, if there is one, keeps its place. The hooks
 * run before the early return so that their order never depends on `back`.
 */
function useBackAction(back: (() => void) | undefined, logo: unknown): (() => void) | undefined {
  const router = useLocaleRouter(useAppLocale());
  const logoIsBack = barFallsBackToBack(useAccountInBars(), logo);
  if (back || !logoIsBack) return back;
  // History is looked at when the press comes, not when the bar is drawn. A page with nothing
  // behind it leads to the home tab instead of doing nothing.
  return () => (router.canGoBack() ? router.back() : router.dismissTo(HOME_TAB_PATH));
}

function BackButton({ onPress }: { onPress: () => void }) {
  const { colors } = useTheme();
  return (
    <Pressable
      ripple="borderless"
      role="button"
      aria-label={t(useAppLocale(), 'common.back')}
      onPress={onPress}
      style={styles.back}
      testID="appbar-back"
    >
      <ArrowBackIcon size={24} color={colors.text} />
    </Pressable>
  );
}

function HomeLogo({ logo }: { logo: ImageSourcePropType }) {
  const locale = useAppLocale();
  const router = useLocaleRouter(locale);
  const inTabStack = useInTabStack();
  // Inside the tabs a plain navigation reaches home; from a page outside them the router dismisses
  // down to the home tab, so the page isn't left lying under it.
  return (
    <Pressable
      ripple="borderless"
      role="button"
      aria-label={t(locale, 'nav.goToHome')}
      onPress={() => (inTabStack ? router.navigate(ROUTES.HOME) : router.dismissTo(HOME_TAB_PATH))}
      style={styles.home}
      testID={APP_BAR_TESTIDS.home}
    >
      <Image source={logo} resizeMode="contain" style={styles.logo} />
    </Pressable>
  );
}

/**
 * For the fixed row only, which has room for a single line; titles with an arrow, a subtitle or
 * more lines go through `TitleBlock`.
 */
function Title({ title }: { title: string }) {
  const { colors } = useTheme();
  return (
    <Text
      {...CHROME_TEXT}
      accessibilityRole="header"
      numberOfLines={1}
      style={[styles.title, { color: colors.text }]}
      testID="appbar-title"
    >
      {title}
    </Text>
  );
}

function TitleBlock({
  title,
  subtitle,
  titleLines,
}: {
  title: string;
  subtitle?: string;
  titleLines: number;
}) {
  const { colors } = useTheme();
  // A screen reader meets title and subtitle as one header, such as "Drama, 12 titles", instead of
  // two separate stops.
  return (
    <View
      accessible
      accessibilityRole="header"
      aria-label={subtitle ? `${title}, ${subtitle}` : title}
      style={styles.titleBlock}
      testID="appbar-title-block"
    >
      <Text
        {...CHROME_TEXT}
        numberOfLines={titleLines}
        ellipsizeMode="tail"
        style={[styles.blockTitle, { color: colors.text }]}
        testID="appbar-title"
      >
        {title}
      </Text>
      {subtitle ? (
        <Text
          {...CHROME_TEXT}
          numberOfLines={1}
          ellipsizeMode="tail"
          style={[styles.subtitle, { color: colors.textSecondary }]}
          testID="appbar-subtitle"
        >
          {subtitle}
        </Text>
      ) : null}
    </View>
  );
}

/** Keeps the status bar's ground solid while blocks slide away under it. */
export function StatusBarBacking() {
  const { colors } = useTheme();
  const { top } = useSafeArea();
  // As tall as the top inset, so it takes no room on a device without one.
  return (
    <View
      aria-hidden
      style={[styles.backing, { height: top, backgroundColor: colors.background }]}
      testID="status-bar-backing"
    />
  );
}

/**
 * The bar is out of the layout flow, which is why content has to leave `blockHeight` free. The
 * backing's zIndex of 11 keeps it over the bar's 10. The back arrow's margin of -12 is half of
 * what its 48 box has over the 24 icon.
 */
const styles = StyleSheet.create({
  bar: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 10, borderBottomWidth: HAIRLINE },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  fixedRow: { height: APP_BAR_HEIGHT },
  growingRow: { minHeight: APP_BAR_HEIGHT, paddingVertical: 4 },
  // The arrow itself stands on the content's edge.
  back: { width: 48, height: 48, marginStart: -12, alignItems: 'center', justifyContent: 'center' },
  home: { minWidth: 44, minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  logo: { width: 24, height: 24 },
  title: { fontFamily: FontFamily.semibold, fontSize: FontSize.body, flexShrink: 1 },
  titleBlock: { flexShrink: 1, minWidth: 0 },
  blockTitle: { fontFamily: FontFamily.medium, fontSize: FontSize.body, lineHeight: 20 },
  subtitle: { fontFamily: FontFamily.regular, fontSize: FontSize.small, lineHeight: 17, flexShrink: 0 },
  spacer: { flex: 1 },
  backing: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    zIndex: 11,
    elevation: STATUS_BAR_BACKING_ELEVATION,
  },
});
