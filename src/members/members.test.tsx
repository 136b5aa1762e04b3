import { act, fireEvent } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { useState } from 'react';

import { asMember } from '../../tools/jest/asMember';
import { InApp } from '../../tools/jest/inApp';
import { signIn } from '../../tools/jest/session';
import { AuthContext, useAuth } from '../core/session/authContext';
import { detailRows } from './ProfileDetailsCard';
import { PublicProfileScreen } from './PublicProfileScreen';

const open = (handle: string, wrapper = InApp) =>
  renderRouter({ index: () => <PublicProfileScreen locale="en" handle={handle} /> }, { wrapper });

test('a visitor finds a member’s collections, posts and replies', async () => {
  open('saturday-matinee');
  await screen.findByText('Under a glass roof');
  fireEvent.press(screen.getByRole('tab', { name: /posts$/ }));
  await screen.findByText('Watch her hands');
  expect(screen.queryByText('Under a glass roof')).toBeNull();
  fireEvent.press(screen.getByRole('tab', { name: /replies$/ }));
  await screen.findAllByText(/^Replying to/);
});

test('a page that can’t be read comes back with one press', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.mocked(fetch).mockResolvedValueOnce(new Response(null, { status: 500 }));
  open('saturday-matinee');
  fireEvent.press(await screen.findByRole('button', { name: 'Try again' }));
  await screen.findByText('Joined March 2024');
});

test.each([
  ['shown-out', "This member's account is suspended."],
  ['nobody-at-all', 'Member not found'],
  ['..', 'Member not found'],
])('/u/%s says %j', async (handle, words) => {
  jest.spyOn(console, 'warn').mockImplementation();
  open(handle);
  await screen.findByText(words);
});

test('the owner finds their own details, and ways to their lists', async () => {
  const member = await signIn('moderator@lumora.example');
  open('front-of-house', asMember(member));
  await screen.findByRole('button', { name: 'Edit profile' });
  screen.getByRole('button', { name: '0 posts' });
  screen.getByLabelText('Username, @front-of-house');
  screen.getByLabelText('First name, Not set');
});

test('an owner who takes another name elsewhere finds their page under it', async () => {
  const member = await signIn('moderator@lumora.example');
  let takeName = (_username: string) => {};
  const Page = () => {
    const [user, setUser] = useState({ ...member });
    takeName = (username) => {
      member.username = username;
      setUser({ ...member });
    };
    return (
      <AuthContext value={{ ...useAuth(), status: 'authenticated', user }}>
        <PublicProfileScreen locale="en" handle="front-of-house" />
      </AuthContext>
    );
  };
  renderRouter({ index: Page }, { wrapper: InApp });
  await screen.findByText(/front-of-house.*Joined/);
  act(() => takeName('back-row'));
  await screen.findByText(/back-row.*Joined/);
});

test('a blank name counts as none, and an address is masked', () => {
  const user = { userId: 'one', username: ' ', email: 'jo@lumora.example', createdAt: 'never' };
  const rows = detailRows({ locale: 'en', user, handle: 'jo', displayName: ' Jo ', bio: '' });
  expect(Object.fromEntries(rows.map(({ key, value }) => [key, value]))).toEqual({
    displayName: 'Jo',
    username: '@jo',
    firstName: null,
    lastName: null,
    bio: null,
    memberSince: null,
    email: 'j***@lumora.example',
    lastActive: null,
  });
});
