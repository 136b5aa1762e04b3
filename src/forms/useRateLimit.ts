import { useCallback, useEffect, useMemo, useRef, useState } from 'react';

import { rateLimitWait } from '../core/errors';

export type RateLimit = {
  isRateLimited: boolean;
  /** Whole seconds left. */
  retryAfter: number;
  setRateLimited: (seconds: number) => void;
  reset: () => void;
  /** For a call's `catch`: starts the countdown where the failure asks for one, and passes it on. */
  heed: (failure: unknown) => never;
};

const secondsUntil = (deadline: number) => Math.max(0, Math.ceil((deadline - Date.now()) / 1000));

/** Counts a refusal's waiting time down. Each tick asks the clock, so a late one still shows the true time left. */
export function useRateLimit(): RateLimit {
  const [retryAfter, setRetryAfter] = useState(0);
  const deadline = useRef(0);
  const isRateLimited = retryAfter > 0;

  useEffect(() => {
    if (!isRateLimited) return;
    const ticker = setInterval(() => setRetryAfter(secondsUntil(deadline.current)), 1000);
    return () => clearInterval(ticker);
  }, [isRateLimited]);

  // Screens list these in their effects' dependencies.
  const setRateLimited = useCallback((seconds: number) => {
    const left = Math.max(0, Math.ceil(seconds));
    deadline.current = Date.now() + left * 1000;
    setRetryAfter(left);
  }, []);
  const reset = useCallback(() => setRateLimited(0), [setRateLimited]);

  const heed = useCallback(
    (failure: unknown): never => {
      const wait = rateLimitWait(failure);
      if (wait !== null) setRateLimited(wait);
      throw failure;
    },
    [setRateLimited],
  );

  return useMemo(
    () => ({ isRateLimited, retryAfter, setRateLimited, reset, heed }),
    [isRateLimited, retryAfter, setRateLimited, reset, heed],
  );
}
