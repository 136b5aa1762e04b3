import { expect, test } from './journey';

test('a guest turns the app to Arabic and back, and stays on the same page', async ({ page }) => {
  await page.goto('/en/library');
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Language' }).click();
  await page.getByRole('radio', { name: 'العربية' }).click();
  await expect(page).toHaveURL(({ pathname }) => pathname === '/ar/settings');
  const back = page.getByRole('button', { name: 'رجوع' });
  const side = async () => ((await back.boundingBox())?.x ?? 0) > 206;
  await expect.poll(side).toBe(true);

  await page.getByRole('button', { name: 'اللغة' }).click();
  await page.getByRole('radio', { name: 'English' }).click();
  await expect(page).toHaveURL(({ pathname }) => pathname === '/en/settings');
  await expect(page.getByRole('button', { name: 'Language' })).toBeVisible();
});
