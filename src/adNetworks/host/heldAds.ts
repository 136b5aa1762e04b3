/*
 * Decides whether the ads waiting in the pools have died, and clears them away if so. `areDead`
 * asks the watch when it is armed and otherwise goes by the time away; a yes starts the drop, and
 * the answer stays yes until the drain is over.
 */
import type { AdCoordinator } from '../../ads/coordinator';
import { breadcrumb } from '../../core/logger';
import type { AdPool } from '../network';
import { armRendererWatch, disarmRendererWatch, drainPools, heldAdsAreDead } from './deadAds';
import { traceAdsLine } from './timings';

type Held = {
  /** Destroys what was taken out of the pools and not shown yet. */
  drop(): void;
  pools(): readonly AdPool[];
};

/** Looks after the full-screen ads that wait in the app, and lets none show that has died. */
export function createHeldAds(coordinator: AdCoordinator, held: Held) {
  let on = false;
  let mayWatch = false;
  let watch: 'off' | 'arming' | 'armed' = 'off';
  let draining = false;

  async function arm(): Promise<void> {
    if (!on || !mayWatch || watch !== 'off') return;
    watch = 'arming';
    const armed = await armRendererWatch();
    // The switch may have gone off during the await; a watch armed too late is disarmed again.
    watch = armed && on ? 'armed' : 'off';
    if (armed && !on) await disarmRendererWatch();
  }

  async function drop(why: 'renderer' | 'away'): Promise<void> {
    draining = true;
    held.drop();
    const pools = held.pools();
    breadcrumb('ADS', 'held full-screen ads dropped', { why, pools: pools.length });
    if (why === 'renderer') {
      // `arm` does nothing unless the state is `off`, so it is reset first.
      watch = 'off';
      void arm();
    }
    const ads = await drainPools(pools);
    draining = false;
    traceAdsLine('dead ads drained');
    breadcrumb('ADS', 'dead ads drained', { why, ads });
  }

  return {
    follow(rescueOn: boolean, adsMayWait: boolean) {
      on = rescueOn;
      mayWatch = adsMayWait;
      if (on) void arm();
      else if (watch === 'armed') {
        watch = 'off';
        void disarmRendererWatch();
      }
    },
    rearmWatch: () => void arm(),
    /** Also while the dead ones are being cleared away. */
    areDead(awayMs = 0): boolean {
      // While an ad is showing, the watch is not asked, so its word is left for a later call.
      if (!on || coordinator.showing() !== null) return false;
      if (draining) return true;
      const watched = watch === 'armed';
      if (!heldAdsAreDead(watched, awayMs)) return false;
      void drop(watched ? 'renderer' : 'away');
      return true;
    },
  };
}

export type HeldAds = ReturnType<typeof createHeldAds>;
