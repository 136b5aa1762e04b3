/*
 * Drives the feed screen by presses and typing and checks what a member then sees. `Feed` stands
 * in for the navigation around the screen: it keeps the filter params and notes each change.
 * Failures and delays are ordered with `trouble`, which has to happen before the step that sets
 * off the request. Several tests deliberately press on without waiting, because what they check
 * depends on an answer that is still on its way.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';

import { asMember } from '../../../tools/jest/asMember';
import { trouble } from '../../../tools/jest/control';
import { InApp } from '../../../tools/jest/inApp';
import { signIn } from '../../../tools/jest/session';
import { prepareOptionalModules } from '../../device/optionalModules';
import { CommunityStaffShellProvider } from '../CommunityStaffShellProvider';
import { reactToCommunityPost } from '../model/client/writes';
import { createThreadPages } from '../thread/threadPages';
import { CommunityFeedScreen } from './CommunityFeedScreen';
import type { FeedFilterParams } from './filters/useFeedFilters';

beforeAll(prepareOptionalModules);
// A filter choice outlives its screen, as the first test shows, so the device's storage is emptied
// before each test.
beforeEach(() => AsyncStorage.clear());
// The list goes on measuring.
afterEach(() => act(async () => {}));

/**
 * Shared by the tests of this file and not emptied between them, so an expectation should look at
 * the last entry, not at the number of entries.
 */
const addresses: FeedFilterParams[] = [];

/** The feed with an address of its own. */
function Feed() {
  const [params, setParams] = useState<FeedFilterParams>({});
  return (
    <CommunityStaffShellProvider value={{ requestsEnabled: true }}>
      <CommunityFeedScreen
        locale="en"
        onOpenThread={() => {}}
        onOpenRecord={() => {}}
        filterParams={params}
        onFilterParamsChange={(next) => {
          // Notes the change as the screen handed it over, before it is merged: params that the
          // screen did not name stay as they were in the state, but are missing here.
          addresses.push(next);
          setParams((now) => ({ ...now, ...next }));
        }}
      />
    </CommunityStaffShellProvider>
  );
}

/**
 * The addresses of the feed's requests so far, oldest first. The last one tells which filters the
 * backend was asked for.
 */
const asked = () =>
  jest
    .mocked(fetch)
    .mock.calls.map(([url]) => String(url))
    .filter((url) => url.includes('/community/feed'));

test('a choice counts at once, stands in the address and is remembered', async () => {
  const { unmount } = render(<Feed />, { wrapper: asMember(await signIn()) });
  await screen.findByText('Watch her hands');
  fireEvent.press(screen.getByTestId('community-filter-trigger'));
  fireEvent.press(screen.getByText('Requests'));
  // The sheet was not closed or confirmed before this, so the post can only go because the press
  // itself counted.
  await waitFor(() => expect(screen.queryByText('Watch her hands')).toBeNull());
  await screen.findByLabelText('Remove filter Requests');
  // The address has the value in lower case, while the request to the backend says `REQUESTS`.
  expect(addresses.at(-1)).toMatchObject({ show: 'requests' });
  unmount();

  // The new `Feed` begins with empty params, so the filter cannot come from the address and must
  // have been remembered.
  render(<Feed />, { wrapper: asMember(await signIn()) });
  await screen.findByLabelText('Remove filter Requests');
  expect(asked().at(-1)).toContain('filter=REQUESTS');
});

test('a post is written once, and stands on top before the list was read again', async () => {
  render(<Feed />, { wrapper: asMember(await signIn('regular@lumora.example')) });
  await screen.findByText('Watch her hands');
  fireEvent.press(screen.getByLabelText('Write a post'));
  fireEvent.changeText(screen.getByLabelText('Your post'), 'Who has seen the long cut?');
  // Breaks one request only. The second press below sends without the text being typed again, so
  // the draft has to outlive the failure.
  await trouble({ kind: 'broken', path: '/community/posts', times: 1 });
  fireEvent.press(screen.getByTestId('community-composer-submit'));
  await screen.findByText(/Something broke/);

  // With the feed's own read broken, the post found at the end cannot come from reading the list
  // again.
  await trouble({ kind: 'broken', path: '/community/feed' });
  fireEvent.press(screen.getByTestId('community-composer-submit'));
  await screen.findByText('Posted');
  // `getByText` does not wait: the post must already be there when 'Posted' appears.
  screen.getByText('Who has seen the long cut?');
});

test('a post that fails after its sheet was closed says so over the feed', async () => {
  render(<Feed />, { wrapper: asMember(await signIn('regular@lumora.example')) });
  fireEvent.press(await screen.findByLabelText('Write a post'));
  fireEvent.changeText(screen.getByLabelText('Your post'), 'Who has seen the long cut?');
  await trouble({ kind: 'broken', path: '/community/posts', times: 1 });
  fireEvent.press(screen.getByTestId('community-composer-submit'));
  // Pressed right after the submit, with no wait between, so that the failure comes when the sheet
  // has been closed.
  fireEvent.press(screen.getByTestId('community-composer-cancel'));
  await screen.findByText(/Something broke/);
});

// The text of each case completes the test's name and also decides, at `if (place)`, whether the
// feed is left and drawn anew.
test.each(['', ', in a feed that was left meanwhile'])(
  'a headline that is written for the next post stays when the last one has arrived%s',
  async (place) => {
    const wrapper = asMember(await signIn('regular@lumora.example'));
    render(<Feed />, { wrapper });
    fireEvent.press(await screen.findByLabelText('Write a post'));
    fireEvent.changeText(screen.getByLabelText('Headline'), 'The long cut');
    fireEvent.changeText(screen.getByLabelText('Your post'), 'Who has seen it?');
    // The 800 ms leave time to type the next headline while the first post is under way. The wait
    // below is raised to 3000 ms, as the usual 1000 ms would leave only 200 to spare.
    await trouble({ kind: 'slow', delayMs: 800, path: '/community/posts', times: 1 });
    fireEvent.press(screen.getByTestId('community-composer-submit'));
    if (place) {
      screen.unmount();
      render(<Feed />, { wrapper });
      fireEvent.press(await screen.findByLabelText('Write a post'));
    }
    fireEvent.changeText(screen.getByLabelText('Headline'), 'The short cut');
    // The emptied body is the sign that the first post has arrived. Checked any earlier, the
    // headline would prove nothing.
    await waitFor(() => expect(screen.getByLabelText('Your post').props.value).toBe(''), { timeout: 3000 });
    expect(screen.getByLabelText('Headline').props.value).toBe('The short cut');
  },
);

test('a like given in a thread stands in the feed, too', async () => {
  render(<Feed />, { wrapper: asMember(await signIn()) });
  await screen.findByLabelText('Like this, 48');
  // The like is given through the client and not with the feed's button. The thread is read
  // afterwards, and the feed has to go from 48 to 49.
  await reactToCommunityPost('robot-hands');
  const thread = createThreadPages('robot-hands', 'en', {
    onRead: () => {},
    onRateLimited: () => {},
    onRefreshFailed: () => {},
  });
  await act(async () => {
    thread.start();
    // Gives way to timers until the thread has been read. It runs inside `act`, so the feed is
    // drawn again before the count is checked.
    while (thread.store.get().reading !== null) await new Promise((resolve) => setTimeout(resolve, 1));
  });
  expect(screen.getByLabelText('Like this, 49')).toBeSelected();
});

test('a failed read says so, and comes back with one press', async () => {
  // Set before the feed is drawn, because drawing it starts the first read. That read uses up the
  // one failure, and 'Try again' gets through.
  await trouble({ kind: 'broken', path: '/community/feed', times: 1 });
  render(<Feed />, { wrapper: InApp });
  fireEvent.press(await screen.findByText('Try again'));
  await screen.findByText('Watch her hands');
});
