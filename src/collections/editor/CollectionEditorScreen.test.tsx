import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { collectionId } from '../../../backend/data/publicIds';
import { trouble } from '../../../tools/jest/control';
import { asMember } from '../../../tools/jest/asMember';
import { signIn } from '../../../tools/jest/session';
import { fetchCollection, updateCollection } from '../collectionsApi';
import { CollectionEditorScreen } from './CollectionEditorScreen';

const id = collectionId('Three is enough');
const press = async (name: string | RegExp) => fireEvent.press(await screen.findByRole('button', { name }));

test('a new name that couldn’t be saved is there again, and leaves private what was made private since', async () => {
  const wrapper = asMember(await signIn('collector@lumora.example'));
  const form = <CollectionEditorScreen locale="en" collectionId={id} />;
  const first = render(form, { wrapper });
  fireEvent.changeText(await screen.findByLabelText('Collection name'), 'Three are plenty');
  for (const next of ['Next', 'Next', 'Review']) await press(next);
  await trouble({ kind: 'broken', method: 'PATCH', times: 1 });
  await press('Save');
  await screen.findByText('Something broke');

  // Also while the form is open.
  await act(() => updateCollection(id, { privacy: 'UNLISTED', description: 'For rainy days' }));
  await screen.findAllByText('For rainy days');
  first.unmount();
  await updateCollection(id, { privacy: 'PRIVATE' });

  render(form, { wrapper });
  await screen.findAllByText('Three are plenty');
  expect(screen.getAllByText('Private')).not.toEqual([]);
  await press('Save');
  await screen.findByText('Your changes are saved.');
  const { collection } = await fetchCollection(id);
  expect(collection).toMatchObject({
    title: 'Three are plenty',
    description: 'For rainy days',
    privacy: 'PRIVATE',
  });
});

test('open once more, the form begins at its first step with what was written below', async () => {
  const wrapper = asMember(await signIn('collector@lumora.example'));
  const form = <CollectionEditorScreen locale="en" collectionId={id} />;
  render(form, { wrapper });
  fireEvent.changeText(await screen.findByLabelText('Collection name'), 'Three are');
  render(form, { wrapper });
  expect(await screen.findByLabelText('Collection name')).toHaveDisplayValue('Three are');
});
