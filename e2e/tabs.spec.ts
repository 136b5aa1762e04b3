import { expect, signIn, stopClock, test } from './journey';

test('every tab opens its own place, and the phone goes back home', async ({ page }) => {
  await page.goto('/');
  for (const [name, path] of [
    ['Search', '/en/search'],
    ['Explore', '/en/explore'],
    ['Forum', '/en/community'],
    ['You', '/en/library'],
  ] as const) {
    const tab = page.getByRole('tab', { name, exact: true });
    await tab.click();
    await expect(tab).toHaveAttribute('aria-selected', 'true');
    await expect(page).toHaveURL(({ pathname }) => pathname === path);
  }
  await page.evaluate(() => window.phone.signal('back'));
  await expect(page.getByRole('tab', { name: 'Home' })).toHaveAttribute('aria-selected', 'true');
});

test('a list is where it was when one comes back to it', async ({ page }) => {
  await page.goto('/en/explore');
  const list = page.getByTestId('explore-list');
  await expect(list.getByText('Charade')).toBeVisible();
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, 900);
  await expect.poll(() => list.evaluate((element) => element.scrollTop)).toBe(900);
  await page.mouse.click(150, 300);
  await expect(page.getByTestId('record-scroll')).toBeVisible();
  await page.goBack();
  await expect(list).toBeVisible();
  await page.waitForTimeout(300);
  expect(await list.evaluate((element) => element.scrollTop)).toBe(900);
});

test('a double press opens a page, and nothing on it', async ({ page, origin }) => {
  await signIn(page, origin);
  await page.clock.install();
  await page.goto('/en/library');
  const row = page.getByRole('button', { name: 'Settings' });
  await expect(row).toBeVisible();
  await stopClock(page);
  await row.tap();
  await page.clock.runFor(130);
  await page.getByText('Two factor auth').tap({ force: true });
  await page.clock.resume();
  await expect(page).toHaveURL(/\/en\/settings$/);
  await page.evaluate(() => window.phone.signal('back'));
  await expect(page).toHaveURL(/\/en\/library$/);
});
