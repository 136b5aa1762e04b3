/*
 * These journeys follow a message to the support desk: a guest's first one, a reply with a photo,
 * a draft on two open copies of the form, and the mail address that replaces the desk. Faults are
 * set from outside, by aborting a request, by telling the server to offer no desk, or by taking
 * the phone offline. The page then has to recover by its own buttons or by itself.
 */
import { FREQUENT_WRITER } from '../backend/data/supportRequests';
import { control, expect, setPhone, signIn, test } from './journey';

/**
 * Held in memory, so the file chooser needs no file on disk. The name matters: the thread shows
 * it, and the server's answer is compared with it.
 */
const photo = {
  name: 'screen.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
};

test('a guest who finds no answer writes to the desk, and goes on in the thread', async ({ page }) => {
  await page.goto('/en/help');
  await page.getByLabel('Search for help').fill('zeppelin');
  await expect(page.getByText('No answers found. Try other words, or contact us.')).toBeVisible();

  await page.getByRole('button', { name: 'Contact us' }).click();
  await page.getByLabel('Your name').fill('Rosa');
  await page.getByLabel('Your email address').fill('rosa@lumora.example');
  await page.getByLabel('How can we help?').fill('Is there a film with a zeppelin in it?');
  await page.getByRole('button', { name: 'Send message' }).click();
  await expect(page.getByText(/^Your reference: LUM-/)).toBeVisible();

  await page.getByRole('button', { name: 'View your message' }).click();
  await page.getByLabel('Write a reply').fill('It may also be a balloon.');
  await page.getByRole('button', { name: 'Send', exact: true }).click();
  await expect(page.getByText('It may also be a balloon.')).toBeVisible();
  await expect(page.getByLabel('Write a reply')).toHaveValue('');
  // The form is gone: nobody sends the same twice.
  await page.evaluate(() => window.phone.signal('back'));
  await expect(page).toHaveURL(/\/en\/help$/);
});

test('a reply goes through while its photo fails, and "Try again" brings the photo', async ({
  page,
  origin,
}) => {
  await signIn(page, origin, FREQUENT_WRITER);
  await page.goto('/en/support/tickets');
  await page.getByRole('link', { name: /LUM-1001/ }).click();
  // Listening starts before the press and is awaited after it. Awaited here, it would block the
  // press that opens the chooser; begun later, it could miss the event.
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Add a photo' }).click();
  await (await chooser).setFiles(photo);
  await expect(page.getByText('screen.png')).toBeVisible();

  // Only the first upload is cut off. With times: 1 the route is used up by then, so the one after
  // 'Try again' reaches the server.
  await page.route('**/attachments', (route) => route.abort(), { times: 1 });
  await page.getByLabel('Write a reply').fill('This is what the app says.');
  await page.getByRole('button', { name: 'Send', exact: true }).click();
  await expect(page.getByText('This is what the app says.')).toBeVisible();

  // Again the listener stands before the press, or a quick answer would have passed already.
  const uploaded = page.waitForResponse((answer) => answer.url().endsWith('/attachments'));
  await page.getByRole('button', { name: 'Try again' }).click();
  expect(await (await uploaded).json()).toEqual({ data: ['screen.png'] });
  await expect(page.getByRole('button', { name: 'Try again' })).toHaveCount(0);
});

test('a message goes on where its page was opened once more, and is gone from both once sent', async ({
  page,
  origin,
}) => {
  await signIn(page, origin);
  await page.goto('/en/support/new');
  // Both copies of the form will be in the document at once, in the order they were opened:
  // first() is the lower one, last() the upper. While only one is open, both mean the same.
  const below = page.getByLabel('How can we help?').first();
  await expect(below).toBeVisible();
  // The path is handed over as an argument, because a function run in the page can't see the
  // test's variables.
  const openLink = (path: string) => page.evaluate((to) => window.phone.signal('link', to), path);
  const back = () => page.evaluate(() => window.phone.signal('back'));
  // Help lies between the two copies, so the way back can be checked step by step: upper form,
  // help, lower form.
  await openLink('/en/help');
  await expect(page.getByText('Popular questions')).toBeVisible();
  await openLink('/en/support/new');
  const above = page.getByLabel('How can we help?').last();
  await above.fill('The piano stops after ten minutes');
  await expect(below).toHaveValue('The piano stops after ten minutes');
  await page.getByRole('button', { name: 'Send message' }).last().click();
  await expect(page.getByText(/^Your reference: LUM-/)).toBeVisible();
  await back();
  await expect(page.getByText('Popular questions')).toBeVisible();
  await back();
  await expect(below).toBeVisible();
  // The lower copy was never sent from, yet it must be empty: the two share one draft, and sending
  // clears that.
  await expect(below).toHaveValue('');
});

test('without the desk, or without a network, the mail address stands in its place', async ({
  page,
  origin,
}) => {
  await control(origin, 'POST', '/support', { deskOffered: false });
  await page.goto('/en/support/new');
  await page.getByRole('link', { name: /support@lumora.example/ }).click();
  await expect(page.getByTestId('phone-app-link')).toHaveText('mailto:support@lumora.example');

  await setPhone(page, { offline: true });
  await page.goto('/en/help');
  await expect(page.getByRole('link', { name: /support@lumora.example/ })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Contact us' })).toHaveCount(0);

  // The desk returns while the phone is still offline, so that it is there when the network comes
  // back. Nothing reloads the page: the button has to appear on the one already open.
  await control(origin, 'POST', '/support', { deskOffered: true });
  await page.evaluate(() => window.phone.set({ offline: false }));
  await expect(page.getByRole('button', { name: 'Contact us' })).toBeVisible();
});
