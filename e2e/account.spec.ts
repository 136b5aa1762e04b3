import type { Page } from '@playwright/test';
import { readFile } from 'node:fs/promises';
import { resolve } from 'node:path';

import { control, expect, signIn, test } from './journey';

test.beforeEach(async ({ page, origin }) => {
  await signIn(page, origin);
});

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

async function lastCode(origin: string): Promise<string> {
  const { messages } = await (await fetch(`${origin}/__control/messages`)).json();
  return messages[0].code;
}

test('a member adds an address with its code, makes it the main one and removes the old one', async ({
  page,
  origin,
}) => {
  await page.goto('/en/settings');
  await press(page, 'Email addresses');
  await press(page, 'Add email address');
  await page.getByLabel('Email address', { exact: true }).fill('new@lumora.example');
  await press(page, 'Send code');
  await expect(page.getByText('Verification code sent to ne***@lumora.example')).toBeVisible();
  await page.getByLabel('Verification code').fill(await lastCode(origin));
  await press(page, 'Verify');

  await press(page, 'Make main address');
  await page.getByTestId('alert').getByRole('button', { name: 'Make main address' }).click();
  await press(page, 'Remove');
  await page.getByTestId('alert').getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('1 of 5 email addresses')).toBeVisible();
  await page.reload();
  await expect(page.getByText('ne***@lumora.example')).toBeVisible();
  await expect(page.getByText('me***@lumora.example')).toHaveCount(0);
});

test('a new name and photo show on the member’s own tab', async ({ page }) => {
  await page.goto('/en/settings/account/profile');
  await page.getByLabel('Display name').fill('Front Row');
  await press(page, 'Save');
  await expect(page.getByText('Changes saved')).toBeVisible();
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Change photo');
  await (await chooser).setFiles(resolve(__dirname, '../assets/images/icon.png'));
  await expect(page.getByRole('button', { name: 'Remove photo' })).toBeVisible();

  await page.getByRole('tab', { name: 'You' }).click();
  await expect(page.getByText('Front Row')).toBeVisible();
  await expect(page.locator('img[src*="/files/avatars/"]').first()).toBeVisible();
});

test('a name that couldn’t be saved is there again, and nobody is asked whether it may be lost', async ({
  page,
  origin,
}) => {
  await page.goto('/en/settings');
  await press(page, 'Profile');
  const name = page.getByLabel('Display name');
  await name.fill('Front Row');
  const path = '/user/profile';
  await control(origin, 'POST', '/faults', { kind: 'broken', path, method: 'PATCH', times: 1 });
  await press(page, 'Save');
  await expect(page.getByText('Something broke')).toBeVisible();
  await page.evaluate(() => window.phone.signal('back'));
  await expect(page).toHaveURL(/\/settings$/);
  await press(page, 'Profile');
  await expect(name).toHaveValue('Front Row');
});

test('the export is in the chosen folder, and opens', async ({ page }) => {
  await page.goto('/en/settings/account/data-export');
  await press(page, 'Save to this device');
  const download = page.waitForEvent('download');
  await page.getByTestId('phone-folder-choose').click();
  const file = await download;
  expect(file.suggestedFilename()).toMatch(/^lumora-data-export-\d{4}-\d\d-\d\d\.json$/);
  expect(JSON.parse(await readFile(await file.path(), 'utf8'))).toMatchObject({
    profile: { email: 'member@lumora.example' },
    library: { watchlist: expect.any(Array) },
    community: { posts: expect.any(Array) },
  });
  await expect(page.getByText('Your data is saved')).toBeVisible();
});

test('whoever deletes the account is signed out, reads the date, and can still take it back', async ({
  page,
  origin,
}) => {
  await page.goto('/en/settings/account/delete-account');
  await press(page, 'Continue');
  await press(page, 'Send me a code');
  await expect(page.getByText('We sent a code to me***@lumora.example.')).toBeVisible();
  await page.getByTestId('delete-code-input').fill(await lastCode(origin));
  await press(page, 'Continue');
  await press(page, 'Delete my account');
  await page.getByTestId('alert').getByRole('button', { name: 'Delete my account' }).click();
  await expect(page.getByTestId('account-deletion-scheduled')).toContainText('30 days remaining');

  await page.getByTestId('deletion-scheduled-sign-in').click();
  await page.getByTestId('auth-identifier').fill('member@lumora.example');
  await page.getByTestId('auth-continue').click();
  await expect(page.getByTestId('otp-input')).toBeAttached();
  await page.getByTestId('otp-input').fill(await lastCode(origin));
  await press(page, 'Start exploring');
  await press(page, 'Cancel the deletion');
  await expect(page).toHaveURL(({ pathname }) => pathname === '/en');
});

test('two-factor sign-in goes on, and nothing leads away from codes that nobody has saved', async ({
  page,
  origin,
}) => {
  await page.goto('/en/settings/security/2fa');
  await press(page, 'Turn on');
  await expect(page.getByTestId('two-factor-secret')).toBeVisible();
  await page.getByTestId('two-factor-code').fill(await lastCode(origin));
  await press(page, 'Turn on');

  const codes = page.getByTestId('two-factor-codes');
  await expect(codes).toBeVisible();
  await expect(page.getByRole('button', { name: 'Back' })).toHaveCount(0);
  for (const tab of ['Explore', 'You']) await page.getByRole('tab', { name: tab }).click();
  await page.evaluate(() => window.phone.signal('back'));
  await expect(codes).toBeVisible();

  await page.getByRole('switch', { name: "I've saved my backup codes" }).click();
  await press(page, 'Done');
  await expect(page.getByText('10 of 10 backup codes left')).toBeVisible();
  await page.getByRole('tab', { name: 'Explore' }).click();
  await expect(page).toHaveURL(({ pathname }) => pathname === '/en/explore');
});

test('backup codes that come late are shown to whoever has gone on, until they are saved', async ({
  page,
  origin,
}) => {
  await page.goto('/en/settings/security/2fa');
  await press(page, 'Turn on');
  await page.getByTestId('two-factor-code').fill(await lastCode(origin));
  const path = '/auth/2fa/verify-setup';
  await control(origin, 'POST', '/faults', { kind: 'slow', path, delayMs: 2000 });
  await press(page, 'Turn on');
  await page.getByRole('tab', { name: 'Explore' }).click();
  await expect(page).toHaveURL(/\/explore$/);

  await expect(page.getByText('Save your backup codes')).toBeVisible();
  await page.evaluate(() => window.phone.signal('back'));
  await press(page, 'Open');
  await expect(page.getByTestId('two-factor-codes').getByText(/^[A-Z0-9]{8}$/)).toHaveCount(10);
  await page.getByRole('switch', { name: "I've saved my backup codes" }).click();
  await page.evaluate(() => window.phone.signal('back'));
  await expect(page).toHaveURL(/\/explore$/);
  await expect(page.getByText('Save your backup codes')).toBeHidden();
});

test('quiet hours from 22 to 6 are there after a restart', async ({ page }) => {
  await page.goto('/en/settings/notifications');
  const quiet = page.getByRole('switch', { name: 'Quiet hours' });
  await quiet.click();
  await expect(page.getByTestId('notifications-quiet-start')).toHaveText('22:00');
  await page.getByRole('button', { name: 'Until −' }).click();
  await expect(page.getByTestId('notifications-quiet-end')).toHaveText('06:00');

  await page.reload();
  await expect(quiet).toBeChecked();
  await expect(page.getByTestId('notifications-quiet-start')).toHaveText('22:00');
  await expect(page.getByTestId('notifications-quiet-end')).toHaveText('06:00');
});
