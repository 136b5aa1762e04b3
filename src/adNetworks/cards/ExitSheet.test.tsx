/*
 * Checks where the exit sheet gets its ad and when it gives it back. The ads are plain objects
 * with a mocked `destroy`, so each test can count who was released. Opening and closing is done by
 * rendering the same sheet again with another `visible`, and the loads are answered by one shared
 * mock.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text, View } from 'react-native';

import { InApp } from '../../../tools/jest/inApp';
import { logger } from '../../core/logger';
import type { ExitDialogProps } from '../network';
import { ExitSheet } from './ExitSheet';

type Ad = { title: string; destroy: jest.Mock };
const makeAd = (title: string): Ad => ({ title, destroy: jest.fn() });
const load = jest.fn<Promise<Ad>, [string, boolean]>();

const ads = {
  name: 'ad',
  load,
  // Only the frame and the headline are drawn. The null parts also make the sheet cope with an ad
  // that lacks them.
  partsOf: ({ title }: Ad) => ({
    frame: (box: object) => <View {...box} />,
    headline: (look: object) => <Text {...look}>{title}</Text>,
    advertiser: null,
    body: null,
    callToAction: null,
    icon: null,
    media: null,
  }),
};

/**
 * By default the sheet is closed and has no unit, so it loads nothing until a test passes one.
 */
function dialog(props: Partial<ExitDialogProps<Ad>>) {
  const copy = { title: 'Leave?', body: '', exit: 'Exit', stay: 'Stay', adLabel: 'Ad' };
  const nothing = () => {};
  return (
    <ExitSheet
      {...{ ads, copy, locale: 'en', visible: false, unitId: null }}
      onExit={nothing}
      onStay={nothing}
      onAdClicked={nothing}
      {...props}
    />
  );
}

beforeEach(() => {
  jest.useFakeTimers();
  load.mockReset();
  jest.spyOn(logger, 'warn').mockImplementation();
});

test('a lent ad is there for one opening; without one the question stands alone', () => {
  const ad = makeAd('Lent');
  // Lends one ad and then has none, like a pool that ran dry.
  const takeAd = jest.fn().mockReturnValueOnce(ad).mockReturnValue(null);
  const onExit = jest.fn();
  render(dialog({ takeAd, visible: true, onExit }), { wrapper: InApp });
  expect(screen.getByText('Lent')).toBeOnTheScreen();
  // `visible` is left out here, so it falls back to false and the sheet closes.
  screen.rerender(dialog({ takeAd, onExit }));
  expect(ad.destroy).toHaveBeenCalledTimes(1);
  screen.rerender(dialog({ takeAd, visible: true, onExit }));
  expect(screen.queryByTestId('exit-dialog-ad')).toBeNull();
  fireEvent.press(screen.getByText('Exit'));
  // No load may happen: with `takeAd` given, the sheet does not look for an ad of its own.
  expect([onExit.mock.calls.length, load.mock.calls.length]).toEqual([1, 0]);
});

test('an ad of its own is replaced once it was seen', async () => {
  const [first, second] = [makeAd('First'), makeAd('Second')];
  load.mockResolvedValueOnce(first).mockResolvedValueOnce(second);
  render(dialog({ unitId: 'u' }), { wrapper: InApp });
  // An empty `act` lets the resolved load reach the state before the sheet opens.
  await act(async () => {});
  screen.rerender(dialog({ unitId: 'u', visible: true }));
  expect(screen.getByText('First')).toBeOnTheScreen();
  // Closing after the first ad was seen destroys it and starts the second load.
  screen.rerender(dialog({ unitId: 'u' }));
  await act(async () => {});
  screen.rerender(dialog({ unitId: 'u', visible: true }));
  expect(screen.getByText('Second')).toBeOnTheScreen();
  // The second ad is still on show, so it must be alive.
  expect([first.destroy.mock.calls.length, second.destroy.mock.calls.length]).toEqual([1, 0]);
});

test('five loads that fail are enough until the person moves on', async () => {
  load.mockRejectedValue(new Error('none'));
  render(dialog({ unitId: 'u', rearmKey: '/en' }), { wrapper: InApp });
  // Ten minutes of fake time leave room for further retries, so a count of five shows that the
  // loader has given up.
  await act(() => jest.advanceTimersByTimeAsync(600_000));
  expect(load).toHaveBeenCalledTimes(5);
  // A new `rearmKey` wakes the loader that gave up, which makes the sixth load.
  screen.rerender(dialog({ unitId: 'u', rearmKey: '/en/explore' }));
  await act(async () => {});
  expect(load).toHaveBeenCalledTimes(6);
});
