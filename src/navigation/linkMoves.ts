import { store } from 'expo-router/build/global-state/store';

import { text } from '../core/narrow';
import { normalizeLocale } from '../i18n/locales';
import { pageName } from './pageSubjects';
import { replaceIn } from './replaceIn';

/**
 * For a link, the router goes back to any open page of the same route, and takes away what lies above it without asking.
 * Here:
 *
 * | in front               | comes in               | what happens                               |
 * | ---------------------- | ---------------------- | ------------------------------------------ |
 * | a page                 | the same page          | it stays, and hears of the new query       |
 * | a page within the tabs | a tab's own page       | its tab shows, as after a press on it      |
 * | a tab's own page       | a page that tabs share | its tab shows, with the page above its own |
 * | a page that tabs share | another one            | it opens above, in the tab that is there   |
 * | a page over the tabs   | a page within the tabs | it opens above, alone in tabs of its own   |
 * | any page               | a page over the tabs   | it opens above                             |
 *
 * Over the tabs lie the terms, for example. Where a tab's own page takes others away, their words are asked about first.
 */

type Page = { name: string; params?: object; path?: string; state?: Asked };
type Asked = { routes: readonly Page[] };
type Navigator = {
  key?: string;
  type?: string;
  index?: number;
  routes: readonly OpenPage[];
};
type OpenPage = { name: string; params?: object; state?: Navigator };
type Move = { type: 'NAVIGATE' | 'PUSH'; target?: string; payload: Page & { pop?: boolean } };

const actions: typeof import('expo-router/build/react-navigation/core/getActionFromState') = require('expo-router/build/react-navigation/core/getActionFromState');

replaceIn(actions, (own) => ({
  getActionFromState: ((asked, options) => {
    const open = store.navigationRef.current?.getRootState();
    return (open && moveTo(asked as Asked, open)) ?? own.getActionFromState(asked, options);
  }) as typeof own.getActionFromState,
}));

/** Goes back to the page where it is still open behind the one in front, and else opens it. */
export function returnTo(path: string): void {
  const move = moveToPath(path, true);
  if (move) store.navigationRef.current?.dispatch(move);
}

function moveToPath(path: string, mayGoBack = false): Move | undefined {
  const { linking, navigationRef } = store;
  const asked = linking?.getStateFromPath?.(path, linking.config);
  const open = navigationRef.current?.getRootState();
  return asked && open && moveTo(asked as Asked, open, mayGoBack);
}

function moveTo(asked: Asked, open: Navigator, mayGoBack = false): Move | undefined {
  const page = asked.routes.at(-1);
  const front = inFront(open);
  if (!page || !front) return undefined;
  if (open.type === 'tab') return moveInTabs(page, open, front, mayGoBack);
  // What begins with no language that the app speaks has a page that says so, above all others.
  const isUnknown = page.name === '[locale]' && !isLanguage(page.params);
  if (page.state && front.state && page.name === front.name && !isUnknown)
    return moveTo(page.state, front.state, mayGoBack);

  // The bare address only leads on to home, and would open the whole app once more.
  if (page.name === 'index') {
    const { params } = store.getRouteInfo();
    return isLanguage(params) ? moveToPath(`/${String(params.locale)}`) : undefined;
  }
  if (!page.state && isOpen(page, open, mayGoBack)) return backTo(page, open);
  return { type: 'PUSH', target: open.key, payload: handedDown(page.name === '(tabs)' ? alone(page) : page) };
}

function moveInTabs(tab: Page, tabs: Navigator, front: OpenPage, mayGoBack: boolean): Move | undefined {
  const page = tab.state?.routes.at(-1);
  if (!page) return undefined;
  const isOwn = isTabsOwn(page, tab);
  const isTabInFront = tab.name === front.name;
  const stack = front.state;
  if (stack && (isOwn ? isTabInFront : isOpen(page, stack, mayGoBack))) return backTo(page, stack);

  const kept = pageAbove(tabs.routes.find(({ name }) => name === tab.name));
  if (kept && (isOwn || (mayGoBack && isSame(page, kept))))
    return { type: 'NAVIGATE', target: tabs.key, payload: { name: tab.name } };
  // A tab that is left closes its pages.
  if (stack && !isOwn && (isTabInFront || pageAbove(front)))
    return { type: 'PUSH', target: stack.key, payload: handedDown(page) };
  return { type: 'NAVIGATE', target: tabs.key, payload: handedDown(tab) };
}

const inFront = ({ index, routes }: Navigator) => routes[index ?? routes.length - 1];

/** The one that a tab shows, if it isn't its own. */
function pageAbove(tab: OpenPage | undefined): OpenPage | undefined {
  const page = tab?.state && inFront(tab.state);
  return page && !isTabsOwn(page, tab) ? page : undefined;
}

const isTabsOwn = (page: OpenPage, tab: OpenPage) => page.name === 'index' || `(${page.name})` === tab.name;

const isLanguage = (params: { locale?: unknown } | undefined) =>
  normalizeLocale(text(params?.locale)) !== null;

const isSame = (page: Page, other: OpenPage) =>
  pageName(page.name, page.params) === pageName(other.name, other.params);

function isOpen(page: Page, stack: Navigator, mayGoBack: boolean): boolean {
  const front = inFront(stack);
  return mayGoBack ? stack.routes.some((other) => isSame(page, other)) : !!front && isSame(page, front);
}

const backTo = (page: Page, { key }: Navigator): Move => ({
  type: 'NAVIGATE',
  target: key,
  payload: { ...handedDown(page), pop: true },
});

/** Without the pages that belong beneath it, and in the first tab: the way back would lead there before it leaves. */
function alone(tabs: Page): Page {
  const [tab] = tabs.state?.routes ?? [];
  const page = tab?.state?.routes.at(-1);
  if (!tab || !page) return tabs;
  const name = isTabsOwn(page, tab) ? tab.name : '(home)';
  return { ...tabs, state: { routes: [{ ...tab, name, state: { routes: [page] } }] } };
}

/** A page within its navigators, as the router hands it from one to the next. */
function handedDown({ name, params, path, state }: Page): Page {
  const page = state?.routes.at(-1);
  if (!page) return { name, params, path };
  const { name: screen, ...inner } = handedDown(page);
  return { name, params: { ...params, screen, ...inner, initial: state?.routes.length === 1 } };
}
