/*
 * Takes a signed-in member whose password has to be changed through the gate and on to home. The
 * backend is told to demand the change before the first page load, so the app meets the demand as
 * it starts.
 */
import { control, expect, signIn, test } from './journey';

test('an owed password leads to its gate, Back returns there, and the change leads home', async ({
  page,
  origin,
}) => {
  await signIn(page, origin);
  await control(origin, 'PATCH', '/accounts', { demand: 'auth.password.change.required' });
  await page.goto('/en');

  const heading = page.getByRole('heading', { name: 'Change Your Password' });
  await expect(heading).toBeVisible();
  // The mark sits on this one element. Once no marked element is left and the heading is visible,
  // the gate has been built anew after Back, not merely left standing.
  await heading.evaluate((gate) => gate.setAttribute('data-first', ''));
  await page.evaluate(() => window.phone.signal('back'));
  await expect(page.locator('[data-first]')).toHaveCount(0);
  await expect(heading).toBeVisible();

  await page.getByLabel('Current Password').fill('whatever');
  await page.getByLabel('New Password', { exact: true }).fill('longEnough-1');
  await expect(page.getByText('Strong')).toBeVisible();
  await page.getByLabel('Confirm New Password').fill('longEnough-1');
  await page.getByRole('button', { name: 'Change Password' }).click();
  await expect(page).toHaveURL(({ pathname }) => pathname === '/en');
  await expect(heading).toHaveCount(0);
});
