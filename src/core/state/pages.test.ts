import { followWrite } from '../api/writes';
import { createPages, NO_PAGES, type Pages } from './pages';
import { createStore, patchStore } from './store';

/** A list of endless letters whose answers the test gives one by one, in the order it likes. */
function openList({ mostPages = 2 } = {}) {
  const asked: { after: string; answer: (letters: string | Error) => Promise<void> }[] = [];
  const store = createStore<Pages<string>>(NO_PAGES);
  const pages = createPages<string, string>(store, {
    read: (held) =>
      new Promise((resolve, reject) => {
        asked.push({
          after: held ?? '',
          answer: async (letters) => {
            if (letters instanceof Error) reject(letters);
            else resolve(letters);
            await new Promise(process.nextTick);
          },
        });
      }),
    join: (held, letters) => (held ?? '') + letters,
    hasMore: () => true,
    lengthOf: (held) => held.length,
    readsOn: (before, held, run) => held === before && run < mostPages,
    fail: (error, reading) => (reading === 'more' ? { moreError: String(error) } : {}),
  });
  pages.start();
  const answer = (letters: string | Error) => asked.at(-1)?.answer(letters);
  return { store, pages, asked, answer, reads: () => asked.map(({ after }) => after) };
}

test('a next page that a pull kept out is made up for when the pull changes nothing', async () => {
  const { store, pages, asked, answer, reads } = openList();
  await answer('ab');
  pages.loadMore();
  pages.loadMore();
  pages.pull();
  await asked[1]?.answer('late');
  await answer(new Error('offline'));
  expect(reads()).toEqual(['', 'ab', '', 'ab']);
  await answer('cd');
  expect(store.get()).toMatchObject({ held: 'abcd', reading: null });
});

test('empty pages are skipped a few at a time; a failed one waits until somebody asks', async () => {
  const { store, pages, answer, reads } = openList();
  await answer('ab');
  pages.loadMore();
  await answer('');
  await answer('');
  expect(store.get()).toMatchObject({ held: 'ab', reading: null });
  pages.loadMore();
  await answer(new Error('offline'));
  pages.loadMore();
  expect(reads()).toHaveLength(4);
  pages.retryMore();
  await answer('cd');
  expect(store.get()).toMatchObject({ held: 'abcd', moreError: null });
});

test('a next page that failed is asked for again when the rows were only checked, and in vain', async () => {
  const { store, pages, answer, reads } = openList();
  await answer('ab');
  pages.loadMore();
  await answer(new Error('offline'));
  pages.check();
  pages.check();
  await answer(new Error('offline'));
  expect(reads()).toEqual(['', 'ab', '', '', 'ab']);
  await answer(new Error('offline'));
  expect(store.get()).toMatchObject({ held: 'ab', reading: null, moreError: 'Error: offline' });
});

test('what was changed here stays until an answer knows of it, also once more pages came', async () => {
  const { store, pages, answer, reads } = openList();
  await answer('ab');
  let end = () => {};
  void followWrite(new Promise<void>((resolve) => (end = resolve)));
  patchStore(store, { held: 'aB' });
  pages.loadMore();
  await answer('cd');
  pages.pull();
  await answer('ab');
  expect(store.get()).toMatchObject({ held: 'aBcd', reading: 'pull' });
  end();
  await new Promise(process.nextTick);
  await answer('aB');
  expect(store.get()).toMatchObject({ held: 'aB', reading: null });
  expect(reads()).toEqual(['', 'aB', '', '']);
});

test('rows that stand there keep what was changed in them, also when they are asked for anew', async () => {
  const { store, pages, answer } = openList();
  await answer('ab');
  void followWrite(new Promise<void>(() => {}));
  patchStore(store, { held: 'aB' });
  pages.ask({ kept: 'aB' });
  await answer('ab');
  expect(store.get().held).toBe('aB');
});

test('a check shows nothing until it is as long as what stands there, also past an empty page', async () => {
  const { store, pages, answer } = openList({ mostPages: 3 });
  await answer('ab');
  pages.loadMore();
  await answer('cd');
  pages.check();
  await answer('AB');
  await answer('');
  expect(store.get().held).toBe('abcd');
  await answer('CD');
  expect(store.get().held).toBe('ABCD');
});

test('the answer to a new question waits for no write to the rows before it', async () => {
  const { store, pages, answer } = openList();
  await answer('ab');
  void followWrite(new Promise<void>(() => {}));
  patchStore(store, { held: 'aB' });
  pages.ask();
  await answer('xy');
  expect(store.get()).toMatchObject({ phase: 'ready', held: 'xy' });
  pages.ask({ kept: 'kept' });
  pages.ask({ staysWarm: true });
  await answer('yz');
  expect(store.get()).toMatchObject({ phase: 'ready', held: 'yz' });
});

test('what somebody pulled stays so when the rows are also checked meanwhile', async () => {
  const { store, pages, answer } = openList();
  await answer('ab');
  pages.pull();
  pages.check({ isSilent: true });
  expect(store.get().reading).toBe('pull');
  await answer('AB');
  expect(store.get()).toMatchObject({ held: 'AB', reading: null });
});
