/*
 * Renders the page of collections that contain a title, against the test backend's showcase data,
 * and checks its heading, its retry after a failure and its empty state.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { SHOWCASE } from '../../backend/data/showcase';
import { trouble } from '../../tools/jest/control';
import { InApp } from '../../tools/jest/inApp';
import { TitleCollectionsScreen } from './TitleCollectionsScreen';

const page = (recordRef: string, title?: string) =>
  render(<TitleCollectionsScreen locale="en" recordRef={recordRef} title={title} />, { wrapper: InApp });

test('a page opened by its address alone finds out which title it is about', async () => {
  // The title is empty, so the name in the heading can only come from what the page looks up by
  // its reference.
  page(`${SHOWCASE.film}-metropolis`, '');
  await screen.findByText('Collections featuring Metropolis');
  await screen.findByText('Shadows on the wall');
  expect(screen.getByText('Appears in 1 collection')).toBeVisible();
});

test('a failed read offers another try', async () => {
  // Set before the page is rendered, so that its first read fails. It holds for one request, and
  // the press on "Try again" gets through.
  await trouble({ kind: 'broken', path: `/library/collections/containing/${SHOWCASE.film}`, times: 1 });
  page(SHOWCASE.film, 'Metropolis');
  fireEvent.press(await screen.findByText('Try again'));
  await screen.findByText('Shadows on the wall');
});

test.each([
  ['no collection', SHOWCASE.filmWithoutFile],
  ['no title at all', 'nonsense'],
])('a reference to %s says that there is none', async (_, ref) => {
  // A title without collections and a reference that names no title end in the same message, not
  // in an error.
  page(ref, 'This');
  await screen.findByText('No collections feature this title yet.');
});
