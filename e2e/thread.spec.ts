/*
 * These journeys go through forum threads: drafts that outlive their page, replies that meet an
 * expired session, requests for titles, an undone block and a sign-in halfway through. The page is
 * driven by its labels, the phone's part is played through window.phone, and the server's state is
 * changed through its control address. Several copies of a thread can be open at once, so the
 * tests take care which one a locator finds.
 */
import type { Page } from '@playwright/test';

import { SHOWCASE } from '../backend/data/showcase';
import { control, expect, setPhone, signIn, signInOnSheet, test } from './journey';

const field = (page: Page) => page.getByLabel('Your reply');
/** The feed lies below the thread, with posts of its own. */
const openingPost = (page: Page) => page.getByTestId('community-thread-post');
const send = (page: Page) => page.getByRole('button', { name: 'Send' }).click();

test('a reply that was left in mid-sentence is there again, also after the app was closed', async ({
  page,
  origin,
}) => {
  await signIn(page, origin);
  await page.goto('/en/community/p/robot-hands');
  await field(page).fill('I think that the');
  await openingPost(page).getByText('@Metropolis (1927)').click();
  await expect(page.getByText('Synopsis')).toBeVisible();
  await page.goBack();
  await expect(field(page)).toHaveValue('I think that the');

  // The reload empties the page's memory, so the draft has to come from what was stored.
  await page.reload();
  await expect(field(page)).toHaveValue('I think that the');
  await page.goto('/en/community/p/first-time');
  // The other thread has to be in view before its field is judged. That it is empty shows that a
  // draft belongs to its own thread.
  await expect(openingPost(page).getByText('Which cut should I see next?')).toBeVisible();
  await expect(field(page)).toHaveValue('');
});

test('a reply goes on where a notification opens its thread once more, and nothing of it is left once it is sent', async ({
  page,
  origin,
}) => {
  // A lookup by role passes over what is hidden from accessibility, unlike one by label. So this
  // finds the field of the copy in front while others lie behind it.
  const inFront = page.getByRole('textbox', { name: 'Your reply' });
  // Goes the whole way of a notification: it arrives, is pressed, and the address follows. The
  // path is given without its language: '/community/p/first-time' has to end at
  // '/en/community/p/first-time'.
  const openByNotification = async (path: string) => {
    const message = { title: 'Lumora', body: 'Somebody replied', data: { path } };
    await page.evaluate((sent) => window.phone.signal('push', sent), message);
    await page.getByTestId('phone-notification').click();
    await expect(page).toHaveURL(({ pathname }) => pathname === `/en${path}`);
  };
  const back = () => page.evaluate(() => window.phone.signal('back'));
  await signIn(page, origin);
  // The permission is given before the first push, since the notification has to show up to be
  // pressed.
  await setPhone(page, { pushPermission: 'allowed' });
  await page.goto('/en/community/p/robot-hands');
  await page.getByText('Not now').click();
  await inFront.fill('I think');
  await openByNotification('/community/p/first-time');
  await openByNotification('/community/p/robot-hands');
  await expect(inFront).toHaveValue('I think');
  // The text is changed in the upper copy only. After two steps back, through first-time, the
  // lower copy must show the longer sentence.
  await inFront.fill('I think that the left one');
  await back();
  await expect(page).toHaveURL(/first-time$/);
  await back();
  await expect(inFront).toHaveValue('I think that the left one');

  await openByNotification('/community/p/first-time');
  await openByNotification('/community/p/robot-hands');
  // Sent from the upper copy, the reply must also be gone from the field of the lower one, whose
  // button then has nothing to send.
  await page.getByRole('button', { name: 'Send' }).click();
  await expect(inFront).toHaveValue('');
  await back();
  await expect(page).toHaveURL(/first-time$/);
  await back();
  await expect(page).toHaveURL(/robot-hands$/);
  await expect(inFront).toHaveValue('');
  await expect(page.getByRole('button', { name: 'Send' })).toBeDisabled();
});

test('a reply that met an expired session stands there once after signing in', async ({ page, origin }) => {
  await signIn(page, origin);
  await page.goto('/en/community/p/robot-hands');
  await field(page).fill('Look at the left one');
  // The session ends on the server alone, so the page still offers the reply and learns of it only
  // on sending.
  await control(origin, 'DELETE', '/sessions');
  await send(page);
  await page.getByTestId('notice-session-sign-in').click();
  await signInOnSheet(page, origin);
  await expect(page.getByText('Replies · 4')).toBeVisible();
  // Send isn't pressed a second time: the reply goes out by itself after the sign-in. A count of
  // exactly one rules out both a lost reply and a doubled one.
  await expect(page.getByText('Look at the left one')).toHaveCount(1);
  await expect(field(page)).toHaveValue('');
});

test('a moderator answers a request with its title, which stands below the answer', async ({
  page,
  origin,
}) => {
  await signIn(page, origin, 'moderator@lumora.example');
  await page.goto('/en/community/p/wanted-village');
  // Typed key by key, so that the suggestions can follow the word after the @ as they would for a
  // person; fill would set the text in one go.
  await field(page).pressSequentially('It is here: @cursed');
  await page.getByRole('menuitem', { name: 'The Cursed Village' }).click();
  // Nothing here ticks the box: picking the title has to do it.
  await expect(page.getByRole('checkbox')).toBeChecked();
  await send(page);
  await expect(openingPost(page).getByTestId('community-request-status')).toHaveText(/Added$/);
  const thread = page.getByTestId('community-thread');
  const answer = thread.getByTestId(/^community-reply-/).filter({ hasText: 'It is here:' });
  await expect(answer.getByText('The Cursed Village')).toBeVisible();
});

test('whoever asks for a title without a file is shown the request that somebody made before', async ({
  page,
  origin,
}) => {
  await signIn(page, origin);
  await page.goto(`/en/movie/${SHOWCASE.filmWithoutFile}`);
  await page.getByRole('button', { name: 'Request it' }).click();
  await page.getByTestId('record-request-sheet-request').click();
  // The space at the end belongs to the value: the text is ready to be written on, and the
  // comparison is exact.
  await expect(page.getByLabel('Your post')).toHaveValue('Please add @The Cursed Village (1930) ');
  await page.getByRole('button', { name: 'Send request' }).click();
  await expect(page.getByText('Someone already asked for this.')).toBeVisible();
  await page.getByRole('button', { name: 'Open that request' }).click();
  await expect(page).toHaveURL(/\/community\/p\/wanted-village$/);
  await expect(openingPost(page).getByText('Me too · 27')).toBeVisible();
});

test('an undone block leaves the forum, and who reads it, as they were', async ({ page, origin }) => {
  await signIn(page, origin);
  await page.goto('/en/community');
  const post = page.getByText('Watch her hands').filter({ visible: true });
  await post.scrollIntoViewIfNeeded();
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, 300);
  // The scroll has to come to rest before the place is measured, since the same numbers are
  // expected at the end.
  await page.waitForTimeout(500);
  const place = await post.boundingBox();

  await post.click();
  await openingPost(page).getByRole('button', { name: 'More actions' }).click();
  await page.getByText('Block', { exact: true }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Block' }).click();
  // A count of zero covers hidden copies too, so the post must be gone from the list behind the
  // thread and not just out of sight.
  await expect(post).toHaveCount(0);
  await page.getByRole('button', { name: 'Undo' }).click();
  await expect(openingPost(page)).toBeVisible();
  await page.evaluate(() => window.phone.signal('back'));
  // The full box is compared, so the post must be back and the list scrolled to where it was. It
  // is polled because both may take a moment.
  await expect.poll(() => post.boundingBox()).toEqual(place);
});

test('a thread that was open before a sign-in with a second proof can be answered after it', async ({
  page,
  origin,
}) => {
  const codes = async () => (await (await fetch(`${origin}/__control/messages`)).json()).messages;
  await signIn(page, origin);
  await page.goto('/en/community/p/robot-hands');
  await expect(page.getByLabel('Your reply')).toBeVisible();
  await page.getByRole('tab', { name: 'You' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await page.getByTestId('alert').getByRole('button', { name: 'Sign out' }).click();
  await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
  await page.getByRole('tab', { name: 'Forum' }).click();
  await expect(page.getByRole('button', { name: "I'm 13 or older" })).toBeVisible();

  await page.getByRole('tab', { name: 'You' }).click();
  await page.getByRole('button', { name: 'Sign in' }).last().click();
  await page.getByTestId('auth-identifier').fill('two-factor@lumora.example');
  await page.keyboard.press('Enter');
  await page.getByTestId('otp-input').waitFor();
  // The thread is read while the second proof is awaited.
  const read = page.waitForResponse(/\/community\/posts\/robot-hands/);
  await page.getByTestId('otp-input').fill((await codes())[0].code);
  // Holds the second code back until the thread has been fetched with only the first proof given.
  // Otherwise the test could pass without meeting that state.
  await read;
  // The messages are fetched again, as the list read before may lack this code, and it is picked
  // by its way of delivery, not by its position.
  const { code } = (await codes()).find(({ via }: { via: string }) => via === 'authenticator');
  await page.getByTestId('otp-input').fill(code);
  await page.getByTestId('auth-verify-2fa').click();
  await page.getByTestId('auth-done').click();
  await page.getByRole('tab', { name: 'Forum' }).click();
  await expect(page.getByLabel('Your reply')).toBeVisible();
  await expect(page.getByText('Sign in to reply')).toBeHidden();
});
