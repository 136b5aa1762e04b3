import { SHOWCASE } from '../backend/data/showcase';
import { breakOnce, expect, test } from './journey';

test.slow();

test('from a film to one of its directors and back, the credits stay as they were chosen', async ({
  page,
}) => {
  await page.goto(`/en/movie/${SHOWCASE.filmWithManyCredits}`);
  await page.getByRole('link', { name: 'See all cast & crew' }).click();
  const directing = page.getByRole('radio', { name: /^Directing/ });
  await directing.click();
  const director = page.getByRole('link', { name: 'Fritz Lang' });
  await director.click();
  await expect(page).toHaveURL(/\/person\//);
  await expect(page.getByText('on Lumora')).toBeVisible();

  await page.evaluate(() => window.phone.signal('back'));
  await expect(directing).toBeChecked();
  await expect(director).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Crew', exact: true })).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Cast', exact: true })).toHaveCount(0);
});

test("a person's full filmography has every credit once", async ({ page }) => {
  await page.goto(`/en/person/${SHOWCASE.busyPerson}`);
  const credits = parseInt(await page.getByText('on Lumora').innerText(), 10);
  await page.getByRole('link', { name: 'Full filmography of Georges Méliès' }).click();

  // On a screen this tall, the list draws all that it has.
  await page.setViewportSize({ width: 412, height: 16_000 });
  const titles = page.getByTestId('catalog-list').getByRole('link');
  await expect(titles).toHaveCount(credits);
  expect(new Set(await titles.allInnerTexts()).size).toBe(credits);
});

test('a next page that breaks keeps the rows before it, and can be had again', async ({ page, origin }) => {
  const film = SHOWCASE.filmWithManyCredits;
  await page.goto(`/en/movie/${film}/credits`);
  await expect(page.getByRole('link', { name: 'Brigitte Helm' })).toBeVisible();
  await breakOnce(origin, `/catalog/${film}/credits`);
  await page.setViewportSize({ width: 412, height: 12_000 });
  await expect(page.getByText('Something broke')).toBeVisible();
  const rows = page.getByTestId(/^credit-.+-body$/);
  await expect(rows).toHaveCount(50);

  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(rows).toHaveCount(120);
});
