import { SHOWCASE } from '../backend/data/showcase';
import { expect, signIn, test } from './journey';

const film = SHOWCASE.getOne;

test('four words about a title are held back, with five there is a reference', async ({ page, origin }) => {
  await signIn(page, origin);
  await page.goto(`/en/movie/${film}`);
  await page.getByRole('button', { name: 'Report this title' }).click();
  await expect(page.getByText('About The General (1926)')).toBeVisible();

  const send = page.getByRole('button', { name: 'Send report' });
  await page.getByLabel("What's the problem?").fill('The sound is gone');
  await send.click({ force: true });
  await expect(page.getByText('At least 5 words · 4 words')).toBeVisible();
  await page.getByLabel("What's the problem?").fill('The sound is gone again');
  await send.click();
  await expect(page.getByText(/^Your reference: REP-/)).toBeVisible();
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(page).toHaveURL(new RegExp(`/en/movie/${film}`));
});

test('a guest pastes a link, sees the title’s name, and goes back without losing a word', async ({
  page,
}) => {
  await page.goto('/en/settings');
  await page.getByRole('button', { name: 'Report a problem or a copyright claim' }).click();
  const link = page.getByLabel('Which title is it about?');
  await link.fill('https://lumora.example/en/movie/mv_0000000000-nothing');
  await expect(page.getByText(/^We couldn't find that title/)).toBeVisible();
  await link.fill(`https://lumora.example/en/movie/${film}-the-general`);
  await expect(page.getByText('About The General (1926)')).toBeVisible();
  await page.getByRole('button', { name: 'Next' }).click();

  await page.getByRole('radio', { name: /Wrong details/ }).click();
  await page.getByLabel("What's wrong?").fill('The year is another one.');
  await page.evaluate(() => window.phone.signal('back'));
  await page.getByRole('radio', { name: /Wrong details/, checked: true }).click();
  await expect(page.getByLabel("What's wrong?")).toHaveValue('The year is another one.');
  await page.getByRole('button', { name: 'Send report' }).click();
  await expect(page.getByText(/^Your reference: REP-/)).toBeVisible();
});
