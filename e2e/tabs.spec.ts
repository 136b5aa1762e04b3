import { expect, test } from './journey';

test('the app opens on its home address', async ({ page }) => {
  await page.goto('/');
  await expect(page).toHaveURL(/\/en$/);
});
