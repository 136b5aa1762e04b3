import { act, fireEvent, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { getMockConfig, renderRouter, screen } from 'expo-router/testing-library';

import { collectionId } from '../../backend/data/publicIds';
import { SHOWCASE } from '../../backend/data/showcase';
import { control, lastMessage, trouble } from '../../tools/jest/control';
import { signIn } from '../../tools/jest/session';
import { communityAgeGateStore, communityPushAskStore } from '../community/communityStorage';
import { apiGet } from '../core/api/apiClient';

const ADA = 'member@lumora.example';
const BOB = 'collector@lumora.example';

const press = async (name: string | RegExp) =>
  fireEvent.press((await screen.findAllByRole('button', { name })).at(-1)!);
const tap = async (text: string) => fireEvent.press((await screen.findAllByText(text)).at(-1)!);
const write = async (field: string, words: string) =>
  fireEvent.changeText(await screen.findByLabelText(field), words);
const choose = async (item: string) => {
  fireEvent.press((await screen.findAllByRole('button', { name: 'More actions' }))[0]!);
  await tap(item);
};

async function like() {
  fireEvent.press((await screen.findAllByRole('button', { name: /^Like/ }))[0]!);
}

/** What somebody wants. The last press of it meets the sign-in. */
type Want = {
  path: string;
  press: () => Promise<void>;
  /** Of a form that still shows: how its writer takes the words back. */
  giveUp?: () => Promise<void>;
  /** The request that does it, or a button of what opens. */
  does: { sends: string } | { opens: string };
};

/** Of a member whose session ends on the page. */
const MEMBERS: Record<string, Want> = {
  'a mark': {
    path: `/movie/${SHOWCASE.film}`,
    press: () => press('Add to favorites'),
    does: { sends: 'PUT /library/watchlist/' },
  },
  'a like': {
    path: '/community/p/robot-hands',
    press: like,
    does: { sends: 'PUT /community/' },
  },
  'a post': {
    path: '/community',
    async press() {
      await press('Write a post');
      await write('Your post', 'The piano stops');
      await press('Post');
    },
    does: { sends: 'POST /community/posts' },
  },
  'a reply': {
    path: '/community/p/robot-hands',
    async press() {
      await write('Your reply', 'The piano stops');
      await press('Send');
    },
    giveUp: () => write('Your reply', 'The pia'),
    does: { sends: 'POST /community/posts/robot-hands/replies' },
  },
  'an edited post': {
    path: '/community/p/my-clock',
    async press() {
      await choose('Edit post');
      await write('Your post', 'The piano stops');
      await press('Save');
    },
    giveUp: () => press('Cancel'),
    does: { sends: 'PATCH /community/posts/my-clock' },
  },
  'a name': {
    path: '/settings/account/profile',
    async press() {
      await write('Display name', 'The piano stops');
      await press('Save');
    },
    giveUp: async () => act(() => router.back()),
    does: { sends: 'PATCH /user/profile' },
  },
};

/** Of a guest, on a phone on which somebody else's session has ended. */
const GUESTS: Record<string, Want> = {
  'to keep a collection': {
    path: `/collections/${collectionId('without-a-net')}`,
    press: () => press('Save'),
    does: { sends: 'PUT /library/collections/' },
  },
  'to add to a collection': {
    path: `/movie/${SHOWCASE.film}`,
    press: () => choose('Add to a collection'),
    does: { opens: 'New collection with this title' },
  },
  'to write a post': {
    path: '/community',
    press: () => press('Write a post'),
    does: { opens: 'Cancel' },
  },
  'to report a post': {
    path: '/community/p/robot-hands',
    press: () => choose('Report'),
    does: { opens: 'Send report' },
  },
};

const timesSent = (start: string) =>
  jest
    .mocked(fetch)
    .mock.calls.filter(([url, init]) =>
      `${init?.method} ${new URL(String(url)).pathname.replace('/api/v1', '')}`.startsWith(start),
    ).length;

const timesDone = ({ does }: Want) =>
  'sends' in does ? timesSent(does.sends) : screen.queryAllByRole('button', { name: does.opens }).length;

async function signInOnSheet(account: string) {
  fireEvent.changeText(await screen.findByTestId('auth-identifier'), account);
  fireEvent.press(screen.getByTestId('auth-continue'));
  fireEvent.changeText(await screen.findByTestId('otp-input'), (await lastMessage()).code);
  const done = await screen.findByTestId('auth-done');
  jest.mocked(fetch).mockClear();
  fireEvent.press(done);
}

/** On a page that only members may see. */
async function signInElsewhere(account = ADA) {
  act(() => router.push('/en/library/watchlist'));
  await press('Sign in');
  await signInOnSheet(account);
}

const closeSheet = async () => fireEvent.press(await screen.findByTestId('auth-modal-close'));

/** Over a sheet the sign-in opens at once; elsewhere a notice asks first. */
async function agreeToSignIn() {
  const isAsked = () => screen.queryByRole('button', { name: 'Not now' }) !== null;
  await waitFor(() => expect(isAsked() || screen.queryByTestId('auth-identifier')).toBeTruthy());
  if (isAsked()) await press('Sign in');
}

/** How they go on, and how often what they wanted happens then. */
const WAYS: Record<string, { go: (want: Want) => Promise<void>; members: number; guests?: number }> = {
  'signs in at once': { go: () => signInOnSheet(ADA), members: 1, guests: 1 },
  'signs in later': {
    async go() {
      await closeSheet();
      await signInElsewhere();
    },
    members: 1,
    guests: 0,
  },
  'gives it up, and signs in later': {
    async go({ giveUp }) {
      await closeSheet();
      await giveUp?.();
      await signInElsewhere();
    },
    members: 0,
  },
  'signs in with another account': { go: () => signInOnSheet(BOB), members: 0, guests: 1 },
};

// Most of the app loads here, where no time limit runs.
getMockConfig('./src/routes');
jest.setTimeout(120_000);

afterEach(() => jest.clearAllTimers());

async function openApp() {
  jest.spyOn(console, 'error').mockImplementation();
  communityAgeGateStore.markPassed();
  for (const account of [BOB, ADA]) communityPushAskStore.markAsked((await signIn(account)).userId);
  // Home stands behind every page: drawing its rows would take longer than all the rest.
  await trouble({ kind: 'silent', path: '/catalog/home' });
  renderRouter('./src/routes', { initialUrl: '/en/help' });
  await screen.findByText('Popular questions');
  // Only members are asked: by then the app knows whose session will end.
  await waitFor(() => expect(timesSent('GET /notifications/unread-count')).toBe(1));
}

async function expectDone(want: Want, times: number) {
  if (times > 0) await waitFor(() => expect(timesDone(want)).toBe(times));
  // Whatever waited for the sign-in has gone out before this does.
  await waitFor(() => expect(screen.queryByTestId('auth-done')).toBeNull());
  await act(() => apiGet('/user/profile'));
  expect(timesDone(want)).toBe(times);
}

const crossed = (wants: Record<string, Want>, who: 'members' | 'guests') =>
  Object.entries(wants).flatMap(([name, want]) =>
    Object.entries(WAYS).flatMap(([way, { go, [who]: times }]) =>
      times === undefined || (way.startsWith('gives') && !want.giveUp)
        ? []
        : [[name, way, times, want, go] as const],
    ),
  );

test.each(crossed(MEMBERS, 'members'))(
  '%s, wanted when the session had ended: whoever %s gets it %i times',
  async (_, _way, times, want, go) => {
    await openApp();
    act(() => router.push(`/en${want.path}`));
    await screen.findAllByRole('button');
    await control('/sessions', {}, 'DELETE');
    await want.press();
    await agreeToSignIn();
    await go(want);
    await expectDone(want, times);
  },
);

test.each(crossed(GUESTS, 'guests'))(
  'a guest wants %s after another’s session: whoever %s gets it %i times',
  async (_, _way, times, want, go) => {
    await openApp();
    await control('/sessions', {}, 'DELETE');
    act(() => router.push('/en/library/watchlist'));
    await press('Not now');
    act(() => router.push(`/en${want.path}`));
    await want.press();
    await go(want);
    await expectDone(want, times);
  },
);

test('a member whose session has ended signs in before they write a report, not after it', async () => {
  const want = GUESTS['to report a post']!;
  await openApp();
  act(() => router.push(`/en${want.path}`));
  await screen.findAllByRole('button', { name: /^Like/ });
  await control('/sessions', {}, 'DELETE');
  await like();
  await press('Not now');
  await want.press();
  await signInOnSheet(ADA);
  await expectDone(want, 1);
});
