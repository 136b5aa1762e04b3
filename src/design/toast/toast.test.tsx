import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { ThemeProvider } from '../theme/ThemeProvider';
import { RootOverlay } from './RootOverlay';
import { createSnackbarQueue, type PlatformHost, type SnackbarCall } from './snackbarQueue';
import { createToaster, type ToastOptions, type ToastRecord } from './toaster';
import { ToastProvider, useToast } from './ToastProvider';

const record = (id: number, more: Partial<ToastRecord> = {}): ToastRecord => ({
  id,
  message: `m${id}`,
  tone: 'info',
  durationMs: 4000,
  ...more,
});

afterEach(() => jest.useRealTimers());

test('a screen shows a toast, and its action runs', async () => {
  const undo = jest.fn();
  const Save = () => {
    const toast = useToast();
    return (
      <Text onPress={() => toast.show('Removed', { action: { label: 'Undo', onPress: undo } })}>Remove</Text>
    );
  };
  render(
    <ThemeProvider app="lumora">
      <ToastProvider>
        <Save />
      </ToastProvider>
    </ThemeProvider>,
  );
  fireEvent.press(screen.getByText('Remove'));
  await screen.findByText('Removed');
  fireEvent.press(screen.getByRole('button', { name: 'Undo' }));
  await act(async () => {});
  expect(undo).toHaveBeenCalledTimes(1);
  expect(screen.queryByText('Removed')).toBeNull();
});

describe('toasts drawn by the app', () => {
  beforeEach(() => jest.useFakeTimers());

  test.each<[string, ToastOptions, number]>([
    ['plain', {}, 4000],
    ['with an action', { action: { label: 'Undo', onPress: () => {} } }, 10000],
    ['with a time of its own', { durationMs: 700 }, 700],
  ])('%s: ends by itself', (_, options, duration) => {
    const toaster = createToaster(false);
    toaster.show('Saved', options);
    jest.advanceTimersByTime(duration - 1);
    expect(toaster.shown.get()?.toast.message).toBe('Saved');
    jest.advanceTimersByTime(1);
    expect(toaster.shown.get()).toBeNull();
  });

  test.each<[string, ToastRecord['tone'], ToastRecord['tone'], string]>([
    ['an error comes back over a later info', 'error', 'info', 'first'],
    ['but not over a later error', 'error', 'error', 'second'],
    ['an old info stays gone', 'info', 'success', 'second'],
  ])('after a refused snackbar: %s', (_, first, second, shown) => {
    const toaster = createToaster(true);
    toaster.show('first', { tone: first });
    const failed = toaster.shown.get()?.toast;
    toaster.show('second', { tone: second });
    if (failed) toaster.failed(failed);
    expect(toaster.shown.get()?.toast.message).toBe(shown);
  });
});

describe('the platform snackbar', () => {
  function queue(showSnackbar: PlatformHost['showSnackbar']) {
    const onFailed = jest.fn<void, [ToastRecord]>();
    const snackbars = createSnackbarQueue({ onDone: jest.fn(), onFailed });
    snackbars.setHost({ showSnackbar });
    snackbars.mount();
    return { snackbars, failed: () => onFailed.mock.calls.map(([toast]) => toast.id) };
  }

  beforeEach(() => {
    jest.useFakeTimers();
    jest.spyOn(console, 'log').mockImplementation();
  });

  test('gets what waited for its layout in order, with a duration each time', () => {
    const calls: SnackbarCall[] = [];
    const { snackbars } = queue((call) => {
      calls.push(call);
      return new Promise(() => {});
    });
    snackbars.add(record(1, { tone: 'error' }));
    snackbars.add(record(2, { durationMs: 10000, action: { label: 'Undo', onPress: () => {} } }));
    expect(calls).toEqual([]);
    snackbars.laidOut();
    expect(calls).toEqual([
      { message: 'm1', duration: 'short', withDismissAction: true, actionLabel: undefined },
      { message: 'm2', duration: 'long', withDismissAction: false, actionLabel: 'Undo' },
    ]);
  });

  test('that never lays out gives back the error, else the latest', () => {
    const { snackbars, failed } = queue(() => undefined);
    snackbars.add(record(1, { tone: 'error' }));
    snackbars.add(record(2));
    jest.advanceTimersByTime(1000);
    expect(failed()).toEqual([1]);
  });

  test.each([
    ['missing', () => undefined],
    ['refusing', () => Promise.reject(new Error('no window'))],
    [
      'throwing',
      () => {
        throw new Error('no view');
      },
    ],
  ])('that is %s gives its toast back', async (_, show) => {
    const { snackbars, failed } = queue(show);
    snackbars.laidOut();
    snackbars.add(record(1));
    await Promise.resolve().then(() => {});
    expect(failed()).toEqual([1]);
  });
});

test('an overlay covers the app for screen readers, and in place outside the app', () => {
  const app = (open: boolean) => (
    <ThemeProvider app="lumora">
      <ToastProvider>
        <Text>Page</Text>
        {open && (
          <RootOverlay>
            <Text>Drawer</Text>
          </RootOverlay>
        )}
      </ToastProvider>
    </ThemeProvider>
  );
  render(app(true));
  expect(screen.getByText('Drawer')).toBeOnTheScreen();
  expect(screen.queryByText('Page')).toBeNull();
  screen.rerender(app(false));
  expect(screen.getByText('Page')).toBeOnTheScreen();

  render(
    <RootOverlay>
      <Text>Alone</Text>
    </RootOverlay>,
  );
  expect(screen.getByText('Alone')).toBeOnTheScreen();
});
