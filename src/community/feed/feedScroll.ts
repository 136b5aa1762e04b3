import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

import { scrollOffsetY } from '../../chrome/header/quickReturn';
import { createStore, patchStore } from '../../core/state/store';
import { backToTopVisibility } from '../../lists/paged/BackToTop';

export type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

export type FeedScrollFlags = {
  showTop: boolean;
  /** The way to the top is drawn from its first need on. */
  topMounted: boolean;
  /** The button for a new post says what it is for. */
  fabExtended: boolean;
};

/** What scrolling changes. Only the two floating buttons hear of it, not the list. */
export function createFeedScrollFlags() {
  const store = createStore<FeedScrollFlags>({ showTop: false, topMounted: false, fabExtended: true });
  return {
    get: store.get,
    subscribe: store.subscribe,
    set(changes: Partial<Pick<FeedScrollFlags, 'showTop' | 'fabExtended'>>): void {
      const { showTop = store.get().showTop, fabExtended = store.get().fabExtended } = changes;
      patchStore(store, { showTop, fabExtended, topMounted: store.get().topMounted || showTop });
    },
  };
}

export type FeedScrollFlagStore = ReturnType<typeof createFeedScrollFlags>;

const FAB_STEP_PX = 4;

/** Follows the list's place in the content. */
export function createFeedScroll(flags: FeedScrollFlagStore) {
  let offset = 0;
  let viewport = 0;
  let moveBar: ((event: ScrollEvent) => void) | null = null;
  return {
    /** The app bar moves along, as long as there is a way to move it. */
    alsoMove(next: ((event: ScrollEvent) => void) | null): void {
      moveBar = next;
    },
    place: () => ({ from: offset, viewport }),
    listener(event: ScrollEvent): void {
      const next = scrollOffsetY(event);
      if (next === undefined) return;
      moveBar?.(event);
      const step = next - offset;
      offset = next;
      const height = event.nativeEvent.layoutMeasurement?.height;
      if (height > 0) {
        viewport = height;
        flags.set({ showTop: backToTopVisibility({ offset }) });
      }
      if (offset <= 0 || step < -FAB_STEP_PX) flags.set({ fabExtended: true });
      else if (step > FAB_STEP_PX) flags.set({ fabExtended: false });
    },
  };
}
