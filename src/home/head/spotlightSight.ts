import { createStore } from '../../core/state/store';

/** Whether the spotlight can be seen: it rests while it is scrolled away. Until it is laid out, it counts as seen. */
export function createSpotlightSight() {
  const inView = createStore(true);
  let offset = 0;
  let bottom = Infinity;
  const look = () => inView.set(offset < bottom);
  return {
    inView,
    scrolledTo(next: number) {
      offset = next;
      look();
    },
    laidOutTo(next: number) {
      bottom = next;
      look();
    },
  };
}

export type SpotlightSight = ReturnType<typeof createSpotlightSight>;
