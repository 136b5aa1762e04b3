/*
 * Follows a film from its page through the terms to the download manager on the simulated phone,
 * and back again. The journeys also cover a used-up daily limit, a phone with no download manager,
 * a double press and a backend that can't be reached. Most of them start through a shared helper
 * that brings the page to the point where a link can be sent. Changes to the phone have to be made
 * before the first page load, because they are applied as the app starts.
 */
import type { Page } from '@playwright/test';

import { SHOWCASE } from '../backend/data/showcase';
import { expect, setPhone, test } from './journey';

const film = SHOWCASE.getSeveral;

/**
 * Opens the files page and agrees to the terms if they are asked for. It returns the locator of
 * the send button, which is looked up anew on each use, so it may be kept across presses and
 * returns from the other app.
 */
async function openFiles(page: Page, ref: string = film) {
  await page.goto(`/en/get/${ref}`);
  const agree = page.getByRole('button', { name: 'Agree & continue' });
  const send = page.getByRole('button', { name: /^Send to/ });
  // Either button may come first. isVisible answers at once and doesn't wait, so without this line
  // the terms could appear just after the check and stay unanswered.
  await agree.or(send).waitFor();
  if (await agree.isVisible()) await agree.click();
  return send;
}

test('a film goes from its page to the download manager, and back leads the same way', async ({ page }) => {
  await page.goto(`/en/movie/${film}`);
  await page.getByRole('button', { name: 'Download' }).click();
  await page.getByRole('button', { name: 'Agree & continue' }).click();
  await page.getByRole('button', { name: 'Send to ADM' }).click();

  await expect(page.getByTestId('phone-app-link')).toHaveText(/^https:\/\/files\.test\//);
  // The wait begins before the press and is awaited after it; a download that starts quickly would
  // otherwise be missed.
  const fetched = page.waitForEvent('download');
  await page.getByTestId('phone-app-download').click();
  expect((await fetched).suggestedFilename()).toBe('Night of the Living Dead (1968) 2160p.mp4');

  await page.getByTestId('phone-app-back').click();
  await expect(page).toHaveURL(new RegExp(`/en/get/${film}$`));
  await page.evaluate(() => window.phone.signal('back'));
  await expect(page).toHaveURL(new RegExp(`/en/movie/${film}`));
});

test("the browser's back button leaves the download manager, and the page below stays", async ({ page }) => {
  await page.goto(`/en/movie/${film}`);
  await page.getByRole('button', { name: 'Download' }).click();
  await page.getByRole('button', { name: 'Agree & continue' }).click();
  const send = page.getByRole('button', { name: 'Send to ADM' });
  await send.click();
  await expect(page.getByTestId('phone-app')).toBeVisible();

  // A handle belongs to this one element, while a locator would also find a new button in its
  // place. That it is still connected after the way back shows that the page below was kept and
  // not built again.
  const below = await send.elementHandle();
  await page.evaluate(() => history.back());
  await expect(page.getByTestId('phone-app')).toBeHidden();
  expect(await below?.evaluate((button) => button.isConnected)).toBe(true);
  await expect(page).toHaveURL(new RegExp(`/en/get/${film}$`));
  await page.evaluate(() => history.back());
  await expect(page).toHaveURL(new RegExp(`/en/movie/${film}`));
});

test("once the day's downloads are used up, an ad leads to the next film", async ({ page }) => {
  await setPhone(page, { adSupply: 'ads' });
  // These two kinds of ad may come up at any moment and cover the page. The handlers close them
  // when they get in the way of a step. The ad for the reward isn't among them, as the journey has
  // to read its status before closing it.
  for (const kind of ['app_open', 'interstitial']) {
    await page.addLocatorHandler(page.getByTestId(`demo-ad-${kind}`), () =>
      page.getByTestId('demo-ad-close').click(),
    );
  }
  await openFiles(page);
  await page.getByRole('tab', { name: 'More' }).click();
  for (const copy of await page.getByRole('button', { name: /^Copy download link, / }).all()) {
    await copy.click();
    // The next link is copied only when this button can be used again, so the copies go one after
    // another.
    await expect(copy).toBeEnabled();
  }

  await page.goto(`/en/movie/${SHOWCASE.getOne}`);
  await page.getByRole('button', { name: 'Download' }).click();
  await page.getByRole('button', { name: 'Watch an ad to reset your limit' }).click();
  await expect(page.getByTestId('demo-ad-status')).toHaveText('Reward earned');
  await page.getByTestId('demo-ad-close').click();
  await expect(page.getByText('Your daily limit has been reset. Try again now.')).toBeVisible();
  await page.getByRole('button', { name: 'Send to ADM' }).click();
  // The film of the second page arrives, which shows that the reward opened the way for a title
  // other than the one that used up the limit.
  await expect(page.getByTestId('phone-app-extras')).toContainText('The General (1926)');
});

test('without a download manager, one is a press away, and then takes the film', async ({ page }) => {
  await setPhone(page, { installedApps: [] });
  const send = await openFiles(page);
  await send.click();
  await page.getByRole('button', { name: 'Get ADM on Google Play' }).click();
  await expect(page.getByTestId('phone-app-link')).toHaveText('market://details?id=com.dv.adm');
  await page.getByRole('button', { name: 'Install' }).click();

  // The same press as before, now with an app that takes the link.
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
  // One link was counted for two presses: 3 - 1 = 2. A second link would leave 1.
  await expect(page.getByText('2 of 3 downloads left today')).toBeVisible();
  // After one step back no other download manager may be left open.
  await expect(page.getByTestId('phone-app')).toHaveCount(0);
});

test('a backend that stopped leaves a way to try again', async ({ page }) => {
  await openFiles(page);
  // The first visit needs a backend that answers, so calls are cut off only after it. The page
  // itself still loads, since only addresses with /api/ are caught.
  await page.route('**/api/**', (route) => route.abort());
  await page.goto(`/en/get/${film}`);
  await expect(page.getByTestId('handoff-failed').getByText(/^Couldn't connect/)).toBeVisible();
  await page.unroute('**/api/**');

  // Where that took long, a notice with the same way out stands in front, and the page tries again by itself.
  const send = page.getByRole('button', { name: 'Send to ADM' });
  // The page may recover by itself between the check and the press, and the button is then gone.
  // The short limits let such a round fail quickly, and toPass starts the next one.
  await expect(async () => {
    const tryAgain = page.getByRole('button', { name: 'Try again' }).last();
    if (await tryAgain.isVisible()) await tryAgain.click({ timeout: 2000 });
    await expect(send).toBeVisible({ timeout: 5000 });
  }).toPass();
});
