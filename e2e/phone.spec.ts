import { expect, test } from './journey';

test.use({ viewport: { width: 1280, height: 900 }, hasTouch: false });

test('the panel beside the phone changes what the app lives on', async ({ page }) => {
  await page.goto('/en/explore?panel=1');
  const app = page.frameLocator('iframe');
  await expect(page).toHaveURL(({ pathname }) => pathname === '/en/explore');
  await expect(app.locator('body')).toHaveJSProperty('clientWidth', 412);

  await page.getByRole('switch', { name: 'Flight mode' }).click();
  expect(await app.locator('body').evaluate(() => window.phone.get().offline)).toBe(true);

  const tab = app.getByText('Search', { exact: true });
  const size = () => tab.evaluate((text) => parseFloat(getComputedStyle(text).fontSize));
  const usual = await size();
  await page.getByRole('combobox', { name: 'Text size' }).selectOption('Large');
  await expect.poll(size).toBeCloseTo(usual * 1.3);

  await page.getByRole('textbox', { name: 'Open link' }).fill('/en/library');
  await page.getByRole('button', { name: 'Open link' }).click();
  await expect(page).toHaveURL(({ pathname }) => pathname === '/en/library');
});

test('what is pressed in the panel is typed into the form in front', async ({ page }) => {
  await page.setViewportSize({ width: 1280, height: 1000 });
  await page.goto('/en/search?panel=1');
  const app = page.frameLocator('iframe');
  const address = page.getByRole('combobox', { name: 'Address' });
  const nowhere = page.getByText('Open a form on the phone first').first();
  await app.getByRole('textbox').first().fill('metropolis');

  await page.getByRole('textbox', { name: 'Open link' }).fill('/en/library');
  await page.getByRole('button', { name: 'Open link' }).click();
  const signIn = app.getByRole('button', { name: 'Sign in' });
  await expect(signIn).toBeInViewport();
  await address.selectOption('A member');
  await expect(nowhere).toBeVisible();

  await signIn.click();
  await app.getByRole('textbox', { name: 'Email' }).click();
  await address.selectOption('A member');
  await expect(nowhere).toBeHidden();
  await app.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('list', { name: 'Messages' }).getByRole('button').first().click();
  await expect(app.getByText("You're signed in")).toBeVisible();
});
