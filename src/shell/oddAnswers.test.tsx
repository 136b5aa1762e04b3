import { act, waitFor } from '@testing-library/react-native';
import { fireEvent, getMockConfig, renderRouter, screen } from 'expo-router/testing-library';

import { backend } from '../../backend/app';
import { collectionId } from '../../backend/data/publicIds';
import { SHOWCASE } from '../../backend/data/showcase';
import { GUEST_TOKEN } from '../../backend/data/supportRequests';
import { signIn } from '../../tools/jest/session';
import { communityAgeGateStore } from '../community/communityStorage';
import { fields } from '../core/narrow';
import { exploreFirstPages } from '../explore/exploreFeed';
import { homePlanStore } from '../home/feed/planStore';

const { film, serial, serialSeason, serialEpisode, busyPerson, filmWithManyCredits } = SHOWCASE;

/** Each kind of screen, with a text that stands there once its answer was read. A new screen gets its line here. */
const SCREENS = {
  '': 'Nosferatu',
  '/explore': 'A Hundred and Twenty Faces',
  '/search?q=nosferatu': 'Nosferatu',
  [`/movie/${film}`]: 'Synopsis',
  [`/season/${serialSeason}`]: 'Synopsis',
  [`/episode/${serialEpisode}`]: 'Synopsis',
  [`/movie/${film}/collections`]: 'Shadows on the wall',
  '/collections': 'Shadows on the wall',
  [`/collections/${collectionId('shadows-on-the-wall')}`]: 'Shadows on the wall',
  [`/movie/${filmWithManyCredits}/credits`]: 'Brigitte Helm',
  [`/series/${serial}/episodes`]: '1. The Severed Head',
  [`/series/${serial}/seasons`]: 'Season 1',
  [`/person/${busyPerson}`]: 'Biography',
  [`/person/${busyPerson}/filmography`]: 'A Trip to the Moon',
  '/community/guidelines?section=rules': 'Be kind',
  '/community/guidelines?section=policies': 'Community guidelines',
  '/community/search?q=shadow': 'Balkon, links',
  '/u/saturday-matinee': 'Under a glass roof',
  '/policy': 'What you may get',
  '/community': 'Watch her hands',
  '/community/p/robot-hands': 'Watch her hands',
  [`/get/accept/${film}`]: 'What you may get',
  '/help': 'Popular questions',
  '/help/downloads': 'How does a download work',
  [`/support/guest/${GUEST_TOKEN}`]: 'Is there a list of all silent films',
};

/** The same for the member who has something of everything. */
const MEMBERS_SCREENS = {
  '/library': 'member',
  '/library/watchlist': 'Robinson Crusoe',
  '/library/not-interested': 'The Wonderful Rose-Tree',
  '/library/my-collections': 'For Sunday’s guests',
  '/library/posts': 'You have',
  '/library/replies': 'You have',
  '/community/activity': 'started a collection · Shadows',
  '/community/statements': 'No decisions about you',
  [`/library/collections/${collectionId('Three is enough')}/edit`]: 'Collection name',
  [`/library/collections/${collectionId('Three is enough')}/suggestions`]: 'Les Vampires',
  '/support/new': 'How can we help?',
  '/settings/blocks': 'Deleted account',
  '/settings/devices': 'Tablet in the kitchen',
  '/settings/notifications': 'Replies',
  '/settings/preferences': 'Reduce motion',
  '/settings/account/consent': 'Accepted',
  '/settings/account/emails': 'co\\*\\*\\*@',
  '/settings/account/profile': 'Save',
  '/settings/security/2fa': 'Two-factor authentication is off',
  '/settings/security/connected-accounts': 'Google',
  '/settings/security/sessions': 'Firefox on Linux',
};

type Change = (value: unknown) => unknown;

const changedWithin = (value: unknown, change: Change): unknown => {
  if (Array.isArray(value)) return change(value.map((entry) => changedWithin(entry, change)));
  const entries = Object.entries(fields(value) ?? {}).map(([name, inner]) => [
    name,
    changedWithin(inner, change),
  ]);
  return fields(value) ? Object.fromEntries(entries) : change(value);
};

/** Without every other field. */
const gappy = (entry: unknown) =>
  fields(entry) && Object.fromEntries(Object.entries(entry as object).filter((_, at) => at % 2 === 1));

const ODD_ANSWERS: Record<string, Change> = {
  null: () => null,
  'a list': () => [],
  'broken and gappy entries': (answer) =>
    changedWithin(answer, (value) =>
      Array.isArray(value) ? [null, {}, 'odd', gappy(value[0]), ...value] : value,
    ),
  'half letters in every text': (answer) =>
    changedWithin(answer, (value) =>
      typeof value === 'string' && value.includes(' ') ? `${value} \ud83c` : value,
    ),
};

// Most of the app loads here, where no time limit runs.
getMockConfig('./src/routes');

/** Who is signed in, and what isn't about a screen. */
const SPARED = /\/(auth(?!\/(2fa|email|oauth2\/connect|sessions)\b)|ads|updates)/;

let odd: Change | null = null;

beforeEach(() => {
  jest.spyOn(console, 'error').mockImplementation();
  homePlanStore.clear();
  communityAgeGateStore.markPassed();
  exploreFirstPages.clear();
  jest.mocked(fetch).mockImplementation(async (url, init) => {
    const response = await backend.request(String(url), init);
    if (!odd || !response.ok || SPARED.test(String(url))) return response;
    return Response.json(odd(await response.json()));
  });
});
afterEach(() => jest.clearAllTimers());

/** What was drawn in the first moment may ask for more. */
const pass = async () => {
  for (const moment of [1000, 1000]) await act(() => jest.advanceTimersByTimeAsync(moment));
};

async function settle() {
  await pass();
  if (!screen.queryByTestId(/route-checking$/)) return;
  await waitFor(() => expect(screen.queryByTestId(/route-checking$/)).toBeNull());
  await pass();
}

const withOddAnswers = (screens: Record<string, string>) =>
  Object.entries(screens).flatMap(([path, text]) =>
    Object.entries(ODD_ANSWERS).map(([what, answer]) => [path, what, text, answer] as const),
  );
const outlives = '/en%s outlives %s, and comes back with one press';

test.each(withOddAnswers(SCREENS))(outlives, (path, _, text, answer) => outlive(path, text, answer));

test.each(withOddAnswers(MEMBERS_SCREENS))(outlives, async (path, _, text, answer) => {
  await signIn('collector@lumora.example');
  await outlive(path, text, answer);
});

async function outlive(path: string, start: string, answer: Change) {
  const text = new RegExp(`^${start}`);
  odd = answer;
  renderRouter('./src/routes', { initialUrl: `/en${path}` });
  await settle();
  expect(screen.queryByTestId(/^(route|app)-error$/)).toBeNull();

  odd = null;
  if (screen.queryAllByText(text).length > 0) return;
  // One brings all regions back.
  fireEvent.press(screen.getAllByRole('button', { name: 'Try again' })[0]!);
  await settle();
  expect(screen.queryAllByText(text)).not.toEqual([]);
}
