/*
 * Holds the reads behind one title: its package, its catalogue card and its files. The package
 * read is the involved one, with its own abort controller, a countdown after a rate limit and a
 * retry that starts by itself. The files wait for an accepted policy, while the card is read
 * independently and can fail without touching the others.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { errorMessage, isAbortError, rateLimitWait } from '../../core/errors';
import { logger } from '../../core/logger';
import { useRead, type Read } from '../../core/state/useRead';
import { useRateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import type { CatalogCard } from '../../titles/types';
import { fetchDownloadEncodes, type DownloadEncode } from '../downloadLinks';
import { fetchHandoffPackage, type HandoffPackage } from '../handoffApi';
import { readSectionCards } from './sectionCards';

/** What the hand-off screen reads of its one title. All of it ends with the screen. */

type Section = {
  pkg: HandoffPackage | null;
  state: 'pending' | 'ready' | 'limited' | 'failed';
  error: string | null;
};

const UNREAD: Section = { pkg: null, state: 'pending', error: null };

/** The title's hand-off package. A refusal for too many requests is counted down and then tried again. */
export function useTitlePackage(ref: string | undefined, locale: LocaleCode) {
  const [section, setSection] = useState(UNREAD);
  // Starts as true when there is a ref, so the first render already shows a read under way.
  const [reading, setReading] = useState(ref !== undefined);
  const { isRateLimited, retryAfter, setRateLimited } = useRateLimit();
  // The newest run. A run compares itself with this to learn whether it may still end the reading
  // state.
  const current = useRef<AbortController>(null);

  const fail = (error: unknown) => {
    const seconds = rateLimitWait(error);
    const tooMany = seconds !== null;
    // A wait of 0 is counted as one second.
    if (tooMany) setRateLimited(Math.max(1, seconds));
    else logger.warn('HandoffScreen', 'package read failed', { error });
    // A package whose policy is accepted stays on screen when a later read fails: the state
    // remains 'ready' and only the error is added. Otherwise a rate limit gives 'limited' with no
    // error text, and anything else gives 'failed'.
    setSection((known) => ({
      pkg: known.pkg,
      error: tooMany ? null : errorMessage(error, locale),
      state: known.pkg?.policyAccepted ? known.state : tooMany ? 'limited' : 'failed',
    }));
  };

  const read = () => {
    if (ref === undefined) return;
    // At most one run counts; aborting the older one keeps its late answer from overwriting the
    // newer.
    current.current?.abort();
    const run = new AbortController();
    current.current = run;
    void fetchHandoffPackage(ref, true, { signal: run.signal })
      .then(
        (pkg) => run.signal.aborted || setSection({ pkg, state: 'ready', error: null }),
        (error) => run.signal.aborted || isAbortError(error) || fail(error),
      )
      .then(() => {
        // Also after a cancelled run, unless a newer one has taken over.
        if (current.current === run) setReading(false);
      });
  };
  const retry = () => {
    setReading(ref !== undefined);
    read();
  };
  const cancel = () => current.current?.abort();

  const onOpen = useEffectEvent(read);
  const onWaited = useEffectEvent(retry);
  // Reads once on mount; afterwards only a retry reads again, using the ref and locale of the
  // latest render.
  useEffect(() => {
    onOpen();
    return () => current.current?.abort();
  }, []);

  // Becomes true when the countdown has run out. Another refusal makes it false again, so each
  // wait leads to one retry.
  const waited = section.state === 'limited' && !isRateLimited;
  useEffect(() => {
    if (!waited) return;
    const timer = setTimeout(onWaited, 0);
    return () => clearTimeout(timer);
  }, [waited]);

  return { ...section, reading, secondsLeft: isRateLimited ? retryAfter : 0, retry, cancel };
}

export function useTitleCard(ref: string | undefined, locale: LocaleCode) {
  const [found, setFound] = useState<{ card: CatalogCard | null; parentYear: number | null }>({
    card: null,
    parentYear: null,
  });
  // A new locale reads the card again; the old one stays visible until the answer arrives.
  useEffect(() => {
    if (ref === undefined) return;
    const token = new AbortController();
    void readSectionCards([ref], locale, token.signal, (_, card, parentYear) =>
      setFound({ card, parentYear }),
    );
    return () => token.abort();
  }, [ref, locale]);
  return found;
}

/** The title's files, read once the policy is accepted. */
export function useEncodes(ref: string | undefined, accepted: boolean): Read<DownloadEncode[]> {
  return useRead(accepted && ref ? ref : null, (signal, title) => fetchDownloadEncodes(title, { signal }), {
    warning: { namespace: 'HandoffScreen', message: 'encodes read failed' },
  });
}
