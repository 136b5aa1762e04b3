/*
 * Drives the press guard together with the probe, the link calls and the ads gates, with only
 * `beforeAction` and `navigate` replaced by spies. The cases cover a refused press, a press
 * abandoned by a route move and an allowed one. What each asserts is which of the two spies ran,
 * and what state the press left behind.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { SHOWCASE } from '../../backend/data/showcase';
import { actionIsGated, noteRouteMove } from '../ads/adGates';
import { mountAdsRuntime, NO_ADS } from '../ads/runtime';
import { getDownloadDeviceToken } from '../core/api/downloadDeviceToken';
import { fetchDownloadEncodes, mintDownloadLink } from './downloadLinks';
import { openHandoff, readyAfterProbe, useHandoffProbing } from './pressGuard';
import { peekPressVerdict } from './pressProbe';

const film = SHOWCASE.getSeveral;
const beforeAction = jest.fn(NO_ADS.beforeAction);
const navigate = jest.fn();
let unmount = () => {};

beforeEach(async () => {
  jest.clearAllMocks();
  unmount = mountAdsRuntime({ ...NO_ADS, beforeAction });
  // Without a device token the probe answers "allowed" at once, so the first test could never see
  // a refusal.
  await getDownloadDeviceToken();
});
afterEach(() => unmount());

test('a press beyond the day’s downloads goes on without an ad, and none waits at its end', async () => {
  const [, ...further] = await fetchDownloadEncodes(film);
  for (const { contentVideoId } of further.slice(0, 3)) await mintDownloadLink(film, contentVideoId);
  const ready = jest.fn();
  openHandoff(film, navigate);
  // The first press still holds the guard here, so this one returns at once and its title is never
  // probed.
  openHandoff(SHOWCASE.getOne, () => {});
  await waitFor(() => expect(navigate).toHaveBeenCalledTimes(1));
  expect(peekPressVerdict(film)).not.toBeNull();
  expect(beforeAction).not.toHaveBeenCalled();
  expect(actionIsGated('handoff')).toBe(true);
  readyAfterProbe(film, ready);
  // The kept verdict is "refused", so the callback is dropped without asking again.
  expect(ready).not.toHaveBeenCalled();
});

test('whoever goes elsewhere while a press is worked on is not pulled back', async () => {
  const busy = renderHook(useHandoffProbing).result;
  act(() => openHandoff(film, navigate));
  expect(busy.current).toBe(film);
  // Changes the move count taken at the press; the guard compares the two after the probe.
  noteRouteMove();
  await waitFor(() => expect(busy.current).toBeNull());
  expect(navigate).not.toHaveBeenCalled();
});

test('an allowed press meets its ad, then the files', async () => {
  openHandoff(film, navigate);
  await waitFor(() => expect(navigate).toHaveBeenCalledTimes(1));
  expect(beforeAction).toHaveBeenCalledTimes(1);
});
