import { expect, test } from './journey';

const DOCUMENTS = [
  ['terms', 'Terms of Service'],
  ['privacy', 'Privacy Policy'],
  ['content-policy', 'Content and Copyright Policy'],
  ['delete-account', 'Delete your account'],
  ['support', 'Help with the app'],
  ['child-safety', 'Child safety standards'],
] as const;

test('a guest reads every legal document, and writes to the address that it names', async ({ page }) => {
  for (const [key, title] of DOCUMENTS) {
    await page.goto(`/en/legal/${key}`);
    await expect(page.getByRole('heading', { name: title, exact: true })).toBeVisible();
  }
  await page.getByRole('link', { name: 'support@lumora.example' }).first().click();
  await expect(page.getByTestId('phone-app-link')).toHaveText('mailto:support@lumora.example');
});

test.describe('on a phone set to Arabic', () => {
  test.use({ locale: 'ar' });

  test('the English text reads from the left', async ({ page }) => {
    await page.goto('/ar/legal/privacy');
    await expect(page.getByText('هذا المستند متوفر بالإنجليزية فقط.')).toBeVisible();
    const heading = page.getByRole('heading', { name: 'Privacy Policy' });
    await expect(heading).toHaveCSS('text-align', 'left');
    await expect(heading).toHaveCSS('direction', 'ltr');
  });
});
