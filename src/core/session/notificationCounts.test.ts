import {
  NOTIFICATION_POLL_INTERVAL_MS,
  notifyNotificationCountsChanged,
  subscribeToNotificationCounts,
} from './notificationCounts';

let answers: ((count: number) => void)[] = [];
const settle = () => jest.advanceTimersByTimeAsync(0);

beforeEach(() => {
  jest.useFakeTimers();
  answers = [];
  jest.mocked(fetch).mockImplementation(
    () =>
      new Promise((resolve) => {
        answers.push((count) => resolve(Response.json({ count, unseenCount: 0 })));
      }),
  );
});
afterEach(() => jest.useRealTimers());

async function listen() {
  const heard: number[] = [];
  const stop = subscribeToNotificationCounts(({ count }) => heard.push(count));
  await settle();
  return { heard, stop };
}

test('everybody who shows the counts shares one read, and nobody reads for nobody', async () => {
  const first = await listen();
  const second = await listen();
  expect(answers).toHaveLength(1);
  answers[0]?.(4);
  await settle();
  expect([first.heard, second.heard]).toEqual([[4], [4]]);

  await jest.advanceTimersByTimeAsync(NOTIFICATION_POLL_INTERVAL_MS);
  expect(answers).toHaveLength(2);
  first.stop();
  second.stop();
  answers[1]?.(5);
  await jest.advanceTimersByTimeAsync(3 * NOTIFICATION_POLL_INTERVAL_MS);
  expect(answers).toHaveLength(2);
  expect(first.heard).toEqual([4]);
});

test('a read from before a change is dropped, and read anew', async () => {
  const { heard, stop } = await listen();
  notifyNotificationCountsChanged();
  notifyNotificationCountsChanged();
  answers[0]?.(4);
  await settle();
  expect(answers).toHaveLength(2);
  answers[1]?.(3);
  await settle();
  expect(heard).toEqual([3]);
  stop();
});
