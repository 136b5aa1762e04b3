/*
 * Checks which notice the provider shows, when it shows it and when it takes it away. `open`
 * renders the provider with a chosen signed-in state and returns the handle of `useNotice`,
 * through which the tests show notices and register retries. Everything else comes from outside:
 * `network` plays the device's connection, a mocked `fetch` plays the server, and `wait` moves the
 * fake clock. The tests then read the screen, so they hold for the provider and its notices
 * together.
 */
import { act, fireEvent, renderHook, screen } from '@testing-library/react-native';
import { use, type ReactNode } from 'react';
import { TextInput } from 'react-native';

import { InApp } from '../../../tools/jest/inApp';
import { useNotice } from '../../chrome/sheets/notice';
import { rateLimitedNotice } from '../../chrome/sheets/rateLimitedNotice';
import { apiGet } from '../../core/api/apiClient';
import { AuthContext, type AuthContextValue } from '../../core/session/authContext';
import { netInfo } from '../../device/netInfo';
import { prepareOptionalModules } from '../../device/optionalModules';
import { refusedNotice, storeUpdateNotice } from './noticeCatalogue';
import { NoticeProvider } from './NoticeProvider';

/** The app around the notices, with the signed-in state in `auth`. */
async function open(auth: Partial<AuthContextValue> = {}) {
  // `use` reads the context above all providers, so its default is the base and `auth` replaces
  // single fields of it.
  const App = ({ children }: { children: ReactNode }) => (
    <InApp>
      <AuthContext value={{ ...use(AuthContext), ...auth }}>
        <NoticeProvider locale="en">{children}</NoticeProvider>
      </AuthContext>
    </InApp>
  );
  const { result } = renderHook(useNotice, { wrapper: App });
  // The store has answered whether it has an update.
  await act(async () => undefined);
  // The holder and not its `current`: the handle can change with each render, and the tests want
  // the latest.
  return result;
}

/**
 * The asynchronous form also lets promises settle between the timers, which a notice that waits
 * for a request needs.
 */
const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

function network(isConnected: boolean) {
  // Speaks to the listener that was registered last; if there is none, nothing happens.
  const [hear] = jest.mocked(netInfo.addEventListener).mock.lastCall ?? [];
  act(() => hear?.({ type: 'wifi', isConnected, isInternetReachable: isConnected }));
}

beforeAll(prepareOptionalModules);
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('one notice shows at a time, the most pressing first, and makes room for the next', async () => {
  const notices = await open();
  const onOk = jest.fn();
  act(() => {
    notices.current.show(storeUpdateNotice('en', { onUpdate: jest.fn(), onLater: jest.fn() }));
    notices.current.show(rateLimitedNotice('en', 9));
    notices.current.show(refusedNotice('en', { message: 'Refused', onOk }));
    // A second refusal neither replaces the first nor queues behind it: after 'OK' the rate limit
    // is next. The order of the calls doesn't count either, since the update came first and is
    // shown last.
    notices.current.show(refusedNotice('en', { message: 'Refused again' }));
  });
  expect(screen.getByText('Refused')).toBeTruthy();
  expect(screen.queryByText(/Too many/)).toBeNull();

  press('OK');
  expect(onOk).toHaveBeenCalledTimes(1);
  expect(screen.getByText('Too many requests')).toBeTruthy();
  press('OK');
  expect(screen.getByText('Update available')).toBeTruthy();
});

test('a countdown follows its latest end and closes its notice', async () => {
  const notices = await open();
  // This one ends at second 3, so after two seconds one is left. The next, shown at second 2 for
  // one second, ends at 3 as well and changes nothing. The last ends at 2 + 5 = 7: one second
  // later four are left, and after those the notice closes by itself.
  act(() => notices.current.show(rateLimitedNotice('en', 3)));
  await wait(2000);
  expect(screen.getByText(/in 1 second/)).toBeTruthy();

  act(() => notices.current.show(rateLimitedNotice('en', 1)));
  expect(screen.getByText(/in 1 second/)).toBeTruthy();
  act(() => notices.current.show(rateLimitedNotice('en', 5)));
  await wait(1000);
  expect(screen.getByText(/in 4 seconds/)).toBeTruthy();
  await wait(4000);
  expect(screen.queryByText('Too many requests')).toBeNull();
});

test('offline is said once, and everything that failed tries again when the network is back', async () => {
  const notices = await open();
  const { show } = notices.current;
  const retries = [jest.fn(), jest.fn()];
  retries.forEach((retry) => notices.current.registerRetry(retry));
  // The first word that there is a network isn't a return. The retries must not run here, which
  // the count of one at the end includes.
  network(true);
  expect(screen.queryByText("You're offline")).toBeNull();

  network(false);
  expect(notices.current.offline).toBe(true);
  // `show` stays the same function when `offline` changes, so an effect that depends on it doesn't
  // run again.
  expect(notices.current.show).toBe(show);
  press('Dismiss');
  // Hearing of the same outage again doesn't bring back a notice that was dismissed.
  network(false);
  expect(screen.queryByText("You're offline")).toBeNull();

  network(true);
  expect(notices.current.offline).toBe(false);
  retries.forEach((retry) => expect(retry).toHaveBeenCalledTimes(1));
});

test('whoever types is told that they are offline once they have done', async () => {
  await open();
  const focused = jest.spyOn(TextInput.State, 'currentlyFocusedInput');
  // Any object will do as the focused field: it says that somebody is typing.
  focused.mockReturnValue({} as never);
  network(false);
  await wait(60_000);
  expect(screen.queryByText("You're offline")).toBeNull();
  focused.mockReturnValue(null as never);
  await wait(1000);
  expect(screen.getByText("You're offline")).toBeOnTheScreen();

  // An outage that begins and ends while somebody types has nothing left to tell, so no notice may
  // follow once the field is left.
  network(true);
  focused.mockReturnValue({} as never);
  network(false);
  network(true);
  focused.mockRestore();
  await wait(60_000);
  expect(screen.queryByText("You're offline")).toBeNull();
});

// The last column is the text expected, or null where the app has to keep quiet. While the
// start-up is loading, an error alone isn't told, but a second attempt is, unless the state is
// still initializing.
test.each([
  ['expired session', { errorKind: 'unauthorized', error: 'Session' }, "You've been signed out"],
  ['failed read', { errorKind: 'transient', error: 'Network' }, "Can't reach the server"],
  ['refusal', { errorKind: 'refused', error: 'No more members today' }, 'No more members today'],
  ['start-up that retries', { errorKind: 'transient', error: 'Network', status: 'loading' }, null],
  ['start-up outage', { status: 'loading', retryAttempt: 2 }, "Can't reach the server"],
  ['start-up before its first outcome', { status: 'loading', retryAttempt: 2, isInitializing: true }, null],
] as const)('%s of the signed-in state', async (_, auth, text) => {
  await open(auth);
  // Counts the headings, so a second notice beside the expected one would fail too.
  expect(screen.queryAllByRole('header')).toHaveLength(text ? 1 : 0);
  if (text) expect(screen.getByText(text)).toBeTruthy();
});

describe('an outage', () => {
  const serverGone = () => screen.queryByText("Can't reach the server") !== null;

  /** Only the wire is cut: the client, its deadlines and its reports are the real ones. */
  const fail = async (...paths: string[]) => {
    // Stays in force until `succeed` replaces it, so the provider's own question to the server
    // fails as well.
    jest.mocked(fetch).mockRejectedValue(new TypeError('Network request failed'));
    await act(async () => {
      for (const path of paths) await apiGet(path).catch(() => undefined);
    });
  };
  const succeed = async () => {
    // Even a 500 is an answer: it proves that the server can be reached, and that is all that
    // matters here.
    jest.mocked(fetch).mockResolvedValue(new Response('{}', { status: 500 }));
    await act(() => apiGet('/anything').then(undefined, () => undefined));
  };

  test('needs failures on several paths, after the launch, that a question of its own confirms', async () => {
    await open();
    network(true);
    await fail('/a', '/a', '/a');
    // Three failures on one path make three requests: the provider hasn't asked anything itself.
    expect(fetch).toHaveBeenCalledTimes(3);
    await wait(30_000);
    await fail('/a', '/b');
    expect(serverGone()).toBe(false);

    await fail('/c');
    // 3 + 2 + 1 requests come from the test. The seventh is the provider's own, sent once a third
    // path has failed, and only its failure brings the notice.
    expect(fetch).toHaveBeenCalledTimes(7);
    expect(serverGone()).toBe(true);
  });

  test('is over after an answer that nobody contradicts, or after two where screens wait', async () => {
    const notices = await open();
    network(true);
    // Leaves the launch behind, during which failures don't count yet.
    await wait(10_000);
    await fail('/a', '/b', '/c');
    expect(serverGone()).toBe(true);
    await succeed();
    await wait(1000);
    expect(serverGone()).toBe(false);

    const retry = jest.fn();
    notices.current.registerRetry(retry);
    await fail('/a', '/b', '/c');
    // With a retry registered, the provider tries again by itself: twice within these 15 seconds.
    await wait(5000 + 10_000);
    expect(retry).toHaveBeenCalledTimes(2);
    await succeed();
    await wait(1000);
    // While a screen waits for its retry, one answer isn't enough. The second ends the outage at
    // once, without the second of waiting that followed the single answer above.
    expect(serverGone()).toBe(true);
    await succeed();
    expect(serverGone()).toBe(false);
    await wait(60_000);
    // Still two: the tries stop with the outage, even after another minute.
    expect(retry).toHaveBeenCalledTimes(2);
  });
});
