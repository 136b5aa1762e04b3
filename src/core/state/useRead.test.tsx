import { act, renderHook } from '@testing-library/react-native';

import { logger } from '../logger';
import { useRead } from './useRead';
import { useWrite } from './useWrite';

/** A call that answers when the test says so. */
function byHand<T>() {
  const calls: { resolve: (value: T) => void; reject: (error: unknown) => void; signal?: AbortSignal }[] = [];
  const call = (signal?: AbortSignal) =>
    new Promise<T>((resolve, reject) => calls.push({ resolve, reject, signal }));
  return { calls, call };
}

test('another question drops the old answer in the same draw, and what still comes for it', async () => {
  const { calls, call } = byHand<string>();
  const drawn: (string | null)[] = [];
  const { result, rerender } = renderHook(
    ({ question }: { question: string }) => {
      const read = useRead(question, (signal) => call(signal).then((answer) => `${question}: ${answer}`));
      drawn.push(`${question} ${read.value}`);
      return read;
    },
    { initialProps: { question: 'first' } },
  );
  await act(async () => calls[0]?.resolve('yes'));
  rerender({ question: 'second' });
  expect(drawn).not.toContain('second first: yes');

  rerender({ question: 'third' });
  expect(calls[1]?.signal?.aborted).toBe(true);
  await act(async () => calls[1]?.resolve('late'));
  expect(result.current).toMatchObject({ phase: 'loading', value: null });
  await act(async () => calls[2]?.resolve('yes'));
  expect(result.current).toMatchObject({ phase: 'ready', value: 'third: yes' });
});

test('a refresh and another language keep what is shown, also when they fail; a retry shows loading', async () => {
  const { calls, call } = byHand<string>();
  const { result, rerender } = renderHook(
    ({ again }: { again: string }) => useRead('question', call, { again }),
    {
      initialProps: { again: 'en' },
    },
  );
  await act(async () => calls[0]?.resolve('old'));
  act(() => result.current.refresh());
  expect(result.current).toMatchObject({ phase: 'ready', value: 'old', isRefreshing: true });
  await act(async () => calls[1]?.reject(new Error('no')));
  expect(result.current).toMatchObject({ phase: 'error', value: 'old', isRefreshing: false });
  act(() => result.current.retry());
  expect(result.current).toMatchObject({ phase: 'loading', error: null });
  await act(async () => calls[2]?.resolve('new'));
  rerender({ again: 'de' });
  expect(result.current).toMatchObject({ phase: 'ready', value: 'new', isRefreshing: false });
  await act(async () => calls[3]?.resolve('neu'));
  expect(result.current.value).toBe('neu');
});

test('two presses send one write, and its answer is told to the screen as it is by then', async () => {
  const { calls, call } = byHand<string>();
  const told: string[] = [];
  const { result, rerender, unmount } = renderHook(
    ({ typed }: { typed: string }) =>
      useWrite((_about: string) => call(), { onDone: (answer, about) => told.push(typed, about, answer) }),
    { initialProps: { typed: 'a' } },
  );
  act(() => {
    result.current.run('row 1');
    result.current.run('row 2');
  });
  expect(result.current.running).toEqual(['row 1']);
  rerender({ typed: 'ab' });
  await act(async () => calls[0]?.resolve('sent'));
  expect(told).toEqual(['ab', 'row 1', 'sent']);

  act(() => result.current.run('row 3'));
  await act(async () => calls[1]?.reject(new Error('refused')));
  expect(result.current).toMatchObject({ busy: false, error: new Error('refused') });

  act(() => result.current.run('row 4'));
  unmount();
  await act(async () => calls[2]?.resolve('sent'));
  expect(calls).toHaveLength(3);
  expect(told).toHaveLength(3);
});

test('a failure that nobody has words for is in the log all the same, unless its caller takes it', async () => {
  const warn = jest.spyOn(logger, 'warn').mockImplementation();
  const mistake = new TypeError('rows is undefined');
  const fail = () => Promise.reject(mistake);
  const { result } = renderHook(() => ({
    read: useRead('question', fail),
    write: useWrite(fail),
    taken: useWrite(fail, { onFailed: () => {} }),
  }));
  await act(async () => result.current.write.run());
  await act(async () => result.current.taken.run());
  expect(warn.mock.calls).toEqual(Array(2).fill(['ui', 'TypeError: rows is undefined', mistake]));
});
