// Before the ads gate loads, which asks for it.
import '../adNetworks/max/registration';
// The older app can answer before the first link.
import '../navigation/incomingLinks';
// Before the first stack draws.
import '../navigation/pageSubjects';

import { prestartAds } from '../adNetworks/AdsSdkGate';
import { armColdStartAdHold, setColdStartLaunchSignals, settleColdStartAd } from '../ads/coldStartHold';
import { setNativeRedirectUri } from '../auth/oauth/redirectUri';
import { addSignOutStep } from '../auth/signOutSteps';
import type { AccountMenuExtras } from '../chrome/account/accountMenuExtras';
import { enableInAppReview } from '../chrome/review/reviewPrompt';
import { LUMORA_IDENTITY_ORDERS, LUMORA_PACKAGE } from '../core/app/appIdentity';
import { openRateListing, rateListingAvailable } from '../core/app/distribution';
import { otaReloadBoot } from '../core/app/reloadGuard';
import { entryOf } from '../core/narrow';
import { initMobileSentry } from '../core/reporting/errorReporting';
import { registerOnSessionReset } from '../core/session/sessionReset';
import { setTextToolbarHidden } from '../design/textInput';
import { deviceFacts } from '../device/deviceFacts';
import { forgetSharedDocuments } from '../device/documents';
import { platformNotifications } from '../device/notifications';
import { prepareOptionalModules } from '../device/optionalModules';
import { setKeyAliases } from '../i18n/translate';
import { setLumoraLinkPrefix } from '../navigation/shareLinks';
import { createFcmPushPort, type PushPort } from '../push/pushPort';
import { setPushPort, unregisterPushBeforeSignOut } from '../push/registration';
import { blockEveryWindow } from './blockEveryWindow';
import { LUMORA_KEY_ALIASES } from './keyAliases';
import {
  adPendingLaunchScreen,
  attachLaunchScreen,
  setLaunchAdLoading,
  setLaunchConsentOpen,
} from './launchScreen';

/*
 * What has to be settled before the first screen draws, once for each run of the app. The ads gate is loaded above and
 * begins to work by that; what follows runs in this order, and nothing waits for an answer.
 */

const identityOrder = entryOf(LUMORA_IDENTITY_ORDERS, LUMORA_PACKAGE);
export const LUMORA_LINK_PREFIX = identityOrder === undefined ? '' : `/${identityOrder}`;
export const OAUTH_CALLBACK_URI = `${LUMORA_PACKAGE}://auth/callback`;
setLumoraLinkPrefix(LUMORA_LINK_PREFIX);

/** Whether there is a store page to rate the app on is asked once: it doesn't change while the app runs. */
export const LUMORA_ACCOUNT_MENU: AccountMenuExtras = {
  memberPage: true,
  onRateApp: rateListingAvailable() ? () => void openRateListing() : undefined,
};

export function bootShellAtModuleScope({
  oauthCallbackUri,
  pushPort,
}: {
  oauthCallbackUri: string;
  pushPort: PushPort;
}): void {
  initMobileSentry();
  setPushPort(pushPort);
  setNativeRedirectUri(oauthCallbackUri);
  void prepareOptionalModules();
}

armColdStartAdHold(Date.now, attachLaunchScreen() ?? 0);
// An update that was applied behind the person's back must not greet them with an advertisement.
if (otaReloadBoot()) settleColdStartAd('not_offered');
setColdStartLaunchSignals({
  adPending: adPendingLaunchScreen,
  consentOpen: setLaunchConsentOpen,
  adLoading: setLaunchAdLoading,
});
void prestartAds('lumora');

bootShellAtModuleScope({
  oauthCallbackUri: OAUTH_CALLBACK_URI,
  pushPort: createFcmPushPort(platformNotifications, { deviceName: deviceFacts.modelName }),
});
// While the session still works, before anything else of it ends.
addSignOutStep(unregisterPushBeforeSignOut);
void blockEveryWindow();
setTextToolbarHidden(true);
setKeyAliases(LUMORA_KEY_ALIASES);
enableInAppReview();
// Also what a member handed to another app in an earlier run leaves with them.
registerOnSessionReset(forgetSharedDocuments);
