import { router } from 'expo-router';

import { phone } from '../device/phone/phone';
import { redirectSystemPath } from './incomingLinks';

/*
 * In a browser the router reads the address bar and asks nobody. Loaded before the router, this sends the address that
 * the app was opened with, and each link that reaches the simulated phone later, along the road of links on a phone.
 */
const opened = redirectSystemPath({ path: window.location.href, initial: true }) ?? '/';
const { pathname, search, hash } = new URL(opened, window.location.origin);
window.history.replaceState(window.history.state, '', pathname + search + hash);

phone.on('link', (link) => {
  const path = redirectSystemPath({ path: link, initial: false });
  if (path !== null) router.navigate(path, { withAnchor: true });
});
