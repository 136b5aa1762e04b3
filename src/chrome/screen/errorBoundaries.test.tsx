import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import * as adGates from '../../ads/adGates';
import { registerLoggerSink } from '../../core/reporting/errorReporting';
import { errorReportClient } from '../../device/errorReportClient';
import { appRouterOrThrow } from '../../navigation/routerBinding';
import {
  AppErrorBoundary,
  RouteErrorBoundary,
  ScreenErrorBoundary,
  SheetErrorBoundary,
} from './ErrorBoundaries';
import { ErrorFallback } from './ErrorFallback';

let broken = true;
function Fragile() {
  if (broken) throw new Error('broken');
  return <Text>Works again</Text>;
}

beforeEach(() => {
  broken = true;
  jest.spyOn(console, 'error').mockImplementation();
});

test('the app comes back after a failure, without any provider above it', async () => {
  render(
    <AppErrorBoundary>
      <Fragile />
    </AppErrorBoundary>,
  );
  screen.getByRole('header', { name: 'An unexpected error occurred' });
  broken = false;
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await screen.findByText('Works again');
});

test('a retry under way can be pressed once', async () => {
  let finish = () => {};
  const retry = jest.fn(() => new Promise<void>((resolve) => (finish = resolve)));
  render(<ErrorFallback onRetry={retry} onHome={jest.fn()} />);
  const press = () => fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  press();
  press();
  expect(screen.getByRole('button', { name: 'Go to home', disabled: true })).toBeOnTheScreen();
  expect(retry).toHaveBeenCalledTimes(1);
  await act(async () => finish());
  press();
  expect(retry).toHaveBeenCalledTimes(2);
  await act(async () => finish());
});

test('a failed route leads home without an ad, or tries again where there is no way', () => {
  const retry = jest.fn(async () => {});
  const suppress = jest.spyOn(adGates, 'suppressNextAdArrival');
  const replace = jest.spyOn(appRouterOrThrow, 'replace').mockImplementation();
  render(<RouteErrorBoundary error={new Error('broken')} retry={retry} />);
  const goHome = () => fireEvent.press(screen.getByRole('button', { name: 'Go to home' }));

  goHome();
  expect(replace).toHaveBeenCalledWith('/en');
  expect(suppress.mock.calls).toEqual([[undefined, false], []]);
  replace.mockImplementation(() => {
    throw new Error('no navigator');
  });
  goHome();
  expect(retry).toHaveBeenCalledTimes(1);
});

test('a failed screen leaves the others alone, and comes back in its place', async () => {
  render(
    <>
      <ScreenErrorBoundary>
        <Fragile />
      </ScreenErrorBoundary>
      <Text>Another screen</Text>
    </>,
  );
  screen.getByText('Another screen');
  broken = false;
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await screen.findByText('Works again');
});

test("a sheet's failure empties the sheet, tells its owner, and is filed as one that somebody saw", () => {
  registerLoggerSink();
  const capture = jest.spyOn(errorReportClient, 'capture').mockImplementation();
  const close = jest.fn();
  render(
    <SheetErrorBoundary onError={close}>
      <Fragile />
    </SheetErrorBoundary>,
  );
  expect(close).toHaveBeenCalledTimes(1);
  expect(screen.toJSON()).toBeNull();
  // The client drops whatever else is told of the same error.
  expect(capture.mock.calls[0]?.[0].tags).toEqual({ user_impact: 'shown' });
});
