/*
 * Renders the block of containing collections inside the app wrapper and judges it by what is on
 * screen and by how often the mocked fetch was called. The cases cover an early read that is
 * reused, a title in no collection, a failed second read, and reading again after a change. The
 * last one swaps in a hand-made screen handle, so that the test decides when the screen is in
 * focus.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { collectionId } from '../../../../backend/data/publicIds';
import { SHOWCASE } from '../../../../backend/data/showcase';
import { trouble } from '../../../../tools/jest/control';
import { InApp } from '../../../../tools/jest/inApp';
import { ScreenRoleProvider } from '../../../chrome/screen/screenRoles';
import { markCollectionsChanged } from '../../../collections/changes';
import { fetchCollectionsContainingTitle } from '../../../collections/collectionsApi';
import { doubtWhatIsShown } from '../../../core/state/inDoubt';
import { appRouter } from '../../../navigation/routerBinding';
import { containingSideReadKey, primeSideRead } from '../sideReads';
import { AppearsInCollections } from './AppearsInCollections';

/**
 * A limit of 1 keeps one entry in view, and the link to all of them appears from the second
 * collection on.
 */
const block = (catalogRef: string) => (
  <AppearsInCollections locale="en" catalogRef={catalogRef} previewLimit={1} allCollectionsHref="/en/all" />
);

test('what the page began to read early is used, and a press opens the collection', async () => {
  const push = jest.spyOn(appRouter, 'push').mockReturnValue();
  const ref = SHOWCASE.film;
  // The key is made from the bare ref while the block gets the ref with a slug. The single fetch
  // below holds only if the block reduces its ref to the same key.
  primeSideRead(containingSideReadKey(ref), (signal) => fetchCollectionsContainingTitle(ref, { signal }));
  render(block(`${ref}-metropolis`), { wrapper: InApp });
  await screen.findByText('Appears in 1 collection');
  expect(globalThis.fetch).toHaveBeenCalledTimes(1);
  expect(screen.queryByText(/See all/)).toBeNull();

  fireEvent.press(screen.getByRole('link', { name: 'Shadows on the wall, 6 titles · Lumora' }));
  expect(push).toHaveBeenCalledWith(`/en/collections/${collectionId('shadows-on-the-wall')}`);
});

test('a title that nobody collected takes no room', async () => {
  render(block(SHOWCASE.filmWithoutFile), { wrapper: InApp });
  // The loading state has to end first: it draws a bone in place of the heading, so the header
  // check alone could pass too early.
  await waitFor(() => expect(screen.queryByRole('progressbar')).toBeNull());
  expect(screen.queryByRole('header')).toBeNull();
});

test('the block stays when nothing can be read again', async () => {
  render(block(SHOWCASE.film), { wrapper: InApp });
  await screen.findByText('Appears in 1 collection');
  await trouble({ kind: 'broken' });
  // The mock adds to this same array on later calls, so the read started by the next line is in it
  // when the promises are awaited.
  const reads = jest.mocked(globalThis.fetch).mock.results;
  act(() => doubtWhatIsShown());
  await act(() => Promise.all(reads.map(({ value }) => value)));
  // One more tick lets the work that follows the answers finish before the screen is checked.
  await act(() => new Promise(process.nextTick));
  screen.getByText('Appears in 1 collection');
});

test('the block reads again when a collection changes: at once in sight, else on return', async () => {
  // Collects the focus listeners, so that calling them plays the return to the screen.
  const returning: (() => void)[] = [];
  let inSight = true;
  const handle = {
    setOptions: () => {},
    isFocused: () => inSight,
    addListener: (event: string, listener: () => void) => {
      if (event === 'focus') returning.push(listener);
      return () => {};
    },
  };
  render(
    <ScreenRoleProvider role="pushed" header={handle}>
      {block(SHOWCASE.film)}
    </ScreenRoleProvider>,
    { wrapper: InApp },
  );
  await screen.findByText(/^Appears in/);
  const comeBack = () => act(() => returning.forEach((listener) => listener()));
  // Coming back without a change must not cost a read, however often it happens.
  comeBack();
  comeBack();
  expect(globalThis.fetch).toHaveBeenCalledTimes(1);
  act(() => markCollectionsChanged());
  await waitFor(() => expect(globalThis.fetch).toHaveBeenCalledTimes(2));

  inSight = false;
  act(() => markCollectionsChanged());
  // Out of sight, the change is only remembered; the third read waits for the focus event.
  expect(globalThis.fetch).toHaveBeenCalledTimes(2);
  comeBack();
  await waitFor(() => expect(globalThis.fetch).toHaveBeenCalledTimes(3));
});
