import { act, renderHook, waitFor } from '@testing-library/react-native';

import { useCursorPages } from './cursorPages';

type Page = { items: string[]; nextCursor: string | null };

const log = { namespace: 'test', first: 'first failed', next: 'next failed' };

/** A listing whose answers the test gives one by one, in the order it likes. */
function openListing() {
  const asked: { cursor?: string; signal: AbortSignal; answer: (page: Page | Error) => Promise<void> }[] = [];
  const read = (cursor: string | undefined, signal: AbortSignal) =>
    new Promise<never>((resolve, reject) => {
      asked.push({
        cursor,
        signal,
        answer: (page) =>
          act(async () => {
            if (page instanceof Error) reject(page);
            else resolve({ kind: 'ok', data: page } as never);
          }),
      });
    });
  const hook = renderHook(
    (inputs: string) =>
      useCursorPages<string, object>(inputs, { read, locale: 'en', log, keyOf: (item) => item }),
    { initialProps: 'all' },
  );
  const latest = () => {
    const request = asked.at(-1);
    if (!request) throw new Error('Nothing was asked');
    return request;
  };
  return { ...hook, asked, latest, pages: () => hook.result.current };
}

test('a failed page stalls the list, and the same page comes when asked for again', async () => {
  const { asked, latest, pages } = openListing();
  await latest().answer({ items: ['a', 'b'], nextCursor: 'two' });
  act(() => pages().loadMore());
  await latest().answer(new Error('cut off'));
  expect(pages()).toMatchObject({
    phase: 'ready',
    items: ['a', 'b'],
    moreError: expect.any(String),
    loadingMore: false,
  });

  act(() => pages().retryMore());
  expect(asked.map(({ cursor }) => cursor)).toEqual([undefined, 'two', 'two']);
  // The listing shifted by one in between.
  await latest().answer({ items: ['b', 'c'], nextCursor: null });
  expect(pages()).toMatchObject({ items: ['a', 'b', 'c'], moreError: null, cursor: null });
});

test('a page of the earlier choice never lands among the rows of the new one', async () => {
  const { asked, latest, pages, rerender } = openListing();
  await latest().answer({ items: ['a'], nextCursor: 'two' });
  act(() => pages().loadMore());
  const late = latest();
  act(() => pages().clear());
  rerender('crew');
  await latest().answer({ items: ['c'], nextCursor: null });
  await late.answer({ items: ['b'], nextCursor: 'three' });
  expect(late.signal.aborted).toBe(true);
  await waitFor(() => expect(pages()).toMatchObject({ phase: 'ready', items: ['c'], cursor: null }));
  expect(asked).toHaveLength(3);
});
