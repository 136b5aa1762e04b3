/*
 * Hands one ads runtime to the component tree by context and, through `mountAdsRuntime`, to code
 * outside React, and builds on it a banner slot and a gate that holds a screen back until its ad
 * is over. Without a provider the context yields `NO_ADS`: slots draw nothing and gates start
 * open. Gates share their marks with `runAfterAd`, so an action whose press has just had its ad
 * meets no second one on arrival.
 */
import { usePathname } from 'expo-router';
import { createContext, use, useEffect, useLayoutEffect, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useOptionalTheme } from '../design/theme/ThemeProvider';
import { actionIsGated, takeActionGated } from './adGates';
import { surfaceFromPath, type AdSurface } from './placements';
import { mountAdsRuntime, NO_ADS, type AdsRuntime } from './runtime';

const AdsContext = createContext<AdsRuntime>(NO_ADS);

export function AdsRuntimeProvider({ runtime, children }: { runtime: AdsRuntime; children: ReactNode }) {
  // A layout effect, so the runtime is mounted before the passive effects of the children run.
  useLayoutEffect(() => mountAdsRuntime(runtime), [runtime]);
  return <AdsContext value={runtime}>{children}</AdsContext>;
}

export function useAds(): AdsRuntime {
  return use(AdsContext);
}

/** The banner of `surface`, or of whatever screen is shown. */
export function AdSlot({ surface, bottom = 0 }: { surface?: AdSurface; bottom?: number }) {
  const ads = useAds();
  if (ads === NO_ADS) return null;
  return surface ? ads.renderBanner(surface, bottom) : <RouteBanner ads={ads} bottom={bottom} />;
}

/**
 * A component of its own because `usePathname` is a hook and `AdSlot` can return before reaching
 * it.
 */
export function RouteBanner({ ads, bottom }: { ads: AdsRuntime; bottom: number }) {
  return ads.renderBanner(surfaceFromPath(usePathname()), bottom);
}

export function useAdGateCleared(action: string): boolean {
  const ads = useAds();
  const [cleared, setCleared] = useState(() => ads === NO_ADS || actionIsGated(action));

  // The gate is taken once, when it is first drawn; a later runtime changes nothing.
  useEffect(() => {
    let gone = false;
    const clear = () => {
      if (!gone) setCleared(true);
    };
    // Taken even if the gate starts open: taking cuts the mark to one second at most, so a later
    // visit gets its ad again.
    const taken = takeActionGated(action);
    if (!cleared) {
      if (taken) queueMicrotask(clear);
      else ads.beforeAction(action, clear);
    }
    // After unmounting, an ad that ends late must not set state.
    return () => {
      gone = true;
    };
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, []);

  return cleared;
}

export function AdGate({ action, children }: { action: string; children: ReactNode }) {
  return useAdGateCleared(action) ? children : <AdGatePlaceholder />;
}

export function AdGatePlaceholder() {
  const theme = useOptionalTheme();
  return <View testID="ad-gate" style={[styles.fill, { backgroundColor: theme?.colors.background }]} />;
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
