/*
 * Opens the page that an install referrer names, once the hold of the cold start is over. It draws
 * nothing.
 */
import { useRouter } from 'expo-router';
import { useEffect, useRef } from 'react';

import { useColdStartHold } from '../../ads/coldStartHold';
import { asyncStore } from '../../device/asyncStore';
import { initialLink } from '../../device/incomingLink';
import { readInstallReferrer } from '../../device/installReferrer';
import { openInstallReferrerOnce } from './installReferrer';

/** Waits for the cold start's advertisement: a page must not open behind it. */
export function DeferredDeepLink() {
  const { held } = useColdStartHold();
  const router = useRouter();
  const started = useRef(false);

  useEffect(() => {
    if (held || started.current) return;
    // Set before the work begins, so a later run of the effect, as with a changed `router`, can't
    // start it twice.
    started.current = true;
    void openInstallReferrerOnce({
      readReferrer: readInstallReferrer,
      initialUrl: initialLink,
      storage: asyncStore,
      open: (href) => router.push(href, { withAnchor: true }),
    });
  }, [held, router]);

  return null;
}
