/*
 * Draws the hook under an auth context whose status the test sets, and plays sign-ins and
 * departures against the real session holder. Each row says what happens before the parking, what
 * happens between parking and sign-in, who signs in, and how often the action runs.
 */
import { act, renderHook } from '@testing-library/react-native';
import { use, type ReactNode } from 'react';

import { AuthContext, type AuthContextValue } from '../../core/session/authContext';
import { endTurn, letIn } from '../../core/session/holder';
import { useParkedAction } from './useParkedAction';

let status: AuthContextValue['status'];

function WithAuth({ children }: { children: ReactNode }) {
  return <AuthContext value={{ ...use(AuthContext), status }}>{children}</AuthContext>;
}

const signsIn = (member: string) => () => {
  letIn(member);
  status = 'authenticated';
};
const expires = () => {
  status = 'unauthenticated';
};
const signsOut = () => {
  endTurn();
  expires();
};
const ada = signsIn('ada');

test.each([
  ['a guest’s action runs for whoever signs in', [], [], 'ada', 1],
  ['after an expired session it runs for the same member', [ada, expires], [], 'ada', 1],
  ['after an expired session it never runs for another', [ada, expires], [], 'bob', 0],
  ['who signed out is a guest', [ada, signsOut], [], 'bob', 1],
  ['an action that a member left behind never runs for the next one', [], [ada, signsOut], 'bob', 0],
])('%s', (_, before, between, whoSignsIn, runs) => {
  // The holder and `status` outlive a case, so each one begins signed out.
  signsOut();
  const { result, rerender } = renderHook(useParkedAction, { wrapper: WithAuth });
  const live = (events: (() => void)[]) =>
    events.forEach((happens) => {
      happens();
      rerender({});
    });
  live(before);

  const action = jest.fn();
  act(() => result.current.park(action));
  live(between);
  act(() => result.current.noteSignIn());
  rerender({});
  expect(action).not.toHaveBeenCalled();
  // The sign-in alone should run the action; the empty event draws once more and shows that it
  // doesn't run twice.
  live([signsIn(whoSignsIn), () => {}]);
  expect(action).toHaveBeenCalledTimes(runs);
});
