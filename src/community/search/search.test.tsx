/*
 * Checks the search screen end to end by rendering it in a router and driving it as a person
 * would, by typing and pressing. The first table calls the highlighter directly and needs no
 * screen. The other tests go through one helper that mounts the screen, one that types, one that
 * waits for a hit and one that reads back which search requests were sent. Requests are observed
 * on a mocked `fetch`, so an answer that a test sets up has to be queued before the step that
 * triggers the request.
 */
import { act, fireEvent, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';

import { InApp } from '../../../tools/jest/inApp';
import { CommunityStaffShellProvider } from '../CommunityStaffShellProvider';
import { COMMUNITY_SEARCH_DEBOUNCE_MS, CommunitySearchScreen } from './CommunitySearchScreen';
import { searchHighlightSegments } from './highlight';

// The third column puts brackets around each matched piece. In the second row `subway` is tried
// before `sub`, so the first word lights up whole instead of as `[sub]way`.
test.each([
  ['a Man and a woman', 'man', 'a [Man] and a wo[man]'],
  ['subway, sub way', 'sub subway', '[subway], [sub] way'],
  ['C++ (1983) costs $5', '(1983) c++ $5', '[C++] [(1983)] costs [$5]'],
  ['a b c', 'a b', 'a b c'],
  ['plain', null, 'plain'],
  [null, 'plain', ''],
])('in %j, %j lights up as %j', (text, query, shown) => {
  // Splitting `a Man and a woman` by `man` leaves an empty last piece, which is dropped before the
  // pieces are joined here.
  const segments = searchHighlightSegments(text, query);
  expect(segments.map((each) => (each.match ? `[${each.text}]` : each.text)).join('')).toBe(shown);
});

/**
 * `props` are spread last, so a test can replace the locale or the thread callback.
 */
const open = (props: Partial<Parameters<typeof CommunitySearchScreen>[0]> = {}) => {
  const onOpenReference = jest.fn();
  const onOpenThread = jest.fn();
  const Search = () => (
    <CommunityStaffShellProvider value={{ requestsEnabled: true, onOpenReference }}>
      <CommunitySearchScreen locale="en" onOpenThread={onOpenThread} {...props} />
    </CommunityStaffShellProvider>
  );
  renderRouter({ index: Search }, { wrapper: InApp });
  return { onOpenReference, onOpenThread };
};
const type = (text: string) => fireEvent.changeText(screen.getByLabelText('Search the community'), text);
/**
 * Keeps the query string alone, so that a test can compare number, order and parameters of the
 * searches at once.
 */
const searches = () =>
  jest
    .mocked(fetch)
    .mock.calls.map(([url]) => new URL(String(url)))
    .filter(({ pathname }) => pathname.endsWith('/community/search'))
    .map(({ search }) => search);
const hit = (id: string) => screen.findByTestId(`community-hit-${id}`);

test('words are searched after a pause, and each hit opens what it is', async () => {
  const { onOpenReference, onOpenThread } = open();
  // `x` is cleared and `shad` overtaken with no pause between, so the one request expected below
  // is for `shadow`.
  type('x');
  fireEvent.press(screen.getByRole('button', { name: 'Clear search' }));
  type('shad');
  type('shadow');
  await hit('shadow-on-the-stairs');
  expect(searches()).toEqual(['?q=shadow&offset=0&size=20']);
  fireEvent.press(screen.getByText('Balkon, links'));
  expect(onOpenThread).toHaveBeenCalledWith('shadow-on-the-stairs');
  fireEvent.press(screen.getAllByText('Lumora')[0]!);
  expect(onOpenReference).toHaveBeenCalledWith(expect.stringMatching(/^\/collections\//));

  // The added space leaves the searched words the same. Waiting twice the debounce shows that no
  // second request follows.
  type('shadow ');
  await act(() => jest.advanceTimersByTimeAsync(2 * COMMUNITY_SEARCH_DEBOUNCE_MS));
  expect(searches()).toHaveLength(1);
  fireEvent.press(screen.getByRole('tab', { name: 'Requests' }));
  await screen.findByText('Nothing found. Try other words.');
  fireEvent.press(screen.getByRole('button', { name: 'Clear search' }));
  await waitFor(() => expect(screen.queryByText('Nothing found. Try other words.')).toBeNull());
});

test('an incomplete answer is no result, and a limited person is told how long to wait', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  // Holds for a single `fetch`, hence one call before the first search and another before the
  // retry.
  const answer = (body: object, status = 200) =>
    jest.mocked(fetch).mockResolvedValueOnce(Response.json(body, { status }));
  answer({ hits: [{ id: 'one', type: 'POST', title: 'Shadow play' }], total: 1, degraded: true });
  open({ initialQuery: 'shadow' });
  await screen.findByText('Some results may be missing right now.');
  expect(screen.queryByText('Shadow play')).toBeNull();

  answer({ message: 'Too fast.', metadata: { retryAfter: 30 } }, 429);
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await screen.findByText('Too fast.');
  screen.getByText(/30/);
  expect(screen.getByRole('button', { name: 'Try again' })).toBeDisabled();
});

// `seen` serves both checks: 0 means that the text is absent and one Show button stands there, 1
// the reverse.
test.each([
  ['covered for others', null, 'heart-machine', /nobody notices/, 0],
  ['covered without a headline, too', null, 'the-bite', /too much for/, 0],
  ['in sight for its author', 'Late-Show', 'heart-machine', /nobody notices/, 1],
])('what gives a story away is %s', async (_, viewerHandle, id, text, seen) => {
  open({ initialQuery: id === 'the-bite' ? 'censors' : 'flood', viewerHandle });
  await hit(id);
  expect(screen.queryAllByText(text)).toHaveLength(seen);
  expect(screen.queryAllByRole('button', { name: /^Show/ })).toHaveLength(1 - seen);
});
