import { unlessArrived } from './sendOnce';

test('whoever waited for a lost answer doesn’t wait as long again for the look', async () => {
  jest.useFakeTimers();
  const lost = new Error('no answer');
  const told = jest.fn();
  unlessArrived(Promise.reject(lost), () => new Promise(() => {})).catch(told);
  await jest.advanceTimersByTimeAsync(6_000);
  expect(told).toHaveBeenCalledWith(lost);
});
