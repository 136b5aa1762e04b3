/*
 * Checks what home shows while the backend is silent, late or out of reach, and how a page
 * recovers when its script fails to load. The journeys first let the app load normally where a
 * stored home is needed, then intercept requests and reload. Each route has to be in place before
 * the step whose requests it should catch.
 */
import { expect, test } from './journey';

const COMPOSITION = '**/api/v1/catalog/home?*';

// Each journey opens the app more than once.
test.slow();

test('the last visit’s home is there before anything is answered, and without a network', async ({
  page,
}) => {
  const row = page.getByText('Highly rated');
  await page.goto('/en');
  await expect(row).toBeVisible();

  await page.route('**/api/**', () => {}); // never answered
  await page.reload();
  await expect(row).toBeVisible();

  await page.evaluate(() => window.phone.set({ offline: true }));
  await page.reload();
  await expect(row).toBeVisible();
  await page.getByRole('button', { name: 'Dismiss' }).click();
  await page.getByRole('link', { name: 'Highly rated, See all' }).click();
  await expect(page).toHaveURL(/\/en\/explore\?minRating=8&sort=rating$/);
});

test('a new row above never moves what is being read', async ({ page }) => {
  const row = page.getByText('Highly rated');
  // A row without a box gives NaN, which is less than nothing, so the poll below goes on until the
  // row can be measured.
  const top = async () => (await row.boundingBox())?.y ?? NaN;
  await page.clock.install();
  await page.goto('/en');
  await expect(row).toBeVisible();

  let answer = () => {};
  const released = new Promise<void>((resolve) => (answer = resolve));
  await page.route(COMPOSITION, async (route) => {
    // An empty condition asks for the whole home. An answer of "not modified" would have no body
    // to read and change.
    const response = await route.fetch({ headers: { ...route.request().headers(), 'if-none-match': '' } });
    const home = await response.json();
    home.rows.unshift({ ...home.rows[0], rowKey: 'just-in', title: 'Just in', mobileTitle: null });
    // The changed home is held back here until the page has been scrolled and the row measured.
    await released;
    await route.fulfill({ response, json: home });
  });
  await page.clock.fastForward('10:00');
  await page.reload();
  await expect(row).toBeVisible();
  await expect(page.getByTestId('launch-screen')).toBeHidden();
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, 700);
  await expect.poll(top).toBeLessThan(400);

  const before = await top();
  const answered = page.waitForResponse(COMPOSITION);
  answer();
  await answered;
  // The new row needs a moment to be drawn. Measured right after the answer, the old position
  // would prove nothing.
  await page.waitForTimeout(500);
  // With 0 digits the two positions may differ by less than half a pixel.
  expect(await top()).toBeCloseTo(before, 0);
  // Far more than the 700 scrolled down, so this ends at the top, where the new row must be found.
  // Without it, a row that never came would pass as one that moved nothing.
  await page.mouse.wheel(0, -5000);
  await expect(page.getByText('Just in')).toBeVisible();
});

test('a page whose script did not come can be had again', async ({ page }) => {
  const script = '**/titles-*.js';
  await page.route(script, (route) => route.abort());
  await page.goto('/en');
  await page.getByText('Nosferatu', { exact: true }).first().click();
  const again = page.getByRole('button', { name: 'Try again' });
  await expect(again).toBeVisible();
  await page.unroute(script);
  await again.click();
  await expect(page.getByRole('button', { name: 'Download' })).toBeVisible();
});
