/*
 * Checks the hand-off screen's parts from the outside: what can be pressed in each link phase,
 * when the bonus offer starts its ad, and when another source needs consent. Other tests cover
 * pure helpers with tables of cases, such as the grouping of further files, headings and the
 * parsing of refs. Rendered parts run inside the InApp wrapper and are found by their English
 * texts, so a changed translation can fail a test here. Timers and the app's state are driven by
 * hand where a countdown matters.
 */
import { act, fireEvent, render, screen, waitFor, within } from '@testing-library/react-native';
import { AppState, Text, type AppStateStatus } from 'react-native';

import { InApp } from '../../../tools/jest/inApp';
import { CommunityStaffShellProvider } from '../../community/CommunityStaffShellProvider';
import { appRouter } from '../../navigation/routerBinding';
import { itemTargetForCard } from '../../titles/actions/itemTargets';
import type { CatalogCard } from '../../titles/types';
import { parseHandoffRefs } from '../handoffRefs';
import type { HandoffLinkPhase } from '../linkController';
import { LumoraItemActionRows } from '../LumoraItemActionRows';
import { bonusOffered, HandoffBonusOffer } from './BonusOffer';
import { GetOptions } from './GetOptions';
import { handoffHeading } from './heading';
import { furtherEncodes } from './MoreTab';
import { __resetOtherSourceSeen, useOtherSourceConsent } from './otherSourceConsent';

// Two tests switch to fake timers. Left on, they could stall later tests that wait for a sheet
// with findByText.
afterEach(() => jest.useRealTimers());

const nothing = () => {};
const ways = { onSend: nothing, onBrowser: nothing, onCopy: nothing, onRefresh: nothing, onSignIn: nothing };

/**
 * Signed out and with a bonus available unless the test is about something else; `remaining`
 * decides whether the allowance line shows.
 */
function Options({ phase, remaining = 2 }: { phase: HandoffLinkPhase; remaining?: number }) {
  const allowance = { remaining, cap: 9, bonusAvailable: true };
  return (
    <GetOptions
      locale="en"
      id="x"
      noFile={false}
      signedIn={false}
      phase={phase}
      allowance={allowance}
      {...ways}
      onWatchAd={nothing}
    />
  );
}

const capped = { kind: 'capped', message: 'Used up' } as const;

// The names must match in order as well as in content. The sign-in way never appears in these
// lists although the user is signed out, because it has the role of a link and not of a button.
test.each<[string, HandoffLinkPhase, string[]]>([
  ['ready', { kind: 'ready', expiresAt: 0 }, ['Send to ADM', 'Open in browser', 'Copy download link']],
  ['working', { kind: 'minting', action: 'refresh' }, []],
  ['used up', capped, ['Get a fresh link']],
  [
    'used up, with an ad',
    { ...capped, rewardedResetAvailable: true },
    ['Watch an ad to reset your limit', 'Get a fresh link'],
  ],
])('what can be pressed when the link is %s', (_, phase, names) => {
  render(<Options phase={phase} />, { wrapper: InApp });
  // getAllByRole throws when it finds no button at all, so the empty list of the 'working' row
  // proves that the buttons are there but disabled.
  const enabled = screen
    .getAllByRole('button')
    .filter((button) => !button.props.accessibilityState?.disabled);
  // The first text inside a button is its label; a tag or a sub line would come after it.
  expect(enabled.map((button) => within(button).getAllByText(/./)[0]?.props.children)).toEqual(names);
});

test('a long wait is told, and a low allowance', () => {
  // The message about the wait depends on time passing, so the clock is moved by hand: absent at 0
  // ms, there after 2000 ms, and gone once the link is ready.
  jest.useFakeTimers();
  const { rerender } = render(<Options phase={{ kind: 'minting', action: 'send' }} remaining={4} />, {
    wrapper: InApp,
  });
  expect(screen.queryByText(/downloads left today/)).toBeNull();
  expect(screen.queryByText('Still working on it…')).toBeNull();
  act(() => jest.advanceTimersByTime(2000));
  expect(screen.getByText('Still working on it…')).toBeOnTheScreen();
  // The allowance line was absent at 4 remaining and must be there at 3.
  rerender(<Options phase={{ kind: 'ready', expiresAt: 0 }} remaining={3} />);
  expect(screen.queryByText('Still working on it…')).toBeNull();
  expect(screen.getByText('3 of 9 downloads left today')).toBeOnTheScreen();
});

test('the offer of one more download starts its ad once, counting anew for whoever comes back', () => {
  jest.useFakeTimers();
  // Set before rendering, so that the countdown starts out with the app in front.
  AppState.currentState = 'active';
  // The spy records the listeners that the offer registers, which lets the test play the system's
  // part and send state changes to them.
  const appState = jest.spyOn(AppState, 'addEventListener');
  const watch = jest.fn();
  render(
    <HandoffBonusOffer
      locale="en"
      allowance={{ remaining: 1, cap: 3, bonusAvailable: true }}
      adReady
      dismissed={false}
      onDismiss={nothing}
      onWatch={watch}
    />,
    { wrapper: InApp },
  );
  const sendAppTo = (state: AppStateStatus) =>
    act(() => appState.mock.calls.forEach(([event, listener]) => event === 'change' && listener(state)));
  // Each second gets its own act, so React renders between the ticks and a timer set up by one
  // render can fire in the next step.
  const wait = (seconds: number) => {
    for (let n = 0; n < seconds; n += 1) act(() => jest.advanceTimersByTime(1000));
  };

  // Three seconds in, two are left, so the count starts at 5.
  wait(3);
  expect(screen.getByText('The ad starts in 2 seconds')).toBeOnTheScreen();
  sendAppTo('background');
  // Nine seconds would be more than enough to start the ad if the count went on in the background.
  wait(9);
  sendAppTo('active');
  // Back in front, the count begins again at 5. After 4 seconds one is left; had it resumed at 2,
  // the ad would have started by now.
  wait(4);
  expect(watch).not.toHaveBeenCalled();
  // This passes the end of the count, so the ad has started by itself. The press that follows must
  // not start a second one.
  wait(3);
  fireEvent.press(screen.getByText('Watch the ad'));
  expect(watch).toHaveBeenCalledTimes(1);
});

// The first row meets all the conditions. Each later row breaks just one: 2 remaining, no bonus
// available, or an ad whose readiness is undefined.
test.each([
  [{ remaining: 1, cap: 3, bonusAvailable: true }, true, true],
  [{ remaining: 2, cap: 3, bonusAvailable: true }, true, false],
  [{ remaining: 1, cap: 3, bonusAvailable: false }, true, false],
  [{ remaining: 1, cap: 3, bonusAvailable: true }, undefined, false],
])('with %j and an ad ready: %s, one more is offered: %s', (allowance, adReady, offered) => {
  expect(bonusOffered(allowance, adReady)).toBe(offered);
});

test('the first other source is asked about, the next one opens at once', async () => {
  const opened = jest.fn();
  function Sources() {
    const { ask, sheet } = useOtherSourceConsent('en', opened);
    return (
      <>
        <Text onPress={() => ask('first')}>First</Text>
        <Text onPress={() => ask('second')}>Second</Text>
        {sheet}
      </>
    );
  }
  render(<Sources />, { wrapper: InApp });
  fireEvent.press(screen.getByText('First'));
  // Cancelling must not count as consent, so the same source is asked about again on the next
  // press.
  fireEvent.press(await screen.findByText('Cancel'));
  fireEvent.press(screen.getByText('First'));
  fireEvent.press(await screen.findByText('Open'));
  expect(opened.mock.calls).toEqual([['first']]);

  // Clears the flag in memory only. That the second source then opens without a sheet shows that
  // the consent was stored.
  await act(async () => __resetOtherSourceSeen());
  fireEvent.press(screen.getByText('Second'));
  await waitFor(() => expect(opened).toHaveBeenLastCalledWith('second'));
});

const encode = (contentVideoId: string, language: string | null, heightPx: number | null = 720) => ({
  contentVideoId,
  language,
  heightPx,
});

// The letters before the bar share the main file's language. A file without a language goes with
// the main one in either row; beside a main file without a language, the known languages 'en' and
// 'de' both count as other. The main file 'a' itself is in neither group.
test.each([
  ['en', 'b c | d'],
  [null, 'c | b d'],
])('beside a main file in %s stand %s', (language, groups) => {
  const { sameLanguage, otherLanguage } = furtherEncodes([
    encode('a', language),
    encode('b', 'en'),
    encode('c', null),
    encode('d', 'de'),
  ]);
  const ids = [sameLanguage, otherLanguage].map((group) =>
    group.map((entry) => entry.contentVideoId).join(' '),
  );
  expect(ids.join(' | ')).toBe(groups);
});

const film: CatalogCard = {
  id: 'mv_0000000001',
  type: 'MOVIE',
  title: 'Nosferatu',
  year: 1922,
  genres: [],
  canonicalPath: '/movie/mv_0000000001',
  hasFile: false,
};
const episode: CatalogCard = {
  ...film,
  id: 'ep_0000000001',
  type: 'EPISODE',
  title: 'The Fall',
  seriesTitle: 'The Perils of Pauline',
  seasonNumber: 1,
  episodeNumber: 2,
};

// In the last row the blank series title and the missing episode number take away both the year
// 1914 and the subtitle. toEqual treats an undefined subtitle like an absent one.
test.each<[string, CatalogCard | null, number | null, string, string | undefined]>([
  ['nothing known', null, null, 'Get it offline', undefined],
  ['a film', film, null, 'Nosferatu (1922)', undefined],
  ['an episode', episode, 1914, 'The Perils of Pauline (1914)', 'Season 1 · Episode 2'],
  ['an episode alone', { ...episode, seriesTitle: ' ', episodeNumber: null }, 1914, 'The Fall', undefined],
])('the heading of %s', (_, card, parentYear, title, subtitle) => {
  expect(handoffHeading('en', card, parentYear)).toEqual({ title, subtitle });
});

// A request is offered only when hasFile is exactly false: null, for not known, gives no row, and
// neither does a series. An episode asks by its series' title, not its own.
test.each<[string, CatalogCard, string | null]>([
  ['a film without a file', film, 'title=Nosferatu&year=1922'],
  ['an episode without a file', episode, 'scope=EPISODES&title=The%20Perils%20of%20Pauline'],
  ['a film with a file', { ...film, hasFile: true }, null],
  ['a film that does not say', { ...film, hasFile: null }, null],
  ['a series', { ...film, type: 'SERIES' }, null],
])('the action sheet of %s asks for %s', (_, card, query) => {
  // Resetting drops the calls of the row before, and the stub keeps the router from really
  // navigating.
  const push = jest.spyOn(appRouter, 'push').mockReset().mockReturnValue();
  render(
    <CommunityStaffShellProvider value={{ requestsEnabled: true }}>
      <LumoraItemActionRows locale="en" target={itemTargetForCard(card, 'en')} close={nothing} />
    </CommunityStaffShellProvider>,
    { wrapper: InApp },
  );
  const row = screen.queryByRole('menuitem', { name: 'Request it' });
  // A missing row isn't an error yet; if a query was expected, the check on push below fails.
  if (row) fireEvent.press(row);
  if (query === null) expect(push).not.toHaveBeenCalled();
  else expect(push).toHaveBeenCalledWith(expect.stringContaining(query));
});

test('a route may name several titles', () => {
  // Refs are trimmed and blank ones dropped. The 501 equal refs are cut to 500, which also shows
  // that duplicates are kept.
  expect(parseHandoffRefs(' a, ,b ,')).toEqual(['a', 'b']);
  expect(parseHandoffRefs('x,'.repeat(501))).toHaveLength(500);
});
