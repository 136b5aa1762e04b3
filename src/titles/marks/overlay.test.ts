/*
 * Exercises the reading of a member's marks, both directly through `fetchLibraryOverlay` and
 * through the hook that holds them for a screen. The cases cover batches, answers out of place,
 * changes made while a read is under way, growing lists and a read that is refused at first. What
 * was asked for is read back from the calls to the mocked `fetch`.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { asMember } from '../../../tools/jest/asMember';
import { signIn } from '../../../tools/jest/session';
import { logger } from '../../core/logger';
import { useOverlayBatch, type OverlayBatchSettings } from './overlay';
import { fetchLibraryOverlay } from './overlayApi';
import { titleMarked } from './titleMarked';

type Props = OverlayBatchSettings & { ids: string[] };

const open = (initialProps: Props) =>
  renderHook(({ ids, ...settings }: Props) => useOverlayBatch(ids, settings), { initialProps });

/**
 * One list of ids for each request, so a test sees the batches as well as their order.
 */
const asked = () =>
  jest.mocked(fetch).mock.calls.map(([, init]) => JSON.parse(String(init?.body)).ids as string[]);

test('long lists are read in runs, in the order asked', async () => {
  await signIn();
  const ids = Array.from({ length: 250 }, (_, index) => `title-${index}`);
  const { items } = await fetchLibraryOverlay(ids);
  expect(items.map(({ id }) => id)).toEqual(ids);
  expect(asked().map((run) => run.length)).toEqual([120, 120, 10]);
});

test('marks that belong to other titles are refused', async () => {
  // Both titles come back but swapped, so the lengths match and it takes the check of each
  // position to notice.
  jest.mocked(fetch).mockResolvedValue(new Response(JSON.stringify({ items: [{ id: 'b' }, { id: 'a' }] })));
  await expect(fetchLibraryOverlay(['a', 'b'])).rejects.toThrow('overlay: items[0] echoes "b"');
});

test('what a member does while their marks are read outlives the answer', async () => {
  await signIn();
  const { result } = open({ ids: ['a', 'b'], enabled: true });
  // Told after the read has started and before its answer is applied, which must not overwrite it.
  act(() => titleMarked.tell('a', { inWatchlist: true }));
  await waitFor(() => expect(result.current.overlays.size).toBe(2));
  expect(result.current.overlays.get('a')?.inWatchlist).toBe(true);

  // The read has been applied by now, so this patches the held marks of b and leaves its others
  // alone.
  act(() => titleMarked.tell('b', { notInterested: true }));
  expect(result.current.overlays.get('b')).toMatchObject({ inWatchlist: false, notInterested: true });
});

test('a growing list asks for its new titles only, and a guest sees nobody’s marks', async () => {
  await signIn();
  const { result, rerender } = open({ ids: ['a'], enabled: true, appendOnly: true });
  await waitFor(() => expect(result.current.overlays.size).toBe(1));
  rerender({ ids: ['a', 'b'], enabled: true, appendOnly: true });
  await waitFor(() => expect(result.current.overlays.size).toBe(2));
  expect(asked()).toEqual([['a'], ['b']]);

  // `enabled` is left out and falls back to false, which empties the marks in the same render.
  rerender({ ids: ['a', 'b'], appendOnly: true });
  expect(result.current.overlays.size).toBe(0);
});

test('marks that were refused until the member accepts new terms are read then', async () => {
  const warn = jest.spyOn(logger, 'warn').mockImplementation();
  const user = await signIn();
  user.requiredActions = [{ documentKey: 'TERMS', versionLabel: 'next', reason: 'new' }];
  const { result, rerender } = renderHook(() => useOverlayBatch(['a'], { enabled: true }), {
    wrapper: asMember(user),
  });
  await waitFor(() => expect(warn).toHaveBeenCalled());

  // The ids stay the same, so it's the change in what the member owes that sets off the second
  // read.
  user.requiredActions = [];
  rerender({});
  await waitFor(() => expect(result.current.overlays.size).toBe(1));
});
