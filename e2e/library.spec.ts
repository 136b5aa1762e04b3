/*
 * Covers saving, removing and restoring favorites, and dismissing titles, for guests and for
 * members. Sign-ins are either prepared before the app starts or done on the sheet, depending on
 * whether the sign-in is part of what is checked. Long presses and swipes are made from single
 * mouse steps by two helpers. Most checks look at the same row or button before and after a
 * change, so the locators are built to find it again by place or title.
 */
import type { Locator, Page } from '@playwright/test';

import { control, expect, signIn, signInOnSheet, test } from './journey';

const COLLECTOR = 'collector@lumora.example';

const saveButtons = (page: Page) => page.getByRole('button', { name: 'Add to favorites' });
/**
 * The pattern allows no further hyphen after the prefix: home-title-row-a is a row, while
 * home-title-row-a-link would be something inside it and is left out.
 */
const rowOf = (page: Page, title: string) =>
  page.getByTestId(/^home-title-row-[^-]+$/).filter({ hasText: title });
const favorites = (page: Page) => page.getByTestId(/^watchlist-row-/);

/** A long press: the finger stays until it has brought what it is for. */
async function hold(page: Page, link: Locator, brings: Locator) {
  // Hovering brings the pointer over the link, so the press that follows lands on it. The press
  // ends only when the awaited element is visible, however long that takes.
  await link.hover();
  await page.mouse.down();
  await expect(brings).toBeVisible();
  await page.mouse.up();
}

async function swipeAside(page: Page, row: Locator) {
  const box = await row.boundingBox();
  // There is no box for a row that isn't visible, and without one there is nowhere to put the
  // finger.
  if (!box) throw new Error('The row is out of sight');
  const y = box.y + 30;
  await page.mouse.move(box.x + 250, y);
  await page.mouse.down();
  // The finger goes 120 pixels to the left, from 250 to 130, in 8 moves of 15 pixels each, so that
  // the row sees a drag and not a single jump.
  await page.mouse.move(box.x + 130, y, { steps: 8 });
  await page.mouse.up();
}

test('a guest’s save signs in, saves once and stands among the favorites', async ({ page, origin }) => {
  const saves: string[] = [];
  // Each PUT is noted from before the first page on, so a save sent twice around the sign-in would
  // show in the count at the end.
  page.on('request', (request) => request.method() === 'PUT' && saves.push(request.url()));
  await page.goto('/en');
  await saveButtons(page).first().click();
  await page.getByRole('textbox', { name: 'Email' }).fill('member@lumora.example');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByText('Check your email')).toBeVisible();
  const { messages } = await (await fetch(`${origin}/__control/messages`)).json();
  await page.keyboard.type(messages[0].code);
  await page.getByRole('button', { name: 'Start exploring' }).click();
  await expect(page.getByText('Added to your favorites')).toBeVisible();

  await page.getByRole('tab', { name: 'You' }).click();
  await page.getByRole('button', { name: 'Favorites, 1' }).click();
  await expect(favorites(page)).toHaveText(/Metropolis/);
  expect(saves).toHaveLength(1);
});

test('favorites that a lost session kept away are there after the sign-in', async ({ page, origin }) => {
  await signIn(page, origin, COLLECTOR);
  await page.goto('/en/library');
  const entry = page.getByRole('button', { name: /^Favorites/ });
  await expect(entry).toBeVisible();
  // The session ends at the backend while the app is open, so the app learns of it only from its
  // next request.
  await control(origin, 'DELETE', '/sessions');
  await entry.click();
  // The first offer to sign in is turned down on purpose: the list then has to offer a way to try
  // again, and from there another way to sign in.
  await page.getByRole('button', { name: 'Not now' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  await signInOnSheet(page, origin, COLLECTOR);
  await expect(favorites(page).first()).toBeVisible();
});

test('a favorite that was swiped away is back in its place after an undo', async ({ page, origin }) => {
  await signIn(page, origin, COLLECTOR);
  await page.goto('/en/library/watchlist');
  // This locator means the third place, not a certain title. After the removal the next favorite
  // moves up into it, and after the undo the old title must stand there again.
  const row = favorites(page).nth(2);
  const title = (await row.getByRole('link').first().textContent()) ?? '';
  await swipeAside(page, row);
  await page.getByRole('button', { name: 'Remove from favorites' }).click();
  await expect(row).not.toContainText(title);
  await page.getByRole('button', { name: 'Undo' }).click();
  await expect(row).toContainText(title);
});

test('selected favorites go at once', async ({ page, origin }) => {
  await signIn(page, origin, COLLECTOR);
  await page.goto('/en/library/watchlist');
  const boxes = page.getByRole('checkbox');
  // The long press selects the first favorite itself; with the two presses below that makes 3.
  await hold(page, favorites(page).first().getByRole('link').first(), boxes.first());
  await boxes.nth(1).click();
  await boxes.nth(2).click();
  await expect(page.getByText('3 selected')).toBeVisible();
  await page.getByRole('button', { name: 'Remove' }).click();
  // The button that opened the dialog has the same name, so the search is limited to the dialog.
  await page.getByRole('dialog').getByRole('button', { name: 'Remove' }).click();
  await expect(page.getByText('3 removed')).toBeVisible();
});

test('a title that doesn’t interest somebody waits in its list, and comes back from there', async ({
  page,
  origin,
}) => {
  await signIn(page, origin);
  await page.goto('/en');
  const notInterested = page.getByRole('menuitem', { name: 'Not interested' });
  await hold(page, rowOf(page, 'Nosferatu').first().getByRole('link'), notInterested);
  await notInterested.click();
  // The message may come with either form of apostrophe, and both are accepted.
  await expect(
    page
      .getByText('We won’t suggest this to you again')
      .or(page.getByText("We won't suggest this to you again")),
  ).toBeVisible();

  await page.getByRole('tab', { name: 'You' }).click();
  await page.getByRole('button', { name: 'Not interested, 1' }).click();
  // The title is looked for inside this list, because home may still lie in the document and shows
  // it too.
  await expect(page.getByTestId('not-interested-list').getByText('Nosferatu')).toBeVisible();
  await page.getByRole('button', { name: 'Undo' }).click();
  await expect(page.getByText('You have not dismissed anything.')).toBeVisible();
});

test('what is taken off on a title’s page is off on home, without a reload', async ({ page, origin }) => {
  await signIn(page, origin, COLLECTOR);
  await page.goto('/en');
  // The name of the button stays the same for a saved title; only aria-selected tells the two
  // states apart. The locator therefore finds it before and after the change.
  const save = rowOf(page, 'Nosferatu').first().getByRole('button', { name: 'Add to favorites' });
  await expect(save).toHaveAttribute('aria-selected', 'true');
  await rowOf(page, 'Nosferatu').first().getByRole('link').click();
  await page.getByTestId('record-library-watchlist').click();
  await expect(page.getByText('Removed from your favorites')).toBeVisible();
  // A step back in the browser's history, with no new page load asked for: home has to learn of
  // the removal from the app itself.
  await page.goBack();
  await expect(save).toHaveAttribute('aria-selected', 'false');
});
