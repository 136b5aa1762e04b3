import { expect, signIn, test } from './journey';

test('from a byline to the member’s page: a block, which the settings take back', async ({
  page,
  origin,
}) => {
  await signIn(page, origin);
  await page.goto('/en/community');
  await page.getByTestId('community-post-robot-hands').getByText('Saturday Matinee').click();
  await expect(page.getByText('Joined March 2024')).toBeVisible();

  const menu = page.getByTestId('profile-relationships').last();
  await page.getByRole('button', { name: 'More actions' }).last().click();
  await menu.getByText('Block', { exact: true }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Block' }).click();
  await expect(menu).toBeHidden();
  await page.getByRole('button', { name: 'More actions' }).last().click();
  await expect(menu.getByText('Unblock')).toBeVisible();

  await page.keyboard.press('Escape');
  await page.getByRole('tab', { name: 'You' }).click();
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByText('Blocked and muted').click();
  await page.getByRole('button', { name: 'Unblock' }).click();
  await expect(page.getByText('That account is no longer blocked.')).toBeVisible();
  await page.getByRole('tab', { name: 'Forum' }).click();
  await page.getByRole('button', { name: 'More actions' }).last().click();
  await expect(menu.getByText('Block', { exact: true })).toBeVisible();
});

test('an appeal is sent, and its line stands in place of the button', async ({ page, origin }) => {
  await signIn(page, origin, 'banned@lumora.example');
  await page.goto('/en/community/statements');
  const decision = page.getByTestId('community-statement-statement-1');
  await decision.getByRole('button', { name: 'Appeal' }).click();
  await page.getByLabel('Why should we look at this again?').fill('That was my brother, on my phone.');
  await page.getByRole('button', { name: 'Send appeal' }).click();
  await expect(decision.getByText("Appeal sent. We'll get back to you.")).toBeVisible();
  await expect(decision.getByRole('button', { name: 'Appeal' })).toHaveCount(0);
});
