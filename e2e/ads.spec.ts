import type { Page } from '@playwright/test';

import type { AdSupply } from '../src/device/adSupply';
import { expect, setPhone, stopClock, test } from './journey';

const ad = (page: Page) => page.getByTestId('demo-ad-interstitial');
const title = (page: Page) => page.getByText('Nosferatu', { exact: true }).first();
const onTitlePage = /\/en\/movie\//;

/** Home with this ad network. The ad that opens the app is closed whenever it comes. */
async function openHome(page: Page, adSupply: AdSupply) {
  await page.addLocatorHandler(page.getByTestId('demo-ad-app_open'), () =>
    page.getByTestId('demo-ad-close').click(),
  );
  await setPhone(page, { adSupply });
  await startWithAds(page);
  if (adSupply === 'ads') await expect(page.getByTestId('demo-banner')).toBeVisible();
}

/** A start that is too slow goes without ads, and asks nobody about them: a busy machine may need another. */
async function startWithAds(page: Page) {
  let adsHaveBegun = false;
  page.on('console', (message) => {
    if (message.text().includes('[ADS] timing: switchboard known')) adsHaveBegun = true;
  });
  await expect(async () => {
    adsHaveBegun = false;
    await page.goto('/en');
    await expect.poll(() => adsHaveBegun, { timeout: 15_000 }).toBe(true);
  }).toPass();
  await expect(title(page)).toBeVisible();
}

test('a title opens after its ad, and without one where none is due', async ({ page }) => {
  await openHome(page, 'ads');
  await title(page).click();
  await expect(ad(page)).toBeVisible();
  await expect(page).not.toHaveURL(onTitlePage);

  await page.getByTestId('demo-ad-close').click();
  await expect(page).toHaveURL(onTitlePage);
  await page.waitForTimeout(1_000);
  await expect(ad(page)).toBeHidden();

  await page.evaluate(() => window.phone.signal('back'));
  await expect(page).toHaveURL(/\/en$/);
  await page.getByRole('tab', { name: 'Search' }).click();
  await expect(page).toHaveURL(/\/en\/search$/);
  await expect(ad(page)).toBeHidden();
});

test('back closes an ad and home leaves it: both lead on to what was asked for', async ({ page }) => {
  await openHome(page, 'ads');
  await title(page).click();
  await expect(ad(page)).toBeVisible();
  await page.evaluate(() => window.phone.signal('back'));
  await expect(page).toHaveURL(onTitlePage);
  await expect(ad(page)).toBeHidden();

  await page.evaluate(() => window.phone.signal('back'));
  // A second press within a moment counts as the first one's echo.
  await page.waitForTimeout(1_000);
  await title(page).click();
  await expect(ad(page)).toBeVisible();
  await page.evaluate(() => window.phone.set({ startedApp: { link: '', extras: {} } }));
  await page.evaluate(() => window.phone.set({ startedApp: null }));
  await expect(page).toHaveURL(onTitlePage);
  await expect(ad(page)).toBeHidden();
});

test('nobody waits for a network that is slow, and back takes the press back', async ({ page }) => {
  await page.clock.install();
  await openHome(page, 'slow');
  await stopClock(page);
  await title(page).click();
  await page.evaluate(() => window.phone.signal('back'));
  await page.clock.runFor(3_000);
  await expect(page).toHaveURL(/\/en$/);

  await page.getByText('Metropolis', { exact: true }).first().click();
  await page.clock.runFor(3_000);
  await expect(page).toHaveURL(onTitlePage);
  await expect(ad(page)).toBeHidden();
});

for (const supply of ['noFill', 'failing'] as const) {
  test(`a network with nothing to show (${supply}) costs no time`, async ({ page }) => {
    await page.clock.install();
    await openHome(page, supply);
    await stopClock(page);
    await title(page).click();
    await page.clock.runFor(500);
    await expect(page).toHaveURL(onTitlePage);
  });
}

test('no ad shows before the person allowed them', async ({ page }) => {
  await setPhone(page, { adSupply: 'ads', adConsent: 'notAsked' });
  await startWithAds(page);
  await page.getByTestId('phone-ad-consent-refuse').click();
  await title(page).click();
  await expect(page).toHaveURL(onTitlePage);
  await expect(page.getByText('Ad', { exact: true })).toHaveCount(0);
});

test('back on home asks before it closes the app', async ({ page }) => {
  await openHome(page, 'ads');
  const back = () => page.evaluate(() => window.phone.signal('back'));
  const question = page.getByText('Leave the app?');
  // The question never waits for its ad: one that comes too late for it shows the next time.
  await expect(async () => {
    await back();
    await expect(question).toBeVisible();
    const hasAd = await page.getByTestId('exit-dialog-ad').isVisible();
    await page.getByText('Stay', { exact: true }).click();
    await expect(question).toBeHidden();
    expect(hasAd).toBe(true);
  }).toPass();

  await back();
  await expect(question).toBeVisible();
  // The phone opens the app again at once.
  const closed = page.waitForEvent('framenavigated');
  await page.getByText('Exit', { exact: true }).click();
  await closed;
  await expect(title(page)).toBeVisible();
  await expect(question).toBeHidden();
});
