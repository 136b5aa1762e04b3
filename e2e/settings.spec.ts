/*
 * Two journeys through the settings pages, run against the app in a browser. The first changes the
 * language and reads the result from the address, the labels and the side the back button stands
 * on. The second sends the phone's back signal twice, once with a dialog open and once without.
 */
import { expect, signIn, test } from './journey';

test('a guest turns the app to Arabic and back, and stays on the same page', async ({ page }) => {
  await page.goto('/en/library');
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Language' }).click();
  await page.getByRole('radio', { name: 'العربية' }).click();
  await expect(page).toHaveURL(({ pathname }) => pathname === '/ar/settings');
  const back = page.getByRole('button', { name: 'رجوع' });
  // A button that isn't visible has no box and counts as x = 0, so the poll goes on until it
  // stands right of 206, where a right-to-left page has it.
  const side = async () => ((await back.boundingBox())?.x ?? 0) > 206;
  await expect.poll(side).toBe(true);

  await page.getByRole('button', { name: 'اللغة' }).click();
  await page.getByRole('radio', { name: 'English' }).click();
  await expect(page).toHaveURL(({ pathname }) => pathname === '/en/settings');
  await expect(page.getByRole('button', { name: 'Language' })).toBeVisible();
});

test('the phone’s back button closes a question, and only then leaves the page', async ({ page, origin }) => {
  await signIn(page, origin, 'collector@lumora.example');
  await page.goto('/en/settings/devices');
  await page.getByRole('button', { name: 'Revoke, Old phone' }).click();
  const question = page.getByTestId('alert');
  await expect(question).toBeVisible();
  await page.evaluate(() => window.phone.signal('back'));
  await expect(question).toBeHidden();
  await expect(page).toHaveURL(/\/settings\/devices$/);
  await page.evaluate(() => window.phone.signal('back'));
  await expect(page).not.toHaveURL(/devices/);
});
