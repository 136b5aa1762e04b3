import { LIST_AD_EVERY, type AdSurface } from '../../ads/placements';
import type { AdsRuntime } from '../../ads/runtime';
import { LIST_AD_DECIDE_MARGIN_ROWS, type ListAdCandidate, type ListAdStore } from './listAds';

type Setting = {
  ads: AdsRuntime;
  surface: AdSurface | undefined;
  candidates: readonly ListAdCandidate[];
  columns: number;
};
type Seen = { lastVisible: number; count: number };

const MIN_GAP_ITEMS = Math.ceil(LIST_AD_EVERY / 2);
const FIRST_WINDOW_ROWS = 10;

/** Fills a list's ad places as it scrolls. Until the list has been seen, only its first screens are filled. */
export function createListAdPlacer(store: ListAdStore) {
  let setting: Setting | null = null;
  let seen: Seen | null = null;
  let hadRows = false;

  const pass = () => {
    if (!setting?.surface || setting.candidates.length === 0) return;
    const { ads, surface, candidates, columns } = setting;
    const take = () => ads.takeListAd(surface);
    if (!hadRows) {
      const viewport = {
        lastVisible: null,
        window: FIRST_WINDOW_ROWS * columns,
        margin: 0,
        minGap: MIN_GAP_ITEMS,
      };
      store.decide(candidates, viewport, 'retry', take);
    } else if (seen) {
      const margin = LIST_AD_DECIDE_MARGIN_ROWS * columns;
      const viewport = { lastVisible: seen.lastVisible, window: seen.count, margin, minGap: MIN_GAP_ITEMS };
      store.decide(candidates, viewport, 'retry', take);
    }
  };

  return {
    pass,
    /** What the list has drawn; `hasRows` counts from the next pass on. */
    update(next: Setting, hasRows: boolean) {
      setting = next;
      pass();
      hadRows = hasRows;
    },
    see(next: Seen) {
      seen = next;
      pass();
    },
    leave() {
      hadRows = false;
    },
  };
}
