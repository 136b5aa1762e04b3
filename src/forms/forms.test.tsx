import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { getStringAsync } from 'expo-clipboard';
import { useState } from 'react';
import { AppState, TextInput } from 'react-native';

import { InApp } from '../../tools/jest/inApp';
import { setDeviceOffline } from '../core/api/deviceOffline';
import { ApiError, errorMessage, NetworkError } from '../core/errors';
import { letIn } from '../core/session/holder';
import { setTextToolbarHidden } from '../design/textInput';
import { appRouter } from '../navigation/routerBinding';
import { Field } from './Field';
import { FormError } from './formTexts';
import { LegalNotice } from './LegalNotice';
import { OtpInput } from './OtpInput';

jest.mock('expo-clipboard', () => ({ getStringAsync: jest.fn(async () => ' ab-cdef ') }));

const onComplete = jest.fn();

function Code({ mode, start = '' }: { mode?: 'alphanumeric' | 'numeric'; start?: string }) {
  const [value, setValue] = useState(start);
  return <OtpInput locale="en" mode={mode} value={value} onChange={setValue} onComplete={onComplete} />;
}

const type = (text: string) => fireEvent.changeText(screen.getByTestId('otp-input'), text);
const typed = () => screen.getByTestId('otp-input').props.value;

beforeEach(() => onComplete.mockClear());

test.each([
  ['letters that look like digits, and separators, are left out', undefined, 'abI-1c 0Od', 'ABCD', 0],
  ['a long paste keeps its start and is complete once', undefined, 'abcdefghjkmn', 'ABCDEF', 1],
  ['a code of digits takes only digits', 'numeric' as const, '12a 34-56', '123456', 1],
])('%s', (_, mode, text, expected, completions) => {
  render(<Code mode={mode} />, { wrapper: InApp });
  type(text);
  expect(typed()).toBe(expected);
  expect(onComplete).toHaveBeenCalledTimes(completions);
});

test('a code is complete again only after it was short in between', () => {
  render(<Code start="ABCDEF" />, { wrapper: InApp });
  type('GHJKMN');
  expect(onComplete).not.toHaveBeenCalled();
  type('GHJKMNPQRSTU');
  expect(typed()).toBe('PQRSTU');
  type('GHJKM');
  type('GHJKMP');
  expect(onComplete.mock.calls).toEqual([['GHJKMP']]);
});

test('a copied code comes into its boxes by a long press', async () => {
  render(<Code />, { wrapper: InApp });
  fireEvent(screen.getByTestId('otp-input-row'), 'longPress');
  await waitFor(() => expect(typed()).toBe('ABCDEF'));
  expect(getStringAsync).toHaveBeenCalledTimes(1);

  jest.mocked(getStringAsync).mockResolvedValueOnce('');
  await act(async () => fireEvent(screen.getByTestId('otp-input-row'), 'longPress'));
  expect(typed()).toBe('ABCDEF');
});

test('where the menu of text fields is hidden, those that ask for a paste keep it', () => {
  setTextToolbarHidden(true);
  render(
    <>
      <Field label="Name" />
      <Field label="Code" pastable />
    </>,
    { wrapper: InApp },
  );
  const hidden = (label: string) => screen.getByLabelText(label).props.contextMenuHidden;
  expect([hidden('Name'), hidden('Code')]).toEqual([true, false]);
});

test.each([
  ['ABCD', 1],
  ['ABCDEF', 0],
])('whoever comes back with the code finds the keyboard open while %s is short of it', (start, times) => {
  const listeners = jest.spyOn(AppState, 'addEventListener').mockClear();
  render(<Code start={start} />, { wrapper: InApp });
  const focus = jest.spyOn(TextInput.prototype, 'focus' as never).mockClear();
  act(() => listeners.mock.calls.forEach(([, listener]) => listener('active')));
  expect(focus).toHaveBeenCalledTimes(times);
});

test.each([
  ['a lost connection', () => new NetworkError(), () => setDeviceOffline(false), false],
  [
    'an ended session',
    () => new ApiError({ status: 401, message: 'Sign in to go on' }),
    () => letIn('rosa'),
    false,
  ],
  ['the words', () => new ApiError({ status: 400, message: 'Not like this' }), () => letIn('rosa'), true],
])('an error that speaks of %s goes when that does, and comes again', (_, meet, mend, stays) => {
  const fail = () => {
    setDeviceOffline(true);
    const error = meet();
    return { message: errorMessage(error, 'en'), form: <FormError message={error} /> };
  };
  const { message, form } = fail();
  render(form, { wrapper: InApp });
  screen.getByText(message);
  act(mend);
  expect(screen.queryByText(message) !== null).toBe(stays);

  screen.rerender(<FormError message={null} />);
  screen.rerender(fail().form);
  screen.getByText(message);
});

test('a legal text opens as a page, after the sheet has made room', () => {
  const order: string[] = [];
  jest.spyOn(appRouter, 'push').mockImplementation((path) => void order.push(String(path)));
  render(<LegalNotice locale="de" onLeave={() => order.push('left')} />, { wrapper: InApp });
  fireEvent.press(screen.getByTestId('auth-legal-privacy'));
  expect(order).toEqual(['left', '/de/legal/privacy']);
  expect(screen.getByTestId('auth-legal-notice')).not.toHaveTextContent(/[{}]/);
});
