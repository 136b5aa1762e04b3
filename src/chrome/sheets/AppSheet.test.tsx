import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Linking, Text, TextInput } from 'react-native';

import { InApp } from '../../../tools/jest/inApp';
import * as haptics from '../../device/haptics';
import { useLetter } from '../../forms/useLetter';
import { AppSheet, openSheetCount } from './AppSheet';
import type { AppSheetProps } from './sheetProps';
import { useBackPress } from './backPress';

type SheetProps = Omit<AppSheetProps, 'visible' | 'onClose'>;

/** An owner that shows its sheet until the sheet wants to close. */
function Owner({ onClose, ...sheet }: SheetProps & { onClose?: () => void }) {
  const [visible, setVisible] = useState(true);
  return (
    <AppSheet
      testID="sheet"
      {...sheet}
      visible={visible}
      onClose={() => {
        setVisible(false);
        onClose?.();
      }}
    >
      {sheet.children ?? <Text>Body</Text>}
    </AppSheet>
  );
}

const open = (...sheets: SheetProps[]) =>
  render(
    <>
      {sheets.map((props, index) => (
        <Owner key={index} {...props} />
      ))}
    </>,
    { wrapper: InApp },
  );

function openLink(url: string) {
  const listeners = jest.mocked(Linking.addEventListener).mock.calls.map(([, listener]) => listener);
  act(() => listeners.forEach((listener) => listener({ url })));
}

beforeEach(() => void jest.mocked(Linking.addEventListener).mockClear());

test.each<[string, SheetProps, boolean]>([
  ['a menu', {}, true],
  ['a menu with a header', { header: { kind: 'title', title: 'Sort' } }, true],
  ['the sign-in sheet', { chrome: true }, false],
  ['a question that must be answered', { blocking: true }, false],
  ['a notice', { ignorePresence: true }, false],
  ['a notice that asks for it', { ignorePresence: true, closeOnInboundLink: true }, true],
])('a link closes %s: %p', (_, props, closes) => {
  open(props);
  openLink('https://example.org/en/auth/magic-link?token=1');
  expect(screen.queryByText('Body')).toBeOnTheScreen();
  openLink('https://example.org/en/movie/1');
  expect(screen.queryByText('Body') === null).toBe(closes);
});

function Note() {
  const letter = useLetter({
    place: 'note',
    start: { text: 'Stored' },
    isOpen: true,
    send: async () => undefined,
    failureText: String,
  });
  return <TextInput value={letter.words.text} onChangeText={(text) => letter.change({ text })} />;
}

test.each([
  ['a tap beside it', () => fireEvent.press(screen.getByTestId('sheet-scrim')), 'Stored'],
  ['the back button', () => fireEvent(screen.getByTestId('sheet-modal'), 'requestClose'), 'Stored'],
  ['a link', () => openLink('https://example.org/en/movie/1'), 'Half a thought'],
])('a sheet that %s closes comes back with the right words', (_, close, words) => {
  const sheet: SheetProps = { keyboard: true, children: <Note /> };
  open(sheet);
  fireEvent.changeText(screen.getByDisplayValue('Stored'), 'Half a thought');
  close();
  expect(screen.queryByDisplayValue(/./)).toBeNull();
  open(sheet);
  screen.getByDisplayValue(words);
});

test('what interrupts can tell how many sheets are open', () => {
  open({ testID: 'one' }, { testID: 'two', keyboard: true }, { ignorePresence: true });
  expect(openSheetCount()).toBe(2);
  fireEvent(screen.getByTestId('one'), 'dismissRequest');
  expect(openSheetCount()).toBe(1);
  screen.unmount();
  expect(openSheetCount()).toBe(0);
});

test('a sheet is felt once, by its press or by itself', () => {
  const haptic = jest.spyOn(haptics, 'haptic');
  const recently = jest.spyOn(haptics, 'hapticFiredRecently').mockReturnValueOnce(true);
  open({});
  expect(haptic).not.toHaveBeenCalled();
  recently.mockReturnValueOnce(false);
  open({});
  expect(haptic.mock.calls).toEqual([['tap']]);
});

function Steps() {
  const [step, setStep] = useState(2);
  useBackPress(() => {
    setStep(1);
    return true;
  }, step === 2);
  return <Text>Step {step}</Text>;
}

test('the back button goes back inside a sheet before it closes the sheet', () => {
  open({ keyboard: true, children: <Steps /> });
  const back = () => fireEvent(screen.getByTestId('sheet-modal'), 'requestClose');
  back();
  expect(screen.getByText('Step 1')).toBeOnTheScreen();
  back();
  expect(screen.queryByText(/Step/)).toBeNull();
});

test('a blocking sheet leaves no way out but its own actions', () => {
  const accept = jest.fn();
  open({ keyboard: true, blocking: true, actions: { primary: { label: 'Accept', onPress: accept } } });
  fireEvent(screen.getByTestId('sheet-modal'), 'requestClose');
  fireEvent.press(screen.getByTestId('sheet-scrim'));
  expect(screen.queryByRole('button', { name: 'Close' })).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: 'Accept' }));
  expect(accept).toHaveBeenCalledTimes(1);
});
