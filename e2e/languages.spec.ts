import { expect, test } from './journey';

test('the app speaks the language of its address', async ({ page }) => {
  await page.goto('/de/explore');
  await expect(page.getByRole('tab', { name: 'Entdecken', selected: true })).toBeVisible();
  await expect(page.locator('html')).toHaveAttribute('lang', 'de');
  await page.goto('/es/explore');
  await expect(page.getByRole('tab', { name: 'Explorar', selected: true })).toBeVisible();
});

test('once it stands, the app changes its language without a network', async ({ context, page }) => {
  const texts = page.waitForEvent('requestfinished', (request) => /\/de-\w+\.js$/.test(request.url()));
  await page.goto('/en/explore');
  await texts;
  await context.setOffline(true);
  await page.getByRole('button', { name: 'Dismiss' }).click();
  await page.evaluate(() => {
    history.pushState(null, '', '/de/explore');
    dispatchEvent(new PopStateEvent('popstate'));
  });
  await expect(page.getByRole('tab', { name: 'Entdecken', selected: true })).toBeVisible();
});

test.describe('on a phone set to Arabic', () => {
  test.use({ locale: 'ar' });

  test('the app speaks it, and lies mirrored', async ({ page }) => {
    await page.goto('/');
    await expect(page).toHaveURL(/\/ar$/);
    const [first, last] = [page.getByRole('tab').first(), page.getByRole('tab').last()];
    await expect(first).toBeVisible();
    const [start, end] = [await first.boundingBox(), await last.boundingBox()];
    expect(start?.x ?? 0).toBeGreaterThan(end?.x ?? Infinity);
  });
});
