/*
 * Keeps one banner alive for the whole app and lays it over the slot of the active screen. The
 * registry says where the slots are, the reducer decides which unit and size to try, and
 * `useLoading` feeds it timeouts and retries. A loaded banner is revealed by `useReveal`, and its
 * height then goes back through the registry, so that the slot makes room. With no banner in view,
 * the band is hidden but the creative stays mounted.
 */
import { useEffect, useReducer, useState, useSyncExternalStore } from 'react';
import { Animated, Keyboard, StyleSheet, View } from 'react-native';

import {
  activeBannerAnchor,
  BANNER_FADE_MS,
  BANNER_LOAD_TIMEOUT_MS,
  BANNER_MAX_FAILED_CYCLES,
  BANNER_SETTLE_MS,
  bannerBandLayout,
  bannerRetryDelayMs,
  bannerSlotReducer,
  bannerSlotVisible,
  bannerTimerRetryAllowed,
  INITIAL_BANNER_SLOT,
  type BannerRegistry,
  type BannerSlotAction,
  type BannerSlotState,
} from '../../ads/bannerSlots';
import type { AdSurface } from '../../ads/placements';
import { logger } from '../../core/logger';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { ANIMATION_THREAD } from '../../device/animationThread';
import { currentAppState, onAppActive } from '../../device/appState';
import type { AdNetwork } from '../network';

type Props = {
  registry: BannerRegistry;
  network: Pick<AdNetwork, 'Banner' | 'oneBannerSize'>;
  unitFor: (surface: AdSurface) => string | null;
  onClicked: () => void;
};

/** Loaded where the screen itself has no banner, to have one ready. */
const FALLBACK_SURFACES: readonly AdSurface[] = ['home', 'explore', 'details', 'search', 'handoff'];

/** The one banner of the app. It lies over the room that the focused screen keeps for it. */
export function BannerHost({ registry, network, unitFor, onClicked }: Props) {
  const { Banner, oneBannerSize } = network;
  const { colors } = useTheme();
  const anchors = useSyncExternalStore(registry.subscribe, registry.anchors, registry.anchors);
  const anchor = activeBannerAnchor(anchors);
  const activeUnit = anchor && unitFor(anchor.surface);
  // On a screen without a banner unit, the first fallback surface that has one is used: `explore`
  // if `home` has none. Null when none of them has.
  const unit = activeUnit ?? FALLBACK_SURFACES.map(unitFor).find((each) => each !== null) ?? null;

  const [slot, tell] = useReducer(bannerSlotReducer, INITIAL_BANNER_SLOT);
  // The height is stored with the attempt it belongs to. If attempt 3 reported 60, attempt 4
  // counts as 0 high until it reports its own, so an old height never makes room for a new banner.
  const [creative, setCreative] = useState({ attempt: 0, height: 0 });
  useEffect(() => tell({ type: 'surface', unit }), [unit]);
  useLoading(slot, tell);
  const anchorId = anchor?.id ?? null;
  // Asks the slot to go on when a screen with a banner comes up, rather than leaving it to the
  // retry timer.
  useEffect(() => {
    if (anchorId !== null && activeUnit !== null) tell({ type: 'nudge' });
  }, [anchorId, activeUnit]);

  const typing = useKeyboardUp();
  const height = creative.attempt === slot.attempt ? creative.height : 0;
  const resize = (next: number) => {
    // A height of 0 or less is ignored, so the last good one stays.
    if (next > 0) setCreative({ attempt: slot.attempt, height: next });
  };
  // `inView` depends on the screen and the keyboard, and goes to the network's banner as well.
  // `mayShow` also needs a height, since there is no room to make without one.
  const inView = bannerSlotVisible(slot, activeUnit !== null) && !typing;
  const mayShow = inView && height > 0;
  const { shown, opacity } = useReveal(mayShow, slot.attempt);
  const band = bannerBandLayout(shown, height);
  // While nothing is shown the anchor is null, so no slot keeps room for a hidden banner.
  useEffect(
    () => registry.setBand({ anchorId: shown ? anchorId : null, height: band.height }),
    [registry, shown, anchorId, band.height],
  );

  // No surface has a unit, so there is nothing to load.
  if (slot.unit === null) return null;
  // The key on the attempt mounts a fresh `Banner` for each try, and during `waiting` there is
  // none. A banner that isn't shown yet is still mounted, because mounting is what loads it.
  return (
    <View
      aria-hidden={!shown}
      style={[
        styles.band,
        { bottom: anchor?.bottom ?? 0, height: band.height, backgroundColor: colors.background },
      ]}
    >
      <Animated.View style={[styles.creative, { top: band.creativeTop, opacity }]} testID="ads-banner-band">
        {slot.phase !== 'waiting' && (
          <Banner
            key={slot.attempt}
            unit={slot.unit}
            size={slot.size}
            inView={inView}
            onLoaded={(loaded) => {
              // The height is stored along with the news of the load; without it `mayShow` would
              // stay false.
              resize(loaded);
              tell({ type: 'loaded' });
            }}
            onResized={resize}
            onFailed={(error) => {
              logger.warn('ADS', `banner failed to load (${slot.size})`, error);
              tell({ type: 'failed' });
              // The slot would try a smaller one at once.
              if (oneBannerSize && slot.size === 'large' && slot.failures === 0) tell({ type: 'failed' });
            }}
            onClicked={onClicked}
          />
        )}
      </Animated.View>
      {band.divider && (
        <View style={[styles.divider, { backgroundColor: colors.border }]} testID="ads-banner-divider" />
      )}
    </View>
  );
}

/** Ends loads that never answer, and tries again: by the clock for a while, and when the person comes back. */
function useLoading(slot: BannerSlotState, tell: (action: BannerSlotAction) => void): void {
  const { phase, attempt, failures } = slot;

  // `attempt` is a dependency, so a new try gets the full time even if the phase stays `loading`.
  useEffect(() => {
    if (phase !== 'loading') return undefined;
    const timer = setTimeout(() => {
      logger.warn('ADS', 'banner load never answered; retrying on the backoff');
      tell({ type: 'stalled' });
    }, BANNER_LOAD_TIMEOUT_MS);
    return () => clearTimeout(timer);
  }, [phase, attempt, tell]);

  useEffect(() => {
    // After `BANNER_MAX_FAILED_CYCLES` failures the clock sets no more retries. The nudges, from a
    // return to the app or a screen with a banner, remain.
    if (phase !== 'waiting' || failures >= BANNER_MAX_FAILED_CYCLES) return undefined;
    const timer = setTimeout(() => {
      // The app's state is read when the timer fires. If it forbids a retry, this one is dropped
      // and not set again; the nudge on return takes over. Only `phase` and `failures` come from
      // the slot, the other fields are initial values.
      if (bannerTimerRetryAllowed({ ...INITIAL_BANNER_SLOT, phase, failures }, currentAppState())) {
        tell({ type: 'retry' });
      }
    }, bannerRetryDelayMs(failures));
    return () => clearTimeout(timer);
  }, [phase, failures, tell]);

  useEffect(() => onAppActive(() => tell({ type: 'nudge' })), [tell]);
}

/** The screen makes its room first, then the banner fades in. */
function useReveal(mayShow: boolean, attempt: number) {
  const [opacity] = useState(() => new Animated.Value(0));
  // Holds the number of the revealed attempt instead of a flag, so a new attempt starts out hidden
  // without a reset.
  const [revealed, setRevealed] = useState<number | null>(null);
  // Set during rendering, so React renders again at once. The check for null ends that after one
  // round.
  if (!mayShow && revealed !== null) setRevealed(null);

  useEffect(() => {
    // Each change starts from invisible. The banner must then stay showable for `BANNER_SETTLE_MS`
    // before it is revealed; if that ends sooner, the cleanup cancels the timer.
    opacity.setValue(0);
    if (!mayShow) return undefined;
    const timer = setTimeout(() => {
      setRevealed(attempt);
      Animated.timing(opacity, {
        toValue: 1,
        duration: BANNER_FADE_MS,
        useNativeDriver: ANIMATION_THREAD,
      }).start();
    }, BANNER_SETTLE_MS);
    return () => clearTimeout(timer);
  }, [mayShow, attempt, opacity]);

  // Both conditions count: `mayShow` hides the banner in the same render that it turns false, and
  // the comparison keeps a reveal from carrying over to the next attempt.
  return { shown: mayShow && revealed === attempt, opacity };
}

function useKeyboardUp(): boolean {
  // The events tell of changes alone, so a keyboard that is already up at mounting has to be asked
  // for.
  const [up, setUp] = useState(() => Keyboard.isVisible());
  useEffect(() => {
    const listeners = [
      Keyboard.addListener('keyboardDidShow', () => setUp(true)),
      Keyboard.addListener('keyboardDidHide', () => setUp(false)),
    ];
    return () => listeners.forEach((listener) => listener.remove());
  }, []);
  return up;
}

/**
 * The band covers the full width, and `box-none` lets touches beside the creative through to the
 * screen below. Clipping cuts off whatever part of the creative is outside the band.
 */
const styles = StyleSheet.create({
  band: { position: 'absolute', start: 0, end: 0, overflow: 'hidden', pointerEvents: 'box-none' },
  creative: { position: 'absolute', start: 0, end: 0, alignItems: 'center' },
  divider: { position: 'absolute', start: 0, end: 0, bottom: 0, height: HAIRLINE },
});
