import { FLAG_ACTIVITY_NEW_TASK } from '../core/app/distribution';
import { startActivity } from '../device/intents';
import { restoredInitialPath } from './lastScreen';
import { isOAuthCallbackUrl } from './oauthCallback';
import {
  deliverSessionTransferReturn,
  isSessionTransferLink,
  parseSessionTransferReturn,
  registerSessionTransferLauncher,
} from './sessionTransferLinks';
import { deliverMagicLinkToken, isSignInLink, signInLinkToken } from './signInLinks';
import { stripIdentityPrefix } from './systemUrl';
import { LUMORA_TAB_DEEP_LINKS, qualifyTabDeepLink } from './tabDeepLinks';

// The older app can answer at once, so the way to it is there before the first link.
registerSessionTransferLauncher((launch) => startActivity({ ...launch, flags: FLAG_ACTIVITY_NEW_TASK }));

/**
 * Every link from outside passes here before the router sees it. Null opens no screen. Links that carry a secret are
 * swallowed even when they are broken: they must never show up as a path.
 */
export function redirectSystemPath({ path, initial }: { path: string; initial: boolean }): string | null {
  const link = stripIdentityPrefix(path, { barePath: true });

  if (isSignInLink(link)) {
    const token = signInLinkToken(link);
    if (token) deliverMagicLinkToken(token);
    return initial ? (restoredInitialPath(initial) ?? '/') : null;
  }
  if (isSessionTransferLink(link)) {
    const answer = parseSessionTransferReturn(link);
    if (answer) deliverSessionTransferReturn(answer);
    return initial ? (restoredInitialPath(initial) ?? '/') : null;
  }

  const restored = restoredInitialPath(initial);
  if (restored) return restored;
  return isOAuthCallbackUrl(link) ? null : qualifyTabDeepLink(link, LUMORA_TAB_DEEP_LINKS);
}
