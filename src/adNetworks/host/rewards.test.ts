/*
 * Runs the rewards against the demo network, whose ads appear on `stage`, with a real coordinator.
 * nextAd() waits for such an ad and reports it opened, and each test then closes it or keeps it
 * from coming. The result of request() is checked, and where it matters also the phases and who
 * holds the screen.
 */
import { AppState } from 'react-native';

import { discardDownloadDeviceToken, getDownloadDeviceToken } from '../../core/api/downloadDeviceToken';
import { inAdRecoveryWindow } from '../../ads/adGates';
import { createAdCoordinator } from '../../ads/coordinator';
import { openDemoReward } from '../demo/demoReward';
import { stage } from '../demo/stage';
import { createRewards } from './rewards';

const nextAd = () =>
  new Promise<NonNullable<ReturnType<typeof stage.get>>>((resolve) => {
    const stop = stage.subscribe(() => {
      const ad = stage.get();
      if (!ad) return;
      stop();
      ad.opened();
      resolve(ad);
    });
  });

function setUp() {
  const coordinator = createAdCoordinator();
  const rewards = createRewards('lumora', { openReward: openDemoReward }, coordinator, () => 'handoff');
  // Until follow() is called no kind has a unit, and each request would end in 'no_ad'.
  rewards.follow((kind) => `demo/${kind}`);
  return { coordinator, rewards };
}

beforeEach(async () => {
  // Gives each test a device token fetched anew, on which the reward identity can rest without a
  // login.
  await discardDownloadDeviceToken();
  await getDownloadDeviceToken();
});

test('an ad that was watched to its end resets the allowance, and a quiet time follows', async () => {
  const { coordinator, rewards } = setUp();
  const phases: unknown[] = [];
  rewards.phase.subscribe(() => phases.push(rewards.phase.get()));

  const result = rewards.request('DOWNLOAD');
  const ad = await nextAd();
  // The first request still holds the screen, so this one is refused as busy and adds no phase to
  // the list.
  expect(await rewards.request('DOWNLOAD')).toEqual({ kind: 'no_ad' });
  ad.close(true);
  expect(await result).toEqual({ kind: 'applied' });
  expect(phases).toEqual(['loading', 'confirming', null]);
  expect([inAdRecoveryWindow(), coordinator.showing()]).toEqual([true, null]);
});

test('closing the ad early earns nothing', async () => {
  const { rewards } = setUp();
  const result = rewards.request('DOWNLOAD_BONUS');
  (await nextAd()).close(false);
  expect(await result).toEqual({ kind: 'not_watched' });
});

test('an ad that comes after the person left never shows', async () => {
  // Spied on before the request, so the listener that the attempt adds is among the recorded
  // calls.
  const listen = jest.spyOn(AppState, 'addEventListener');
  const { coordinator, rewards } = setUp();
  const result = rewards.request('DOWNLOAD_BONUS');
  // The phase is set in the same synchronous stretch that starts the attempt, so once it is seen
  // the background listener is in place.
  while (rewards.phase.get() === null) await new Promise(setImmediate);
  for (const [event, listener] of listen.mock.calls) if (event === 'change') listener('background');
  // Leaving counts as not having watched, not as a lack of ads.
  expect(await result).toEqual({ kind: 'not_watched' });
  expect([stage.get(), coordinator.showing()]).toEqual([null, null]);
});

test('without a unit or consent there is no ad', async () => {
  const { rewards } = setUp();
  rewards.follow(() => null);
  expect(await rewards.request('DOWNLOAD')).toEqual({ kind: 'no_ad' });
});
