/*
 * Draws the bottom tab bar, with an ad slot and, while offline, a line of notice above it. The
 * navigator's state decides which tabs appear and which is marked; a press goes back out through
 * `emitter`, and then through `navigateToTab`, with an ad step between them in some cases. Whether
 * a tab stands at its own first page is worked out once for each tab and used for both the mark
 * and the ad. The height of the offline line is shared with the toasts, which have to stay clear
 * of it.
 */
import { useEffect } from 'react';
import { StyleSheet, Text, View, type Insets } from 'react-native';

import { AdSlot } from '../../ads/AdsRuntimeProvider';
import { runBrowseAd } from '../../ads/browseAds';
import { useAccountDot, type AccountDot } from '../../chrome/account/accountDot';
import { useAccountInBars } from '../../chrome/screen/posture';
import { mustStayHere } from '../../chrome/screen/stayHere';
import { useNotice } from '../../chrome/sheets/notice';
import { useAuth } from '../../core/session/authContext';
import { CHROME_TEXT } from '../../design/chromeText';
import { CloudOffIcon, TabGlyph } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { selectedFill, selectedInk } from '../../design/rows';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Spacing, TAB_BAR_HEIGHT } from '../../design/theme/tokens';
import { setTabBarLift } from '../../design/toast/tabBarLift';
import { FittedText } from '../../device/FittedText';
import { isLayoutRTL } from '../../i18n/layoutDirection';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { t } from '../../i18n/translate';
import { APP_TAB_SETS, isTabAtAnchor, nestedStateOf, tabRootPath, type AppTab } from './tabSets';

/**
 * Both the least height of the line and the lift that toasts and the ad slot are given, so the two
 * stay in step.
 */
export const TAB_OFFLINE_LINE_HEIGHT = 30;

type TabRoute = { key: string; name: string; state?: unknown };

type TabEvent =
  { type: 'tabPress'; target: string; canPreventDefault: true } | { type: 'tabLongPress'; target: string };

type TabBarProps = {
  /**
   * `index` points into `routes`, whose order need not be that of the bar.
   */
  state: { index: number; routes: readonly TabRoute[] };
  /**
   * `defaultPrevented` in the answer tells that a listener took the press for itself.
   */
  emitter: { emit(event: TabEvent): { type: string; defaultPrevented?: boolean } };
  navigateToTab: (key: string) => void;
  insets: Required<Insets>;
};

export function AppTabBar({ state, emitter, navigateToTab, insets }: TabBarProps) {
  const locale = useAppLocale();
  const { app, colors } = useTheme();
  const signedOut = useAuth().status === 'unauthenticated';
  // 30 while the line shows, else 0. With a bottom inset of 20 the ad slot then gets
  // `TAB_BAR_HEIGHT` + 20 + 30.
  const lift = useOfflineLineHeight();
  // The insets name physical sides, while `paddingStart` follows the direction of reading. From
  // right to left the start is the right side, so the two are swapped below; otherwise a cutout on
  // one side would pad the other.
  const rightToLeft = isLayoutRTL();
  const tabs = APP_TAB_SETS[app];
  // The hook has to run on each render, so a set of tabs without a dot is told to it as a flag.
  const dot = useAccountDot(
    locale,
    tabs.some((tab) => tab.accountDot),
  );

  // The order matters: a screen that must stay stops the press before an event goes out, then
  // listeners may claim it, and only then may an ad or another tab come.
  const press = (route: TabRoute, atAnchor: boolean) => {
    if (mustStayHere()) return;
    const event = emitter.emit({ type: 'tabPress', target: route.key, canPreventDefault: true });
    // The event goes out for the focused tab as well, so its screen can answer a second press;
    // there is just nothing to open.
    if (event.defaultPrevented || state.routes[state.index]?.key === route.key) return;
    const open = () => navigateToTab(route.key);
    // At its first page the tab opens through the ad step, which gets `open` to call. A tab with a
    // screen left on its stack opens at once, so nothing comes between a person and the page they
    // return to.
    if (atAnchor) runBrowseAd(tabRootPath(locale, route.name), open);
    else open();
  };

  return (
    <View style={{ backgroundColor: colors.background }}>
      <AdSlot bottom={TAB_BAR_HEIGHT + insets.bottom + lift} />
      {lift > 0 && <OfflineLine />}
      <View
        testID="app-tab-bar"
        accessibilityRole="tablist"
        style={[
          styles.bar,
          {
            height: TAB_BAR_HEIGHT + insets.bottom,
            paddingBottom: insets.bottom,
            paddingStart: rightToLeft ? insets.right : insets.left,
            paddingEnd: rightToLeft ? insets.left : insets.right,
            borderTopColor: colors.border,
          },
        ]}
      >
        {tabs.map((tab) => {
          // The bar follows the order of the tab set, and a tab that the navigator has no route
          // for is left out.
          const route = state.routes.find(({ name }) => name === tab.name);
          if (!route) return null;
          // False when another screen lies over the tab's own page. The focused tab is then not
          // marked, and a press on a tab in that state skips the ad step.
          const atAnchor = isTabAtAnchor({ name: tab.name, state: nestedStateOf(state, route.key) });
          return (
            <TabItem
              key={tab.name}
              tab={tab}
              dot={tab.accountDot && dot.showDot ? dot : undefined}
              label={t(locale, ((signedOut && tab.authVariant) || tab).labelKey)}
              glyph={((signedOut && tab.authVariant) || tab).md}
              selected={atAnchor && state.routes[state.index]?.key === route.key}
              onPress={() => press(route, atAnchor)}
              onLongPress={() => emitter.emit({ type: 'tabLongPress', target: route.key })}
            />
          );
        })}
      </View>
    </View>
  );
}

type TabItemProps = {
  tab: AppTab;
  /**
   * Undefined when this tab carries no dot or there is nothing to show; it also supplies the
   * accessibility hint, since the dot itself is hidden from screen readers.
   */
  dot: AccountDot | undefined;
  label: string;
  glyph: AppTab['md'];
  selected: boolean;
  onPress: () => void;
  onLongPress: () => void;
};

function TabItem({ tab, dot, label, glyph, selected, onPress, onLongPress }: TabItemProps) {
  const { colors } = useTheme();
  // One ink for both glyph and label, so they change together with the selection.
  const ink = selected ? selectedInk(colors) : colors.textMuted;
  return (
    <Pressable
      testID={`tab-${tab.name}`}
      accessibilityRole="tab"
      accessibilityLabel={label}
      accessibilityHint={dot?.label}
      accessibilityState={{ selected }}
      ripple="borderless"
      onPress={onPress}
      onLongPress={onLongPress}
      style={styles.item}
    >
      <View
        testID={selected ? `tab-${tab.name}-indicator` : undefined}
        style={[styles.pill, selected && { backgroundColor: selectedFill(colors) }]}
      >
        <TabGlyph name={glyph} size={24} color={ink} />
        {dot && (
          <View
            testID={`tab-${tab.name}-dot`}
            aria-hidden
            style={[
              styles.dot,
              dot.attention
                ? { width: 14, height: 14, backgroundColor: colors.danger }
                : { width: 12, height: 12, backgroundColor: colors.textMuted },
            ]}
          />
        )}
      </View>
      <FittedText {...CHROME_TEXT} minimumFontScale={0.75} style={[styles.label, { color: ink }]}>
        {label}
      </FittedText>
    </Pressable>
  );
}

/** Toasts stand above the line, so they have to know. */
function useOfflineLineHeight(): number {
  const accountInBars = useAccountInBars();
  const { offline } = useNotice();
  // The line is left out when the account is in the bars, and the lift is 0 with it, so toasts
  // leave no gap for a line that isn't drawn.
  const lift = offline && !accountInBars ? TAB_OFFLINE_LINE_HEIGHT : 0;
  useEffect(() => setTabBarLift(lift), [lift]);
  // Kept apart from the effect above, with no dependencies, so the lift goes back to 0 only when
  // the bar unmounts. As a cleanup of that effect it would also run at each change of the lift.
  useEffect(() => () => setTabBarLift(0), []);
  return lift;
}

/**
 * Mounted only while the lift is above 0. The polite live region lets a screen reader finish
 * speaking before it reads the line.
 */
function OfflineLine() {
  const locale = useAppLocale();
  const { colors } = useTheme();
  return (
    <View
      testID="tab-offline-line"
      accessible
      accessibilityRole="text"
      accessibilityLiveRegion="polite"
      style={[styles.offline, { backgroundColor: colors.surface }]}
    >
      <CloudOffIcon size={16} color={colors.textMuted} />
      <Text {...CHROME_TEXT} numberOfLines={1} style={[styles.label, { color: colors.textMuted }]}>
        {t(locale, 'notice.offline.title')}
      </Text>
    </View>
  );
}

/**
 * Each item has `flex: 1`, so the tabs share the width evenly whatever their labels. The dot's
 * radius of 7 is half of its larger size, 14, and rounds the smaller one of 12 fully as well.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', borderTopWidth: StyleSheet.hairlineWidth },
  item: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 2 },
  pill: { width: 64, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
  dot: { position: 'absolute', top: 0, end: 14, borderRadius: 7 },
  label: { fontFamily: FontFamily.medium, fontSize: 12, lineHeight: 16 },
  offline: {
    minHeight: TAB_OFFLINE_LINE_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: Spacing.two,
    paddingHorizontal: Spacing.three,
  },
});
