import { router } from 'expo-router';
import { store } from 'expo-router/build/global-state/store';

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
