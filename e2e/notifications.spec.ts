import { SHOWCASE } from '../backend/data/showcase';
import { WELL_INFORMED } from '../backend/notifications/entries';
import { expect, setPhone, signIn, test } from './journey';

test('in the centre: one kind alone, one deleted, all read, and so after a restart', async ({
  page,
  origin,
}) => {
  await signIn(page, origin, WELL_INFORMED);
  await page.goto('/en/notifications');
  const rows = page.getByTestId(/^notification-row-notification-/);
  await expect(page.getByText('Today')).toBeVisible();

  await page.getByTestId('notification-category-trigger').click();
  await page.getByText('Catalogue', { exact: true }).click();
  await expect(rows.first()).toContainText('Metropolis is available');

  await rows
    .first()
    .getByTestId(/^notification-more-/)
    .click();
  await page.getByText('Delete', { exact: true }).click();
  await page.getByRole('button', { name: 'Delete' }).click();
  await page.getByText('Mark all as read').click();
  await expect(page.getByText('Mark all as read')).toBeHidden();

  await page.reload();
  await expect(rows.first()).toContainText('The support team answered');
  await expect(page.getByTestId('notification-row-dot')).toHaveCount(0);
});

test('a tap on a message opens its title, and starts the closed app on it, once', async ({
  page,
  origin,
}) => {
  await signIn(page, origin);
  await setPhone(page, { pushPermission: 'allowed' });
  const data = { path: `/en/movie/${SHOWCASE.film}` };
  const film = ({ pathname }: URL) => pathname.startsWith(data.path);
  await page.goto('/');
  await page.getByText('Not now').click();
  await page.evaluate(
    (sent) => window.phone.signal('push', { title: 'Lumora', body: 'Here', data: sent }),
    data,
  );
  await page.getByTestId('phone-notification').click();
  await expect(page).toHaveURL(film);

  // The phone keeps the tap that started the app, and tells of it again at the next start.
  const closedAppTapped = { lastTap: { id: 'tap-while-closed', data } };
  await page.evaluate((change) => window.phone.set(change), closedAppTapped);
  await page.goto('/');
  await expect(page).toHaveURL(film);
  await page.evaluate((change) => window.phone.set(change), closedAppTapped);
  await page.goto('/');
  await page.getByRole('tab', { name: 'Search' }).click();
  await expect(page).toHaveURL(/\/en\/search$/);
});

test('who signs in turns messages on, and signing out takes this phone off the list', async ({
  page,
  origin,
}) => {
  const userId = await signIn(page, origin);
  const devices = async () => (await fetch(`${origin}/__control/members/${userId}/push-devices`)).json();
  await setPhone(page, { pushPermission: 'notAsked' });
  await page.goto('/');
  await page.getByText('Turn on notifications').click();
  await page.getByTestId('phone-permission-allow').click();
  await expect(page.getByText('Notifications are on for this device')).toBeVisible();
  expect(await devices()).toHaveLength(1);

  await page.goto('/en/auth/change-password');
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect.poll(devices).toEqual([]);
});

test('a request leads to its thread, and a reply to its place in it', async ({ page, origin }) => {
  await signIn(page, origin);
  await page.goto('/en/notifications?tab=requests');
  await expect(page.getByText('Added to the catalogue')).toBeVisible();
  await page.getByText('You asked').click();
  await expect(page).toHaveURL(/\/community\/p\/wanted-serial$/);

  await page.goto('/en/notifications?tab=replies');
  await page.getByText('Seen it twice already').click();
  await expect(page).toHaveURL(/\/community\/p\/wanted-serial\?reply=wanted-serial-2$/);
});
