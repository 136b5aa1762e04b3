/*
 * Sends links, messages and Back into the running app and checks which screens lie on each other
 * afterwards. A page load stands for a fresh start, while a signal to the phone reaches the app
 * that is already open. Screens underneath can stay in the document, so many locators are narrowed
 * to what is visible. Several journeys leave a field half-written and check that its words survive
 * whatever comes in above it, or that the app asks before they are lost. The order of the links
 * matters throughout, as each Back is checked against the pile they built.
 */
import type { Page } from '@playwright/test';

import { FILMS } from '../backend/data/films';
import { SHOWCASE } from '../backend/data/showcase';
import { WELL_INFORMED } from '../backend/notifications/entries';
import { expect, setPhone, signIn, test } from './journey';

const FILM = { ref: FILMS[0]?.ref, title: FILMS[0]?.title ?? '' };

/**
 * The link is handed to the app on the page without loading it again. It is passed as an argument
 * because the function runs in the browser, where the variables of the journey don't exist.
 */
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

test('a link that begins with no language says that there is no such page, and takes none away', async ({
  page,
}) => {
  await page.goto('/en/explore');
  await expect(page.getByTestId('explore-list')).toBeVisible();
  await openLink(page, '/nope');
  await expect(page.getByText('Page not found')).toBeVisible();
  await back(page);
  await expect(page.getByTestId('explore-list')).toBeVisible();
});

test('a shared link to a film opens it, with home behind it', async ({ page }) => {
  await page.goto(`/EN/movie/${FILM.ref}`);
  // Only the beginning is compared, since the app may write more after the film's reference. The
  // language has become lower case.
  await expect(page).toHaveURL(({ pathname }) => pathname.startsWith(`/en/movie/${FILM.ref}`));
  await expect(page.getByText(FILM.title).filter({ visible: true }).first()).toBeVisible();

  // Nothing was opened before the film, so home has to have been put beneath it by the app.
  await back(page);
  await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
});

test('a link to another film opens a page of its own, and the film before stays behind it', async ({
  page,
}) => {
  // The film before stays in the document while another lies above it, so a text counts only if it
  // can be seen.
  const shown = (text: string) => page.getByText(text, { exact: true }).filter({ visible: true });
  await page.goto('/en');
  await expect(page.getByText('Top ten')).toBeVisible();
  await openLink(page, `/en/movie/${SHOWCASE.film}`);
  await expect(shown('Download')).toBeVisible();

  let answer = () => {};
  const asked = new Promise<void>((resolve) => (answer = resolve));
  // The answer for the second film is held back, which gives time to look at its page while it is
  // still empty.
  await page.route(`**/catalog/title/${SHOWCASE.getOne}?*`, async (route) => {
    await asked;
    await route.continue();
  });
  await openLink(page, `/en/movie/${SHOWCASE.getOne}`);
  // Until the answer comes, neither the name nor the button of the film before may show through on
  // the new page.
  await expect(shown('Metropolis')).toBeHidden();
  await expect(shown('Download')).toBeHidden();
  answer();
  await expect(shown('The General')).toBeVisible();

  // The same film, written in another way.
  await openLink(page, `/en/movie/${SHOWCASE.getOne}-the-general?from=mail`);
  await expect(page).toHaveURL(/-the-general/);
  // The other spelling only changed the address of the page in front. One step back therefore
  // reaches Metropolis, and one more reaches home; a page of its own would have needed a third.
  await back(page);
  await expect(shown('Metropolis')).toBeVisible();
  await back(page);
  await expect(page.getByText('Top ten')).toBeVisible();
});

test('what is changed on a page that a link opened once more shows on the first one, too', async ({
  page,
  origin,
}) => {
  await signIn(page, origin, WELL_INFORMED);
  await page.goto('/en/settings/preferences');
  // Two pages with this switch will be in the document at once, and the filter picks the one in
  // front.
  const motion = page.getByRole('switch', { name: 'Reduce motion' }).filter({ visible: true });
  const markAll = page.getByText('Mark all as read').filter({ visible: true });
  await expect(motion).not.toBeChecked();
  await openLink(page, '/en/notifications');
  await expect(markAll).toBeVisible();
  await openLink(page, '/en/settings/preferences');
  await motion.click();
  await expect(motion).toBeChecked();
  await openLink(page, '/en/notifications');
  await markAll.click();
  await expect(markAll).toBeHidden();

  // Four screens lie on each other: preferences, notifications, preferences, notifications. The
  // switch was pressed on the third and the messages were marked on the fourth. The three steps
  // back show both changes on the screens below, down to the first.
  await back(page);
  await expect(motion).toBeChecked();
  await back(page);
  // This shows that the messages are really there; on a screen still empty, the missing button
  // would mean nothing.
  await expect(page.getByText('Today').filter({ visible: true })).toBeVisible();
  await expect(markAll).toBeHidden();
  await back(page);
  await expect(motion).toBeChecked();
});

/**
 * For each kind of form: its address, the label of the field to fill, and the screen that is
 * opened beneath and above it. The key becomes part of the journey's name.
 */
const inTheMiddle: Record<string, { page: string; field: string; link: string }> = {
  'a name': { page: 'settings/account/profile', field: 'Display name', link: 'settings' },
  'a new collection': { page: 'library/collections/new', field: 'Collection name', link: 'collections' },
  'a report': {
    page: `report?ref=${SHOWCASE.film}`,
    field: "What's the problem?",
    link: 'help',
  },
};
for (const [what, { page: path, field, link }] of Object.entries(inTheMiddle))
  test(`${what} that is half-written stays behind what comes in`, async ({ page, origin }) => {
    await signIn(page, origin);
    await page.goto('/en');
    await expect(page.getByText('Top ten')).toBeVisible();
    // The screen is opened once before the form and once after it. With the film on top the pile
    // is home, screen, form, screen, film.
    await openLink(page, `/en/${link}`);
    await openLink(page, `/en/${path}`);
    await page.getByLabel(field).fill('Half of it');
    await openLink(page, `/en/${link}`);
    await expect(page.getByLabel(field)).toBeHidden();
    await openLink(page, `/en/movie/${SHOWCASE.getOne}`);
    await expect(page).toHaveURL(/movie/);

    // The first step back takes the film away, the second the screen above the form, and the words
    // have to be there still.
    await back(page);
    await expect(page).toHaveURL(new RegExp(`/en/${link}$`));
    await back(page);
    await expect(page.getByLabel(field)).toHaveValue('Half of it');

    // Open once more, it may be left: nothing is lost.
    await openLink(page, `/en/${link}`);
    await openLink(page, `/en/${path}`);
    // The form opened a second time begins with the same words, while the first one still lies
    // further down.
    await expect(page.getByLabel(field).filter({ visible: true })).toHaveValue('Half of it');
    await back(page);
    await expect(page).toHaveURL(new RegExp(`/en/${link}$`));
    await back(page);
    await expect(page.getByLabel(field)).toHaveValue('Half of it');
    // Home lies beneath it.
    await openLink(page, '/en');
    // Going home would take away the form together with its words, so the app asks first. Cancel
    // leaves everything as it was.
    await page.getByRole('button', { name: 'Cancel' }).last().click();
    await expect(page.getByLabel(field)).toHaveValue('Half of it');
  });

test('a link to the page in front leaves its words there, also in another tab than its own', async ({
  page,
  origin,
}) => {
  await signIn(page, origin);
  await page.goto('/en/community/p/robot-hands');
  // The app has to be past its launch screen before a link is sent to it.
  await expect(page.getByTestId('launch-screen')).toBeHidden();
  const profile = '/en/settings/account/profile';
  await openLink(page, profile);
  const name = page.getByLabel('Display name');
  await name.fill('Half of it');
  // The same page with another query. The address changes, but the field must not be filled anew.
  await openLink(page, `${profile}?from=mail`);
  await expect(page).toHaveURL(/from=mail$/);
  await expect(name).toHaveValue('Half of it');
  // One step back, once the words are given up, leads to the post. A second profile page opened by
  // the link would still lie in between.
  await back(page);
  await page.getByRole('button', { name: 'Discard' }).click();
  await expect(page).toHaveURL(/robot-hands$/);
});

test('a tapped message closes the sheet over the page, whose words are there again on return', async ({
  page,
  origin,
}) => {
  await signIn(page, origin);
  // The shared setup starts each journey with messages refused for good. This change is applied
  // when the app creates its phone, and so takes the place of that refusal.
  await setPhone(page, { pushPermission: 'allowed' });
  await page.goto('/en/community/p/robot-hands');
  await page.getByText('Not now').click();
  // The same way to the field is needed twice, because the message closes the sheet and it has to
  // be opened again.
  const report = async () => {
    await page.getByRole('button', { name: 'More actions' }).first().click();
    await page.getByText('Report', { exact: true }).click();
    await page.getByText('Other', { exact: true }).click();
  };
  const note = page.getByLabel("What's the problem?");
  await report();
  await note.fill('Half of it');
  // The path travels with the message and is where the app goes when the message is tapped.
  const data = { path: `/en/movie/${SHOWCASE.film}` };
  await page.evaluate(
    (sent) => window.phone.signal('push', { title: 'New', body: 'Here', data: sent }),
    data,
  );
  await page.getByTestId('phone-notification').click();
  await expect(page).toHaveURL(/movie/);
  await expect(note).toBeHidden();

  await back(page);
  await report();
  await expect(note).toHaveValue('Half of it');
});

test('a link that comes while the terms are read opens above them, and its tabs lead back beneath', async ({
  page,
}) => {
  await page.goto('/en');
  await expect(page.getByText('Top ten')).toBeVisible();
  await openLink(page, '/en/legal/terms');
  const terms = page.getByRole('heading', { name: 'Terms of Service' }).first();
  await expect(terms).toBeVisible();
  await openLink(page, `/en/movie/${SHOWCASE.film}`);
  await expect(terms).toBeHidden();
  await back(page);
  await expect(terms).toBeVisible();

  await openLink(page, `/en/movie/${SHOWCASE.film}`);
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
  // Hidden elements count here as well, so a second set of tabs left under the first would be
  // noticed.
  await expect(page.getByTestId('app-tab-bar')).toHaveCount(1);
});

test('above the terms, the way back leads to them at once, and a press on a tab asks about words first', async ({
  page,
  origin,
}) => {
  await signIn(page, origin);
  await page.goto('/en');
  await expect(page.getByText('Top ten')).toBeVisible();
  await openLink(page, '/en/legal/terms');
  await openLink(page, '/en/community/p/robot-hands');
  await expect(page).toHaveURL(/robot-hands$/);
  // The post belongs to a tab, but a single step back must reach the terms and not stop at that
  // tab's first screen.
  await back(page);
  await expect(page).toHaveURL(/terms$/);

  // Also where a link has led through several tabs.
  await openLink(page, '/en');
  await openLink(page, '/en/settings');
  await openLink(page, '/en/explore');
  await expect(page).toHaveURL(/explore$/);
  // Three links came in, yet two steps back are enough to reach the terms: links and steps don't
  // match one to one where they lead through tabs.
  await back(page);
  await back(page);
  await expect(page).toHaveURL(/terms$/);

  await openLink(page, '/en/settings/account/profile');
  const name = page.getByLabel('Display name');
  await name.fill('Half of it');
  const search = page.getByRole('tab', { name: 'Search' });
  // The tab is pressed twice to see both answers: Cancel keeps the page and its words, and Discard
  // lets the press go through to the search.
  await search.click();
  await page.getByRole('button', { name: 'Cancel' }).last().click();
  await expect(name).toHaveValue('Half of it');
  await search.click();
  await page.getByRole('button', { name: 'Discard' }).click();
  await expect(page.getByRole('tab', { name: 'Search', selected: true })).toBeVisible();
});

test('a tab leads home also after the browser’s own way back to a shared film', async ({ page }) => {
  await page.goto(`/en/movie/${FILM.ref}`);
  await page.getByRole('link', { name: /Shadows on the wall/ }).click();
  await expect(page.getByText('412 saves')).toBeVisible();
  // This is the browser's own step through its history, not the phone's Back that the helper above
  // sends. The tab has to work after it just the same.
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
  // The end of the process brings a new page load. The wait is set up first, so that a quick
  // restart isn't missed.
  const restart = page.waitForEvent('load');
  await page.evaluate(() => window.phone.signal('processEnd'));
  await restart;
  // The German name shows that the choice outlived the restart, and the address below that the
  // screen did.
  await expect(page.getByRole('button', { name: 'Sprache' })).toBeVisible();
  await expect(page).toHaveURL(({ pathname }) => pathname === '/de/settings');

  // Home has to lie beneath the restored screen, although the restarted app never showed it.
  await back(page);
  await expect(page.getByRole('tab', { name: 'Start', selected: true })).toBeVisible();
});
