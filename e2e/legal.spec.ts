/*
 * Opens the legal pages as a guest from the settings and follows a mail address out of the app to
 * the phone. On an Arabic phone it checks that the English text keeps its own direction.
 */
import { expect, test } from './journey';

/**
 * The name of the button in the settings, then the heading of the page it opens.
 */
const DOORS = [
  ['Privacy Policy', 'Privacy Policy'],
  ['Terms of Service', 'Terms of Service'],
  ['Delete your account', 'Delete your account'],
  ['Child safety standards', 'Child safety standards'],
] as const;

test('every legal door opens its page for a guest, and a page its mail address', async ({ page }) => {
  await page.goto('/en/settings');
  for (const [door, title] of DOORS) {
    await page.getByRole('button', { name: door }).click();
    await expect(page.getByRole('heading', { name: title, exact: true })).toBeVisible();
    // Back returns to the settings, where the next button is looked for.
    await page.evaluate(() => window.phone.signal('back'));
  }
  await page.getByRole('button', { name: 'Help & Support' }).click();
  await page.getByRole('button', { name: 'Help with the app' }).click();
  await expect(page.getByRole('heading', { name: 'Help with the app' })).toBeVisible();
  await page.getByRole('link', { name: 'support@lumora.example' }).first().click();
  await expect(page.getByTestId('phone-app-link')).toHaveText('mailto:support@lumora.example');
});

test.describe('on a phone set to Arabic', () => {
  test.use({ locale: 'ar' });

  test('the English text reads from the left', async ({ page }) => {
    await page.goto('/ar/legal/privacy');
    // The notice, in Arabic, says that the document is available in English only.
    await expect(page.getByText('هذا المستند متوفر بالإنجليزية فقط.')).toBeVisible();
    const heading = page.getByRole('heading', { name: 'Privacy Policy' });
    // The page around it is Arabic, so both the alignment and the direction have to be set for the
    // text itself.
    await expect(heading).toHaveCSS('text-align', 'left');
    await expect(heading).toHaveCSS('direction', 'ltr');
  });
});
