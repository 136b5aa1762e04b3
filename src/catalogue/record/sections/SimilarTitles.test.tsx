/*
 * Renders `SimilarSection` inside the app's providers and checks when it reads, what it shows and
 * how it goes on after a failed or limited answer. Troubles are set for one request on `path`
 * before the render that sends it.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { SHOWCASE } from '../../../../backend/data/showcase';
import { trouble } from '../../../../tools/jest/control';
import { InApp } from '../../../../tools/jest/inApp';
import { appRouter } from '../../../navigation/routerBinding';
import { SimilarSection } from './SimilarTitles';

const path = `/catalog/similar/${SHOWCASE.film}`;
const section = (visible: boolean) => (
  <SimilarSection locale="en" recordRef={SHOWCASE.film} visible={visible} titleYear />
);

test('the titles are read once the reader comes near, and their maker is a link', async () => {
  const push = jest.spyOn(appRouter, 'push').mockReturnValue();
  const { rerender } = render(section(false), { wrapper: InApp });
  // Lets effects and pending promises run first; otherwise the check below would pass before a
  // request had its chance.
  await act(async () => {});
  expect(globalThis.fetch).not.toHaveBeenCalled();

  rerender(section(true));
  // The link appears once the answer is in, so it has to be awaited.
  fireEvent.press(await screen.findByRole('link', { name: 'Fritz Lang' }));
  expect(push).toHaveBeenCalledWith(expect.stringMatching(/^\/en\/person\/pn_/));
  expect(screen.getByText('More like this')).toBeVisible();
  expect(screen.getByText(/^More from/)).toHaveTextContent('More from Fritz Lang');
});

test('a failure takes the section away, and nothing else', async () => {
  await trouble({ kind: 'broken', path, times: 1 });
  render(section(true), { wrapper: InApp });
  // The heading is there at first, as part of the ghost, and goes once the failure has settled.
  await waitFor(() => expect(screen.queryByText('More like this')).toBeNull());
});

test('too many requests are waited out', async () => {
  await trouble({ kind: 'limited', path, times: 1, retryAfter: 1 });
  render(section(true), { wrapper: InApp });
  // The message comes first, then the titles without any action by the reader.
  await screen.findByText('Too many requests. Try again in 1 second.');
  await screen.findByRole('link', { name: 'Fritz Lang' });
});
