/*
 * Checks when held ads count as dead, with a renderer watch and without. `hold` puts the watch
 * into the global modules or takes it out, then starts the keeper on a fake pool; `turn` lets
 * pending promises run, so that arming and draining finish between the checks.
 */
import { createAdCoordinator } from '../../ads/coordinator';
import type { AdPool } from '../network';
import { DEAD_AD_FALLBACK_AWAY_MS } from './deadAds';
import { createHeldAds } from './heldAds';

const watch = {
  arm: jest.fn(async () => true),
  disarm: jest.fn(async () => true),
  takeRendererGone: jest.fn(() => false),
};

/** Six ads wait in the pool. */
function hold({ watched }: { watched: boolean }) {
  Object.assign(globalThis.expo.modules, { LumoraWebViewWatch: watched ? watch : undefined });
  const destroy = jest.fn();
  const pool: AdPool = {
    // Empty only after six ads were destroyed, so it is the drain's cap that stops at four.
    poll: async () =>
      destroy.mock.calls.length < 6 ? { status: 'filled', ad: { format: '', destroy } } : { status: 'empty' },
    addListener: () => () => {},
    destroy: () => {},
  };
  const drop = jest.fn();
  const heldAds = createHeldAds(createAdCoordinator(), { drop, pools: () => [pool] });
  heldAds.follow(true, true);
  return { heldAds, drop, destroy };
}
const turn = () => new Promise(setImmediate);

test('without a watch, half an hour away is too long for an ad', async () => {
  const { heldAds, drop, destroy } = hold({ watched: false });
  await turn();
  // The limit itself counts as too long: 1,799,999 ms is not enough, 1,800,000 is.
  expect([heldAds.areDead(DEAD_AD_FALLBACK_AWAY_MS - 1), heldAds.areDead(DEAD_AD_FALLBACK_AWAY_MS)]).toEqual([
    false,
    true,
  ]);
  // While the dead are cleared away, nothing shows and nothing begins anew.
  expect([heldAds.areDead(), drop.mock.calls.length]).toEqual([true, 1]);
  await turn();
  expect([destroy.mock.calls.length, heldAds.areDead()]).toEqual([4, false]);
});

test('with a watch, only its word counts', async () => {
  const { heldAds, drop } = hold({ watched: true });
  await turn();
  expect(heldAds.areDead(4 * DEAD_AD_FALLBACK_AWAY_MS)).toBe(false);
  watch.takeRendererGone.mockReturnValueOnce(true);
  expect([heldAds.areDead(), drop.mock.calls.length]).toEqual([true, 1]);
  await turn();
  // Once from `follow`, and once more after the drop.
  expect(watch.arm).toHaveBeenCalledTimes(2);
});
