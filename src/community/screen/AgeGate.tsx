/*
 * Decides whether a visitor sees the community's content, an age question or nothing yet, and
 * draws that question as a page or as a card. The hook keeps no state of its own: it derives the
 * answer on each render from the stored confirmation and the session. Both views only report
 * presses to their host. Once the host passes the hook's confirm to them, a press reaches the
 * store, and the hook hears of it through its subscription.
 */
import { useMemo, useSyncExternalStore } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { useAuth } from '../../core/session/authContext';
import { usePageMember } from '../../core/session/usePageMember';
import { CHROME_TEXT } from '../../design/chromeText';
import { ForumIcon, VerifiedUserIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { actionFill, actionLabel, withAlpha } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { communityAgeGateStore } from '../communityStorage';
import { CommunitySheetFooter } from './buttons';

/**
 * The sizes of the card form, exported so that others can measure with the same numbers. The
 * disc's corner radius is derived from discPx in the styles, 36 / 2 = 18, so it stays a circle
 * when the size changes.
 */
export const AGE_GATE_CARD = Object.freeze({
  radiusPx: 12,
  paddingPx: 15,
  discPx: 36,
  discAlpha: 0.16,
  buttonMinHeightPx: 48,
});

/** Whether to show the community's content, the question, or nothing yet. */
export type CommunityAgeGateState = 'open' | 'pending' | 'ask';

/**
 * Taken from the store once, when the module loads, and called without it, so these functions must
 * not depend on `this`. Their identity stays the same between renders, which keeps
 * useSyncExternalStore from subscribing anew each time and lets the memo below depend on the state
 * alone.
 */
const { passed, markPassed: confirm, subscribe } = communityAgeGateStore;

/** Guests confirm their age once on each phone; members have done so already. */
export function useCommunityGuestAgeGate(enabled: boolean): {
  /**
   * Where the hook is not enabled this is 'open' from the first render, whatever the session says.
   */
  state: CommunityAgeGateState;
  confirm: () => void;
} {
  // The same function serves as client and server snapshot, so both start from what the store
  // answers.
  const hasPassed = useSyncExternalStore(subscribe, passed, passed);
  const { status } = useAuth();
  // Also after their session has ended: what they read and wrote stays open while they sign in.
  const { isMember } = usePageMember();
  // Starts open and closes only for a reason. With the gate enabled and nothing confirmed,
  // 'loading' gives 'pending', even for somebody already known as a member; 'unauthenticated'
  // gives 'ask', but with isMember true it stays 'open'. An authenticated session matches neither
  // case and stays open as well.
  let state: CommunityAgeGateState = 'open';
  if (enabled && !hasPassed) {
    // Comes before the question, so that a member whose session is still being restored doesn't
    // see it flash by.
    if (status === 'loading') state = 'pending';
    else if (status === 'unauthenticated' && !isMember) state = 'ask';
  }
  // Hosts pass it on and read again when it changes.
  return useMemo(() => ({ state, confirm }), [state]);
}

/** In place of a whole screen of the community. */
export function CommunityAgeGate({
  locale,
  onConfirm,
  onDecline,
  topInset = 0,
}: {
  locale: LocaleCode;
  onConfirm: () => void;
  /**
   * Has no default, as this form takes the whole screen and the host has to say where to go
   * instead.
   */
  onDecline: () => void;
  /**
   * Added to the page's own space above, so the content starts at topInset + Spacing.five;
   * paddingTop wins over the general padding of the page style.
   */
  topInset?: number;
}) {
  const { colors } = useTheme();
  return (
    <ScrollView
      style={{ backgroundColor: colors.background }}
      contentContainerStyle={[styles.page, { paddingTop: topInset + Spacing.five }]}
      testID="community-age-gate"
    >
      <View style={styles.column}>
        <ForumIcon size={36} color={colors.textSecondary} />
        <Text
          {...CHROME_TEXT}
          accessibilityRole="header"
          style={[Type.h3, styles.centred, { color: colors.text }]}
        >
          {t(locale, 'community.ageGate.title')}
        </Text>
        <Text style={[Type.sub, styles.centred, { color: colors.textSecondary }]}>
          {t(locale, 'community.ageGate.body')}
        </Text>
        <CommunitySheetFooter
          cancelLabel={t(locale, 'common.notNow')}
          onCancel={onDecline}
          primaryLabel={t(locale, 'community.ageGate.confirm')}
          onPrimary={onConfirm}
          centred
        />
      </View>
    </ScrollView>
  );
}

/** In place of a discussion that stands within another screen. */
export function CommunityAgeGateCard({
  locale,
  heading,
  onConfirm,
}: {
  locale: LocaleCode;
  heading: string;
  /**
   * The one way on from the card. It offers no refusal, since the screen around it stays usable
   * without the discussion.
   */
  onConfirm: () => void;
}) {
  const { colors } = useTheme();
  return (
    <View testID="community-age-gate-card">
      <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
        {heading}
      </Text>
      <View style={[styles.card, { borderColor: colors.border, backgroundColor: colors.surface }]}>
        <View style={styles.head}>
          <View style={[styles.disc, { backgroundColor: withAlpha(colors.accent, AGE_GATE_CARD.discAlpha) }]}>
            <VerifiedUserIcon size={20} color={colors.accent} />
          </View>
          <View style={styles.words}>
            <Text {...CHROME_TEXT} style={[styles.cardTitle, { color: colors.text }]}>
              {t(locale, 'community.ageGate.title')}
            </Text>
            <Text style={[styles.cardBody, { color: colors.textSecondary }]}>
              {t(locale, 'community.ageGate.cardBody')}
            </Text>
          </View>
        </View>
        <Pressable
          haptic="tap"
          accessibilityRole="button"
          onPress={onConfirm}
          style={({ pressed }) => [styles.button, actionFill(colors, pressed)]}
          testID="community-age-gate-confirm"
        >
          <Text {...CHROME_TEXT} style={[styles.buttonLabel, actionLabel(colors)]}>
            {t(locale, 'community.ageGate.confirm')}
          </Text>
        </Pressable>
      </View>
    </View>
  );
}

/**
 * The page grows to fill the scroll view and still scrolls when large text makes it longer. The
 * words beside the disc take the width left over, and minWidth 0 lets them wrap there.
 */
const styles = StyleSheet.create({
  page: { flexGrow: 1, alignItems: 'center', padding: Spacing.four },
  column: { width: '100%', maxWidth: 560, alignItems: 'center', gap: Spacing.three },
  centred: { textAlign: 'center' },
  heading: { fontFamily: FontFamily.semibold, fontSize: 17, marginBottom: Spacing.two },
  card: {
    gap: Spacing.three,
    padding: AGE_GATE_CARD.paddingPx,
    borderWidth: 1,
    borderRadius: AGE_GATE_CARD.radiusPx,
  },
  head: { flexDirection: 'row', gap: Spacing.two + Spacing.one },
  disc: {
    width: AGE_GATE_CARD.discPx,
    height: AGE_GATE_CARD.discPx,
    borderRadius: AGE_GATE_CARD.discPx / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1, minWidth: 0, gap: Spacing.one },
  cardTitle: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub },
  cardBody: { ...Type.small, lineHeight: 19 },
  button: {
    alignSelf: 'stretch',
    minHeight: AGE_GATE_CARD.buttonMinHeightPx,
    paddingHorizontal: Spacing.three,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.md,
  },
  buttonLabel: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub, textAlign: 'center' },
});
