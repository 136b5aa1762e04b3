import { act, fireEvent, waitFor } from '@testing-library/react-native';
import { launchImageLibraryAsync } from 'expo-image-picker';
import { renderRouter, screen } from 'expo-router/testing-library';

import { FREQUENT_WRITER, GUEST_TOKEN } from '../../../backend/data/supportRequests';
import { asMember } from '../../../tools/jest/asMember';
import { trouble } from '../../../tools/jest/control';
import { InApp } from '../../../tools/jest/inApp';
import { signIn } from '../../../tools/jest/session';
import { formatBytes } from '../../i18n/fileSizes';
import { ticketsChanged } from '../client/deskApi';
import { canBeSent, contactSubjectFrom } from './contactRules';
import {
  SupportGuestTokenRoute,
  SupportNewRoute,
  SupportTicketsIndexRoute,
  SupportTicketsTicketIdRoute,
} from './deskRoutes';

const open = (path: string, wrapper = InApp) =>
  renderRouter(
    {
      '[locale]/support/new': SupportNewRoute,
      '[locale]/support/tickets/index': SupportTicketsIndexRoute,
      '[locale]/support/tickets/[ticketId]': SupportTicketsTicketIdRoute,
      '[locale]/support/guest/[token]': SupportGuestTokenRoute,
    },
    { initialUrl: `/en/support/${path}`, wrapper },
  );

const posts = (end: string) =>
  jest.mocked(fetch).mock.calls.filter(([url, init]) => init?.method === 'POST' && String(url).endsWith(end))
    .length;

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

const photo = (fileName: string, more: object = {}) => ({
  uri: `file:///${fileName}`,
  width: 1,
  height: 1,
  mimeType: 'image/jpeg',
  fileName,
  ...more,
});

const choose = async (...images: object[]) => {
  jest.mocked(launchImageLibraryAsync).mockResolvedValueOnce({ canceled: false, assets: images as never[] });
  press('Add a photo');
  await waitFor(() => expect(launchImageLibraryAsync).toHaveBeenCalled());
};

test('a guest who says who they are gets a reference, and goes on in their thread', async () => {
  const app = open('new');
  fireEvent.changeText(await screen.findByLabelText('How can we help?'), 'Where do I find silent films?');
  expect(screen.getByRole('button', { name: 'Send message' })).toBeDisabled();
  screen.getByText('Add your name and email address to continue.');
  fireEvent.changeText(screen.getByLabelText('Your name'), 'Rosa');
  fireEvent.changeText(screen.getByLabelText('Your email address'), 'rosa@lumora.example');
  press('Send message');
  press('Send message');

  await screen.findByText(/^Your reference: LUM-/);
  expect(posts('/support/contact')).toBe(1);
  press('View your message');
  await screen.findByText('Rosa');
  expect(app.getPathname()).toMatch(/^\/en\/support\/guest\/[\w-]{64}$/);
});

test('a member turns the pages of their requests', async () => {
  open('tickets', asMember(await signIn(FREQUENT_WRITER)));
  const rows = () => screen.getAllByText(/^LUM-/).length;
  for (const count of [20, 40]) {
    await waitFor(() => expect(rows()).toBe(count));
    fireEvent.press(screen.getByText('Load more'));
  }
  await waitFor(() => expect(rows()).toBe(45));
  expect(screen.queryByText('Load more')).toBeNull();
});

test('who looks far down the list stays there when a request changes, also while it can’t be read', async () => {
  open('tickets', asMember(await signIn(FREQUENT_WRITER)));
  const rows = () => screen.getAllByText(/^LUM-/).length;
  fireEvent.press(await screen.findByText('Load more'));
  await waitFor(() => expect(rows()).toBe(40));

  const reads = () => jest.mocked(fetch).mock.calls.length;
  await trouble({ kind: 'broken', path: '/support/tickets', times: 1 });
  // The first page fails; then both are read.
  for (const asked of [1, 2]) {
    const before = reads();
    act(() => ticketsChanged.tell());
    await waitFor(() => expect(reads()).toBe(before + asked));
    // The ghost below the rows goes with the end of the read.
    await screen.findByText('Load more');
    expect(rows()).toBe(40);
  }
});

test('a closed request takes no reply, and staff speaks as the team', async () => {
  const member = asMember(await signIn(FREQUENT_WRITER));
  open('tickets/ticket-1', member);
  await screen.findByText('Support team');
  screen.getByText('You');
  screen.getByLabelText('Write a reply');
  open('tickets/ticket-7', member);
  await screen.findByText(/^This conversation is closed/);
  expect(screen.queryByLabelText('Write a reply')).toBeNull();
});

test('photos that can’t go are named, the others go with the reply', async () => {
  open(`guest/${GUEST_TOKEN}`);
  const reply = await screen.findByLabelText('Write a reply');
  await choose(
    photo('one.jpg'),
    photo('huge.jpg', { fileSize: 11e6 }),
    photo('odd.heic', { mimeType: 'image/heic' }),
  );
  await screen.findByText('That photo is too large. The limit is 10 MB.');
  await screen.findByText('one.jpg');
  expect(screen.queryByText('odd.heic')).toBeNull();

  fireEvent.changeText(reply, 'Here is a photo of the list.');
  press('Send');
  await waitFor(() => expect(posts('/attachments')).toBe(1));
  await waitFor(() => expect(screen.queryByText('one.jpg')).toBeNull());
});

test('what is written while a reply is on its way stays, and its photos wait until they are up', async () => {
  open(`guest/${GUEST_TOKEN}`);
  const reply = await screen.findByLabelText('Write a reply');
  await choose(photo('first.jpg'));
  await screen.findByText('first.jpg');
  fireEvent.changeText(reply, 'Here is the first photo.');

  const answers = jest.mocked(fetch).getMockImplementation()!;
  let refuses = true;
  jest
    .mocked(fetch)
    .mockImplementation((url, init) =>
      refuses && String(url).endsWith('/attachments')
        ? Promise.resolve(Response.json({}, { status: 500 }))
        : answers(url, init),
    );
  press('Send');
  fireEvent.changeText(reply, 'And this came to my mind.');
  await screen.findByRole('button', { name: 'Try again' });
  expect(reply.props.value).toBe('And this came to my mind.');

  // A newer reply with a photo of its own leaves the waiting one alone.
  refuses = false;
  await choose(photo('second.jpg'));
  await screen.findByText('second.jpg');
  press('Send');
  await waitFor(() => expect(posts('/attachments')).toBe(2));
  await waitFor(() => expect(reply.props.value).toBe(''));
  press('Try again');
  press('Try again');
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Try again' })).toBeNull());
  expect(posts('/attachments')).toBe(3);
});

test('a reply that was begun waits with its photos for whoever comes back', async () => {
  const { unmount } = open(`guest/${GUEST_TOKEN}`);
  fireEvent.changeText(await screen.findByLabelText('Write a reply'), 'I only look something up.');
  await choose(photo('third.jpg'));
  await screen.findByText('third.jpg');
  unmount();

  open(`guest/${GUEST_TOKEN}`);
  expect((await screen.findByLabelText('Write a reply')).props.value).toBe('I only look something up.');
  screen.getByText('third.jpg');
});

test('a thread that is opened again before the answer shows the reply', async () => {
  const { unmount } = open(`guest/${GUEST_TOKEN}`);
  fireEvent.changeText(await screen.findByLabelText('Write a reply'), 'I was too fast for you.');
  await trouble({
    kind: 'slow',
    delayMs: 300,
    path: `/support/guest/${GUEST_TOKEN}/messages`,
    times: 1,
  });
  press('Send');
  unmount();

  open(`guest/${GUEST_TOKEN}`);
  await screen.findByDisplayValue('I was too fast for you.');
  await screen.findByText('I was too fast for you.');
});

const long = 'a'.repeat(250);

test.each([
  ['its first line', 'No sound\r\nsince today', 'No sound'],
  ['more than a greeting', 'Hi\n\n  there is no sound', 'Hi there is no sound'],
  ['200 characters', `${long}\nmore`, long.slice(0, 200)],
  ['no half an emoji', `${long.slice(0, 199)}🎬`, long.slice(0, 199)],
])('a message’s subject is %s', (_, message, subject) => {
  expect(contactSubjectFrom(message)).toBe(subject);
});

test.each([
  ['a@b.c', true],
  ['a@.b.c', true],
  ['a@b', false],
  ['a@b.', false],
  ['a@.b', false],
  ['a@b@c.d', false],
  ['a b@c.d', false],
])('an answer can go to %s: %s', (email, expected) => {
  const draft = { name: 'Rosa', email, message: 'a'.repeat(20) };
  expect(canBeSent(draft, false)).toBe(expected);
  expect(canBeSent({ ...draft, message: 'a'.repeat(19) }, true)).toBe(false);
});

test.each([
  [999_499, '999 kB'],
  [999_500, '1 MB'],
  [10_485_760, '10 MB'],
  [999_500_000, '1 GB'],
  [1_250_000_000, '1.3 GB'],
  [-1, null],
  [undefined, null],
])('%s bytes are %s', (bytes, text) => {
  expect(formatBytes('en', bytes)).toBe(text);
});
