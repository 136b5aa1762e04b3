/*
 * Loads one title page's record and turns the outcome into a state that a screen can draw. An
 * effect starts the read, and its result either becomes the state or sends the router to another
 * address, leaving the state as it was. A module variable remembers the latest redirect across
 * hook instances, which stops two pages from sending the reader back and forth. Changed inputs or
 * a retry abort the running read before the next one starts.
 */
import { useEffect, useRef, useState } from 'react';

import { useRateLimit } from '../auth/useRateLimit';
import type { CatalogKind } from '../core/catalogRefs';
import { ApiError, errorMessage, isAbortError } from '../core/errors';
import { logger } from '../core/logger';
import type { LocaleCode } from '../i18n/locales';
import { appRouter } from '../navigation/routerBinding';
import { catalogRedirectTarget, readable } from './links';
import { type CatalogReadResult, fetchCatalogRecord } from './records';
import type { CatalogCard, CatalogEpisodeRecord, CatalogSeasonRecord, CatalogTitleRecord } from './types';

export const REDIRECT_LOOP_GUARD_MS = 10_000;

/**
 * Used when a rate-limited error names no waiting time; a given time of 0 is kept.
 */
const DEFAULT_RETRY_AFTER_S = 60;

export type TitlePageKind = Exclude<CatalogKind, 'person'>;
export type TitlePageRecord = CatalogTitleRecord | CatalogSeasonRecord | CatalogEpisodeRecord;

/**
 * The ready phase means that an answer came, not that a record was found: its result can be of
 * another kind than ok. Use loaded to get the data.
 */
export type CatalogRecordState =
  | { phase: 'loading' }
  | { phase: 'ready'; result: CatalogReadResult<TitlePageRecord>; linkHeader: string | null }
  | { phase: 'error'; message: string };

export type LoadedCatalogRecord = { data: TitlePageRecord; card: CatalogCard; linkHeader: string | null };

export type CatalogRecordLoad = {
  state: CatalogRecordState;
  loaded: LoadedCatalogRecord | null;
  retry: () => void;
  reloadKey: number;
  rateLimit: { isRateLimited: boolean; retryAfter: number };
};

/** Two records may name each other as canonical. The page that a redirect reached isn't left again at once. */
let lastRedirect: { to: string; at: number } | null = null;

/**
 * After a redirect from A to B, B shows itself for the next 10 seconds even if its record names A.
 * At exactly 10,000 ms the guard has ended.
 */
function cameHereByRedirect(path: string): boolean {
  return (
    lastRedirect !== null &&
    readable(lastRedirect.to) === readable(path) &&
    Date.now() - lastRedirect.at < REDIRECT_LOOP_GUARD_MS
  );
}

/** Reads a title page's record, and moves the route to the record's canonical address once. */
export function useCatalogRecord({
  kind,
  locale,
  recordRef,
}: {
  kind: TitlePageKind;
  locale: LocaleCode;
  recordRef: string;
}): CatalogRecordLoad {
  const [state, setState] = useState<CatalogRecordState>({ phase: 'loading' });
  const [reloadKey, setReloadKey] = useState(0);
  // A new hook instance starts with false here, so lastRedirect has to cover the page that was
  // redirected to.
  const redirected = useRef(false);
  const { isRateLimited, retryAfter, setRateLimited } = useRateLimit();

  useEffect(() => {
    const token = new AbortController();

    const take = (result: CatalogReadResult<TitlePageRecord>) => {
      if (token.signal.aborted) return;
      const target =
        result.kind === 'ok' && !redirected.current && !cameHereByRedirect(`/${locale}/${kind}/${recordRef}`)
          ? catalogRedirectTarget(locale, kind, recordRef, result.data.summary.card.canonicalPath)
          : null;
      if (target === null) {
        const linkHeader = result.kind === 'ok' ? result.links.canonical : null;
        setState({ phase: 'ready', result, linkHeader });
        return;
      }
      redirected.current = true;
      // Must be set before the router moves, because the target page checks it when its own record
      // arrives.
      lastRedirect = { to: target, at: Date.now() };
      appRouter.replace(target);
    };

    const fail = (error: unknown) => {
      if (token.signal.aborted || isAbortError(error)) return;
      logger.warn('Record', 'record read failed', error);
      if (error instanceof ApiError && error.isRateLimited) {
        setRateLimited(error.retryAfter ?? DEFAULT_RETRY_AFTER_S);
      }
      setState({ phase: 'error', message: errorMessage(error, locale) });
    };

    // With catch placed after then, an error thrown inside take also ends in the error phase.
    fetchCatalogRecord(kind, recordRef, locale, { signal: token.signal }).then(take).catch(fail);
    return () => token.abort();
  }, [kind, locale, recordRef, reloadKey, setRateLimited]);

  const loaded =
    state.phase === 'ready' && state.result.kind === 'ok'
      ? { data: state.result.data, card: state.result.data.summary.card, linkHeader: state.linkHeader }
      : null;
  // The new key reruns the effect, whose cleanup aborts a read still under way.
  const retry = () => {
    setState({ phase: 'loading' });
    setReloadKey((key) => key + 1);
  };
  return { state, loaded, retry, reloadKey, rateLimit: { isRateLimited, retryAfter } };
}
