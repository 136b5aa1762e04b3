/*
 * Presses tabs in a rendered bar and watches two mocks: the step that may show an ad, and the
 * opening of a tab. `open` builds the navigator's state from a plain table of stacks. The last
 * test checks apart from the bar which tab a path belongs to.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { InApp } from '../../../tools/jest/inApp';
import { AdsRuntimeProvider } from '../../ads/AdsRuntimeProvider';
import { NO_ADS } from '../../ads/runtime';
import { AppTabBar } from './AppTabBar';
import { CATALOG_NAV_TABS, isNavTabActive } from './catalogNavTabs';

/**
 * It goes on at once, as if no ad stood in the way, so a press that takes this road still reaches
 * `navigateToTab`.
 */
const browsePress = jest.fn((_href: string, { go }: { go: () => void }) => go());
const navigateToTab = jest.fn();
const adsWithStep = { ...NO_ADS, browsePress };

/** Each tab by its group, with the screens on its stack; the first is the focused one. */
function open(stacks: Record<string, string[] | undefined>, prevented = false) {
  // An undefined stack leaves the route without a nested state, like a tab that has not been
  // opened yet.
  const routes = Object.entries(stacks).map(([name, screens]) => ({
    key: name,
    name,
    state: screens && { routes: screens.map((screen) => ({ name: screen })) },
  }));
  render(
    <AdsRuntimeProvider runtime={adsWithStep}>
      <AppTabBar
        state={{ index: 0, routes }}
        emitter={{ emit: (event) => ({ ...event, defaultPrevented: prevented }) }}
        navigateToTab={navigateToTab}
        insets={{ top: 0, bottom: 0, left: 0, right: 0 }}
      />
    </AdsRuntimeProvider>,
    { wrapper: InApp },
  );
}

const press = (name: string) => fireEvent.press(screen.getByRole('tab', { name }));

// Clears the recorded calls but keeps the implementations, so `browsePress` still goes on.
beforeEach(() => jest.clearAllMocks());

test('the tab of the shown page is marked, and none while a screen lies over it', () => {
  open({ '(home)': ['index'], '(search)': undefined });
  expect(screen.getByRole('tab', { selected: true })).toHaveProp('accessibilityLabel', 'Home');
  screen.unmount();
  // The home tab is still the focused one, but a movie lies above its index, so no tab may be
  // marked.
  open({ '(home)': ['index', 'movie/[ref]'], '(search)': undefined });
  expect(screen.queryByRole('tab', { selected: true })).toBeNull();
});

test('an ad may come before a tab at its own page, and never before a screen that was left there', () => {
  open({ '(home)': ['index'], '(explore)': undefined, '(community)': ['community', 'community/p/[postId]'] });
  // Home is the focused tab already, so the press opens nothing.
  press('Home');
  expect(navigateToTab).not.toHaveBeenCalled();

  // A thread was left open on this stack, so the tab opens directly and the ad step is not asked.
  press('Forum');
  expect(browsePress).not.toHaveBeenCalled();
  expect(navigateToTab).toHaveBeenLastCalledWith('(community)');

  press('Explore');
  expect(browsePress).toHaveBeenCalledWith('/en/explore', expect.anything());
  expect(navigateToTab).toHaveBeenLastCalledWith('(explore)');
});

test('a press that a screen takes for itself opens no tab', () => {
  open({ '(home)': ['index'], '(explore)': undefined }, true);
  press('Explore');
  expect(navigateToTab).not.toHaveBeenCalled();
});

test.each([
  ['/en', 'home'],
  ['/en/genre/action', 'explore'],
  ['/en/search?q=noir', 'search'],
  ['/en/searching', undefined],
])('%s belongs to %s', (path, id) => {
  // Filtering the whole list also shows that no second tab claims the path. `/en/searching` begins
  // like the search page but belongs to none.
  expect(CATALOG_NAV_TABS.filter((tab) => isNavTabActive(path, 'en', tab)).map((tab) => tab.id)).toEqual(
    id ? [id] : [],
  );
});
