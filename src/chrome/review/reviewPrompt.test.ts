import { act } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';
import { createMMKV } from 'react-native-mmkv';

import { applicationInfo } from '../../device/applicationInfo';
import * as nativeCore from '../../device/nativeCore';
import { prepareOptionalModules } from '../../device/optionalModules';
import * as lastScreen from '../../navigation/lastScreen';
import {
  enableInAppReview,
  IN_APP_REVIEW_STORE_ID,
  noteReviewMoment,
  REVIEW_SETTLE_MS,
} from './reviewPrompt';
import { parseReviewState } from './reviewRules';

function turnTo(state: AppStateStatus) {
  AppState.currentState = state;
  for (const [event, listener] of jest.mocked(AppState.addEventListener).mock.calls) {
    if (event === 'change') listener(state);
  }
}

test('the second launch asks for the review that a hand-off has earned, once the person is back', async () => {
  jest.replaceProperty(applicationInfo, 'version', '1.0');
  jest.spyOn(lastScreen, 'currentRestorableRoute').mockReturnValue('/(tabs)/(home)');
  const ask = jest.spyOn(nativeCore, 'requestInAppReview').mockResolvedValue('completed');
  AppState.currentState = 'active';

  const store = createMMKV({ id: IN_APP_REVIEW_STORE_ID });
  const stored = () => parseReviewState(store.getString('state'));
  store.set('state', '{"launches":1}');

  // As at a real start, the store opens only later.
  enableInAppReview();
  noteReviewMoment('handoff');
  await prepareOptionalModules();
  await act(async () => {});
  expect(stored()).toMatchObject({ launches: 2, owed: true });

  jest.useFakeTimers();
  const returnAfter = (away: () => void = () => {}) => {
    turnTo('background');
    away();
    turnTo('active');
    jest.advanceTimersByTime(REVIEW_SETTLE_MS);
  };
  returnAfter(() => noteReviewMoment('fulfilled-notification'));
  expect(ask).not.toHaveBeenCalled();
  returnAfter();
  expect(ask).toHaveBeenCalledTimes(1);
  expect(stored()).toMatchObject({ owed: false, lastAttemptVersion: '1.0' });

  noteReviewMoment('fulfilled-notification');
  await act(async () => {});
  returnAfter();
  expect(ask).toHaveBeenCalledTimes(1);
});
