import { useEffect, useState } from 'react';

import { createEvent, whileHeard } from '../../core/state/event';
import { onAppActive } from '../../device/appState';

/** A small picture that failed gets another chance by itself, after longer and longer waits. */

export const ART_RETRY_FIRST_MS = 15_000;
export const ART_RETRY_MAX_MS = 120_000;
export const ART_RETRY_SETTLE_MS = 3_000;

export type ArtRetryState = {
  failed: boolean;
  retrying: boolean;
  /** The key of the picture's view: each retry loads in a fresh one. */
  retryKey: number;
  onError: () => void;
  onLoad: () => void;
};

type Attempt = { url: string; count: number };

const woken = createEvent<[now: number]>();
const onWoken = whileHeard(woken, () => onAppActive(retryFailedArt));

export function retryFailedArt(): void {
  woken.tell(Date.now());
}

export function useArtRetry(url: string | null | undefined): ArtRetryState {
  const [failure, setFailure] = useState<(Attempt & { at: number }) | null>(null);
  const [retry, setRetry] = useState<Attempt | null>(null);
  const [retryKey, setRetryKey] = useState(0);
  const failed = Boolean(url) && failure?.url === url;
  const retrying = Boolean(url) && !failed && retry?.url === url;

  useEffect(() => {
    if (!failed || !failure) return;
    const { url: failedUrl, count, at } = failure;
    const tryAgain = () => {
      setRetry({ url: failedUrl, count });
      setFailure(null);
      setRetryKey((key) => key + 1);
    };
    const timer = setTimeout(tryAgain, Math.min(ART_RETRY_FIRST_MS * 2 ** (count - 1), ART_RETRY_MAX_MS));
    const stopListening = onWoken((now) => {
      if (now - at >= ART_RETRY_SETTLE_MS) tryAgain();
    });
    return () => {
      clearTimeout(timer);
      stopListening();
    };
  }, [failed, failure]);

  return {
    failed,
    retrying,
    retryKey,
    onError() {
      if (!url) return;
      setFailure({ url, at: Date.now(), count: (retry?.url === url ? retry.count : 0) + 1 });
    },
    onLoad() {
      setFailure(null);
      setRetry(null);
    },
  };
}
