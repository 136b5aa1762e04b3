import { act, renderHook, waitFor } from '@testing-library/react-native';

import { trouble, type Trouble } from '../../../tools/jest/control';
import { signIn } from '../../../tools/jest/session';
import { usePagedList } from '../../lists/paged/pagedList';
import { apiDelete, apiGet, apiPatch, apiPost } from '../api/apiClient';
import { setDeviceOffline } from '../api/deviceOffline';
import { ApiError } from '../errors';
import { doubtWhatIsShown, shownInDoubt, stayInDoubt } from './inDoubt';
import { useRead } from './useRead';

const change = () => apiPatch('/user/profile', { displayName: 'Robin' });

test.each<[string, Trouble['kind'], () => Promise<unknown>, number]>([
  ['an answer that got lost', 'lost', change, 1],
  ['a body that never ended', 'malformed', () => apiPatch('/user/profile', {}, { expectBody: true }), 1],
  ['a refusal', 'limited', change, 0],
  ['a read', 'broken', () => apiGet('/user/profile'), 0],
  ['what nobody asked for', 'lost', () => apiPatch('/user/profile', {}, { background: true }), 0],
  ['a question that is posted', 'lost', () => apiPost('/library/overlay', {}, { changesNothing: true }), 0],
  ['a write that was cancelled', 'slow', () => apiDelete('/x', { signal: AbortSignal.abort() }), 0],
])('what is shown is in doubt after some failures: %s', async (_, kind, call, times) => {
  await signIn();
  const hear = jest.fn();
  const stop = shownInDoubt.listen(hear);
  await trouble({ kind, times: 1 });
  await expect(call()).rejects.toBeTruthy();
  stop();
  expect(hear).toHaveBeenCalledTimes(times);
});

/** A reader and a list of what the backend keeps, which both can be made to fail. */
function openPage() {
  const backend = { says: 'old', fails: false };
  const answer = async () => {
    if (backend.fails) await apiGet('/user/profile');
    return backend.says;
  };
  const onRefreshError = jest.fn();
  const { result } = renderHook(() => ({
    read: useRead('it', answer),
    list: usePagedList(async () => ({ items: [await answer()], page: 0, totalPages: 1, totalElements: 1 }), {
      queryKey: 'it',
      keyOf: (row) => row,
      locale: 'en',
      onRefreshError,
    }),
  }));
  const shown = () => [result.current.read.value, result.current.list.items[0]];
  return { backend, result, shown, onRefreshError };
}

test('a write without an answer has everything read again, in silence and once there is a connection', async () => {
  await signIn();
  const { backend, result, shown, onRefreshError } = openPage();
  await waitFor(() => expect(shown()).toEqual(['old', 'old']));

  backend.says = 'new';
  backend.fails = true;
  await trouble({ kind: 'lost', method: 'PATCH' });
  await trouble({ kind: 'broken', method: 'GET' });
  await act(() => change().catch(() => undefined));
  await waitFor(() => expect(result.current.list.refreshing).toBe(false));
  expect(shown()).toEqual(['old', 'old']);
  expect(result.current.read).toMatchObject({ phase: 'ready', isRefreshing: false });
  expect(onRefreshError).not.toHaveBeenCalled();

  backend.fails = false;
  act(() => setDeviceOffline(true));
  act(() => setDeviceOffline(false));
  await waitFor(() => expect(shown()).toEqual(['new', 'new']));
});

test('each outage is made up for, however many there were before', () => {
  jest.useFakeTimers();
  const hear = jest.fn();
  const stop = shownInDoubt.listen(hear);
  for (let outage = 1; outage <= 6; outage += 1) {
    stayInDoubt();
    jest.advanceTimersByTime(600_000);
    expect(hear).toHaveBeenCalledTimes(outage);
  }
  stop();
  jest.useRealTimers();
});

test('what isn’t there is still not there when it can’t be asked for again', async () => {
  const read = jest.fn().mockRejectedValueOnce(new ApiError({ status: 404 }));
  read.mockRejectedValue(new ApiError({ status: 502 }));
  const { result } = renderHook(() => useRead('it', read));
  await waitFor(() => expect(result.current.phase).toBe('error'));
  await act(async () => doubtWhatIsShown());
  expect(read).toHaveBeenCalledTimes(2);
  expect(result.current.error).toMatchObject({ status: 404 });
});
