import { router } from 'expo-router';
import { store } from 'expo-router/build/global-state/store';

import { fields, number } from '../core/narrow';
import { onBackPress } from '../device/backPress';
import { phone } from '../device/phone/phone';
import { redirectSystemPath } from './incomingLinks';
import { pathOfSystemUrl } from './systemUrl';

// Each link that reaches the simulated phone goes the way of links on a real one. The router's own moves are made for
// presses inside the app: they lose a link to a tab in another language.
phone.on('link', (link) => {
  const path = redirectSystemPath({ path: link, initial: false });
  const { linking, navigationRef } = store;
  if (path === null || !linking) return;
  const state = linking.getStateFromPath?.(pathOfSystemUrl(path), linking.config);
  const move = state && linking.getActionFromState?.(state, linking.config);
  if (move) navigationRef.current?.dispatch(move);
});

// The first to listen is the last to be asked: what no screen takes leads one screen back.
onBackPress(() => {
  if (!router.canGoBack()) return false;
  router.back();
  return true;
});

// The router counts the pages behind it, and loses count when somebody goes back with the browser's own button: a press
// on a tab would then leave the app. So each page keeps its number, and nothing goes back past the first.
const numberOf = (state: unknown) => number(fields(state)?.page) ?? 0;
let page = numberOf(history.state);
const pushState = history.pushState.bind(history);
const replaceState = history.replaceState.bind(history);
const go = history.go.bind(history);
history.pushState = (state, ...place) => pushState({ ...fields(state), page: (page += 1) }, ...place);
history.replaceState = (state, ...place) => replaceState({ ...fields(state), page }, ...place);
history.go = (steps = 0) => {
  const possible = Math.max(steps, -page);
  if (possible !== 0 || steps === 0) go(possible);
};
window.addEventListener('popstate', ({ state }) => (page = numberOf(state)));
