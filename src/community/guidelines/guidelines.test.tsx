import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { control, trouble } from '../../../tools/jest/control';
import { InApp } from '../../../tools/jest/inApp';
import { CommunityStaffShellProvider } from '../CommunityStaffShellProvider';
import { CommunityGuidelinesScreen } from './CommunityGuidelinesScreen';

const show = (section: string | null, locale: 'en' | 'ar' | 'de' = 'en') => (
  <CommunityStaffShellProvider value={{ requestsEnabled: true }}>
    <CommunityGuidelinesScreen locale={locale} section={section} topInset={56} />
  </CommunityStaffShellProvider>
);
const open = (...page: Parameters<typeof show>) => render(show(...page), { wrapper: InApp });

test('each question reads its own answer, and a failed one comes back with one press', async () => {
  open(null, 'de');
  fireEvent.press(await screen.findByText('Wie verstecke ich einen Spoiler?'));
  await screen.findByText(/^Markiere deinen Beitrag/);

  await trouble({ kind: 'broken', path: '/faq/articles/community-lumora/reports', times: 1 });
  fireEvent.press(screen.getByText('Was passiert, wenn ich einen Beitrag melde?'));
  fireEvent.press(await screen.findByText('Noch einmal versuchen'));
  await screen.findByText(/^Ein Mensch liest ihn/);
  expect(screen.getByText(/^Markiere deinen Beitrag/)).toBeTruthy();
});

test('without the help centre, the app answers by itself', async () => {
  await trouble({ kind: 'broken', path: '/faq/categories/community-lumora' });
  open(null);
  await screen.findByText('How do I request a title?');
  expect(screen.getByText('It marks members of the Lumora team.')).toBeTruthy();
});

test('the rules stand in their order, and wait for the end of a limit', async () => {
  await trouble({ kind: 'limited', retryAfter: 1, path: '/community/rules', times: 1 });
  open('rules');
  await screen.findByText(/Try again in 1 second/);
  expect(screen.getByRole('button', { name: 'Try again' })).toBeDisabled();
  await waitFor(() => expect(screen.getByRole('button', { name: 'Try again' })).toBeEnabled());
  fireEvent.press(screen.getByRole('button', { name: 'Try again' }));
  await screen.findByText('Be kind');
  const titles = screen.getAllByText(/^(Be kind|Search first|One post for one thing)$/);
  expect(titles.map(({ props }) => props.children)).toEqual([
    'Be kind',
    'Search first',
    'One post for one thing',
  ]);
});

test('a policy without a translation says so, and one without a version isn’t there', async () => {
  await control('/policies/unpublish', { key: 'CONTENT_POLICY' });
  open('policies', 'ar');
  await screen.findByText('إرشادات المجتمع');
  await screen.findByText('Reporting reasons');
  expect(screen.getByText(/English/)).toBeTruthy();
  expect(screen.queryByText('سياسة المحتوى')).toBeNull();
  expect(screen.queryByText('لم تُنشر أي سياسات بعد.')).toBeNull();
});
