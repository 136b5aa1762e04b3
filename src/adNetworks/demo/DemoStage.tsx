/*
 * Draws whatever full-screen ad the `stage` store holds, above the rest of the app. An ad reports
 * that it opened once it is mounted, and ends through its own `close`, which empties the store and
 * settles the promise of `putOnStage`. The close button, the back press and a return to the app
 * all lead there, each with whether the reward was earned. A rewarded ad counts down first, and
 * closing it early earns nothing.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useStore } from '../../core/state/store';
import { useSafeArea } from '../../design/contentInsets';
import { CloseIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { RootOverlay } from '../../design/toast/RootOverlay';
import { onAppActive } from '../../device/appState';
import { onBackPress } from '../../device/backPress';
import { AdPicture, DemoBadge } from './demoParts';
import { stage, type StageAd } from './stage';

const REWARD_AFTER_S = 3;

/** The demonstration network's full-screen ads, over the whole app. */
export function DemoStage() {
  // The store holds null between ads, and then nothing is drawn.
  const ad = useStore(stage);
  return ad && <FullScreenAd ad={ad} />;
}

function FullScreenAd({ ad }: { ad: StageAd }) {
  const { colors } = useTheme();
  const insets = useSafeArea();
  // Other kinds start at 0, so no timer runs for them, and `earned` stays false because it asks
  // for the rewarded kind too.
  const left = useSecondsLeft(ad.kind === 'rewarded' ? REWARD_AFTER_S : 0);
  const earned = ad.kind === 'rewarded' && left === 0;

  // Runs after the commit, so `opened` is told when the ad has been drawn rather than when it was
  // put in the store.
  useEffect(() => ad.opened(), [ad]);
  useEffect(() => {
    // With 1 s left this closes with false, with 0 s left with true. A second call does no harm:
    // the ad's `close` returns early once the store no longer holds it.
    const close = () => ad.close(earned);
    const stopBack = onBackPress(() => {
      close();
      return true;
    });
    // Whoever left the app through its ad comes back to the app, not to the ad.
    const stopReturn = onAppActive(close);
    // `earned` is a dependency, so both listeners are replaced when the countdown ends. Without
    // that they would go on closing with false.
    return () => {
      stopBack();
      stopReturn();
    };
  }, [ad, earned]);

  return (
    <RootOverlay>
      <View
        aria-modal
        style={[
          styles.window,
          {
            backgroundColor: colors.background,
            paddingTop: insets.top + Spacing.two,
            paddingBottom: insets.bottom + Spacing.four,
          },
        ]}
        testID={`demo-ad-${ad.kind}`}
      >
        <View style={styles.bar}>
          <DemoBadge />
          <Text style={[Type.small, styles.status, { color: colors.textSecondary }]} testID="demo-ad-status">
            {ad.kind !== 'rewarded' ? '' : earned ? 'Reward earned' : `Reward in ${left} s`}
          </Text>
          <Pressable
            ripple="borderless"
            role="button"
            aria-label="Close ad"
            onPress={() => ad.close(earned)}
            style={styles.close}
            testID="demo-ad-close"
          >
            <CloseIcon size={24} color={colors.text} />
          </Pressable>
        </View>
        <View style={[styles.card, { backgroundColor: colors.surface, borderColor: colors.border }]}>
          <AdPicture style={styles.picture} />
          <View style={styles.words}>
            <Text accessibilityRole="header" style={[Type.h3, { color: colors.text }]}>
              Your message here
            </Text>
            <Text style={[Type.sub, { color: colors.textSecondary }]}>
              The demonstration network holds this place for a full-screen ad.
            </Text>
          </View>
        </View>
      </View>
    </RootOverlay>
  );
}

/**
 * Counts down to 0 with one timer per second: from 3 it gives 3, 2, 1, 0, and at 0 sets no further
 * timer. `from` is read at mounting alone, as the first state.
 */
function useSecondsLeft(from: number): number {
  const [left, setLeft] = useState(from);
  useEffect(() => {
    if (left === 0) return undefined;
    const timer = setTimeout(() => setLeft(left - 1), 1_000);
    // Stops the pending second when the ad goes away before the end.
    return () => clearTimeout(timer);
  }, [left]);
  return left;
}

/**
 * The status text takes the free width even when empty, which keeps the close button at the end of
 * the bar. The picture takes the height that the words leave.
 */
const styles = StyleSheet.create({
  window: { ...StyleSheet.absoluteFill, paddingHorizontal: Spacing.three, gap: Spacing.three },
  bar: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two, minHeight: MIN_TOUCH_TARGET },
  status: { flex: 1 },
  close: {
    width: MIN_TOUCH_TARGET,
    height: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
    marginEnd: -Spacing.two,
  },
  card: { flex: 1, borderRadius: Radius.xl, borderWidth: HAIRLINE, overflow: 'hidden' },
  picture: { flex: 1 },
  words: { padding: Spacing.four, gap: Spacing.two },
});
