import { fireEvent, render, screen } from '@testing-library/react-native';
import { router } from 'expo-router';

import { AccountMenuExtrasProvider } from '../../chrome/account/accountMenuExtras';
import { ThemeProvider } from '../../design/theme/ThemeProvider';
import { YouAppRows } from './YouAppRows';

test('everybody reaches settings and help, and the store listing where there is one', () => {
  const push = jest.spyOn(router, 'push').mockImplementation(() => {});
  const onRateApp = jest.fn();
  const tab = (rate?: () => void) => (
    <ThemeProvider app="lumora">
      <AccountMenuExtrasProvider value={{ memberPage: true, onRateApp: rate }}>
        <YouAppRows locale="en" />
      </AccountMenuExtrasProvider>
    </ThemeProvider>
  );

  render(tab());
  fireEvent.press(screen.getByRole('button', { name: 'Settings' }));
  fireEvent.press(screen.getByRole('button', { name: 'Help & Support' }));
  expect(push.mock.calls).toEqual([['/en/settings'], ['/en/help']]);
  expect(screen.getAllByRole('button')).toHaveLength(2);

  screen.rerender(tab(onRateApp));
  fireEvent.press(screen.getByRole('link', { name: 'Rate this app' }));
  expect(onRateApp).toHaveBeenCalled();
});
