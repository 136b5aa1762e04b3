/*
 * Checks that the app's language follows its address, the choice in the settings, the member's
 * account and the phone. Several journeys watch requests as well as texts, because a change of
 * language must neither ask for home twice nor cut off a save. Listeners are set before the step
 * that causes the request.
 */
import { control, expect, signInOnSheet, test } from './journey';

test('the app speaks the language of its address', async ({ page }) => {
  await page.goto('/de/explore');
  await expect(page.getByRole('tab', { name: 'Entdecken', selected: true })).toBeVisible();
  await expect(page.locator('html')).toHaveAttribute('lang', 'de');
  await page.goto('/es/explore');
  await expect(page.getByRole('tab', { name: 'Explorar', selected: true })).toBeVisible();
});

test('a start in another language asks for its home once', async ({ page }) => {
  let asked = 0;
  page.on('request', (request) => {
    // Only the first part of home counts: a request with a cursor asks for more rows.
    const { pathname, searchParams } = new URL(request.url());
    // Rows further down follow by themselves.
    if (pathname.endsWith('/catalog/home') && !searchParams.has('cursor')) asked += 1;
  });
  await page.goto('/de');
  await expect(page.getByText('Metropolis').first()).toBeVisible();
  expect(asked).toBe(1);
});

test('once its list is open, the app changes its language without a network', async ({ context, page }) => {
  await page.goto('/en/settings');
  // The wait is set up before the list is opened, since the German texts are fetched on opening.
  // The network may go only when they have come in completely.
  const texts = page.waitForEvent('requestfinished', (request) => /\/de-\w+\.js$/.test(request.url()));
  // Pressed twice in a hurry, the list stays open.
  await page.getByRole('button', { name: 'Language' }).dblclick();
  await texts;
  await context.setOffline(true);
  await page.getByRole('radio', { name: 'Deutsch' }).click();
  await expect(page.getByRole('tab', { name: 'Entdecken' })).toBeVisible();
});

test('an Arabic account mirrors the app only after what its member signed in for', async ({
  page,
  origin,
}) => {
  // The real answer goes through with only its language replaced, so the rest of the preferences
  // stays as the backend has it.
  await page.route('**/user/preferences', async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, json: { ...(await response.json()), language: 'ar' } });
  });
  // Saves take 1.5 seconds longer, which leaves time for the account's language to arrive while
  // the save is still under way.
  await control(origin, 'POST', '/faults', { kind: 'slow', method: 'PUT', delayMs: 1500 });
  await page.goto('/en');
  await page.getByRole('button', { name: 'Add to favorites' }).first().click();
  const saved = page.waitForEvent('requestfinished', (request) => request.method() === 'PUT');
  await signInOnSheet(page, origin);
  // A request cut off by a reload fails and doesn't finish, so this wait ends only if the save got
  // through before the app turned around.
  await saved;
  await expect(page.locator('html')).toHaveAttribute('dir', 'rtl');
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
