import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { collectionId } from '../../../backend/data/publicIds';
import { asMember } from '../../../tools/jest/asMember';
import { control, trouble } from '../../../tools/jest/control';
import { InApp } from '../../../tools/jest/inApp';
import { signIn } from '../../../tools/jest/session';
import { fetchCollection } from '../collectionsApi';
import { CollectionsBrowseScreen } from './CollectionsBrowseScreen';

const SHADOWS = collectionId('shadows-on-the-wall');
const saves = (count: number) => screen.findByText(`${count} saves`);

test('a save shows before its answer, one at a time, and a refused one is taken back', async () => {
  render(<CollectionsBrowseScreen locale="en" />, { wrapper: asMember(await signIn()) });
  const save = () => fireEvent.press(screen.getByRole('button', { name: 'Save Shadows on the wall' }));
  await saves(412);
  jest.mocked(fetch).mockClear();
  save();
  expect(screen.getByText('413 saves')).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Save Without a net' })).toBeDisabled();
  await screen.findByText('Saved to your collections');
  // Another order would take the rows away from under the finger.
  expect(fetch).toHaveBeenCalledTimes(1);

  await trouble({ kind: 'broken', path: `/library/collections/${SHADOWS}/save`, times: 1 });
  fireEvent.press(screen.getByRole('button', { name: 'Unsave Shadows on the wall' }));
  expect(screen.getByText('412 saves')).toBeOnTheScreen();
  await saves(413);
  expect((await fetchCollection(SHADOWS)).collection?.isSaved).toBe(true);
});

test('what was looked for in vain is said, and an outage can be got over', async () => {
  render(<CollectionsBrowseScreen locale="en" />, { wrapper: InApp });
  await saves(412);
  const search = (text: string) => {
    fireEvent.changeText(screen.getByLabelText('Search collections'), text);
    fireEvent(screen.getByLabelText('Search collections'), 'submitEditing');
  };
  search('no such thing');
  await screen.findByText('No collections match that search.');

  await trouble({ kind: 'broken' });
  search('shadows');
  const retry = await screen.findByRole('button', { name: 'Try again' });
  await control('/faults', {}, 'DELETE');
  fireEvent.press(retry);
  await saves(412);
  await waitFor(() => expect(screen.queryByText('Without a net')).toBeNull());
});
