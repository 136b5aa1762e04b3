/*
 * Runs the provider inside a router against false Google and MAX modules, and checks the order of
 * consent and start, the reward's nonce, and the end of ads after a withdrawal. The pipeline
 * starts once per process, so the tests share it and their order counts: the first one sees the
 * launch and its ad. A full-screen ad moves on when a test tells the false MAX an event.
 */
import { consent, google } from '../../../tools/jest/falseGoogleAds';
import { max, MAX_UNITS, tellMax } from '../../../tools/jest/falseMaxAds';
import { act, waitFor } from '@testing-library/react-native';
import { Slot } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

import { InApp } from '../../../tools/jest/inApp';
import { armColdStartAdHold } from '../../ads/coldStartHold';
import { currentAdsRuntime } from '../../ads/runtime';
import { getDownloadDeviceToken } from '../../core/api/downloadDeviceToken';
import { MaxSdkProvider } from './MaxSdkProvider';
import { maxPipelineSnapshot } from './pipeline';

const shown = (unit: string) =>
  waitFor(() => expect(max.show.mock.calls.map(([shownUnit]) => shownUnit)).toContain(unit));
const loaded = (unit: string) =>
  waitFor(() => expect(max.load.mock.calls.map(([loadedUnit]) => loadedUnit)).toContain(unit));

// The launch waits for its ad.
beforeAll(() => armColdStartAdHold());
beforeEach(() => {
  renderRouter(
    {
      _layout: () => (
        <InApp>
          <MaxSdkProvider app="lumora">
            <Slot />
          </MaxSdkProvider>
        </InApp>
      ),
      '[locale]/index': () => null,
    },
    { initialUrl: '/en' },
  );
  // The router's test library stops the clock.
  jest.useRealTimers();
});

test('MAX hears what the person allowed before it starts, and the app opens with its ad', async () => {
  await loaded(MAX_UNITS.app_open);
  // Jest numbers the calls of all mocks in one sequence, so first calls of different mocks can be
  // compared. setDoNotSell is the later of the two flags, so it stands for both.
  const [told, started] = [max.setDoNotSell, max.initialize].map(
    (call) => call.mock.invocationCallOrder[0] ?? 0,
  );
  expect(told).toBeLessThan(started ?? 0);
  // Both flags are true for consent obtained where the GDPR does not apply.
  expect([max.setHasUserConsent.mock.lastCall, max.setDoNotSell.mock.lastCall]).toEqual([[true], [true]]);

  act(() => tellMax('app_open', 'LOADED', MAX_UNITS.app_open));
  await shown(MAX_UNITS.app_open);
  // The ad is played to its end, so that the next tests do not start behind an open one.
  await act(async () => {
    for (const event of ['DISPLAYED', 'HIDDEN'] as const) tellMax('app_open', event, MAX_UNITS.app_open);
  });
});

test('a reward is earned with the nonce that the backend gave', async () => {
  await loaded(MAX_UNITS.int_to_details);
  await getDownloadDeviceToken();
  const result = currentAdsRuntime().requestRewardedReset('DOWNLOAD_BONUS');
  // No LOADED is told for this unit: the session first asks whether an ad is ready, and a yes
  // counts as loaded.
  await shown(MAX_UNITS.rewarded_handoff_reset);
  expect(max.show).toHaveBeenLastCalledWith(
    MAX_UNITS.rewarded_handoff_reset,
    'rewarded_int_handoff_bonus',
    expect.stringMatching(/^[\da-f-]{36}$/),
  );
  await act(async () => {
    for (const event of ['DISPLAYED', 'RECEIVED_REWARD', 'HIDDEN'] as const)
      tellMax('rewarded', event, MAX_UNITS.rewarded_handoff_reset);
    expect(await result).toEqual({ kind: 'applied' });
  });
});

test('whoever takes their consent back sees no more ads', async () => {
  await loaded(MAX_UNITS.int_to_details);
  // An interstitial is ready before the withdrawal, so an empty slot cannot explain the missing ad
  // below.
  act(() => tellMax('interstitial', 'LOADED', MAX_UNITS.int_to_details));
  google.showPrivacyOptionsForm.mockResolvedValueOnce({ ...consent, canRequestAds: false });
  act(() => currentAdsRuntime().openPrivacyOptions());
  await waitFor(() => expect(maxPipelineSnapshot()).toMatchObject({ canRequest: false, appOpenPool: null }));
  expect([max.setHasUserConsent.mock.lastCall, max.setDoNotSell.mock.lastCall]).toEqual([[false], [true]]);
  // Forgets earlier shows, so that the zero below counts this navigation alone.
  max.show.mockClear();
  const proceed = jest.fn();
  currentAdsRuntime().navigateWithAd('home', 'details', 'push', proceed);
  expect([proceed.mock.calls.length, max.show.mock.calls.length]).toEqual([1, 0]);
});
