import type { NativeScrollEvent } from 'react-native';

import { createStore, patchStore } from '../core/state/store';
import { backToTopVisibility } from './paged/BackToTop';
import { glideToTop, type ScrollableList } from './paged/glideToTop';

const FITS_SLACK_PX = 24;

/** What others show of where a list stands. Only they are drawn when it changes, never the list. */
export type ListPlace = { scrolledAway: boolean; fits: boolean; nearEnd: boolean };

type OnViewport = (offset: number, height: number) => void;

/** Follows a list, and moves it. It is near its end when fewer than `endViewports` screens are left. */
export function createListScroll(endViewports: number) {
  const place = createStore<ListPlace>({ scrolledAway: false, fits: false, nearEnd: true });
  let offset = 0;
  let viewport = 0;
  let content = 0;

  const measure = () =>
    patchStore(place, {
      fits: viewport > 0 && content <= viewport + FITS_SLACK_PX,
      nearEnd: viewport <= 0 || content <= 0 || offset + endViewports * viewport >= content,
    });

  return {
    place,
    scrolled({ contentOffset, layoutMeasurement, contentSize }: NativeScrollEvent, onViewport?: OnViewport) {
      offset = contentOffset.y;
      viewport = layoutMeasurement?.height || viewport;
      if (viewport > 0) onViewport?.(offset, viewport);
      patchStore(place, { scrolledAway: backToTopVisibility({ offset }) });
      if (contentSize?.height > 0) content = contentSize.height;
      measure();
    },
    filled(_width: number, height: number) {
      content = height;
      measure();
    },
    laidOut(height: number, onViewport?: OnViewport) {
      viewport = height;
      measure();
      if (height > 0) onViewport?.(offset, height);
    },
    move(
      list: ScrollableList | null,
      target: number,
      { animated, reduceMotion }: { animated: boolean; reduceMotion: boolean },
    ) {
      if (animated) glideToTop(list, { from: offset, target, viewport, reduceMotion });
      else list?.scrollToOffset({ offset: target, animated: false });
      if (target > 0 || (animated && !reduceMotion)) return;
      // The way back goes at once, as the list has.
      offset = 0;
      patchStore(place, { scrolledAway: false });
    },
  };
}
