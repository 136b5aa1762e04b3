import { expect, test as base, type Page } from '@playwright/test';
import { resolve } from 'node:path';

import { startServer } from '../backend/server';
import { webApp } from '../backend/webApp';
import type { PhoneState } from '../src/device/phone/phone';

/**
 * Each worker has a backend of its own, and each journey finds it fresh. An error that the app lets fall through fails
 * the journey that saw it.
 */
export const test = base.extend<{ sound: void }, { origin: string }>({
  origin: [
    async ({}, provide) => {
      const server = await startServer({ port: 4100, app: webApp(resolve(__dirname, '../build/web')) });
      await provide(server.url);
      server.stop();
    },
    { scope: 'worker' },
  ],
  baseURL: async ({ origin }, provide) => provide(origin),
  sound: [
    async ({ origin, page }, provide) => {
      await fetch(`${origin}/__control/reset`, { method: 'POST' });
      const errors: Error[] = [];
      page.on('pageerror', (error) => errors.push(error));
      // Whoever signs in is offered to hear of news: only journeys about that want to be asked.
      await page.addInitScript(() => {
        // An empty page has no storage.
        if (location.protocol.startsWith('http'))
          sessionStorage['phone/state'] ??= JSON.stringify({ pushPermission: 'refusedForGood' });
      });
      await provide();
      expect(errors).toEqual([]);
    },
    { auto: true },
  ],
});

/** The phone is like this before the app starts on it. */
export function setPhone(page: Page, state: Partial<PhoneState>) {
  return page.addInitScript((change) => {
    let phone: Window['phone'];
    Object.defineProperty(window, 'phone', {
      get: () => phone,
      set(made: Window['phone']) {
        phone = made;
        phone.set(change);
      },
    });
  }, state);
}

/** The app finds this member signed in when it first starts. Answers the member's id. */
export async function signIn(page: Page, origin: string, account = 'member@lumora.example'): Promise<string> {
  const answer = await fetch(`${origin}/__control/sessions`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ account }),
  });
  const { userId, session } = await answer.json();
  await page.addInitScript((cookie) => {
    // A member who signs out stays signed out.
    if (!sessionStorage.getItem('journey/signed-in')) {
      localStorage.setItem('secure/tavorin.session.cookie', cookie);
      localStorage.setItem('secure/tavorin.session.everAuthenticated', 'true');
    }
    sessionStorage.setItem('journey/signed-in', 'yes');
  }, session);
  return userId;
}

/** Signs in on the sheet that is open, with the code from the mail. */
export async function signInOnSheet(page: Page, origin: string, account = 'member@lumora.example') {
  const sheet = page.getByTestId('auth-modal').last();
  await sheet.getByRole('textbox').first().fill(account);
  await page.keyboard.press('Enter');
  await expect(sheet.getByText('Check your email')).toBeVisible();
  const { messages } = await (await fetch(`${origin}/__control/messages`)).json();
  await sheet.getByRole('textbox').first().click();
  await page.keyboard.type(messages[0].code);
  await page.getByTestId('auth-done').click();
}

/** Sets how the backend behaves. */
export async function control(
  origin: string,
  method: 'POST' | 'PATCH' | 'DELETE',
  path: string,
  body?: object,
) {
  await fetch(`${origin}/__control${path}`, {
    method,
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  });
}

/**
 * From here on, a minute after the start, time passes for the app only by `page.clock.runFor`: a slow machine makes no
 * moment longer. The clock has to be installed before the app starts.
 */
export async function stopClock(page: Page) {
  await page.clock.pauseAt(Date.now() + 60_000);
  await page.clock.runFor(1000);
  await expect(page.getByTestId('launch-screen')).toBeHidden();
}

/** The backend's next answer on this path is an error. */
export function breakOnce(origin: string, path: string) {
  return control(origin, 'POST', '/faults', { kind: 'broken', path, times: 1 });
}

export { expect };
