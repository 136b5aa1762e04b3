/*
 * Exercises the masking, the username format rules and the availability hook. The hook tests
 * render it with a short debounce, then read the outcome from its state and from the recorded
 * fetch calls. Faults are planted in the backend before the hook is rendered, because a name given
 * at the start is looked up without further typing.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { backend } from '../../../backend/app';
import { maskEmail, maskPhone } from '../masking';
import { statusLine } from './UsernameField';
import { validateUsernameFormat } from './usernameRules';
import { usernameSubmitAllowed, useUsernameAvailability } from './useUsernameAvailability';

// An address is cut at its last @, and one that is masked already comes out the same. Text that
// doesn't read as an address or a number is shown as written.
test.each([
  ['al@lumora.example', 'a***@lumora.example', maskEmail],
  ['ada@home@lumora.example', 'ad***@lumora.example', maskEmail],
  ['ad***@lumora.example', 'ad***@lumora.example', maskEmail],
  ['nobody', 'nobody', maskEmail],
  ['+44 7700 900123', '***0123', maskPhone],
  ['+44 77 / 900123', '+44 77 / 900123', maskPhone],
  ['home: 7700900123', 'home: 7700900123', maskPhone],
])('%s is shown as %s', (written, shown, mask) => {
  expect(mask(written)).toBe(shown);
});

test.each([
  [' ab ', 'tooShort'],
  ['a'.repeat(51), 'tooLong'],
  ['_ada', 'mustStartWithLetter'],
  ['ada.l', 'invalidCharacters'],
  [' Ada_L-1 ', null],
])('the name "%s" is %s', (name, errorKey) => {
  expect(validateUsernameFormat(name).errorKey).toBe(errorKey);
});

const typing = (first: string, currentUsername?: string) =>
  renderHook(
    ({ name }: { name: string }) => useUsernameAvailability(name, { currentUsername, debounceMs: 20 }),
    {
      initialProps: { name: first },
    },
  );

/**
 * Calls whose query has no username give null and are filtered out, so other traffic doesn't count
 * as a look-up.
 */
const lookedUp = () =>
  jest
    .mocked(fetch)
    .mock.calls.map(([url]) => new URL(String(url)).searchParams.get('username'))
    .filter(Boolean);

const trouble = (fault: object) =>
  backend.request('/__control/faults', { method: 'POST', body: JSON.stringify(fault) });

test('each name is looked up once, when the typing pauses', async () => {
  const { result, rerender } = typing('');
  // The first two names are replaced before the 20 ms have passed, so adalo is the first to be
  // fetched.
  for (const name of ['ada', 'adal', 'adalo']) rerender({ name });
  expect(result.current.status).toBe('checking');
  await waitFor(() => expect(result.current.status).toBe('available'));
  expect(usernameSubmitAllowed(result.current, ' AdaLo ')).toBe(true);

  rerender({ name: 'taken' });
  // The answer for adalo stops counting as soon as the field holds another name, before that one
  // has its own answer.
  expect(usernameSubmitAllowed(result.current, 'adalo')).toBe(false);
  await waitFor(() => expect(result.current.status).toBe('taken'));
  // Normalizes to adalo, whose earlier answer serves again, hence no third fetch.
  rerender({ name: 'ADALO ' });
  await waitFor(() => expect(result.current.confirmedFor).toBe('adalo'));
  expect(lookedUp()).toEqual(['adalo', 'taken']);
});

test("the member's own name is no change, and never looked up", async () => {
  const { result, rerender } = typing('', 'Ada');
  rerender({ name: 'ada' });
  // Twice the debounce, so a look-up would have begun by now.
  await act(() => new Promise((resolve) => setTimeout(resolve, 40)));
  expect(result.current).toMatchObject({ status: 'idle', confirmedFor: null });
  expect(lookedUp()).toEqual([]);
});

test('who asks too often waits, and is then answered without asking again', async () => {
  await trouble({ kind: 'limited', path: '/user/username/availability', times: 1, retryAfter: 1 });
  const { result } = typing('adalo');
  await waitFor(() => expect(result.current.isRateLimited).toBe(true));
  expect(statusLine('en', result.current)).toMatch(/1 second/);
  // Nothing is typed or pressed in between: the hook asks again by itself.
  await waitFor(() => expect(result.current.status).toBe('available'));
});

test('a failed look-up can be tried again', async () => {
  await trouble({ kind: 'broken', path: '/user/username/availability', times: 1 });
  const { result } = typing('adalo');
  await waitFor(() => expect(result.current).toMatchObject({ status: 'error', message: 'Something broke' }));
  act(() => result.current.retry());
  await waitFor(() => expect(result.current.status).toBe('available'));
});
