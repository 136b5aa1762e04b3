import { SHOWCASE } from '../backend/data/showcase';
import { control, expect, signIn, signInOnSheet, test } from './journey';

const heartOf = (post: string) => `[data-testid="community-post-${post}"] [data-testid="community-reaction"]`;

test('a guest confirms their age, likes a post, signs in, and the post is liked', async ({
  page,
  origin,
}) => {
  await page.goto(`/en/movie/${SHOWCASE.film}`);
  await page.getByText("I'm 13 or older").click();
  const heart = page.locator(heartOf('robot-hands'));
  await expect(heart).toHaveText(/48/);
  await heart.click();
  await signInOnSheet(page, origin);
  await expect(heart).toHaveAttribute('aria-selected', 'true');
  await expect(heart).toHaveText(/49/);
});

test('a member without a username backs a request, chooses one, and the request is backed', async ({
  page,
  origin,
}) => {
  await signIn(page, origin, 'nameless@lumora.example');
  await page.goto(`/en/movie/${SHOWCASE.filmWithoutFile}`);
  const request = page.getByTestId('community-post-wanted-village');
  await request.getByText('Me too · 27').click();
  const sheet = page.getByTestId('auth-modal').last();
  await sheet.getByRole('textbox').first().fill('third_seat');
  await sheet.getByRole('button', { name: 'Save' }).click();
  await expect(request.getByText('Wanted · 28')).toBeVisible();
});

test('a like that met an expired session counts once after signing in', async ({ page, origin }) => {
  await signIn(page, origin);
  await page.goto(`/en/movie/${SHOWCASE.film}`);
  const heart = page.locator(heartOf('robot-hands'));
  await expect(heart).toHaveText(/48/);
  await control(origin, 'DELETE', '/sessions');
  await heart.click();
  await page.getByTestId('notice-session-sign-in').click();
  await signInOnSheet(page, origin);
  await expect(heart).toHaveAttribute('aria-selected', 'true');
  await expect(heart).toHaveText(/49/);
});
