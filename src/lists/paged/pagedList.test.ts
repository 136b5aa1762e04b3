/*
 * Exercises the paged list hook against a small in-memory server whose rows the tests change
 * between reads. Because pages are cut by position, taking a row out shifts every later one
 * forward, and most of the cases check that no row is lost, doubled or brought back by that. The
 * rest cover failed pages, changed queries and a list that is switched off.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { usePagedList } from './pagedList';

/** A server's list that pages change as rows are taken out of it. */
function server(total: number, size = 2) {
  const rows = Array.from({ length: total }, (_, n) => `r${n}`);
  const asked: number[] = [];
  // Cuts each page from `rows` at the time of the call, so a test that changes the array changes
  // the next answer. `asked` records the page numbers in order, which shows when a page was read
  // twice.
  const fetchPage = jest.fn(async (page: number) => {
    asked.push(page);
    return {
      items: rows.slice(page * size, (page + 1) * size),
      page,
      totalPages: Math.ceil(rows.length / size),
      totalElements: rows.length,
    };
  });
  return { rows, asked, fetchPage };
}

/**
 * `pageSize` matches the server's default `size` of 2.
 */
const options = { queryKey: 'q', keyOf: (row: string) => row, locale: 'en', pageSize: 2 };
/**
 * Waits until no further page is loading and the phase is ready; an error phase makes it time out.
 */
const settled = async (list: { current: { loadingMore: boolean; phase: string } }) =>
  waitFor(() => expect([list.current.loadingMore, list.current.phase]).toEqual([false, 'ready']));

test('a row taken out here does not hide the one that slid into its place there', async () => {
  const { rows, asked, fetchPage } = server(5);
  const { result } = renderHook(() => usePagedList(fetchPage, options));
  await settled(result);
  act(() => {
    // The server now holds r1 to r4, so r2 has slid from page 1 to page 0. Asking for page 1 next
    // would skip it, so page 0 is read again first: hence 0, 0, 1.
    rows.shift();
    result.current.remove('r0');
    result.current.loadMore();
  });
  await waitFor(() => expect(result.current.items).toEqual(['r1', 'r2']));
  act(() => result.current.loadMore());
  await waitFor(() => expect(result.current.items).toEqual(['r1', 'r2', 'r3', 'r4']));
  expect(asked).toEqual([0, 0, 1]);
});

test('a row taken out while its page is read again stays out, until it is put back', async () => {
  const { fetchPage } = server(4);
  // Here the hook isn't told the page size.
  const { result } = renderHook(() => usePagedList(fetchPage, { ...options, pageSize: undefined }));
  await settled(result);
  act(() => {
    result.current.remove('r0');
    result.current.loadMore();
    // Taken out while the read is still under way. The server's rows never change in this test, so
    // its answer can still contain r1, and the hook must keep it out.
    result.current.remove('r1');
  });
  await waitFor(() => expect(result.current.loadingMore).toBe(false));
  expect(result.current.items).not.toContain('r1');
  // Index 0 is the place where the row goes back in.
  act(() => result.current.restore('r1', 0));
  expect(result.current.items[0]).toBe('r1');
});

test('a check brings what changed on all pages, and keeps them', async () => {
  const { rows, fetchPage } = server(6);
  const { result } = renderHook(() => usePagedList(fetchPage, options));
  await settled(result);
  act(() => result.current.loadMore());
  await waitFor(() => expect(result.current.items).toHaveLength(4));
  // Replaces r2, the first row of the second page, so a check that read only the first page would
  // miss it.
  rows.splice(2, 1, 'new');
  act(() => result.current.check());
  // A check runs quietly, without the sign of a refresh.
  expect(result.current.refreshing).toBe(false);
  await waitFor(() => expect(result.current.items).toEqual(['r0', 'r1', 'new', 'r3']));
  // Loading goes on with the third page, so the check hasn't set the paging back.
  act(() => result.current.loadMore());
  await waitFor(() => expect(result.current.items).toEqual(['r0', 'r1', 'new', 'r3', 'r4', 'r5']));
});

test('a failed page keeps the rows and can be asked for again; a failed first page can be reloaded', async () => {
  const { fetchPage } = server(4);
  // Only the next call fails; later ones reach the server again.
  fetchPage.mockRejectedValueOnce(new Error('down'));
  const { result } = renderHook(() => usePagedList(fetchPage, options));
  await waitFor(() => expect(result.current.phase).toBe('error'));
  act(() => result.current.reload());
  await settled(result);
  fetchPage.mockRejectedValueOnce(new Error('down'));
  act(() => result.current.loadMore());
  await waitFor(() => expect(result.current.moreError).not.toBeNull());
  // The two rows of the first page outlive the failure of the second.
  expect(result.current.items).toHaveLength(2);
  act(() => result.current.retryMore());
  await waitFor(() => expect(result.current.items).toHaveLength(4));
});

test('a row that slid forward after a page failed comes with the retry', async () => {
  const { rows, fetchPage } = server(5);
  const { result } = renderHook(() => usePagedList(fetchPage, options));
  await settled(result);
  fetchPage.mockRejectedValueOnce(new Error('down'));
  act(() => result.current.loadMore());
  await waitFor(() => expect(result.current.moreError).not.toBeNull());
  // Page 1 has failed, and now r2 slides onto page 0. A retry of page 1 alone would bring r3 and
  // r4 and leave r2 out.
  act(() => {
    rows.shift();
    result.current.remove('r0');
  });
  act(() => result.current.retryMore());
  await waitFor(() => expect(result.current.items).toEqual(['r1', 'r2']));
});

test('a new query keeps the old rows only where it is asked to, and an old answer never lands', async () => {
  const { fetchPage } = server(4);
  // Collects the reject functions of the slow query's reads, so the test decides when they fail.
  const late: (() => void)[] = [];
  const { result, rerender } = renderHook(
    (given: { queryKey: string; keep: boolean }) =>
      usePagedList(
        given.queryKey === 'slow' ? () => new Promise<never>((_, no) => late.push(no)) : fetchPage,
        {
          ...options,
          queryKey: given.queryKey,
          keepRowsOnQueryChange: given.keep,
        },
      ),
    { initialProps: { queryKey: 'a', keep: true } },
  );
  await settled(result);
  rerender({ queryKey: 'slow', keep: true });
  // The slow query has no answer yet, so the two rows still belong to query a, and `replacing`
  // says so.
  expect([result.current.items.length, result.current.replacing]).toEqual([2, true]);
  rerender({ queryKey: 'b', keep: false });
  expect(result.current.phase).toBe('loading');
  // The slow reads fail only after the list has moved on to query b; were that failure let in, the
  // phase could turn to error and `settled` would not pass.
  act(() => late.forEach((fail) => fail()));
  await settled(result);
});

test('a list that is switched off reads nothing, whoever asks', async () => {
  const { asked, fetchPage } = server(4);
  const { result, rerender } = renderHook(
    (given: { enabled: boolean }) => usePagedList(fetchPage, { ...options, ...given }),
    { initialProps: { enabled: false } },
  );
  act(() => {
    result.current.refresh();
    result.current.check();
    result.current.reload();
  });
  // While switched off, the list stays in the loading phase rather than ready or error.
  expect([asked, result.current.phase]).toEqual([[], 'loading']);
  rerender({ enabled: true });
  await settled(result);
  // Switching on reads the first page once; the three earlier requests were not saved up.
  expect(asked).toEqual([0]);
});
