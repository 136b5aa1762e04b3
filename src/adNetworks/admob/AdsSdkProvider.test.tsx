/*
 * Runs the provider inside a router against false Google ads, from the first ad to the withdrawal
 * of consent. The provider is rendered anew for each test, but the modules are not reset, so the
 * pipeline lives on and the order of the tests matters. The first uses the answer queued before
 * any rendering, the next ones rely on pools that were started already, and the last takes consent
 * away for good.
 */
import { consent, google, tellGoogle } from '../../../tools/jest/falseGoogleAds';
import { act, waitFor } from '@testing-library/react-native';
import { Slot } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

import { InApp } from '../../../tools/jest/inApp';
import { currentAdsRuntime } from '../../ads/runtime';
import { getDownloadDeviceToken } from '../../core/api/downloadDeviceToken';
import { AdsSdkProvider } from './AdsSdkProvider';
import { pipelineSnapshot } from './pipeline';

/** One process, from its launch on: the SDK starts once. */

const unit = (placement: string) => `ca-app-pub-1/${placement}`;
/**
 * Any call since the mock was last cleared satisfies this, also one from an earlier test.
 */
const shown = (ad: jest.Mock) => waitFor(() => expect(ad).toHaveBeenCalled());

/**
 * Waits for the pool to be started, then lets pending updates of React finish.
 */
const opened = async (pool: string) => {
  await waitFor(() => expect(google.poolStart.mock.calls.map(([id]) => id)).toContain(pool));
  await act(async () => {});
};

/** The pool has an ad, which the next poll hands out. */
function fill(id: string, requestId: number): void {
  // The queued answer belongs to no pool: whichever polls next gets it. So it is set right before
  // the event that announces the ad.
  google.poolPoll.mockResolvedValueOnce({ filled: true, requestId } as never);
  // The event carries the generation that the pool was started with, so poolStart must have been
  // called for this id before.
  const generation = google.poolStart.mock.calls.find(([pool]) => pool === id)?.[2];
  tellGoogle('pool', id, 0, { type: 'available', responseId: 'r', generation });
}

// Queued before the first rendering, since that starts the SDK; the app open ad is then shown with
// request 1.
beforeAll(() => void google.poolPoll.mockResolvedValueOnce({ filled: true, requestId: 1 } as never));
beforeEach(() => {
  renderRouter(
    {
      _layout: () => (
        <InApp>
          <AdsSdkProvider app="lumora">
            <Slot />
          </AdsSdkProvider>
        </InApp>
      ),
      '[locale]/index': () => null,
    },
    { initialUrl: '/en' },
  );
  // The router's test library stops the clock.
  jest.useRealTimers();
});

test('the app opens with an ad as soon as Google has one', async () => {
  await shown(google.appOpenShow);
  expect(google.initialize).toHaveBeenCalledTimes(1);
  expect(google.appOpenShow.mock.calls[0]?.slice(0, 2)).toEqual([1, unit('app_open')]);
  // The ad is ended here because the following tests run in the same process.
  act(() => tellGoogle('app_open', unit('app_open'), 1, { type: 'opened' }));
  act(() => tellGoogle('app_open', unit('app_open'), 1, { type: 'closed' }));
});

test('a step waits until its ad is closed', async () => {
  await opened('lumora-int_details_to_handoff');
  fill('lumora-int_to_details', 2);
  const proceed = jest.fn();
  currentAdsRuntime().navigateWithAd('home', 'details', 'push', proceed);
  await shown(google.interstitialShow);
  tellGoogle('interstitial', unit('int_to_details'), 2, { type: 'opened' });
  expect(proceed).not.toHaveBeenCalled();
  tellGoogle('interstitial', unit('int_to_details'), 2, { type: 'closed' });
  await waitFor(() => expect(proceed).toHaveBeenCalledTimes(1));
});

test('a reward is earned with the nonce that the backend gave', async () => {
  await opened('lumora-int_details_to_handoff');
  await getDownloadDeviceToken();
  const result = currentAdsRuntime().requestRewardedReset('DOWNLOAD');
  await shown(google.rewardedLoad);
  // The id is made by the code under test, so it is read from the load call; the events below have
  // to name the same request.
  const [id, unitId, options] = google.rewardedLoad.mock.calls[0] as [number, string, unknown];
  expect([unitId, options]).toEqual([
    unit('rewarded_handoff_reset'),
    expect.objectContaining({
      serverSideVerificationOptions: { customData: expect.stringMatching(/^[\da-f-]{36}$/) },
    }),
  ]);
  const tell = (type: string) => tellGoogle('rewarded', unitId, id, { type });
  tell('rewarded_loaded');
  await shown(google.rewardedShow);
  // The promise of the reset is awaited only after the ad has closed, since the result depends on
  // these events.
  await act(async () => {
    ['opened', 'rewarded_earned_reward', 'closed'].forEach(tell);
    expect(await result).toEqual({ kind: 'applied' });
  });
});

test('whoever takes their consent back sees no more ads', async () => {
  await opened('lumora-int_details_to_handoff');
  google.showPrivacyOptionsForm.mockResolvedValueOnce({ ...consent, canRequestAds: false });
  act(() => currentAdsRuntime().openPrivacyOptions());
  await waitFor(() => expect(pipelineSnapshot().canRequest).toBe(false));
  expect(google.poolDestroy.mock.calls.map(([id]) => id)).toEqual(
    expect.arrayContaining(['lumora-app_open', 'lumora-int_to_details', 'lumora-int_details_to_handoff']),
  );
  // From here on the mock counts only what happens after the withdrawal.
  google.interstitialShow.mockClear();
  const proceed = jest.fn();
  currentAdsRuntime().navigateWithAd('home', 'details', 'push', proceed);
  // Checked without waiting: with no ad to show, the step goes on within the call itself.
  expect(proceed).toHaveBeenCalledTimes(1);
  expect(await currentAdsRuntime().requestRewardedReset('DOWNLOAD')).toEqual({ kind: 'no_ad' });
  expect(google.interstitialShow).not.toHaveBeenCalled();
});
