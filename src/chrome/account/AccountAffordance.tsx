/*
 * Shows who is signed in, or an invitation to sign in, as a button in a top bar, with marks for
 * being offline and for account news. The session status picks the face, while the account dot's
 * data decides both the mark and what a press does: open the account sheet or go to the sign-in
 * route. The sheet's open state lives here, and its menu choices come back through go, which picks
 * the navigation according to the stack the button is in.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { avatarUrlWithVersion } from '../../core/routes/profilePaths';
import { ROUTES } from '../../core/routes/routePaths';
import { useAuth } from '../../core/session/authContext';
import { CHROME_TEXT } from '../../design/chromeText';
import { CloudOffIcon, PersonIcon } from '../../design/icons';
import { UserAvatar } from '../../design/images/Avatar';
import { Pressable } from '../../design/Pressable';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { useAppLocale } from '../../i18n/LocaleProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { useAccountInBars } from '../screen/posture';
import { HOME_TAB_PATH, useInTabStack } from '../screen/screenRoles';
import { useNotice } from '../sheets/notice';
import { useAccountDot } from './accountDot';
import { AccountSheet } from './AccountSheet';

export const ACCOUNT_AFFORDANCE_BOX = 44;
export const ACCOUNT_AVATAR_SIZE = { bar: 34, compact: 28 } as const;
/**
 * Extends the touch area evenly past the box. With a target of 48, the slop is 2 per side, and 44
 * + 2 + 2 = 48.
 */
export const ACCOUNT_AFFORDANCE_SLOP = Math.ceil((MIN_TOUCH_TARGET - ACCOUNT_AFFORDANCE_BOX) / 2);
/**
 * The compact offline icon takes this width in the bar, beside the account button and not inside
 * it.
 */
export const ACCOUNT_OFFLINE_ICON_WIDTH = 28;
export const ACCOUNT_GUEST_PILL_HEIGHT = 32;

type Size = 'bar' | 'compact';
type GuestForm = 'icon' | 'pill';
/**
 * The guest form has an effect at compact size alone; at bar size a guest gets the label. The
 * testID is also the stem for the ids of the dot, the guest icon and the pill.
 */
type Props = { size?: Size; guest?: GuestForm; testID?: string };

/** The account at the end of a top bar, in apps that keep it there. */
export function AccountAffordance(props: Props) {
  // The check sits in a wrapper so that Affordance's hooks, with their session and notice
  // subscriptions, don't run in apps without an account in the bar.
  return useAccountInBars() ? <Affordance {...props} /> : null;
}

function Affordance({ size = 'bar', guest = 'icon', testID = 'appbar-account' }: Props) {
  const locale = useAppLocale();
  const { status, user } = useAuth();
  const { offline } = useNotice();
  const router = useLocaleRouter(locale);
  const inTabStack = useInTabStack();
  const dot = useAccountDot(locale);
  const [open, setOpen] = useState(false);
  // A status other than unauthenticated draws the avatar, even while user is still null.
  const isGuest = status === 'unauthenticated';
  // The authenticated check comes first because it also narrows the type of dot. The dot itself is
  // hidden from screen readers, so its label is given as the button's hint.
  const showDot = dot.authenticated && dot.showDot;

  // The sheet is a sibling of the button, so presses inside it don't belong to the button. Outside
  // a tab stack, go puts HOME_TAB_PATH directly in front of the path, with no separator added.
  return (
    <>
      {offline && <OfflineMark locale={locale} size={size} />}
      <Pressable
        ripple="borderless"
        accessibilityRole="button"
        accessibilityLabel={t(locale, isGuest ? 'nav.signIn' : 'nav.userMenu')}
        accessibilityHint={showDot ? dot.label : undefined}
        hitSlop={ACCOUNT_AFFORDANCE_SLOP}
        onPress={() => (dot.authenticated ? setOpen(true) : router.push(ROUTES.AUTH))}
        style={styles.box}
        testID={testID}
      >
        {isGuest ? (
          <GuestFace locale={locale} form={size === 'bar' ? 'label' : guest} testID={testID} />
        ) : (
          <UserAvatar
            src={avatarUrlWithVersion(user?.avatarUrl, user?.avatarVersion)}
            identity={user}
            size={ACCOUNT_AVATAR_SIZE[size]}
            fontSize={size === 'compact' ? FontSize.caption : FontSize.small}
          />
        )}
        {showDot && <Dot attention={dot.attention} size={size} testID={`${testID}-dot`} />}
      </Pressable>
      <AccountSheet
        locale={locale}
        visible={open}
        onClose={() => setOpen(false)}
        user={user}
        unread={dot.unread}
        go={(path) => (inTabStack ? router.push(path) : router.dismissTo(HOME_TAB_PATH + path))}
      />
    </>
  );
}

/**
 * Draws the guest's side of the button in one of three forms. The ring holds an icon; pill and
 * label share the same text and colours but differ in padding, and the pill has a minimum height
 * and its own testID.
 */
function GuestFace({
  locale,
  form,
  testID,
}: {
  locale: LocaleCode;
  form: GuestForm | 'label';
  testID: string;
}) {
  const { colors } = useTheme();
  if (form === 'icon') {
    return (
      <View style={[styles.ring, { borderColor: colors.border }]} testID={`${testID}-guest-icon`}>
        <PersonIcon size={18} color={colors.textSecondary} />
      </View>
    );
  }
  return (
    <View
      style={[form === 'pill' ? styles.pill : styles.label, { backgroundColor: colors.text }]}
      testID={form === 'pill' ? `${testID}-pill` : undefined}
    >
      <Text {...CHROME_TEXT} numberOfLines={1} style={[Type.smallSemibold, { color: colors.background }]}>
        {t(locale, 'nav.signIn')}
      </Text>
    </View>
  );
}

function Dot({ attention, size, testID }: { attention: boolean; size: Size; testID: string }) {
  const { colors } = useTheme();
  // Gives 12 or 14 px in a bar and 10 or 12 px when compact. The 2 px border lies inside that
  // size, so a 14 px dot shows 10 px of colour.
  const diameter = (size === 'bar' ? 12 : 10) + (attention ? 2 : 0);
  // Moves the larger dot outwards by 1 px, so its centre stays put. In a bar that is 9 + 6 = 15 or
  // 8 + 7 = 15; compact, it is 9 + 5 = 14 or 8 + 6 = 14. Change the diameter's step and this one
  // together.
  const inset = attention ? 8 : 9;
  return (
    <View
      aria-hidden
      style={{
        position: 'absolute',
        top: inset,
        end: inset,
        width: diameter,
        height: diameter,
        borderRadius: diameter / 2,
        borderWidth: 2,
        borderColor: colors.background,
        backgroundColor: attention ? colors.danger : colors.textMuted,
      }}
      testID={testID}
    />
  );
}

/**
 * Both forms announce themselves politely, so a screen reader finishes its current speech first.
 * The compact icon has no text and needs the phrase as its label; the chip shows the same phrase
 * as text.
 */
function OfflineMark({ locale, size }: { locale: LocaleCode; size: Size }) {
  const { colors } = useTheme();
  const said = t(locale, 'notice.offline.chip');
  if (size === 'compact') {
    return (
      <View
        accessible
        accessibilityRole="text"
        accessibilityLabel={said}
        aria-live="polite"
        style={styles.offlineIcon}
        testID="appbar-offline"
      >
        <CloudOffIcon size={20} color={colors.textSecondary} />
      </View>
    );
  }
  return (
    <View
      aria-live="polite"
      style={[styles.offlineChip, { borderColor: colors.border, backgroundColor: colors.surfaceElevated }]}
      testID="appbar-offline"
    >
      <Text style={[styles.offlineText, { color: colors.textSecondary }]}>{said}</Text>
    </View>
  );
}

/**
 * The box sets minimum sizes and no fixed ones, so the wider sign-in label can stretch it. The
 * ring's radius is half its 28 px side, which makes it round.
 */
const styles = StyleSheet.create({
  box: {
    minWidth: ACCOUNT_AFFORDANCE_BOX,
    minHeight: ACCOUNT_AFFORDANCE_BOX,
    alignItems: 'center',
    justifyContent: 'center',
  },
  ring: {
    width: 28,
    height: 28,
    borderRadius: 14,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pill: {
    minHeight: ACCOUNT_GUEST_PILL_HEIGHT,
    paddingHorizontal: 14,
    justifyContent: 'center',
    borderRadius: Radius.lg,
  },
  label: { paddingVertical: Spacing.two, paddingHorizontal: Spacing.three, borderRadius: Radius.lg },
  offlineIcon: {
    width: ACCOUNT_OFFLINE_ICON_WIDTH,
    height: ACCOUNT_AFFORDANCE_BOX,
    alignItems: 'center',
    justifyContent: 'center',
  },
  offlineChip: {
    marginEnd: Spacing.two,
    paddingHorizontal: Spacing.two,
    paddingVertical: 3,
    borderWidth: HAIRLINE,
    borderRadius: Radius.full,
  },
  offlineText: { fontFamily: FontFamily.medium, fontSize: FontSize.caption },
});
