import { expect, setPhone, test } from './journey';

test('the offline notice comes and goes with the network', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  await page.evaluate(() => window.phone.set({ offline: true }));
  await page.getByTestId('notice-offline-dismiss').click();
  await expect(page.getByTestId('tab-offline-line')).toBeVisible();
  await page.evaluate(() => window.phone.set({ offline: false }));
  await expect(page.getByTestId('tab-offline-line')).toBeHidden();
});

test('on a first start without a network the forum says why it is empty, and opens with it', async ({
  page,
}) => {
  await setPhone(page, { offline: true });
  await page.goto('/en/community');
  await page.getByTestId('notice-offline-dismiss').click();
  await expect(page.getByText("You're offline. Saved pages still work.")).toBeVisible();
  await page.evaluate(() => window.phone.set({ offline: false }));
  await expect(page.getByTestId('community-age-gate')).toBeVisible();
});

test('the app says when the backend is gone, and comes back with it', async ({ page }) => {
  await page.clock.install();
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  await page.clock.fastForward(10_000);

  await page.route('**/api/**', (route) => route.abort());
  await page.getByRole('tab', { name: 'Explore' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByTestId('notice-unreachable')).toBeVisible();

  await page.unroute('**/api/**');
  await page.getByTestId('notice-unreachable-retry').click();
  await expect(page.getByText(/Metropolis/).first()).toBeVisible();
  await expect(page.getByTestId('notice-unreachable')).toBeHidden();
});
