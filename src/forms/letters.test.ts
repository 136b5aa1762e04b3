import { letterAt } from './letters';

test('a letter begins anew as soon as it has arrived, and may say the same again', async () => {
  const letter = letterAt('here', { text: '' }, false);
  letter.change({ text: 'Thanks' });
  await letter.deliver('here', async ({ text }, { once }) => {
    await once(
      text,
      async () => true,
      async () => undefined,
    );
    expect(letter.isBegun()).toBe(false);
    // Its photos are still on their way.
    letter.change({ text: 'Thanks' });
  });
  expect(letter.state.get().words).toEqual({ text: 'Thanks' });
});
