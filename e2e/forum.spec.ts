import { expect, signIn, test } from './journey';

test('a guest’s filter of the forum is there the next time, also under a thread that a link opened', async ({
  page,
}) => {
  await page.goto('/en/community');
  await page.getByText("I'm 13 or older").click();
  await page.getByRole('button', { name: 'Filter' }).first().click();
  await page.getByRole('radio', { name: 'Requests' }).click();
  await expect(page).toHaveURL(/show=requests/);
  await page.goto('/en/community/p/robot-hands');
  await expect(page.getByText('Maria folds her hands')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL(/community\?.*show=requests/);
  await expect(page.getByRole('button', { name: 'Remove filter Requests' })).toBeVisible();
});

test('a post that mentions a film is there at once, and the mention opens the film', async ({
  page,
  origin,
}) => {
  await signIn(page, origin, 'collector@lumora.example');
  await page.goto('/en/community');
  await page.getByRole('button', { name: 'Write a post' }).click();
  await page.getByLabel('Your post').pressSequentially('Tonight: @metrop');
  await page.getByRole('menuitem', { name: 'Metropolis' }).click();
  await page.getByTestId('community-composer-submit').click();
  await expect(page.getByRole('alert').getByText('Posted', { exact: true })).toBeVisible();
  await page.getByText('Tonight:').last().getByText('@Metropolis (1927)').click();
  await expect(page.getByText('Synopsis')).toBeVisible();
});

test('from a post to a request and back, somebody can write on at once', async ({ page, origin }) => {
  await signIn(page, origin);
  await page.goto('/en/community');
  await page.getByRole('button', { name: 'Write a post' }).click();
  const post = page.getByTestId('community-composer-body');
  await expect(post).toBeFocused();
  await page.getByTestId('community-request-trigger').click();
  await expect(page.getByTestId('community-request-sheet').getByRole('textbox').first()).toBeFocused();
  await page.getByTestId('community-request-door-post').click();
  await expect(post).toBeFocused();
});
