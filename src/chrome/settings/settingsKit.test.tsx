/*
 * Checks how settings pages load and fail: first the loader hook alone, through a change of keys,
 * a failed read and a reload, then the page with its error and retry button.
 */
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';

import { InApp } from '../../../tools/jest/inApp';
import { ApiError } from '../../core/errors';
import { Loaded, SettingsScroll } from './settingsPage';
import { useLoader } from './useLoader';

test('other keys show the placeholder at once and keep what was read, also when their read fails', async () => {
  // The answers are used up in this order, one for each read, so an extra read would shift all the
  // later expectations.
  const load = jest
    .fn()
    .mockResolvedValueOnce('old')
    .mockRejectedValueOnce(new ApiError({ status: 400, message: 'No such list' }))
    .mockResolvedValueOnce('new');
  const { result, rerender } = renderHook(
    ({ on }: { on: boolean }) => useLoader(load, 'en', 'TrustedDevices', [on]),
    { initialProps: { on: false } },
  );
  await waitFor(() => expect(result.current).toMatchObject({ phase: 'ready', data: 'old' }));

  // Each render passes a new array with an equal value in it, which must not start another read.
  rerender({ on: false });
  expect(load).toHaveBeenCalledTimes(1);
  rerender({ on: true });
  // Checked without waiting: the phase changes in the same render as the key, while the old data
  // stays available.
  expect(result.current).toMatchObject({ phase: 'loading', data: 'old' });
  await waitFor(() =>
    expect(result.current).toMatchObject({ phase: 'error', data: 'old', error: 'No such list' }),
  );
  act(() => result.current.reload());
  await waitFor(() => expect(result.current).toMatchObject({ phase: 'ready', data: 'new', error: null }));
});

test('a page whose read failed says why and reads again at one press', () => {
  const retry = jest.fn();
  render(
    <SettingsScroll title="Sessions">
      <Loaded locale="en" phase="error" error="No such list" onRetry={retry}>
        {null}
      </Loaded>
    </SettingsScroll>,
    { wrapper: InApp },
  );
  // These queries throw when nothing matches, so each of them is a check in itself.
  screen.getByRole('header', { name: 'Sessions' });
  screen.getByText('No such list');
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  expect(retry).toHaveBeenCalled();
});
