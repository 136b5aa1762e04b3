/*
 * Shows the member's hub in one of two layouts, and a ghost of it while it isn't known who is
 * asking. Both pages get their row keys from the same function with the same defaults, so the
 * ghost has as many rows in a group as the real page will have. Row details come from a table by
 * key; counts come from the member's profile, the unread state and the downloads, and are joined
 * to a row as it is built. A change to the member's own page leads to another reading of the
 * profile counts.
 */
import { useState, type ReactNode } from 'react';
import {
  ScrollView,
  StyleSheet,
  Text,
  View,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
} from 'react-native';

import { useAccountDot } from '../../chrome/account/accountDot';
import { ownProfilePath, useAccountMenuExtras } from '../../chrome/account/accountMenuExtras';
import { useSignOutFlow } from '../../chrome/account/signOutFlow';
import { TOGGLE_SCROLL_THROTTLE_MS } from '../../chrome/header/quickReturn';
import { useScreenFocused } from '../../chrome/screen/screenEvents';
import { SettingsRows, SettingsSection } from '../../chrome/settings/settingsSections';
import { avatarUrlWithVersion } from '../../core/routes/profilePaths';
import { ROUTES } from '../../core/routes/routePaths';
import { useAuth } from '../../core/session/authContext';
import { useRead } from '../../core/state/useRead';
import { CHROME_TEXT } from '../../design/chromeText';
import { useUncoveredSideInsets } from '../../design/contentInsets';
import { GhostRegion, HUB_ICON_SIZE, ListGhost } from '../../design/ghosts';
import { ChevronForwardIcon, LogoutIcon, SettingsIcon } from '../../design/icons';
import { UserAvatar } from '../../design/images/Avatar';
import { Pressable } from '../../design/Pressable';
import { ListRow } from '../../design/rows';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { fetchProfile, type MemberCounts } from '../profile/profileApi';
import { useOwnPageChanges } from '../profile/ownPage';
import { HUB_ROWS, hubRowKeys, type HubGroups, type HubRowKey } from './hubRows';
import { HubRowView } from './HubRowView';
import { YouAppRows } from './YouAppRows';

/**
 * Shared by the profile row and its ghost, so the row doesn't jump when the real one arrives.
 */
const AVATAR_PX = 44;

export type MyListDisplay = {
  /** "you": also the app's own rows and the way out of the account. */
  layout?: 'hub' | 'you';
  /**
   * Its presence is what puts the downloads row on the hub.
   */
  onOpenDownloads?: () => void;
  showHistory?: boolean;
  showCollections?: boolean;
  showNotInterested?: boolean;
  /**
   * With false no profile counts are read either, so the rows that take their number from the
   * profile show none.
   */
  showMemberPage?: boolean;
  showPrivateWatch?: boolean;
  showAvailabilityAlerts?: boolean;
  /** Layout "hub" only. */
  showSettingsAction?: boolean;
};

type MyListPageProps = MyListDisplay & { locale: LocaleCode; topInset?: number };

/** The way to all that is the member's own. */
export function MyListScreen({
  onScroll,
  ...page
}: MyListPageProps & { onScroll?: (event: NativeSyntheticEvent<NativeScrollEvent>) => void }) {
  const { locale, layout = 'hub', topInset, showMemberPage = true, showSettingsAction = true } = page;
  const { push } = useLocaleRouter(locale);
  // The flags go in as given: their defaults are set in groupsOf, and the loading page relies on
  // the same ones.
  const { library, community, preferences } = groupsOf(page);
  const { downloads } = useAccountMenuExtras();
  const counts = useProfileCounts(showMemberPage);
  const { unread } = useAccountDot(locale);

  // Three sources for a number: downloads and notifications have their own, and the rest look up
  // the name in the table's count among the profile counts. A row without such a name gets
  // undefined and shows no number. Notifications call for attention in layout "you" only.
  const row = (key: HubRowKey) => {
    const { titleKey, Icon, path, count } = HUB_ROWS[key];
    const item = {
      key,
      title: t(locale, titleKey),
      Icon,
      count:
        key === 'downloads'
          ? downloads?.totalCount
          : key === 'notifications'
            ? unread
            : count && counts[count],
      calls: layout === 'you' && key === 'notifications',
      // A row without a path is one that the caller opens, which is how downloads leave the hub.
      onPress: () => (path === undefined ? page.onOpenDownloads?.() : push(path)),
    };
    return <HubRowView key={key} item={item} />;
  };
  // A group without rows is left out together with its title, so no heading stands over nothing.
  const group = (name: keyof HubGroups, keys: HubRowKey[]) =>
    keys.length > 0 && (
      <SettingsSection title={t(locale, `library.hub.group.${name}`)} testID={`mylist-group-${name}`}>
        <SettingsRows>{keys.map(row)}</SettingsRows>
      </SettingsSection>
    );
  // Built once and placed by either layout: among the account rows in "you", in a section of its
  // own in "hub".
  const profile = <ProfileRow locale={locale} showMemberPage={showMemberPage} />;

  return (
    <HubPage topInset={topInset} onScroll={onScroll} testID="mylist-hub">
      {layout === 'you' ? (
        <>
          <SettingsSection first testID="mylist-group-account">
            <SettingsRows>
              {profile}
              {row('notifications')}
            </SettingsRows>
          </SettingsSection>
          {group('library', [...library, ...preferences])}
          {group('community', withoutNotifications(community))}
          <YouAppRows locale={locale} />
          <SettingsSection testID="mylist-group-sign-out">
            <SignOutRow locale={locale} />
          </SettingsSection>
        </>
      ) : (
        <>
          <SettingsSection first>{profile}</SettingsSection>
          {group('library', library)}
          {group('community', community)}
          {group('preferences', preferences)}
          {showSettingsAction && (
            <SettingsSection>
              <HubRowView
                last
                item={{
                  key: 'settings',
                  title: t(locale, 'nav.settings'),
                  Icon: SettingsIcon,
                  onPress: () => push(ROUTES.SETTINGS),
                }}
              />
            </SettingsSection>
          )}
        </>
      )}
    </HubPage>
  );
}

/** The hub's place, until it is known who asks for it. */
export function MyListLoadingPage(page: MyListPageProps) {
  const { locale, layout = 'hub', topInset, showSettingsAction = true } = page;
  const { library, community, preferences } = groupsOf(page);
  // Rating the app is a row that may be missing, so it decides between 3 and 2 ghosts for the
  // app's own rows.
  const { onRateApp } = useAccountMenuExtras();
  const ghost = (name: string, rows: number) => (
    <ListGhost rows={rows} leading="icon" lines={1} trailing="chevron" testID={`mylist-ghost-${name}`} />
  );
  // Follows the same rule as the real page: no keys, no section.
  const group = (name: keyof HubGroups, keys: HubRowKey[]) =>
    keys.length > 0 && (
      <SettingsSection title={t(locale, `library.hub.group.${name}`)}>
        {ghost(name, keys.length)}
      </SettingsSection>
    );
  const profile = (
    <ListGhost
      rows={1}
      leading="disc"
      discSize={AVATAR_PX}
      trailing="chevron"
      testID="mylist-ghost-profile"
    />
  );
  return (
    <HubPage topInset={topInset} testID="mylist-hub-loading">
      <GhostRegion locale={locale}>
        {layout === 'you' ? (
          <>
            <SettingsSection first>
              {profile}
              {ghost('account', 1)}
            </SettingsSection>
            {group('library', [...library, ...preferences])}
            {group('community', withoutNotifications(community))}
            <SettingsSection>{ghost('app', onRateApp ? 3 : 2)}</SettingsSection>
            <SettingsSection>{ghost('sign-out', 1)}</SettingsSection>
          </>
        ) : (
          <>
            <SettingsSection first>{profile}</SettingsSection>
            {group('library', library)}
            {group('community', community)}
            {group('preferences', preferences)}
            {showSettingsAction && <SettingsSection>{ghost('settings', 1)}</SettingsSection>}
          </>
        )}
      </GhostRegion>
    </HubPage>
  );
}

/**
 * Turns the display flags into row keys. Private watch and availability alerts stay away unless
 * asked for; the other flags are on unless switched off, and downloads depend on the callback
 * being there.
 */
function groupsOf({
  onOpenDownloads,
  showHistory = true,
  showCollections = true,
  showNotInterested = true,
  showMemberPage = true,
  showPrivateWatch = false,
  showAvailabilityAlerts = false,
}: MyListDisplay): HubGroups {
  return hubRowKeys({
    downloads: onOpenDownloads !== undefined,
    showHistory,
    showCollections,
    showNotInterested,
    showMemberPage,
    showPrivateWatch,
    showAvailabilityAlerts,
  });
}

/**
 * Layout "you" has notifications in its account section already; left in the community group, the
 * row would appear twice with the same testID.
 */
const withoutNotifications = (keys: HubRowKey[]) => keys.filter((key) => key !== 'notifications');

/** How much the member has of each. */
function useProfileCounts(hasMemberPage: boolean): MemberCounts {
  const { status, user, forcedAction } = useAuth();
  // A mere counter: raising it on a change to the member's own page makes useRead read again for
  // the same username.
  const [readings, setReadings] = useState(0);
  useOwnPageChanges(() => setReadings((count) => count + 1));
  // Behind the page that the app opened on there is no need yet, and what is counted may change there.
  const isInSight = useScreenFocused();
  // Starts as true if the hub is in front at its first render. Once true it stays so, and the
  // counts don't vanish when another screen covers the hub.
  const [hasBeenSeen, setSeen] = useState(isInSight);
  // Set while rendering, which React allows for a component's own state; the check on hasBeenSeen
  // keeps it to one change and so prevents a loop.
  if (isInSight && !hasBeenSeen) setSeen(true);
  // Needs a hub that has been seen, a member page, a signed-in member and no forced action. If one
  // is missing, the handle is null and so is the key given to useRead.
  const isCounted = hasBeenSeen && hasMemberPage && status === 'authenticated' && !forcedAction;
  const handle = isCounted ? user?.username : null;
  const read = useRead(handle || null, (signal) => fetchProfile(handle ?? '', { signal }), {
    again: readings,
    warning: { namespace: 'MyListScreen', message: 'profile counts read failed' },
  });
  // Until a reading is there the counts are empty, so rows come without a number instead of a
  // false 0.
  return read.value?.counts ?? {};
}

/**
 * The scrolling frame for both the hub and its ghost, which gives them the same paddings. The
 * loading page passes no onScroll.
 */
function HubPage({
  topInset = 0,
  onScroll,
  testID,
  children,
}: {
  topInset?: number;
  onScroll?: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
  testID: string;
  children: ReactNode;
}) {
  const { colors } = useTheme();
  // Start and end instead of left and right, so the paddings follow the reading direction.
  const sides = useUncoveredSideInsets();
  return (
    <ScrollView
      testID={testID}
      onScroll={onScroll}
      scrollEventThrottle={TOGGLE_SCROLL_THROTTLE_MS}
      style={{ backgroundColor: colors.background }}
      contentContainerStyle={{
        paddingTop: topInset + Spacing.two,
        paddingBottom: Spacing.five,
        paddingStart: sides.start,
        paddingEnd: sides.end,
      }}
    >
      {children}
    </ScrollView>
  );
}

function ProfileRow({
  locale,
  showMemberPage,
  last,
}: {
  locale: LocaleCode;
  showMemberPage: boolean;
  last?: boolean;
}) {
  const { colors } = useTheme();
  const { user } = useAuth();
  const { push } = useLocaleRouter(locale);
  // Where the row leads depends on showMemberPage as well as on the user, so both go into the
  // path.
  const path = ownProfilePath({ memberPage: showMemberPage }, user);
  // The title falls back from the display name to the username, also when the display name is an
  // empty text, and to nothing while there is no user.
  return (
    <ListRow
      title={user?.displayName || user?.username || ''}
      supporting={t(locale, 'library.hub.viewYourProfile')}
      leading={
        <UserAvatar
          src={avatarUrlWithVersion(user?.avatarUrl, user?.avatarVersion)}
          identity={user}
          size={AVATAR_PX}
          fontSize={FontSize.body}
        />
      }
      accessory={<ChevronForwardIcon size={20} color={colors.textMuted} />}
      onPress={() => push(path)}
      last={last}
      testID="mylist-row-profile"
    />
  );
}

function SignOutRow({ locale }: { locale: LocaleCode }) {
  const { colors } = useTheme();
  // While the session is busy the row is disabled and dimmed, so a second tap can't start signing
  // out again.
  const { isLoading } = useAuth();
  const signOut = useSignOutFlow(locale);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ disabled: isLoading }}
      disabled={isLoading}
      onPress={() => void signOut()}
      style={[styles.signOut, isLoading && styles.busy]}
      testID="mylist-row-sign-out"
    >
      <View>
        <LogoutIcon size={HUB_ICON_SIZE} color={colors.danger} />
      </View>
      <Text {...CHROME_TEXT} style={[styles.signOutLabel, { color: colors.danger }]}>
        {t(locale, 'nav.logOut')}
      </Text>
    </Pressable>
  );
}

/**
 * The least height keeps the row large enough to touch, though its icon and text are smaller.
 */
const styles = StyleSheet.create({
  signOut: { minHeight: MIN_TOUCH_TARGET, flexDirection: 'row', alignItems: 'center', gap: Spacing.three },
  busy: { opacity: 0.5 },
  signOutLabel: { fontFamily: FontFamily.medium, fontSize: FontSize.body },
});
