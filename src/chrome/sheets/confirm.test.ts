import { Alert } from 'react-native';

import { confirmChoice, confirmDestructive } from './confirm';

const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});

function shown() {
  const [title, message, buttons = [], options] = alert.mock.lastCall ?? [];
  return {
    title,
    message,
    buttons,
    labels: buttons.map(({ text, style }) => (style ? `${text} (${style})` : text)),
    press: (label: string) => buttons.find(({ text }) => text === label)?.onPress?.(),
    dismiss: () => options?.onDismiss?.(),
  };
}

test('something is removed only after a clear yes', async () => {
  const ask = () =>
    confirmDestructive('en', 'library.collections.removeSelectedPrompt', {
      confirmKey: 'common.remove',
      values: { count: 3 },
    });
  let answer = ask();
  expect(shown().title).toContain('3');
  expect(shown().message).toBeUndefined();
  expect(shown().labels).toEqual(['Cancel (cancel)', 'Remove (destructive)']);
  shown().press('Remove');
  shown().dismiss();
  await expect(answer).resolves.toBe(true);

  answer = ask();
  shown().dismiss();
  await expect(answer).resolves.toBe(false);
});

test.each([
  ['Cancel', 'cancel'],
  ['Share instead', 'alternative'],
  ['Make unlisted', 'confirm'],
])('of two ways to go on, %s answers %s', async (label, expected) => {
  const answer = confirmChoice('en', {
    title: 'Hide this collection?',
    confirmLabel: 'Make unlisted',
    alternativeLabel: 'Share instead',
  });
  expect(shown().labels).toEqual(['Cancel (cancel)', 'Share instead', 'Make unlisted']);
  shown().press(label);
  await expect(answer).resolves.toBe(expected);
});
