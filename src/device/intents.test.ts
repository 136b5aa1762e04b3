import { startActivityAsync } from 'expo-intent-launcher';

import { startActivity } from './intents';

const start = (packageName: string) =>
  startActivity({
    action: 'android.intent.action.VIEW',
    data: 'https://a.example',
    packageName,
    className: 'A',
  });

test('a start waits for the one before, also when that one fails', async () => {
  let refuse = (_: Error) => {};
  const launcher = jest.mocked(startActivityAsync);
  launcher.mockImplementationOnce(() => new Promise((_, reject) => (refuse = reject)));

  const first = start('missing');
  const second = start('there');
  await Promise.resolve();
  expect(launcher).toHaveBeenCalledTimes(1);

  refuse(new Error('not installed'));
  await expect(first).rejects.toThrow('not installed');
  await second;
  expect(launcher).toHaveBeenCalledTimes(2);
});
