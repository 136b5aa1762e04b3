import { act, renderHook } from '@testing-library/react-native';
import { use, type ReactNode } from 'react';

import { AuthContext, type AuthContextValue } from '../../core/session/authContext';
import { useParkedAction } from './useParkedAction';

const guest = { status: 'unauthenticated', user: null, errorKind: null } as const;
const expired = { ...guest, errorKind: 'unauthorized' } as const;
const member = (userId: string) => ({ ...guest, status: 'authenticated', user: { userId } }) as const;

let auth: Partial<AuthContextValue>;

function WithAuth({ children }: { children: ReactNode }) {
  return <AuthContext value={{ ...use(AuthContext), ...auth }}>{children}</AuthContext>;
}

test.each([
  ['a guest’s action runs for whoever signs in', [guest], 'ada', 1],
  ['after an expired session it runs for the same member', [member('ada'), expired], 'ada', 1],
  ['after an expired session it never runs for another', [member('ada'), expired], 'bob', 0],
  ['who signed out is a guest', [member('ada'), guest], 'bob', 1],
])('%s', (_, before, whoSignsIn, runs) => {
  auth = guest;
  const { result, rerender } = renderHook(useParkedAction, { wrapper: WithAuth });
  const drawAs = (next: Partial<AuthContextValue>) => {
    auth = next;
    rerender({});
  };
  before.forEach(drawAs);

  const action = jest.fn();
  act(() => result.current.park(action));
  act(() => result.current.noteSignIn());
  drawAs(guest);
  expect(action).not.toHaveBeenCalled();
  drawAs(member(whoSignsIn));
  drawAs(member(whoSignsIn));
  expect(action).toHaveBeenCalledTimes(runs);
});

test('an action that a member left behind never runs for the next one', () => {
  auth = guest;
  const { result, rerender } = renderHook(useParkedAction, { wrapper: WithAuth });
  const action = jest.fn();
  act(() => result.current.park(action));
  for (const next of [member('ada'), guest]) {
    auth = next;
    rerender({});
  }
  act(() => result.current.noteSignIn());
  auth = member('bob');
  rerender({});
  expect(action).not.toHaveBeenCalled();
});
