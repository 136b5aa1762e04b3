import type { Page } from '@playwright/test';

import { SHOWCASE } from '../backend/data/showcase';
import { expect, setPhone, test } from './journey';

test.slow();

test('a serial leads to an episode of its second season, and to its file', async ({ page }) => {
  await page.goto(`/en/series/${SHOWCASE.longSeries}`);
  await page.getByRole('button', { name: 'All episodes' }).click();
  await page.getByRole('radio', { name: 'Season 2' }).click();
  await expect(page.getByRole('heading', { name: 'Season 2 · 40 episodes' })).toBeVisible();
  await page.getByRole('button', { name: 'Download' }).first().click();
  await page.getByRole('button', { name: 'Agree & continue' }).click();
  await expect(page).toHaveURL(/\/en\/get\/ep_/);
  await expect(page.getByText('Season 2 · Episode 1')).toBeVisible();
});

test('an episode without a file can be asked for', async ({ page }) => {
  await page.goto(`/en/season/${SHOWCASE.longSeason}/episodes`);
  await page.getByTestId(`episode-${SHOWCASE.episodeWithoutFile}`).click();
  await expect(page.getByText("There's no file for this yet")).toBeVisible();
});

async function watchTrailer(page: Page) {
  await page.goto(`/en/movie/${SHOWCASE.film}`);
  await page.getByRole('button', { name: 'Trailer' }).click();
  await page.getByRole('button', { name: 'Open', exact: true }).click();
  return page.getByTestId('phone-app-link');
}

test('a trailer opens in its app', async ({ page }) => {
  await setPhone(page, { installedApps: ['com.google.android.youtube'] });
  await expect(await watchTrailer(page)).toHaveText(/^vnd\.youtube:/);
});

test('without the app, a trailer opens on the web', async ({ page }) => {
  await expect(await watchTrailer(page)).toHaveText(/^https:/);
});
