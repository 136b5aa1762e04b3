import { followWrite, readAfterWrites } from './writes';

/** Answers whatever the backend has at that moment, but only once the test says so. */
function backend(value: string) {
  const late: (() => void)[] = [];
  return {
    set: (next: string) => void (value = next),
    read: jest.fn(() => {
      const answer = value;
      return new Promise<string>((resolve) => late.push(() => resolve(answer)));
    }),
    async answer() {
      late.splice(0).forEach((send) => send());
      await new Promise(process.nextTick);
    },
  };
}

const NEVER = () => {};

test.each([
  ['a change whose write lands', true, true, 'new'],
  ['a change whose write fails', false, true, 'old'],
])('%s is read again, but only once it has ended', async (_, lands, isChanged, truth) => {
  const { set, read, answer } = backend('old');
  let end: () => void = NEVER;
  const write = new Promise<void>((resolve, reject) => {
    end = () => (lands ? resolve() : reject(new Error('refused')));
  });
  followWrite(write).catch(NEVER);
  const result = readAfterWrites(read, () => isChanged);
  await answer();
  expect(read).toHaveBeenCalledTimes(1);
  if (lands) set('new');
  end();
  await answer();
  await answer();
  await expect(result).resolves.toBe(truth);
  expect(read).toHaveBeenCalledTimes(2);
});

test('a page that nobody has changed waits for no write', async () => {
  const { read, answer } = backend('there');
  void followWrite(new Promise<void>(NEVER));
  const result = readAfterWrites(read, () => false);
  await answer();
  await expect(result).resolves.toBe('there');
});
