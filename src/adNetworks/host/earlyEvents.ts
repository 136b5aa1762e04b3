import { coldStartAdSettled } from '../../ads/coldStartHold';
import type { AdPool } from '../network';

/** What the first pool told before the app was there to listen. */
export type EarlyAppOpenEvent = { type: 'available' } | { type: 'error'; reason?: string };

/** So many tell that nobody listens. */
const MOST_EVENTS = 8;

export function createEarlyEvents() {
  let events: EarlyAppOpenEvent[] = [];
  let stop = () => {};
  const drop = () => {
    stop();
    stop = () => {};
    events = [];
  };

  return {
    /** They matter while the launch may still show an ad. */
    record(pool: AdPool) {
      drop();
      if (coldStartAdSettled() || !pool.addListener) return;
      stop = pool.addListener(({ type, error }) => {
        if (type !== 'available' && type !== 'error') return;
        const { reason } = error ?? {};
        events.push(type === 'available' ? { type } : { type, ...(reason !== undefined && { reason }) });
        if (coldStartAdSettled() || events.length >= MOST_EVENTS) drop();
      });
    },
    take(): EarlyAppOpenEvent[] {
      const taken = events;
      drop();
      return taken;
    },
  };
}
