import { fireEvent, render, screen } from '@testing-library/react-native';

import { trouble } from '../../../tools/jest/control';
import { InApp } from '../../../tools/jest/inApp';
import { signIn } from '../../../tools/jest/session';
import { SHOWCASE } from '../../../backend/data/showcase';
import { collectionsChangedVersion } from '../changes';
import { fetchMyCollections } from '../collectionsApi';
import { CollectionCreateFlow } from './CollectionCreateFlow';

const seed = { ref: SHOWCASE.film, label: 'Metropolis (1927)', posterUrl: null, poster: null };
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

test('a new collection outlives a closed sheet and a refusal, and is made once', async () => {
  await signIn();
  const created = jest.fn();
  const steps = (
    <CollectionCreateFlow locale="en" seed={seed} host="sheet" onCreated={created} onCancel={() => {}} />
  );
  const { unmount } = render(steps, { wrapper: InApp });
  press('Next');
  expect(screen.getByText('Step 1 of 4')).toBeOnTheScreen();
  fireEvent.changeText(screen.getByLabelText('Collection name'), 'Towers');
  press('Next');
  expect(screen.getByText('Metropolis (1927)')).toBeOnTheScreen();
  expect(await screen.findByText('1 selected · 3+ to publish')).toBeOnTheScreen();
  unmount();

  render(steps, { wrapper: InApp });
  press('Next');
  fireEvent.press(await screen.findByRole('radio', { name: 'Unlisted' }));
  expect(screen.getByRole('radio', { name: 'Public' })).toBeDisabled();
  press('Review');
  jest
    .mocked(globalThis.fetch)
    .mockResolvedValueOnce(
      Response.json(
        { message: 'Not now.', errors: [{ field: 'title', message: 'Say more.' }] },
        { status: 400 },
      ),
    );
  press('Create collection');
  expect(await screen.findByText('Not now. Say more.')).toBeOnTheScreen();

  press('Create collection');
  press('Create collection');
  expect(await screen.findByText('Collection created')).toBeOnTheScreen();
  expect(created).toHaveBeenCalledTimes(1);
  expect((await fetchMyCollections()).items).toMatchObject([{ title: 'Towers', privacy: 'UNLISTED' }]);
});

test('the same steps, open twice, make one collection, which others hear of also if its answer was lost', async () => {
  await signIn();
  const steps = (
    <CollectionCreateFlow locale="en" seed={seed} host="page" onCreated={() => {}} onCancel={() => {}} />
  );
  const first = render(steps, { wrapper: InApp });
  fireEvent.changeText(screen.getByLabelText('Collection name'), 'Towers');
  for (const next of ['Next', 'Next', 'Review']) press(next);
  await trouble({ kind: 'lost', method: 'POST', path: '/library/collections', times: 1 });
  await trouble({ kind: 'broken', method: 'GET', path: '/library/collections/mine', times: 1 });
  press('Create collection');
  expect(await screen.findByText('The answer got lost')).toBeOnTheScreen();

  render(steps, { wrapper: InApp });
  const version = collectionsChangedVersion();
  press('Create collection');
  expect(first.getByRole('button', { name: 'Create collection' })).toBeDisabled();
  expect(await screen.findByText('Collection created')).toBeOnTheScreen();
  expect(collectionsChangedVersion()).toBeGreaterThan(version);
  expect(first.getByLabelText('Collection name')).toHaveDisplayValue('');
  expect((await fetchMyCollections()).items).toHaveLength(1);
});
