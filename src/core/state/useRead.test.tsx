import { act, renderHook } from '@testing-library/react-native';

import { followWrite } from '../api/writes';
import { NetworkError } from '../errors';
import { logger } from '../logger';
import { useRead } from './useRead';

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

test('a pull and another language keep what is shown, also when they fail; a retry shows loading', async () => {
  const { calls, call } = byHand<string>();
  const { result, rerender } = renderHook(
    ({ again }: { again: string }) => useRead('question', call, { again }),
    {
      initialProps: { again: 'en' },
    },
  );
  await act(async () => calls[0]?.resolve('old'));
  act(() => result.current.pull());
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

test('an answer from before a change is asked for again once the change is saved', async () => {
  const { calls, call } = byHand<string>();
  const { result } = renderHook(() => useRead('question', call));
  await act(async () => calls[0]?.resolve('off'));
  act(() => result.current.pull());
  let save = () => {};
  void followWrite(new Promise<void>((resolve) => (save = resolve)));
  act(() => result.current.setValue('on'));
  await act(async () => calls[1]?.resolve('off'));
  expect(result.current).toMatchObject({ value: 'on', isRefreshing: true });
  expect(calls).toHaveLength(2);
  await act(async () => save());
  await act(async () => calls[2]?.resolve('on, and more'));
  expect(result.current).toMatchObject({ value: 'on, and more', isRefreshing: false });
});

test('a failure is silent only if nobody waits, also when both ask in one moment', async () => {
  const { calls, call } = byHand<string>();
  const { result } = renderHook(() => useRead('question', call));
  await act(async () => calls[0]?.resolve('old'));
  act(() => result.current.check());
  await act(async () => calls[1]?.reject(new NetworkError()));
  expect(result.current).toMatchObject({ phase: 'ready', value: 'old' });
  act(() => {
    result.current.retry();
    result.current.check();
  });
  await act(async () => calls[2]?.reject(new NetworkError()));
  expect(result.current.phase).toBe('error');
});

test('a failure that nobody has words for is in the log all the same', async () => {
  const warn = jest.spyOn(logger, 'warn').mockImplementation();
  const mistake = new TypeError('rows is undefined');
  renderHook(() => useRead('question', () => Promise.reject(mistake)));
  await act(async () => {});
  expect(warn.mock.calls).toEqual([['ui', 'TypeError: rows is undefined', mistake]]);
});
