import { act, render, renderHook, screen } from '@testing-library/react-native';

import { useEffect } from 'react';

import { InApp } from '../../tools/jest/inApp';
import { logger } from '../core/logger';
import { useWrite } from './useWrite';

/** A call that answers when the test says so. */
function byHand<T>() {
  const calls: { resolve: (value: T) => void; reject: (error: unknown) => void }[] = [];
  const call = () => new Promise<T>((resolve, reject) => calls.push({ resolve, reject }));
  return { calls, call };
}

test('two presses send one write, and its answer is told to the screen as it is by then', async () => {
  const { calls, call } = byHand<string>();
  const told: string[] = [];
  const { result, rerender, unmount } = renderHook(
    ({ typed }: { typed: string }) =>
      useWrite('Save', (_about: string) => call(), {
        onDone: (answer, about) => told.push(typed, about, answer),
      }),
    { wrapper: InApp, initialProps: { typed: 'a' } },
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
  const { result } = renderHook(
    () => ({ write: useWrite('Save', fail), taken: useWrite('Save', fail, { onFailed: () => {} }) }),
    { wrapper: InApp },
  );
  await act(async () => result.current.write.run());
  await act(async () => result.current.taken.run());
  expect(warn.mock.calls).toEqual([['ui', 'TypeError: rows is undefined', mistake]]);
});

test.each([
  ['what was pressed', 'Sign out everywhere else', "That didn't work: Sign out everywhere else. Not now"],
  ['what was written', { words: () => 'Told you!' }, 'Not sent: “Told you!”. Not now'],
])('a failure that nobody sees names %s', async (_, deed, said) => {
  const { calls, call } = byHand<void>();
  let isThere = true;
  function Page() {
    const write = useWrite(deed, call, { failureText: () => 'Not now' });
    const { run } = write;
    useEffect(() => run(), []); // eslint-disable-line react-hooks/exhaustive-deps
    return null;
  }
  const view = () => <InApp>{isThere && <Page />}</InApp>;
  const { rerender } = render(view());
  isThere = false;
  rerender(view());
  await act(async () => calls[0]?.reject(new Error('offline')));
  expect(screen.getByText(said)).toBeOnTheScreen();
});
