import { render, screen } from '@testing-library/react-native';
import { use } from 'react';

import { InApp } from '../../tools/jest/inApp';
import { AuthContext, type AuthStatus } from '../core/session/authContext';
import { LUMORA_SETTINGS_LINKS } from './settingsLinkTable';
import { SettingsLinks } from './SettingsLinks';

function Links({ status }: { status: AuthStatus }) {
  return (
    <AuthContext value={{ ...use(AuthContext), status }}>
      <SettingsLinks locale="en" routes={LUMORA_SETTINGS_LINKS} />
    </AuthContext>
  );
}

const headings = () => screen.getAllByRole('header').map(({ children }) => String(children[0]));

test('what belongs to a member shows only to members, with its heading', () => {
  render(<Links status="authenticated" />, { wrapper: InApp });
  expect(headings().join()).toBe('Account,Security,Preferences,Privacy,Danger Zone,Help,Legal');
  screen.getByRole('button', { name: 'Delete account' });

  screen.rerender(<Links status="two_factor_pending" />);
  expect(headings().join()).toBe('Security,Preferences,Privacy,Help,Legal');
  expect(screen.queryByRole('button', { name: 'Password' })).toBeNull();
  screen.getByRole('button', { name: 'Devices' });
});
