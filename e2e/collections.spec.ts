import type { Page } from '@playwright/test';

import { collectionId } from '../backend/data/publicIds';
import { SHOWCASE } from '../backend/data/showcase';
import { control, expect, signIn, signInOnSheet, test } from './journey';

const COLLECTOR = 'collector@lumora.example';

async function pickTitles(page: Page, ...titles: string[]) {
  for (const title of titles) {
    await page.getByRole('textbox', { name: 'Search films and shows' }).fill(title);
    await page.getByRole('button', { name: new RegExp(`^${title} \\(`) }).click();
  }
}

/** A new collection, up to who can see it. */
async function nameAndFill(page: Page, ...titles: string[]) {
  await page.goto('/en/library/my-collections');
  await page.getByTestId('mylist-collection-new').click();
  await page.getByRole('textbox', { name: 'Collection name' }).fill('Long shadows');
  await page.getByRole('button', { name: 'Next' }).click();
  await pickTitles(page, ...titles);
  await page.getByRole('button', { name: 'Next' }).click();
}

test('three titles make a collection, which stands among the member’s own on return', async ({
  page,
  origin,
}) => {
  await signIn(page, origin);
  await nameAndFill(page, 'Nosferatu', 'Faust', 'Metropolis');
  await page.getByRole('radio', { name: 'Public' }).click();
  await page.getByRole('button', { name: 'Review' }).click();
  await page.getByRole('button', { name: 'Create collection' }).click();
  await expect(page.getByText('Collection created')).toBeVisible();
  await expect(page.getByText('3 titles')).toBeVisible();

  await page.goBack();
  await expect(page.getByText('1 collection', { exact: true })).toBeVisible();
  await expect(page.getByRole('link', { name: /Long shadows/ })).toBeVisible();
});

test('whoever leaves while a collection is being made isn’t asked, and doesn’t find it half made', async ({
  page,
  origin,
}) => {
  await signIn(page, origin);
  await nameAndFill(page, 'Nosferatu');
  await page.getByRole('button', { name: 'Review' }).click();
  const slow = { kind: 'slow', method: 'POST', path: '/library/collections', delayMs: 5000 };
  await control(origin, 'POST', '/faults', slow);
  await page.getByRole('button', { name: 'Create collection' }).click();
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByTestId('mylist-collection-new').click();
  await expect(page.getByRole('button', { name: 'Create collection' })).toBeDisabled();
  await expect(page.getByText('Collection created')).toBeVisible({ timeout: 25_000 });
  await expect(page.getByRole('textbox', { name: 'Collection name' })).toHaveValue('');
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByText('1 collection', { exact: true })).toBeVisible();
});

test('a title that is put into a collection names it on its page at once', async ({ page, origin }) => {
  await signIn(page, origin, COLLECTOR);
  await page.goto(`/en/movie/${SHOWCASE.filmWithoutFile}`);
  await page.getByRole('button', { name: 'More actions' }).first().click();
  await page.getByRole('menuitem', { name: 'Add to a collection' }).click();
  await page.getByRole('checkbox', { name: 'Nothing yet' }).click();
  await expect(page.getByText('Added to Nothing yet')).toBeVisible();
  await page.getByTestId('add-to-collection-sheet-close').click();
  await expect(page.getByRole('link', { name: /Nothing yet/ })).toBeVisible();
});

test('a keyboard that opens below a form leaves the field to whoever writes in it', async ({
  page,
  origin,
}) => {
  await signIn(page, origin, COLLECTOR);
  await page.goto(`/en/movie/${SHOWCASE.filmWithoutFile}`);
  await page.getByRole('button', { name: 'More actions' }).first().click();
  await page.getByRole('menuitem', { name: 'Add to a collection' }).click();
  await page.getByRole('textbox', { name: 'Filter collections' }).click();
  await page.setViewportSize({ width: 412, height: 400 });
  await page.keyboard.type('Nothing');
  await expect(page.getByRole('checkbox')).toHaveCount(1);
});

/** What was asked of the backend about saving a collection. */
function savesOn(page: Page): string[] {
  const saves: string[] = [];
  page.on('request', (request) => {
    if (/\/save$/.test(request.url()) && request.method() !== 'OPTIONS') saves.push(request.method());
  });
  return saves;
}

test('a guest’s save of a collection signs in and saves once', async ({ page, origin }) => {
  const saves = savesOn(page);
  await page.goto(`/en/collections/${collectionId('shadows-on-the-wall')}`);
  await expect(page.getByText('412 saves')).toBeVisible();
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await signInOnSheet(page, origin);
  await expect(page.getByText('Saved to your collections')).toBeVisible();
  await expect(page.getByText('413 saves')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Unsave' })).toBeVisible();
  expect(saves).toEqual(['PUT']);
});

test('a guest who turns out to own the collection saves nothing', async ({ page, origin }) => {
  const saves = savesOn(page);
  await page.goto(`/en/collections/${collectionId('Hats')}`);
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await signInOnSheet(page, origin, COLLECTOR);
  await expect(page.getByRole('tab', { name: 'Suggestions' })).toBeVisible();
  expect(saves).toEqual([]);
});

test('a public collection that its owner leaves too small is private now, and says so', async ({
  page,
  origin,
}) => {
  await signIn(page, origin, COLLECTOR);
  await page.goto(`/en/collections/${collectionId('Three is enough')}`);
  await page.getByRole('button', { name: 'More actions' }).last().click();
  await page.getByText('Remove from collection').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('Under 3 titles. This collection is now Private.')).toBeVisible();
  await expect(page.getByText('2 titles')).toBeVisible();
});

test('a suggestion that the owner accepts stands among the titles', async ({ page, origin }) => {
  await signIn(page, origin, COLLECTOR);
  await page.goto(`/en/library/collections/${collectionId('Three is enough')}/suggestions`);
  await expect(page.getByText('Les Vampires')).toBeVisible();
  await page.getByRole('button', { name: 'Accept' }).first().click();
  await expect(page.getByText('Suggestion accepted')).toBeVisible();
  await page.getByRole('tab', { name: 'Titles' }).click();
  await expect(page.getByText('Les Vampires')).toBeVisible();
  await expect(page.getByText('4 titles')).toBeVisible();
});
