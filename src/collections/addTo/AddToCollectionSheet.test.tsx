import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { SHOWCASE } from '../../../backend/data/showcase';
import { InApp } from '../../../tools/jest/inApp';
import { signIn } from '../../../tools/jest/session';
import { readable } from '../collectionAnswers';
import { createCollection, fetchCollection } from '../collectionsApi';
import { AddToCollectionSheet } from './AddToCollectionSheet';

const { film, getOne, getSeveral } = SHOWCASE;

const sheet = (visible = true) => (
  <AddToCollectionSheet
    locale="en"
    catalogRef={film}
    catalogLabel="Metropolis (1927)"
    visible={visible}
    onClose={() => {}}
  />
);
const titled = async (title: string, titleRefs: string[], privacy: 'PUBLIC' | 'PRIVATE') =>
  readable(await createCollection({ title, description: null, privacy, titleRefs }));
const row = (name: string) => screen.getByRole('checkbox', { name });

test('a press files the title or takes it out, and tells what that made of the collection', async () => {
  await signIn();
  const full = await titled('Towers', [film, getOne, getSeveral], 'PUBLIC');
  const other = await titled('Robots', [getOne], 'PRIVATE');
  render(sheet(), { wrapper: InApp });
  expect(await screen.findByRole('checkbox', { name: 'Towers', checked: true })).toBeOnTheScreen();
  expect(row('Robots')).not.toBeChecked();

  fireEvent.press(row('Robots'));
  expect(row('Towers')).toBeDisabled();
  await waitFor(() => expect(row('Robots')).toBeChecked());
  expect(screen.getByTestId(`add-to-collection-meta-${other.id}`)).toHaveTextContent('2 titles · Private');

  fireEvent.press(row('Towers'));
  await waitFor(() => expect(row('Towers')).not.toBeChecked());
  expect(screen.getByTestId(`add-to-collection-meta-${full.id}`)).toHaveTextContent('2 titles · Private');
  expect((await fetchCollection(full.id)).collection?.privacy).toBe('PRIVATE');
});

test('a refused press leaves the tick, and a failed read can be tried again', async () => {
  await signIn();
  await titled('Robots', [getOne], 'PRIVATE');
  jest.mocked(globalThis.fetch).mockResolvedValueOnce(new Response(null, { status: 500 }));
  render(sheet(), { wrapper: InApp });
  fireEvent.press(await screen.findByRole('button', { name: 'Try again' }));
  await screen.findByRole('checkbox', { name: 'Robots' });

  jest
    .mocked(globalThis.fetch)
    .mockResolvedValueOnce(
      Response.json({ message: 'Too fast.' }, { status: 429, headers: { 'Retry-After': '9' } }),
    );
  fireEvent.press(row('Robots'));
  expect(await screen.findByText(/^Too fast\. Try again in \d+s$/)).toBeOnTheScreen();
  expect(row('Robots')).not.toBeChecked();

  jest.mocked(globalThis.fetch).mockResolvedValueOnce(Response.json({}));
  fireEvent.press(row('Robots'));
  expect(await screen.findByText('Added to Robots')).toBeOnTheScreen();
});

test('a collection that was begun is still there when the sheet opens again', async () => {
  await signIn();
  const { rerender } = render(sheet(), { wrapper: InApp });
  await screen.findByText(/^You have no collections yet/);
  fireEvent.press(screen.getByRole('button', { name: 'New collection with this title' }));
  fireEvent.changeText(screen.getByLabelText('Collection name'), 'Towers');
  rerender(sheet(false));
  rerender(sheet());
  expect(screen.getByLabelText('Collection name')).toHaveProp('value', 'Towers');
  screen.unmount();
});
