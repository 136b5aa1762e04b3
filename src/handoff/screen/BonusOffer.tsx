/*
 * Shows a card that counts down and then starts a rewarded ad, unless the person skips it or
 * starts it sooner. The outer component decides whether the card exists at all; the card owns the
 * clock and makes sure that watching begins once. The clock runs only while the app is active.
 * Both ways out report to the parent, which has to set `dismissed` for the card to go.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { Pressable } from '../../design/Pressable';
import { actionFill, actionLabel } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { currentAppState, onAppStateChange } from '../../device/appState';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { HandoffAllowance } from '../linkController';

export const BONUS_INTRO_SECONDS = 5;

/** On the day's last download, and only with an ad at hand. */
export function bonusOffered(allowance: HandoffAllowance | null, adReady: boolean | undefined): boolean {
  // Exactly 1, so neither 2 left nor 0 brings the offer. An unknown allowance or an `adReady`
  // still undefined counts as no.
  return allowance?.remaining === 1 && allowance.bonusAvailable && adReady === true;
}

/** Offers one more download for an ad, which starts by itself unless it is skipped. */
export function HandoffBonusOffer({
  locale,
  allowance,
  adReady,
  dismissed,
  onDismiss,
  onShown,
  onWatch,
}: {
  locale: LocaleCode;
  allowance: HandoffAllowance | null;
  adReady?: boolean;
  dismissed: boolean;
  onDismiss: () => void;
  onShown?: () => void;
  onWatch: () => void;
}) {
  // If the ad stops being ready in mid-count, the card unmounts and its timer is cleared. Should
  // the ad come back, a new card starts at 5 and reports `onShown` again.
  if (dismissed || !bonusOffered(allowance, adReady)) return null;
  // Dismisses first, so that the parent has already been told to drop the card when the ad begins.
  const watch = () => {
    onDismiss();
    onWatch();
  };
  return <CountdownCard locale={locale} onShown={onShown} onWatch={watch} onSkip={onDismiss} />;
}

function CountdownCard({
  locale,
  onShown,
  onWatch,
  onSkip,
}: {
  locale: LocaleCode;
  onShown?: () => void;
  onWatch: () => void;
  onSkip: () => void;
}) {
  const { colors } = useTheme();
  const [left, setLeft] = useState(BONUS_INTRO_SECONDS);
  const [active, setActive] = useState(() => currentAppState() === 'active');
  // The button and the end of the countdown can both call `start`. A ref changes at once, without
  // waiting for a render, so the second call finds it set and `onWatch` runs once per card.
  const started = useRef(false);
  const start = () => {
    if (started.current) return;
    started.current = true;
    onWatch();
  };

  // Reads the newest `onShown` while the effect below keeps its empty dependencies; a parent
  // passing a new function on each render therefore doesn't cause a second report.
  const tellShown = useEffectEvent(() => onShown?.());
  useEffect(() => tellShown(), []);

  useEffect(
    () =>
      onAppStateChange((state) => {
        // Leaving the active state reruns the countdown effect, whose cleanup stops the pending
        // second. Someone who leaves at 2 finds the count at 5 on return, not an ad already
        // playing.
        setActive(state === 'active');
        // Whoever comes back gets the whole time to decide.
        if (state === 'active') setLeft(BONUS_INTRO_SECONDS);
      }),
    [],
  );

  const onTimeUp = useEffectEvent(start);
  // Each second is a timer of its own: 5 sets one that leads to 4, and so on until 0 calls
  // `onTimeUp`, about five seconds after the start. A change of `active` or `left` clears the old
  // timer first, so two never run side by side.
  useEffect(() => {
    if (!active) return;
    if (left <= 0) return onTimeUp();
    const timer = setTimeout(() => setLeft(left - 1), 1000);
    return () => clearTimeout(timer);
  }, [active, left]);

  return (
    <View
      accessibilityRole="summary"
      style={[styles.card, { backgroundColor: colors.surfaceElevated, borderColor: colors.border }]}
      testID="handoff-bonus-offer"
    >
      <Text style={[styles.title, { color: colors.text }]}>{t(locale, 'ads.rewardedBonus.offer')}</Text>
      <Text
        aria-live="polite"
        style={[styles.countdown, { color: colors.textMuted }]}
        testID="handoff-bonus-countdown"
      >
        {t(locale, 'ads.rewardedBonus.startsIn', { seconds: Math.max(0, left) })}
      </Text>
      <View style={styles.buttons}>
        <Pressable
          role="button"
          onPress={start}
          style={({ pressed }) => [styles.button, actionFill(colors, pressed)]}
          testID="handoff-bonus-watch"
        >
          <Text {...CHROME_TEXT} style={[styles.label, actionLabel(colors)]}>
            {t(locale, 'ads.rewardedBonus.watch')}
          </Text>
        </Pressable>
        <Pressable
          role="button"
          onPress={onSkip}
          style={[styles.button, styles.outlined, { borderColor: colors.border }]}
          testID="handoff-bonus-skip"
        >
          <Text {...CHROME_TEXT} style={[styles.label, { color: colors.text }]}>
            {t(locale, 'ads.rewardedBonus.skip')}
          </Text>
        </Pressable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: Spacing.one, padding: Spacing.three, borderWidth: 1, borderRadius: Radius.xl },
  title: { fontFamily: FontFamily.semibold, fontSize: FontSize.body },
  countdown: { ...Type.small, lineHeight: 18 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.two, marginTop: Spacing.two },
  button: {
    flexGrow: 1,
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.three,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.md,
  },
  outlined: { borderWidth: 1 },
  label: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub },
});
