import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { signIn } from '../../tools/jest/session';
import { useAuth } from '../core/session/authContext';
import { clearSession } from '../core/session/sessionCookie';
import { LocaleProvider, useLocaleContext } from '../i18n/LocaleProvider';
import { AuthProvider } from './AuthProvider';

const wrapper = ({ children }: { children: ReactNode }) => (
  <LocaleProvider explicitLocale={null} onLocaleApplied={() => {}}>
    <AuthProvider locale="en" navigate={() => {}}>
      {children}
    </AuthProvider>
  </LocaleProvider>
);

const reads = (path: string) =>
  jest.mocked(fetch).mock.calls.filter(([url]) => String(url).endsWith(path)).length;

test('a member gets their language from the proof of the session, and a pick goes to the account', async () => {
  const member = await signIn();
  member.preferences.language = 'de';
  const { result } = renderHook(useLocaleContext, { wrapper });
  await waitFor(() => expect(result.current.locale).toBe('de'));
  expect(reads('/user/preferences')).toBe(1);

  await act(() => result.current.setLocale('fr'));
  expect(member.preferences.language).toBe('fr');
});

test('a new account takes the language of the app', async () => {
  await clearSession();
  const { result } = renderHook(() => ({ auth: useAuth(), language: useLocaleContext() }), { wrapper });
  await waitFor(() => expect(result.current.auth.status).toBe('unauthenticated'));
  await act(() => result.current.language.setLocale('it'));

  const member = await signIn('new@lumora.example');
  member.preferences.language = 'en';
  await act(() => result.current.auth.completeLogin({ userId: member.userId, isNewUser: true }));
  await waitFor(() => expect(member.preferences.language).toBe('it'));
  expect(result.current.language.locale).toBe('it');
});
