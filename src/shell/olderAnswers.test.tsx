/*
 * Checks that a change made on a page isn't undone by an answer that was worked out before it. For
 * each change the page is first read normally, then pulled down while that read is held back. The
 * change is made and shown, and only then does the old answer arrive. The page must still show the
 * change afterwards.
 */
import { act, fireEvent, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { getMockConfig, renderRouter, screen } from 'expo-router/testing-library';
import { Alert } from 'react-native';

import { backend } from '../../backend/app';
import { collectionId } from '../../backend/data/publicIds';
import { WELL_INFORMED } from '../../backend/notifications/entries';
import { trouble } from '../../tools/jest/control';
import { signIn } from '../../tools/jest/session';
import { communityAgeGateStore, communityPushAskStore } from '../community/communityStorage';

/**
 * The last match is taken, because pages further down in the stack stay drawn and may hold a
 * button of the same name.
 */
const press = async (name: string | RegExp) =>
  fireEvent.press((await screen.findAllByRole('button', { name })).at(-1)!);
const tap = async (text: string) => fireEvent.press((await screen.findAllByText(text)).at(-1)!);

/** What can be changed on a page that can be pulled down. A new one gets its line here. */
type Change = {
  /**
   * The path without its language; the test puts `/en` in front.
   */
  path: string;
  /**
   * Who is signed in; left out, `signIn` gets no address.
   */
  as?: string;
  /** What the page reads. */
  reads: string;
  /**
   * Resolves once the first answer is on the page, so that the pull is a second read.
   */
  isRead: () => Promise<unknown>;
  make: () => Promise<unknown>;
  /**
   * Must throw before the change and pass after it. It runs at once, without waiting, so the last
   * check can't be saved by a later redraw.
   */
  expectShown: () => void;
};

const collection = collectionId('shadows-on-the-wall');
const own = collectionId('Three is enough');
/**
 * Looked up anew at each call, since its name changes between "Like this" and "Unlike". The first
 * one on the page is used for the press and for the check.
 */
const heart = () => screen.getAllByRole('button', { name: /^(Like this|Unlike)/ })[0]!;
const isOn = (name: string) => screen.getByLabelText(name).props.on;

/**
 * Each key becomes the start of a test's name. `reads` is matched as a part of the address, so a
 * trailing `?` keeps it to the read with a query.
 */
const CHANGES: Record<string, Change> = {
  'a revoked device': {
    path: '/settings/devices',
    reads: '/user/devices',
    isRead: () => screen.findByText('Tablet in the kitchen'),
    make: () => press('Revoke, Tablet in the kitchen'),
    expectShown: () =>
      expect(screen.queryByRole('button', { name: 'Revoke, Tablet in the kitchen' })).toBeNull(),
  },
  'a switch of the notifications': {
    path: '/settings/notifications',
    reads: '/notifications/preferences',
    isRead: () => screen.findByRole('switch', { name: 'Replies, Push' }),
    make: async () =>
      fireEvent(await screen.findByRole('switch', { name: 'Replies, Push' }), 'valueChange', false),
    expectShown: () => expect(isOn('Replies, Push')).toBe(false),
  },
  'a muted member': {
    path: '/settings/blocks',
    reads: '/user/blocks',
    isRead: () => screen.findByTestId('relationships-mute-handle'),
    async make() {
      fireEvent.changeText(await screen.findByTestId('relationships-mute-handle'), 'late-show');
      await press('Mute');
    },
    expectShown: () => void screen.getByRole('button', { name: 'Unmute' }),
  },
  'notifications that are all read': {
    path: '/notifications',
    as: WELL_INFORMED,
    reads: '/notifications?',
    isRead: () => screen.findByText('Mark all as read'),
    make: () => tap('Mark all as read'),
    expectShown: () => expect(screen.queryByText('Mark all as read')).toBeNull(),
  },
  'a like': {
    path: '/community',
    reads: '/community/feed',
    isRead: () => screen.findByText('Watch her hands'),
    make: async () => fireEvent.press(heart()),
    expectShown: () => expect(heart()).toBeSelected(),
  },
  'a saved collection': {
    path: `/collections/${collection}`,
    reads: `/library/collections/${collection}?`,
    isRead: () => screen.findByRole('button', { name: 'Save' }),
    make: () => press('Save'),
    expectShown: () => expect(screen.queryByRole('button', { name: 'Save' })).toBeNull(),
  },
  'a changed privacy': {
    path: `/collections/${own}`,
    as: 'collector@lumora.example',
    reads: `/library/collections/${own}?`,
    isRead: () => screen.findByRole('button', { name: 'More actions, Public' }),
    async make() {
      await press('More actions, Public');
      await tap('Private');
    },
    expectShown: () => void screen.getByRole('button', { name: 'More actions, Private' }),
  },
};

// Most of the app loads here, where no time limit runs.
getMockConfig('./src/routes');
jest.setTimeout(120_000);

beforeEach(() => {
  jest.spyOn(console, 'error').mockImplementation();
  // No dialog can be pressed here, so the last button's handler is called straight away, as if the
  // member had agreed.
  jest.spyOn(Alert, 'alert').mockImplementation((_title, _text, buttons) => buttons?.at(-1)?.onPress?.());
  communityAgeGateStore.markPassed();
});
afterEach(() => jest.clearAllTimers());

/**
 * The answers to these reads are given at once, and arrive only after `release`. What is asked after `letPass` overtakes
 * them.
 */
function holdReads(path: string) {
  // Looked at when an answer is ready, not when the request starts. Reads already held keep
  // waiting for `release` after it turns false.
  let isHolding = true;
  let release = () => {};
  const released = new Promise<void>((resolve) => (release = resolve));
  const held: string[] = [];
  jest.mocked(fetch).mockImplementation(async (url, init) => {
    // The backend answers before the wait, so a held answer shows the state from before the
    // change. Waiting first would deliver a fresh answer and prove nothing.
    const answer = await backend.request(String(url), init);
    if (isHolding && init?.method === 'GET' && String(url).includes(path)) {
      // Noted before the wait, so that the test can tell when the old answer exists.
      held.push(String(url));
      await released;
    }
    return answer;
  });
  return { held, release, letPass: () => void (isHolding = false) };
}

test.each(Object.entries(CHANGES))('%s stays so when an older answer comes', async (_, change) => {
  communityPushAskStore.markAsked((await signIn(change.as)).userId);
  // Home stands behind every page: drawing its rows would take longer than all the rest.
  await trouble({ kind: 'silent', path: '/catalog/home' });
  renderRouter('./src/routes', { initialUrl: '/en/help' });
  await screen.findByText('Popular questions');
  act(() => router.push(`/en${change.path}`));
  // Finds the control again each time, as its props are replaced with each drawing. The last one
  // belongs to the page on top.
  const pulling = () =>
    screen.root.findAll(({ props }) => props.refreshControl).at(-1)?.props.refreshControl.props;
  await change.isRead();
  // If the page showed the result already, the check at the end would pass without any change.
  expect(change.expectShown).toThrow();

  const reads = holdReads(change.reads);
  act(() => pulling().onRefresh());
  await waitFor(() => expect(reads.held).not.toEqual([]));
  // From here on, reads that the change itself starts get through and overtake the held one.
  reads.letPass();
  await change.make();
  await waitFor(change.expectShown);
  reads.release();
  // The pull ends only when its read is done, so the old answer has had its chance by the check
  // below.
  await waitFor(() => expect(pulling().refreshing).toBe(false));
  change.expectShown();
});
