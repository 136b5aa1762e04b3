import type { Page } from '@playwright/test';

import { FILMS } from '../backend/data/films';
import { SHOWCASE } from '../backend/data/showcase';
import { expect, test } from './journey';

const FILM = { ref: FILMS[0]?.ref, title: FILMS[0]?.title ?? '' };

const openLink = (page: Page, link: string) => page.evaluate((to) => window.phone.signal('link', to), link);
const back = (page: Page) => page.evaluate(() => window.phone.signal('back'));

test('a link that reaches the running app opens its screen', async ({ page }) => {
  await page.goto('/');
  await expect(page).toHaveURL(/\/en$/);
  await openLink(page, '/en/explore');
  await expect(page).toHaveURL(({ pathname }) => pathname === '/en/explore');
  await openLink(page, '/de/search');
  await expect(page.getByRole('tab', { name: 'Suche', selected: true })).toBeVisible();
});

test('a shared link to a film opens it, with home behind it', async ({ page }) => {
  await page.goto(`/EN/movie/${FILM.ref}`);
  await expect(page).toHaveURL(({ pathname }) => pathname.startsWith(`/en/movie/${FILM.ref}`));
  await expect(page.getByText(FILM.title).filter({ visible: true }).first()).toBeVisible();

  await back(page);
  await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
});

test('a link to another film opens a page of its own, and the film before stays behind it', async ({
  page,
}) => {
  const shown = (text: string) => page.getByText(text, { exact: true }).filter({ visible: true });
  await page.goto('/en');
  await expect(page.getByText('Top ten')).toBeVisible();
  await openLink(page, `/en/movie/${SHOWCASE.film}`);
  await expect(shown('Download')).toBeVisible();

  let answer = () => {};
  const asked = new Promise<void>((resolve) => (answer = resolve));
  await page.route(`**/catalog/title/${SHOWCASE.getOne}?*`, async (route) => {
    await asked;
    await route.continue();
  });
  await openLink(page, `/en/movie/${SHOWCASE.getOne}`);
  await expect(shown('Metropolis')).toBeHidden();
  await expect(shown('Download')).toBeHidden();
  answer();
  await expect(shown('The General')).toBeVisible();

  // The same film, written in another way.
  await openLink(page, `/en/movie/${SHOWCASE.getOne}-the-general?from=mail`);
  await expect(page).toHaveURL(/-the-general/);
  await back(page);
  await expect(shown('Metropolis')).toBeVisible();
  await back(page);
  await expect(page.getByText('Top ten')).toBeVisible();
});

test('a tab leads home also after the browser’s own way back to a shared film', async ({ page }) => {
  await page.goto(`/en/movie/${FILM.ref}`);
  await page.getByRole('link', { name: /Shadows on the wall/ }).click();
  await expect(page.getByText('412 saves')).toBeVisible();
  await page.goBack();
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(page.getByText('Top ten')).toBeVisible();
});

test('a bad link lands softly', async ({ page }) => {
  await page.goto('/xx/nowhere');
  await page.getByRole('button', { name: 'Return to Home' }).click();
  await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
});

test('a killed app comes back to its last screen, in the chosen language', async ({ page }) => {
  await page.goto('/en/settings');
  await page.getByRole('button', { name: 'Language' }).click();
  await page.getByRole('radio', { name: 'Deutsch' }).click();
  await expect(page).toHaveURL(({ pathname }) => pathname === '/de/settings');
  const restart = page.waitForEvent('load');
  await page.evaluate(() => window.phone.signal('processEnd'));
  await restart;
  await expect(page.getByRole('button', { name: 'Sprache' })).toBeVisible();
  await expect(page).toHaveURL(({ pathname }) => pathname === '/de/settings');

  await back(page);
  await expect(page.getByRole('tab', { name: 'Start', selected: true })).toBeVisible();
});
