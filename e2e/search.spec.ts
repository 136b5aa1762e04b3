import type { Page } from '@playwright/test';

import { expect, setPhone, test } from './journey';

const field = (page: Page) => page.getByRole('textbox', { name: 'Search' });
const firstResult = (page: Page) => page.getByTestId('search-list').getByRole('link').first();

test('two letters, a misspelt name or a person lead to the film', async ({ page }) => {
  await page.goto('/en/search');
  // The cursor waits in the field.
  await expect(field(page)).toBeFocused();
  await page.keyboard.type('me');
  await expect(firstResult(page)).toContainText('Metropolis');

  await field(page).fill('nosferatoo');
  await expect(page.getByText('Showing results for nosferatu')).toBeVisible();
  await page.getByRole('link', { name: /^Nosferatu/ }).click();
  await expect(page).toHaveURL(/\/en\/movie\/.*nosferatu/);
  await page.evaluate(() => window.phone.signal('back'));

  await field(page).fill('buster keaton');
  await field(page).press('Enter');
  await page.getByRole('button', { name: 'Sherlock Jr.' }).click();
  await expect(page).toHaveURL(/\/en\/movie\/.*sherlock/);
  await page.evaluate(() => window.phone.signal('back'));

  await page.getByRole('button', { name: 'Clear search' }).click();
  await page.getByRole('button', { name: 'nosferatoo', exact: true }).click();
  await expect(field(page)).toHaveValue('nosferatoo');
});

test('a search without a connection says so, and runs when it is back', async ({ page }) => {
  await page.goto('/en/search');
  await expect(page.getByText('Try searching for')).toBeVisible();
  await page.evaluate(() => window.phone.set({ offline: true }));
  await field(page).fill('metropolis');
  // The notice about it may stand in front, with a button of the same name.
  await expect(page.getByRole('button', { name: 'Try again' }).first()).toBeVisible();
  await page.evaluate(() => window.phone.set({ offline: false }));
  await expect(firstResult(page)).toContainText('Metropolis');
});

test('the ideas under an empty field come with the connection', async ({ page }) => {
  await setPhone(page, { offline: true });
  await page.goto('/en/search');
  await expect(page.getByText('Search the catalogue to get started.')).toBeVisible();
  await page.evaluate(() => window.phone.set({ offline: false }));
  await expect(page.getByText('Top ten')).toBeVisible();
  await expect(page.getByTestId(/^search-suggestion-/)).toHaveCount(5);
});

test('on a slow network, an impatient typist never sees the answer to other words', async ({ page }) => {
  await page.goto('/en/search');
  // Older questions take longer than newer ones.
  const delays = [1500, 900, 300];
  await page.route('**/catalog/search?*', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, delays.shift() ?? 100));
    await route.continue().catch(() => undefined); // the app has given the question up
  });
  for (const text of ['no', 'cha', 'metro']) {
    await field(page).fill(text);
    await page.waitForTimeout(300);
  }
  await expect(firstResult(page)).toContainText('Metropolis');
  await page.waitForTimeout(1500);
  await expect(firstResult(page)).toContainText('Metropolis');
  await expect(page.getByText(/Charade|Nosferatu/)).toHaveCount(0);
});
