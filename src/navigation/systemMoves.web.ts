import { router } from 'expo-router';

import { onBackPress } from '../device/backPress';
import '../device/incomingLink'; // notes the address as it came, before it is rewritten here
import { phone } from '../device/phone/phone';
import { redirectSystemPath } from './incomingLinks';
import { pathOfSystemUrl } from './systemUrl';

/*
 * In a browser the router reads the address bar and asks nobody. Loaded before the router, this sends the address that
 * the app was opened with, and each link that reaches the simulated phone later, along the road of links on a phone.
 */
const opened = redirectSystemPath({ path: window.location.href, initial: true }) ?? '/';
window.history.replaceState(window.history.state, '', pathOfSystemUrl(opened));

phone.on('link', (link) => {
  const path = redirectSystemPath({ path: link, initial: false });
  if (path !== null) router.navigate(pathOfSystemUrl(path), { withAnchor: true });
});

// The first to listen is the last to be asked: what no screen takes leads one screen back.
onBackPress(() => {
  if (!router.canGoBack()) return false;
  router.back();
  return true;
});
