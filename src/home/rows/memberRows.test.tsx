import { render, screen } from '@testing-library/react-native';

import { trouble } from '../../../tools/jest/control';
import { InApp } from '../../../tools/jest/inApp';
import { signIn } from '../../../tools/jest/session';
import { AuthContext, useAuth } from '../../core/session/authContext';
import type { CurrentUser } from '../../core/session/member';
import { homePlanStore } from '../feed/planStore';
import { memberHomeSnapshots } from '../feed/snapshotStores';
import { HomeScreen } from '../HomeScreen';

function MembersHome({ user }: { user: CurrentUser }) {
  return (
    <AuthContext value={{ ...useAuth(), status: 'authenticated', user }}>
      <HomeScreen locale="en" app="lumora" presentation="card" />
    </AuthContext>
  );
}

const ghost = () =>
  screen.queryByTestId('home-personal-ghost-picked-for-you', { includeHiddenElements: true });

beforeEach(() => {
  homePlanStore.clear();
  memberHomeSnapshots.clear();
});

test("a member's own picks take the place of the highly rated, and are there at once the next time", async () => {
  const user = await signIn();
  const first = render(<MembersHome user={user} />, { wrapper: InApp });
  await screen.findByText('Picked for you');
  expect(screen.queryByText('Highly rated')).toBeNull();
  first.unmount();

  render(<MembersHome user={user} />, { wrapper: InApp });
  expect(screen.getByText('Picked for you')).toBeOnTheScreen();
  expect(ghost()).toBeNull();
});

test('without an answer about them, the member gets what everybody gets', async () => {
  const user = await signIn();
  await trouble({ kind: 'broken', path: '/library/home' });
  render(<MembersHome user={user} />, { wrapper: InApp });
  await screen.findByText('Highly rated');
  expect(ghost()).toBeNull();
  expect(screen.queryByText('Picked for you')).toBeNull();
});

test('whoever accepts new terms finds their own rows there', async () => {
  const user = await signIn();
  user.requiredActions = [{ documentKey: 'TERMS', versionLabel: 'next', reason: 'new' }];
  const { rerender } = render(<MembersHome user={{ ...user }} />, { wrapper: InApp });
  await screen.findByText('Highly rated');

  user.requiredActions = [];
  rerender(<MembersHome user={{ ...user }} />);
  await screen.findByText('Picked for you');
});
