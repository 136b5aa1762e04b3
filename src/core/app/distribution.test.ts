import { startActivityAsync } from 'expo-intent-launcher';
import { Linking } from 'react-native';

import { openRateListing, rateListingAvailable } from './distribution';
import { settings } from './settings';

const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
const startActivity = jest.mocked(startActivityAsync);

beforeEach(() => jest.clearAllMocks());

test('two presses open one listing', async () => {
  await Promise.all([openRateListing(), openRateListing()]);
  await openRateListing();
  expect(startActivity).toHaveBeenCalledTimes(2);
  expect(openURL).not.toHaveBeenCalled();
});

test('a phone without the Play Store sees the listing on the web', async () => {
  startActivity.mockRejectedValueOnce(new Error('no activity'));
  await openRateListing();
  expect(openURL).toHaveBeenCalledWith(
    'https://play.google.com/store/apps/details?id=com.tavorina.movieslumora',
  );
});

test.each([
  ['oppo', false],
  ['some-store', false],
  ['samsung', true],
])('a build for %s offers a rating: %p', async (channel, available) => {
  jest.replaceProperty(settings, 'distribution', channel);
  expect(rateListingAvailable()).toBe(available);
  await openRateListing();
  expect(startActivity).not.toHaveBeenCalled();
  expect(openURL).toHaveBeenCalledTimes(available ? 1 : 0);
});
