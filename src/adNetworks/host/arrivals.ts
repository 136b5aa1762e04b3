/*
 * Turns route changes into interstitials and remembers where the person is. `arrive` compares the
 * surface left with the one reached, then asks for an ad, leaves it to `handoffReady`, or lets the
 * move pass. Presses and actions ask before they navigate, and the arrival that follows takes
 * their mark, so that it does not ask again.
 */
import { consumeAdArrivalSuppression, noteRouteMove, takeActionGated } from '../../ads/adGates';
import { arrivalEarnsAd, browsePlacement, createArrivalTrail, takeBrowseGated } from '../../ads/browseAds';
import {
  interstitialBeforeAction,
  interstitialFor,
  isTabSwitch,
  surfaceFromPath,
  type AdsHomeApp,
  type AdSurface,
} from '../../ads/placements';
import type { AdsRuntime, BrowsePressHooks } from '../../ads/runtime';
import type { InterstitialStep } from './interstitials';

/** Follows the person through the app, and gives each move the one ad that it earns. */
export function createArrivals(
  app: AdsHomeApp,
  firstPath: string,
  showInterstitial: InterstitialStep,
  firstSurface: AdSurface = 'none',
) {
  const trail = createArrivalTrail();
  let surface = firstSurface === 'none' ? surfaceFromPath(firstPath) : firstSurface;
  let path = firstPath;
  /** Where the last arrival was; the first one comes from nowhere and earns nothing. */
  let origin: AdSurface | null = null;
  /** The hand-off screen shows its ad when it is ready. */
  let pendingHandoff: string | null = null;
  // The hand-off path whose ad moment is already spent. It outlives moves to other surfaces, so a
  // return to it can still be recognised.
  let gatedHandoff: string | null = null;

  const navigateWithAd: AdsRuntime['navigateWithAd'] = (from, to, kind, proceed) =>
    showInterstitial(interstitialFor(app, from, to, kind), proceed);

  function arrive(next: string): void {
    const { isBack, previousPath, same } = trail.visit(next);
    if (same) {
      // The marks are matched by path, so they move along when the same screen changes its path;
      // otherwise `handoffReady` would find no match.
      if (pendingHandoff === previousPath) pendingHandoff = next;
      if (gatedHandoff === previousPath) gatedHandoff = next;
      path = next;
      return;
    }

    noteRouteMove();
    const from = origin;
    const to = surfaceFromPath(next);
    path = next;
    origin = to;
    surface = to;
    pendingHandoff = null;
    // Both are spent by this move, whether it would have had an ad or not.
    const suppressed = consumeAdArrivalSuppression();
    const paidByPress = takeBrowseGated(next);

    if (to === 'handoff') {
      const paid = takeActionGated('handoff');
      // Coming back from an accept path to the marked hand-off passes without an ad. Any other
      // unpaid arrival at a hand-off clears the mark.
      const accepted = (previousPath?.includes('/get/accept/') ?? false) && gatedHandoff === next;
      gatedHandoff = paid || accepted ? next : null;
      if (gatedHandoff) return;
    }
    if (from === null || suppressed || !arrivalEarnsAd(from, to, isBack)) return;
    if (to === 'handoff') {
      // Returning from the policy or report page earns nothing. The lookahead wants the word to
      // end there: `/get/policy?x` matches, `/get/policyholder` does not.
      if (!/\/get\/(policy|report)(?=$|[/?])/.test(previousPath ?? '')) pendingHandoff = next;
    } else if (!paidByPress) {
      navigateWithAd(from, to, isTabSwitch(from, to) ? 'tab' : 'push', () => {});
    }
  }

  return {
    arrive,
    navigateWithAd,
    beforeAction: ((action, proceed, prepareWindow, wait) =>
      showInterstitial(
        interstitialBeforeAction(app, action),
        proceed,
        prepareWindow,
        wait,
      )) satisfies AdsRuntime['beforeAction'],
    browsePress(href: string, { go, gated, wait }: BrowsePressHooks) {
      const placement = browsePlacement(app, origin, trail, href);
      if (!placement) {
        go();
        return;
      }
      gated();
      showInterstitial(placement, go, undefined, wait);
    },
    handoffReady() {
      // Due only while the person is still on that path, and cleared at once, so a second call
      // shows nothing.
      const due = pendingHandoff !== null && pendingHandoff === path;
      pendingHandoff = null;
      if (due) navigateWithAd('details', 'handoff', 'push', () => {});
    },
    surface: () => surface,
    setSurface(next: AdSurface) {
      surface = next;
    },
  };
}
