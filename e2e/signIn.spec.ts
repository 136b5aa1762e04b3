/*
 * These journeys go through the sign-in sheet by code, mailed link, WhatsApp and Google, and
 * through what ends a session. The page is driven as a person would, while a second channel, plain
 * requests to the server's control address, reads the messages it sent and changes its state.
 * Codes are read there after the page has asked for them. Whether somebody is signed in is judged
 * by the change-password page, which shows its field to members only.
 */
import type { Page } from '@playwright/test';

import type { SentMessage } from '../backend/auth/messages';
import { expect, test } from './journey';

type Control = (path: string, body?: object, method?: string) => Promise<Response>;

/**
 * Binds the server's address once, so that a test names only the path. With a body alone it sends
 * a PATCH: control('/accounts', { textsSpent: true }) changes that one setting. A GET must pass
 * undefined as its body, since fetch refuses a GET that has one.
 */
const controlOf =
  (origin: string): Control =>
  (path, body, method = 'PATCH') =>
    fetch(`${origin}/__control${path}`, {
      method,
      headers: { 'Content-Type': 'application/json' },
      body: body && JSON.stringify(body),
    });

/**
 * Takes the first entry, so it counts on the server listing the newest message first. It doesn't
 * wait for one to arrive: call it once the page shows that the code was sent.
 */
async function lastMessage(control: Control): Promise<SentMessage> {
  return (await (await control('/messages', undefined, 'GET')).json()).messages[0];
}

/** The sign-in sheet, over a page that only members may see. */
async function openSheet(page: Page) {
  await page.goto('/en/auth/change-password');
  await page.getByRole('button', { name: 'Sign in' }).click();
}

/** The list draws its rows as they come near. */
function nextDrawing(page: Page) {
  // The first callback runs before its frame is painted, the second only in the frame after. By
  // then the rows that the last scroll called for have had one frame to appear.
  return page.evaluate(
    () => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))),
  );
}

/**
 * The wait at the end is what lets a caller read the message at once: the code field comes up
 * after the request for a code.
 */
async function askForCode(page: Page, address: string) {
  await page.getByTestId('auth-identifier').fill(address);
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByTestId('otp-input').waitFor();
}

/**
 * Suits an account that is done after one code. A new one would meet the terms and the username
 * first, and one with a second proof would be asked for it before auth-done appears.
 */
async function signIn(page: Page, control: Control, address = 'member@lumora.example') {
  await openSheet(page);
  await askForCode(page, address);
  await page.getByTestId('otp-input').fill((await lastMessage(control)).code);
  await page.getByTestId('auth-done').click();
}

/**
 * This gives back a pending assertion, not a boolean: without await, a failure would not stop the
 * test where it happens.
 */
const isSignedIn = (page: Page) => expect(page.getByLabel('Current Password')).toBeVisible();

test('somebody new signs in with a code, accepts the terms, picks a name, and is still in after a restart', async ({
  page,
  origin,
}) => {
  const control = controlOf(origin);
  await page.goto('/en');
  // The wheel scrolls what lies under the pointer, so the pointer has to be over the page's
  // content before the loop.
  await page.getByText('Top ten').hover();
  const invitation = page.getByTestId('home-signup-band-action');
  // isVisible answers at once instead of waiting, so each round scrolls 400 further and looks
  // again. If the invitation never came, only the test's time limit would end this.
  while (!(await invitation.isVisible())) {
    await page.mouse.wheel(0, 400);
    await nextDrawing(page);
  }
  await invitation.click();
  await expect(page).toHaveURL(/\/en\/auth$/);
  await askForCode(page, 'ada@lumora.example');
  // Six boxes at their full width.
  expect((await page.getByTestId('otp-input-row').boundingBox())?.width).toBe(304);
  await page.getByTestId('otp-input').fill((await lastMessage(control)).code);

  await page.getByRole('checkbox', { name: /^I agree/ }).check();
  await page.getByRole('checkbox', { name: /13 years/ }).check();
  await page.getByRole('button', { name: 'Accept & Continue' }).click();

  await page.getByTestId('auth-username').fill('taken');
  await expect(page.getByText('This username is taken')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Save' })).toBeDisabled();
  await page.getByTestId('auth-username').fill('Ada_L');
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByTestId('auth-done').click();
  await expect(page).toHaveURL(/\/en$/);

  // A goto loads the app anew, so the session has to come from what was stored, not from memory.
  await page.goto('/en/auth/change-password');
  await isSignedIn(page);
});

test('a mailed link signs in from a closed app', async ({ page, origin }) => {
  const control = controlOf(origin);
  await openSheet(page);
  await askForCode(page, 'member@lumora.example');
  // The blank page unloads the app, so the link has to start it from nothing. The message is still
  // at hand, because it is read from the server and not from the page.
  await page.goto('about:blank');
  await page.goto((await lastMessage(control)).link ?? '');
  await page.getByTestId('auth-done').click();
  await page.goto('/en/auth/change-password');
  await isSignedIn(page);
});

test('when no text can be sent, WhatsApp brings the code', async ({ page, origin }) => {
  const control = controlOf(origin);
  await control('/accounts', { textsSpent: true });
  await openSheet(page);
  await page.getByRole('button', { name: 'Continue with WhatsApp' }).click();
  await page.getByLabel('Phone number').fill('7700 900123');
  // The number typed for WhatsApp is carried over to the text message, which the server can't send
  // now. '7700 900123' comes back as +447700900123, with its country code and without the space.
  await page.getByRole('button', { name: 'Send by text instead' }).click();

  await expect(page.getByText('+447700900123')).toBeVisible();
  await page.getByRole('button', { name: 'Send code on WhatsApp' }).click();
  await page.getByTestId('otp-input').waitFor();
  const message = await lastMessage(control);
  expect(message).toMatchObject({ via: 'whatsapp', to: '+447700900123' });
  await page.getByTestId('otp-input').fill(message.code);
  await expect(page.getByRole('heading', { name: /^Accept Terms/ })).toBeVisible();
});

test('Google vouches for a member, who still gives a second proof, or for nobody', async ({ page }) => {
  // A browser under test reports webdriver as true; the page is to see false. An init script runs
  // before the page's own scripts, so it has to be added before the sheet is opened.
  await page.addInitScript(() => Object.defineProperty(navigator, 'webdriver', { value: false }));
  await openSheet(page);
  // The frame is looked up at each use, so this one locator serves both the cancelled visit and
  // the second one.
  const provider = page.frameLocator('iframe[title="Sign-in page"]');
  await page.getByRole('button', { name: 'Continue with Google' }).click();
  await provider.getByRole('link', { name: 'Cancel' }).click();
  await expect(page.getByTestId('phone-browser')).toBeHidden();
  await expect(page.getByTestId('form-error')).toBeHidden();

  await page.getByRole('button', { name: 'Continue with Google' }).click();
  await provider.getByRole('link', { name: /^backup-codes@/ }).click();
  const message = page.getByTestId('phone-notification');
  await expect(message).toContainText('backup-codes@');
  // No field takes this code yet: a press doesn't use it up.
  await message.click();
  await page.getByRole('button', { name: 'Use a backup code' }).click();
  await message.click();
  await page.getByTestId('auth-verify-2fa').click();
  await page.getByTestId('auth-done').click();
  await isSignedIn(page);
});

test('who is signed out from another device is asked to sign in again', async ({ page, origin }) => {
  const control = controlOf(origin);
  await signIn(page, control);
  // Only the server forgets the session here. The page still holds its own, and finds out when it
  // starts again and asks.
  await control('/sessions', undefined, 'DELETE');
  await page.goto('/en');
  await expect(page.getByText("You've been signed out")).toBeVisible();
  await page.getByRole('button', { name: 'Sign in' }).last().click();
  await expect(page.getByText('Sign in to continue where you left off')).toBeVisible();
});

test('who signs out without a network stays signed out', async ({ page, origin }) => {
  await signIn(page, controlOf(origin));
  // The network goes first, so that the sign-out can't reach the server. Once it is back, a fresh
  // load must not bring the old session to life again.
  await page.evaluate(() => window.phone.set({ offline: true }));
  await page.getByRole('button', { name: 'Dismiss' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect(page).toHaveURL(/\/en(\/\(tabs\)\/\(home\))?$/);
  await page.evaluate(() => window.phone.set({ offline: false }));
  await page.goto('/en/auth/change-password');
  await expect(page.getByRole('heading', { name: 'Sign in to manage your account' })).toBeVisible();
});
