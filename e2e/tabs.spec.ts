/*
 * These journeys check that the tabs, their lists and their half-written forms keep their place
 * through leaving, turning the phone and pressing twice. Places are measured in the page itself,
 * by scroll offset or by the box of a title, and polled where they need time to settle. Two groups
 * of tests are made from tables, so a new row there is a new test.
 */
import { collectionId } from '../backend/data/publicIds';
import { SHOWCASE } from '../backend/data/showcase';
import { expect, signIn, stopClock, test } from './journey';

test('every tab opens its own place, and the phone goes back home', async ({ page }) => {
  await page.goto('/');
  for (const [name, path] of [
    ['Search', '/en/search'],
    ['Explore', '/en/explore'],
    ['Forum', '/en/community'],
    ['You', '/en/library'],
  ] as const) {
    const tab = page.getByRole('tab', { name, exact: true });
    await tab.click();
    await expect(tab).toHaveAttribute('aria-selected', 'true');
    await expect(page).toHaveURL(({ pathname }) => pathname === path);
  }
  // One signal is enough after four tabs: from You it leads to Home, not to Forum, which was open
  // before.
  await page.evaluate(() => window.phone.signal('back'));
  await expect(page.getByRole('tab', { name: 'Home' })).toHaveAttribute('aria-selected', 'true');
});

test('a list is where it was when one comes back to it', async ({ page }) => {
  await page.goto('/en/explore');
  const list = page.getByTestId('explore-list');
  await expect(list.getByText('Charade')).toBeVisible();
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, 900);
  await expect.poll(() => list.evaluate((element) => element.scrollTop)).toBe(900);
  await page.mouse.click(150, 300);
  await expect(page.getByTestId('record-scroll')).toBeVisible();
  await page.goBack();
  await expect(list).toBeVisible();
  // A poll would pass at the first moment the offset is 900, even if the list jumped afterwards.
  // So this waits a fixed time and then reads once.
  await page.waitForTimeout(300);
  expect(await list.evaluate((element) => element.scrollTop)).toBe(900);
});

for (const [path, id] of [
  ['/en', 'home-list'],
  ['/en/explore', 'explore-list'],
] as const) {
  test(`a turned phone keeps what was read in sight, there and back, on ${path}`, async ({ page }) => {
    const upright = { width: 360, height: 740 };
    const turned = { width: 740, height: 360 };
    await page.setViewportSize(upright);
    await page.goto(path);
    const list = page.getByTestId(id);
    // The rows further down come as one gets there.
    await expect(async () => {
      // The browser stops a scroll at the end of what is drawn, so a step counts only as far as
      // there are rows. From the top it takes at least six full steps: five make 3000, which isn't
      // more than 3000, and six make 3600.
      expect(await list.evaluate((element) => (element.scrollTop += 600))).toBeGreaterThan(3000);
    }).toPass({ intervals: [100] });
    let read = '';
    const readTitle = () =>
      page.evaluate(() => {
        // The point (100, 200) lies inside both window sizes. The first line of the link found
        // there is taken as its title; where there is no link the answer is empty, and the poll
        // tries again.
        const link = document.elementFromPoint(100, 200)?.closest<HTMLElement>('[role=link]');
        return link?.innerText.split('\n')[0] ?? '';
      });
    await expect.poll(async () => (read = await readTitle())).not.toBe('');

    for (const size of [turned, upright, turned]) {
      await page.setViewportSize(size);
      // A title can stand in several rows of home.
      const isInSight = () =>
        list.getByText(read, { exact: true }).evaluateAll((found) =>
          found.some((title) => {
            // The whole title has to show, not a part of it. In the turned window, 360 high, one
            // that reaches from 350 to 370 doesn't count.
            const { top, bottom } = title.getBoundingClientRect();
            return top >= 0 && bottom <= innerHeight;
          }),
        );
      await expect.poll(isInSight).toBe(true);
    }
  });
}

test('a double press opens a page, and nothing on it', async ({ page, origin }) => {
  await signIn(page, origin);
  // The clock is taken over before the page loads, so that the app's timers run on it from the
  // start.
  await page.clock.install();
  await page.goto('/en/library');
  const row = page.getByRole('button', { name: 'Settings' });
  await expect(row).toBeVisible();
  await stopClock(page);
  await row.tap();
  // Exactly 130 ms pass for the app between the two presses, however slow the machine is.
  await page.clock.runFor(130);
  // With force, the tap skips the checks that the row holds still and is uncovered; waiting for
  // those could keep the second press from landing while the page is still coming in.
  await page.getByText('Two factor auth').tap({ force: true });
  await page.clock.resume();
  await expect(page).toHaveURL(/\/en\/settings$/);
  await page.evaluate(() => window.phone.signal('back'));
  await expect(page).toHaveURL(/\/en\/library$/);
});

// The tab is the one the page lies in when opened by its address: the report and the profile stand
// in Home, the collection in You. The test presses it to come back, so a wrong one would lead
// elsewhere.
for (const { what, path, field, tab } of [
  { what: 'report', path: `/report?ref=${SHOWCASE.getOne}`, field: "What's the problem?", tab: 'Home' },
  { what: 'name', path: '/settings/account/profile', field: 'Display name', tab: 'Home' },
  {
    what: 'collection',
    path: `/library/collections/${collectionId('Three is enough')}/edit`,
    field: 'Collection name',
    tab: 'You',
  },
]) {
  test(`a half-written ${what} waits in its tab, and goes only after a question`, async ({
    page,
    origin,
  }) => {
    await signIn(page, origin, 'collector@lumora.example');
    await page.goto(`/en${path}`);
    const words = page.getByLabel(field, { exact: true });
    await words.fill('The piano stops');
    await page.getByRole('tab', { name: 'Explore' }).click();
    await expect(page.getByTestId('explore-list')).toBeVisible();
    await page.getByRole('tab', { name: tab, exact: true }).click();
    await expect(words).toHaveValue('The piano stops');

    // The tab is already open, so pressing it again would leave the form, and that brings up the
    // question. Cancel keeps the page; the back signal then asks once more, and Discard lets it
    // go.
    await page.getByRole('tab', { name: tab, exact: true }).click();
    await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).click();
    await expect(words).toBeVisible();
    await page.evaluate(() => window.phone.signal('back'));
    await page.getByRole('dialog').getByRole('button', { name: 'Discard' }).click();
    await expect(words).toBeHidden();
  });
}
