import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { asMember } from '../../../tools/jest/asMember';
import { trouble } from '../../../tools/jest/control';
import { signIn } from '../../../tools/jest/session';
import { browseCollections, saveCollection } from '../collectionsApi';
import { MyCollectionsPane, MyCollectionsScreen } from './MyCollectionsPane';

const asCollector = async () => asMember(await signIn('collector@lumora.example'));

test('saved collections follow once all of the member’s own are there', async () => {
  const wrapper = await asCollector();
  const shared = (await browseCollections({ sort: 'mostSaved', size: 1 })).items[0]!;
  await saveCollection(shared.id);
  render(<MyCollectionsPane locale="en" enabled pageSize={5} />, { wrapper });
  await screen.findByText('13 collections');
  expect(screen.getByText('For Sunday’s guests')).toBeOnTheScreen();
  expect(screen.queryByText('Saved collections')).toBeNull();

  const list = screen.getByTestId('mylist-collections-pane-list');
  for (const last of ['Nothing yet', 'Hats']) {
    act(() => list.props.onEndReached?.());
    await screen.findByText(last);
  }
  await screen.findByText('1 saved');
  expect(screen.getByText(shared.title)).toBeOnTheScreen();
});

test('each part comes back by its own press', async () => {
  const wrapper = await asCollector();
  await trouble({ kind: 'broken', path: '/library/collections/mine', times: 1 });
  render(<MyCollectionsScreen locale="en" />, { wrapper });
  fireEvent.press(await screen.findByTestId('mylist-collections-retry-mine'));
  await screen.findByText('13 collections');
  await waitFor(() => expect(screen.queryByTestId(/mylist-collections-failed/)).toBeNull());
});
