import type { Page } from '@playwright/test';

import { SHOWCASE } from '../backend/data/showcase';
import { expect, test } from './journey';

const film = SHOWCASE.getSeveral;

async function openFiles(page: Page, ref: string = film) {
  await page.goto(`/en/get/${ref}`);
  const agree = page.getByRole('button', { name: 'Agree & continue' });
  const send = page.getByRole('button', { name: /^Send to/ });
  await agree.or(send).waitFor();
  if (await agree.isVisible()) await agree.click();
  return send;
}

test('without a download manager, one is a press away, and then takes the film', async ({ page }) => {
  await page.goto('/en');
  await page.evaluate(() => window.phone.set({ installedApps: [] }));
  const send = await openFiles(page);
  await send.click();
  await page.getByRole('button', { name: 'Get ADM on Google Play' }).click();
  await expect(page.getByTestId('phone-app-link')).toHaveText('market://details?id=com.dv.adm');
  await page.getByRole('button', { name: 'Install' }).click();

  await send.click();
  await expect(page.getByTestId('phone-app-package')).toHaveText('com.dv.adm');
  // The link that found no taker is still good: it costs no second download.
  await page.getByTestId('phone-app-back').click();
  await expect(page.getByText('2 of 3 downloads left today')).toBeVisible();
});

test('a double press sends one link', async ({ page }) => {
  const send = await openFiles(page);
  await send.dblclick();
  await page.getByTestId('phone-app-back').click();
  await expect(page.getByText('2 of 3 downloads left today')).toBeVisible();
  await expect(page.getByTestId('phone-app')).toHaveCount(0);
});

test('a backend that stopped leaves a way to try again', async ({ page }) => {
  await openFiles(page);
  await page.route('**/api/**', (route) => route.abort());
  await page.goto(`/en/get/${film}`);
  const failed = page.getByTestId('handoff-failed');
  await expect(failed.getByText(/^Couldn't connect/)).toBeVisible();
  await page.unroute('**/api/**');
  await failed.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('button', { name: 'Send to ADM' })).toBeVisible();
});
