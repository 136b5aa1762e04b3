import { expect, test } from './journey';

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
