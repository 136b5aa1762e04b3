/*
 * Shows the account menu in a sheet: a profile head, a list of destinations and a sign-out row.
 * The rows are built as data from the unread count and the app's extras, then drawn in one loop.
 * The window, safe area and font scale limit the height of the scrolling part, so a long menu
 * scrolls inside the sheet. Choices close the sheet before they act, and navigation is left to the
 * caller's go function.
 */
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { avatarUrlWithVersion } from '../../core/routes/profilePaths';
import { ROUTES } from '../../core/routes/routePaths';
import { useAuth } from '../../core/session/authContext';
import type { CurrentUser } from '../../core/session/member';
import { CHROME_TEXT } from '../../design/chromeText';
import { useSafeArea } from '../../design/contentInsets';
import {
  BellIcon,
  DownloadIcon,
  HelpIcon,
  LibraryIcon,
  LogoutIcon,
  SettingsIcon,
  StarBorderIcon,
  type NamedIcon,
} from '../../design/icons';
import { UserAvatar } from '../../design/images/Avatar';
import { Pressable } from '../../design/Pressable';
import { ListRow } from '../../design/rows';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { formatCount } from '../../i18n/numbers';
import { t } from '../../i18n/translate';
import { AppSheet } from '../sheets/AppSheet';
import { ownProfilePath, useAccountMenuExtras, type AccountMenuExtras } from './accountMenuExtras';
import { useSignOutFlow } from './signOutFlow';

export const ACCOUNT_SHEET_FIXED_CHROME = 112;
/**
 * The title's height at a font scale of 1; accountSheetChromeReserve enlarges it for bigger text.
 */
export const ACCOUNT_SHEET_TITLE_PX = 46;

type Room = { topInset: number; bottomInset: number; fontScale: number };

/**
 * Sums up the height that the menu can't use. With insets of 47 and 34 and a font scale of 1.5,
 * the title takes 69, and 47 + 34 + 112 + 69 = 262. A scale below 1 counts as 1, so small text
 * doesn't shrink the reserve.
 */
export function accountSheetChromeReserve({ topInset, bottomInset, fontScale }: Room): number {
  const title = ACCOUNT_SHEET_TITLE_PX * Math.max(1, fontScale);
  return Math.ceil(topInset + bottomInset + ACCOUNT_SHEET_FIXED_CHROME + title);
}

/**
 * Continuing that example, a window of 844 leaves 582 for the menu. The reserve is rounded up and
 * the rest down, so rounding can't make the menu too tall. In a very low window the difference can
 * even be negative; the menu then keeps one touch target of height and scrolls.
 */
export function accountMenuMaxHeight({ height, ...room }: Room & { height: number }): number {
  return Math.max(MIN_TOUCH_TARGET, Math.floor(height - accountSheetChromeReserve(room)));
}

/**
 * A row has either a path to go to or a function to run, and the sheet tells them apart by the
 * presence of path. A row with both would be treated as a path.
 */
type MenuRow = {
  key: string;
  titleKey: string;
  icon: NamedIcon;
  count?: number | null;
  /**
   * Replaces the visible title for screen readers where the count should be heard as well.
   */
  spoken?: string;
} & ({ path: string } | { run: () => void });

/**
 * The order of the array is the order on screen. Downloads and the rating row appear when the
 * app's extras supply them; otherwise their places hold an empty value, which the filter at the
 * end removes. With 3 unread, the notifications row gets a pill and a spoken label; with 0 it gets
 * neither.
 */
function menuRows(
  locale: LocaleCode,
  unread: number,
  { downloads, onRateApp }: AccountMenuExtras,
): MenuRow[] {
  const rows: (MenuRow | null | undefined)[] = [
    { key: 'library', titleKey: 'nav.myList', icon: LibraryIcon, path: ROUTES.LIBRARY },
    downloads && {
      key: 'downloads',
      titleKey: 'library.downloads.title',
      icon: DownloadIcon,
      path: ROUTES.LIBRARY_DOWNLOADS,
      count: downloads.activeCount,
    },
    {
      key: 'notifications',
      titleKey: 'notification.center.title',
      icon: BellIcon,
      path: ROUTES.NOTIFICATIONS,
      count: unread,
      spoken: unread > 0 ? t(locale, 'notification.bellLabel', { count: unread }) : undefined,
    },
    { key: 'settings', titleKey: 'nav.settings', icon: SettingsIcon, path: ROUTES.SETTINGS },
    { key: 'help', titleKey: 'nav.helpSupport', icon: HelpIcon, path: ROUTES.HELP },
    onRateApp && { key: 'rate-app', titleKey: 'settings.rateApp', icon: StarBorderIcon, run: onRateApp },
  ];
  return rows.filter((row) => row != null);
}

/** The menu behind the account control of apps that show the account in their bars. */
export function AccountSheet({
  locale,
  visible,
  onClose,
  user,
  unread,
  go,
}: {
  locale: LocaleCode;
  visible: boolean;
  onClose: () => void;
  user: CurrentUser | null;
  unread: number;
  go: (path: string) => void;
}) {
  const { colors } = useTheme();
  // The extras feed both the optional rows and the path of the profile head.
  const extras = useAccountMenuExtras();
  const { height, fontScale } = useWindowDimensions();
  const { top: topInset, bottom: bottomInset } = useSafeArea();
  // Recomputed on each render, so turning the device or changing the text size adjusts the limit
  // while the sheet is open.
  const maxHeight = accountMenuMaxHeight({ height, topInset, bottomInset, fontScale });
  // Optional rows are already gone from this list, so the row marked as last is the last one
  // drawn, whether or not rating is offered.
  const rows = menuRows(locale, unread, extras);

  // Returns a handler and does nothing during render. On a press, the sheet is told to close first
  // and the action follows.
  const leaveFor = (act: () => void) => () => {
    onClose();
    act();
  };

  return (
    <AppSheet
      locale={locale}
      visible={visible}
      onClose={onClose}
      testID="account-sheet"
      header={{ kind: 'title', title: t(locale, 'library.hub.accountMenu') }}
    >
      <ScrollView bounces={false} style={[styles.scroll, { maxHeight }]} testID="account-sheet-scroll">
        <ProfileHead locale={locale} user={user} onPress={leaveFor(() => go(ownProfilePath(extras, user)))} />
        <View accessibilityRole="menu" testID="account-sheet-menu">
          {rows.map((row, index) => (
            <ListRow
              key={row.key}
              title={t(locale, row.titleKey)}
              leading={<row.icon size={22} color={colors.text} />}
              accessory={<CountPill locale={locale} count={row.count} />}
              accessibilityRole={'path' in row ? 'button' : 'link'}
              accessibilityLabel={row.spoken}
              onPress={leaveFor('path' in row ? () => go(row.path) : row.run)}
              inset
              last={index === rows.length - 1}
              style={styles.row}
              testID={`account-sheet-${row.key}`}
            />
          ))}
        </View>
        <SignOutRow locale={locale} onClose={onClose} />
      </ScrollView>
    </AppSheet>
  );
}

function ProfileHead({
  locale,
  user,
  onPress,
}: {
  locale: LocaleCode;
  user: CurrentUser | null;
  onPress: () => void;
}) {
  const { colors } = useTheme();
  // An empty display name falls back to the username, which is why this uses || and not ??. With
  // neither, the name line is left out and the spoken label is just the profile phrase, without a
  // leading comma.
  const name = user?.displayName || user?.username;
  const viewProfile = t(locale, 'library.hub.viewProfile');
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={[name, viewProfile].filter(Boolean).join(', ')}
      onPress={onPress}
      style={styles.profile}
      testID="account-sheet-profile"
    >
      <UserAvatar
        src={avatarUrlWithVersion(user?.avatarUrl, user?.avatarVersion)}
        identity={user}
        size={48}
        fontSize={FontSize.body}
      />
      <View style={styles.names}>
        {name ? (
          <Text numberOfLines={1} style={[styles.name, { color: colors.text }]}>
            {name}
          </Text>
        ) : null}
        {user?.username ? (
          <Text numberOfLines={1} style={[Type.small, { color: colors.textSecondary }]}>
            @{user.username}
          </Text>
        ) : null}
        <Text style={[styles.viewProfile, { color: colors.text }]}>{viewProfile}</Text>
      </View>
    </Pressable>
  );
}

function CountPill({ locale, count }: { locale: LocaleCode; count?: number | null }) {
  const { colors } = useTheme();
  // Covers null, undefined and 0 in the first test and negative numbers in the second, so callers
  // can pass their count unchecked.
  if (!count || count < 0) return null;
  return (
    <View style={[styles.pill, { backgroundColor: colors.surfaceElevated }]}>
      <Text {...CHROME_TEXT} style={[Type.smallSemibold, { color: colors.text }]}>
        {formatCount(locale, count)}
      </Text>
    </View>
  );
}

function SignOutRow({ locale, onClose }: { locale: LocaleCode; onClose: () => void }) {
  const { colors } = useTheme();
  const { status, isLoading } = useAuth();
  // Has to come before the early return below, because React needs the same hooks in the same
  // order on each render.
  const signOut = useSignOutFlow(locale);
  // Stricter than the account button's test: a session that is still being determined gets no
  // sign-out row.
  if (status !== 'authenticated') return null;
  return (
    <Pressable
      accessibilityRole="button"
      disabled={isLoading}
      onPress={() => {
        // The sheet closes without waiting for the sign-out flow, whose promise isn't awaited
        // here. While the session is loading, the row is disabled and drawn at half opacity.
        onClose();
        void signOut();
      }}
      style={[styles.signOut, { borderTopColor: colors.divider }, isLoading && styles.busy]}
      testID="account-sheet-sign-out"
    >
      <LogoutIcon size={22} color={colors.danger} />
      <Text {...CHROME_TEXT} style={[styles.signOutLabel, { color: colors.danger }]}>
        {t(locale, 'nav.logOut')}
      </Text>
    </Pressable>
  );
}

/**
 * The scroll area doesn't grow, so a short menu keeps its natural height, but it may shrink when
 * the sheet has less room than maxHeight.
 */
const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  row: { minHeight: MIN_TOUCH_TARGET },
  profile: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    paddingHorizontal: Spacing.three,
    paddingVertical: Spacing.two,
  },
  names: { flex: 1, gap: Spacing.half },
  name: { fontFamily: FontFamily.semibold, fontSize: FontSize.body },
  viewProfile: { fontFamily: FontFamily.medium, fontSize: FontSize.small, textDecorationLine: 'underline' },
  pill: {
    minWidth: 24,
    paddingHorizontal: Spacing.two,
    paddingVertical: Spacing.half,
    alignItems: 'center',
    borderRadius: Radius.full,
  },
  signOut: {
    minHeight: MIN_TOUCH_TARGET,
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    paddingHorizontal: Spacing.three,
    borderTopWidth: HAIRLINE,
  },
  busy: { opacity: 0.5 },
  signOutLabel: { fontFamily: FontFamily.medium, fontSize: FontSize.body },
});
