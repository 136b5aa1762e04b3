import type { AdMiss, PoolPoller } from '../interstitialRouter';
import type { AdPool } from '../networks/network';

/** Asks a pool for its ad, and remembers why it has none. Made with the pool, so that no failure is missed. */
export function createPoolPoller(pool: AdPool): PoolPoller {
  let miss: { kind: AdMiss; at: number; told: boolean } | null = null;
  pool.addListener((event) => {
    const kind = event.type === 'error' && event.reason.endsWith('no-fill') ? 'no-fill' : 'error';
    miss = event.type === 'available' ? null : { kind, at: Date.now(), told: false };
  });

  const poll = async () => {
    const answer = await pool.poll();
    return answer.status === 'filled' ? answer.ad : null;
  };
  return Object.assign(poll, {
    pool,
    lastMiss(since?: number, until?: number): AdMiss | null {
      const next = pool.nextLoadAt();
      if (until !== undefined && next !== null && next > until) return 'no-fill';
      if (!miss || (since !== undefined && miss.at < since)) return null;
      if (miss.kind === 'error' && miss.told) return null;
      miss.told = true;
      return miss.kind;
    },
  });
}
