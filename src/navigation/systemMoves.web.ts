import { router } from 'expo-router';

import { onBackPress } from '../device/backPress';
import { phone } from '../device/phone/phone';
import { redirectSystemPath } from './incomingLinks';
import { pathOfSystemUrl } from './systemUrl';

// Each link that reaches the simulated phone goes the way of links on a real one.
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
