/*
 * Opens each listed screen while the backend's good answers are spoiled in one of several ways,
 * and checks that no error page takes its place. Then the answers become right again, and the
 * screen must show its text, after one press on "Try again" at most. The switch between the two is
 * `odd`, which the mocked fetch reads for each answer.
 */
import { act, waitFor } from '@testing-library/react-native';
import { fireEvent, getMockConfig, renderRouter, screen } from 'expo-router/testing-library';

import { backend } from '../../backend/app';
import { signIn } from '../../tools/jest/session';
import { MEMBERS_SCREENS, SCREENS } from '../../tools/screens';
import { communityAgeGateStore } from '../community/communityStorage';
import { fields } from '../core/narrow';
import { exploreFirstPages } from '../explore/exploreFeed';
import { homePlanStore } from '../home/feed/planStore';

type Change = (value: unknown) => unknown;

/**
 * Works from the inside out: entries and fields are changed first, then the list that holds them.
 * Objects are rebuilt but never handed to `change` themselves. With the broken entries, `[{ a: 1,
 * b: 2 }]` becomes `[null, {}, 'odd', { b: 2 }, { a: 1, b: 2 }]`, so the good entry is still there
 * behind the odd ones.
 */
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

/**
 * Read only after the backend has answered, so a change here also reaches requests already on
 * their way.
 */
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
  // Two steps, each in its own `act`: what the first one draws can start requests and timers that
  // the second one then carries on.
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

/**
 * `start` goes into the pattern as it is, so a special character in it would count as part of the
 * pattern.
 */
async function outlive(path: string, start: string, answer: Change) {
  const text = new RegExp(`^${start}`);
  odd = answer;
  renderRouter('./src/routes', { initialUrl: `/en${path}` });
  await settle();
  expect(screen.queryByTestId(/^(route|app)-error$/)).toBeNull();

  odd = null;
  // A screen that shows its text in spite of the odd answer has no need of a button.
  if (screen.queryAllByText(text).length > 0) return;
  // One brings all regions back.
  fireEvent.press(screen.getAllByRole('button', { name: 'Try again' })[0]!);
  await settle();
  expect(screen.queryAllByText(text)).not.toEqual([]);
}
