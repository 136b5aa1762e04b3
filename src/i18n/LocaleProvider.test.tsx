import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { currentAcceptLanguage } from '../core/api/apiClient';
import { LocaleProvider, useAppLocale, useLocaleContext, useOptionalLocaleContext } from './LocaleProvider';

const inFrench = ({ children }: { children: ReactNode }) => (
  <LocaleProvider explicitLocale="fr" onLocaleApplied={() => {}}>
    {children}
  </LocaleProvider>
);

test('screens and requests speak the route’s language, then the one that is picked', async () => {
  const { result } = renderHook(() => ({ ...useLocaleContext(), locale: useAppLocale() }), {
    wrapper: inFrench,
  });
  expect([result.current.locale, currentAcceptLanguage()]).toEqual(['fr', 'fr']);
  await waitFor(() => expect(result.current.isResolving).toBe(false));
  await act(() => result.current.setLocale('de'));
  expect([result.current.locale, currentAcceptLanguage()]).toEqual(['de', 'de']);
});

test('outside the provider there is English and no context', () => {
  const { result } = renderHook(() => [useAppLocale(), useOptionalLocaleContext()]);
  expect(result.current).toEqual(['en', null]);
  jest.spyOn(console, 'error').mockImplementation(() => {});
  expect(() => renderHook(() => useLocaleContext())).toThrow('useLocaleContext must be used inside');
});
