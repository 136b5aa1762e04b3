/*
 * These journeys start the app while the server demands or suggests an update. The demand is set
 * before the page opens: 'force' must hide the tabs, also after a reload, while 'warn' can be put
 * off with 'Later'.
 */
import { settings } from '../src/core/app/settings';
import { expect, test } from './journey';

const demand = (origin: string, mode: 'force' | 'warn') =>
  fetch(`${origin}/__control/force-update`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ mode, url: `https://${settings.hosts.playStore}/store` }),
  });

test('an app that must be updated shows nothing else, until its old version is allowed again', async ({
  origin,
  page,
}) => {
  await demand(origin, 'force');
  await page.goto('/en/search');
  await expect(page.getByRole('button', { name: 'Update now' })).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Home' })).toBeHidden();
  // The next start knows it before it is told again.
  await page.reload();
  await expect(page.getByRole('button', { name: 'Update now' })).toBeVisible();

  // The server takes its demand back first, and the reload then lets the app ask again. What it
  // kept from the earlier start must give way to the new answer.
  await fetch(`${origin}/__control/reset`, { method: 'POST' });
  await page.reload();
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
});

test('an update that may wait is offered beside the app', async ({ origin, page }) => {
  await demand(origin, 'warn');
  await page.goto('/');
  await page.getByRole('button', { name: 'Later' }).click();
  await expect(page.getByRole('button', { name: 'Update now' })).toBeHidden();
  await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
});
