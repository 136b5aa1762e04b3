/*
 * Drives the report route as a person would, for members, guests and a session that ends halfway,
 * and checks both what the screen shows and what is sent. Each test opens the route with a query:
 * a title in it leads to the short form, an added reference to the form for a link, and an empty
 * one to the guest's steps. Requests are read back from the mocked fetch, and the phone's back
 * button is played through a list of listeners that is filled while the screen is mounted.
 */
import { act, fireEvent, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { useState, type ReactNode } from 'react';
import { Alert, BackHandler } from 'react-native';

import { SHOWCASE } from '../../../backend/data/showcase';
import { asMember } from '../../../tools/jest/asMember';
import { trouble } from '../../../tools/jest/control';
import { InApp } from '../../../tools/jest/inApp';
import { signIn } from '../../../tools/jest/session';
import { AuthContext, useAuth, type AuthStatus } from '../../core/session/authContext';
import { ReportRoute } from './ReportScreen';

const film = SHOWCASE.getOne;

const open = (query: string, wrapper = InApp) =>
  renderRouter({ '[locale]/report': ReportRoute }, { initialUrl: `/en/report${query}`, wrapper });

/**
 * Collects the body of each report posted so far, in order. Refused sends are in it too, which
 * lets a test compare the keys of failed tries.
 */
const sent = () =>
  jest
    .mocked(fetch)
    .mock.calls.filter(([url, init]) => init?.method === 'POST' && String(url).endsWith('/reports'))
    .map(([, init]) => JSON.parse(String(init?.body)));

const press = (name: string | RegExp, role: 'button' | 'radio' = 'button') =>
  fireEvent.press(screen.getByRole(role, { name }));

/** The phone's back button; false where it would leave the screen. */
function back(): boolean {
  let taken = false;
  act(() => {
    // The newest listener is asked first and the first true ends the round, as on the phone. The
    // list is copied because reverse works in place and a listener may take itself out while it is
    // being called.
    taken = [...listeners].reverse().some((listener) => listener());
  });
  return taken;
}
const listeners: (() => boolean | null | undefined)[] = [];
beforeEach(() => {
  // The list outlives a single test, so listeners left from the last one would still answer here.
  listeners.length = 0;
  jest.spyOn(BackHandler, 'addEventListener').mockImplementation((_, listener) => {
    listeners.push(listener);
    return { remove: () => void listeners.splice(listeners.indexOf(listener), 1) };
  });
});

test('a member describes what is wrong with a title: four words are held back, five bring a reference', async () => {
  open(`?ref=${film}`, asMember(await signIn()));
  await screen.findByText('About The General (1926)');
  const box = screen.getByLabelText("What's the problem?");
  fireEvent.changeText(box, 'The sound is gone');
  press('Send report');
  expect(sent()).toEqual([]);
  fireEvent.changeText(box, 'The sound is gone again');
  press('Send report');
  // No wait stands between the two presses, so the second one comes while the first report is
  // still on its way. Just one may be sent.
  press('Send report');
  await screen.findByText(/^Your reference: REP-/);
  expect(sent()).toHaveLength(1);
});

test('the same words are the same report, other words another one; a refusal says where', async () => {
  open(`?ref=${film}`, asMember(await signIn()));
  const box = await screen.findByLabelText("What's the problem?");
  // Lets the next report fail once in the given way, sends it and waits for the message. The fault
  // is spread last, so it can replace the defaults before it.
  const fail = async (fault: object, message: string | RegExp) => {
    await trouble({ kind: 'error', path: '/reports', times: 1, ...fault });
    press('Send report');
    await screen.findByText(message);
  };
  fireEvent.changeText(box, 'The sound is gone again');
  await fail({ status: 500, message: 'Not now' }, 'Not now');
  const errors = [{ field: 'note', message: 'Say more' }];
  await fail({ status: 400, message: 'No', errors }, 'Say more');
  // New words do two things: the complaint about the old ones goes away, and the next send gets
  // another key.
  fireEvent.changeText(box, 'The sound is gone again, and so is the picture');
  expect(screen.queryByText('Say more')).toBeNull();
  await fail({ status: 429, message: 'Slow down', retryAfter: 30 }, /^Too many reports/);
  expect(screen.getByRole('button', { name: 'Send report' })).toBeDisabled();
  // Three sends were made: twice the same words, answered with 500 and 400, then the changed ones,
  // answered with 429. So the first two keys match and the third differs.
  const [first, second, third] = sent().map(({ idempotencyKey }) => idempotencyKey);
  expect(second).toBe(first);
  expect(third).not.toBe(first);
});

test('a guest names the title by its link, the reason and themselves', async () => {
  open('');
  fireEvent.changeText(
    await screen.findByLabelText('Which title is it about?'),
    `https://lumora.example/en/movie/${film}-the-general`,
  );
  await screen.findByText('About The General (1926)');
  press('Next');
  fireEvent.press(await screen.findByRole('radio', { name: /Listed twice/ }));
  // This reason needs an account, so the flow stays at the choice, and another reason can be
  // picked at once.
  await screen.findByText('Sign in to send this report.');
  press(/Against the law/, 'radio');
  // The reason asks who is reporting, which adds a step: title, reason, contact, details. Contact
  // is the third of those four.
  screen.getByText('Step 3 of 4');
  expect(screen.getByRole('button', { name: 'Next' })).toBeDisabled();
  fireEvent.changeText(screen.getByLabelText('Your name'), 'Rosa');
  fireEvent.changeText(screen.getByLabelText('Your email address'), 'rosa@lumora.example');
  press('Next');
  fireEvent.changeText(screen.getByLabelText("What's wrong?"), 'This is not allowed.');
  // Back is taken by the flow and leads from the details to the contact step, where the name must
  // still be filled in.
  expect(back()).toBe(true);
  screen.getByDisplayValue('Rosa');
  press('Next');
  press('Send report');
  await screen.findByText(/^Your reference: REP-/);
  expect(sent()).toMatchObject([{ contentRef: film, reason: 'unlawful', guestName: 'Rosa' }]);
});

test('reasons that don’t come can be asked for again', async () => {
  await trouble({ kind: 'broken', path: '/reports/reasons', times: 1 });
  open('');
  fireEvent.press(await screen.findByRole('button', { name: 'Try again' }));
  await screen.findByLabelText('Which title is it about?');
});

test('a link of a title has a report of its own, and back asks before it is lost', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  open(`?ref=${SHOWCASE.getSeveral}&reference=nothing`, asMember(await signIn()));
  const box = await screen.findByLabelText("What's wrong with this link?");
  // Nothing has been typed yet, so back may leave without a question.
  expect(back()).toBe(false);
  fireEvent.changeText(box, 'Wrong film');
  expect(back()).toBe(true);
  // The mocked alert presses no button, so the form stays open with its words and can still be
  // sent.
  expect(alert.mock.lastCall?.[0]).toBe('Discard this report?');
  press('Send report');
  await screen.findByText('A report names a source of a title and a reason');
  // A refusal must leave the words in the box.
  expect(box.props.value).toBe('Wrong film');
});

test('a guest is asked to sign in for a title’s report, and rights holders find the address', async () => {
  open(`?ref=${film}`);
  await screen.findByRole('button', { name: 'Sign in' });
  screen.getByRole('link', { name: 'Rights holders: send copyright notices to copyright@lumora.example' });
  await waitFor(() => expect(screen.queryByLabelText("What's the problem?")).toBeNull());
});

test.each([
  ["What's the problem?", ''],
  ["What's wrong with this link?", '&reference=nothing'],
])('whose session ends finds their words after signing in again: "%s"', (label, more) => {
  // Set while Session renders, so that the test can change the status from outside the tree.
  let become: (status: AuthStatus) => void = () => undefined;
  function Session({ children }: { children: ReactNode }) {
    const [status, setStatus] = useState<AuthStatus>('authenticated');
    become = setStatus;
    // Replaces only the status; the rest of the session comes from the context around it.
    return <AuthContext value={{ ...useAuth(), status }}>{children}</AuthContext>;
  }
  open(`?ref=${film}${more}`, ({ children }) => (
    <InApp>
      <Session>{children}</Session>
    </InApp>
  ));
  fireEvent.changeText(screen.getByLabelText(label), 'The sound is gone');
  act(() => become('unauthenticated'));
  // The form is gone now, so the words found again below can't come from a box that stayed
  // mounted.
  expect(screen.queryByLabelText(label)).toBeNull();
  act(() => become('authenticated'));
  screen.getByDisplayValue('The sound is gone');
  screen.unmount();
});
