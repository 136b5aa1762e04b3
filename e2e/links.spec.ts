import { expect, test } from './journey';

test('a link that reaches the running app opens its screen', async ({ page }) => {
  await page.goto('/');
  await expect(page).toHaveURL(/\/en$/);
  await page.evaluate(() => window.phone.signal('link', '/en/explore'));
  await expect(page).toHaveURL(({ pathname }) => pathname === '/en/explore');
});
