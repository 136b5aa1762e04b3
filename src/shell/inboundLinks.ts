import { useRouter } from 'expo-router';
import { useEffect, useEffectEvent, useRef } from 'react';

import { restoreTaken } from '../core/app/restoreTaken';
import { logger } from '../core/logger';
import { initialLink, onIncomingLink } from '../device/incomingLink';
import type { LocaleCode } from '../i18n/locales';
import { LUMORA_TAB_DEEP_LINKS, qualifyTabDeepLink } from '../navigation/tabDeepLinks';
import { resolveInboundUrl } from '../titles/links';

/** Sends links to a record whose language is written in another way, or unknown, to the record in a known one. */
export function useInboundLinks({ fallbackLocale }: { fallbackLocale: LocaleCode }): void {
  const router = useRouter();
  const launchLinkSeen = useRef(false);

  const correct = useEffectEvent((url: string) => {
    const { shouldNavigate, requestedLocale, locale, route } = resolveInboundUrl(url, {
      fallbackLocale,
      routerWillHandle: true,
    });
    if (!shouldNavigate) return;
    logger.debug('InboundLink', 'correcting a link the router mis-routed', {
      requested: requestedLocale,
      resolved: locale,
    });
    // Without its tab named, a record would open in whichever comes first.
    router.replace(qualifyTabDeepLink(route, LUMORA_TAB_DEEP_LINKS), { withAnchor: true });
  });

  useEffect(() => {
    let current = true;
    initialLink().then(
      (url) => {
        if (!current || launchLinkSeen.current) return;
        launchLinkSeen.current = true;
        // A restored screen was opened in the link's place.
        if (url && !restoreTaken.get()) correct(url);
      },
      (error) => logger.warn('InboundLink', 'getInitialURL failed', error),
    );
    const stop = onIncomingLink((url) => url && correct(url));
    return () => {
      current = false;
      stop();
    };
  }, [router]);
}
