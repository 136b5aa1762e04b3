/*
 * Loads the record behind a catalogue page and sends the reader to its canonical address where
 * that differs. The read itself decides on the redirect: it returns the result to show, or
 * replaces the route and stays pending. The title page hook builds on it, adding the wait after a
 * refusal and a retry. The last redirect is kept for the whole module, because the page it leads
 * to may be a new mount that knows nothing of the old one.
 */
import { useEffect, useRef, useState } from 'react';

import type { CatalogKind } from '../../core/catalogRefs';
import { errorMessage, rateLimitWait } from '../../core/errors';
import { type Read, useRead } from '../../core/state/useRead';
import { useRateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import { appRouter } from '../../navigation/routerBinding';
import { catalogRedirectTarget, readable } from '../../titles/links';
import { type CatalogReadResult, type CatalogRecordByKind, fetchCatalogRecord } from '../../titles/records';
import type {
  CatalogCard,
  CatalogEpisodeRecord,
  CatalogSeasonRecord,
  CatalogTitleRecord,
} from '../../titles/types';

export const REDIRECT_LOOP_GUARD_MS = 10_000;

const RECORD_FAILED = { namespace: 'Record', message: 'record read failed' };
const PERSON_FAILED = { namespace: 'Person', message: 'person read failed' };

export type TitlePageKind = Exclude<CatalogKind, 'person'>;
export type TitlePageRecord = CatalogTitleRecord | CatalogSeasonRecord | CatalogEpisodeRecord;

export type CatalogRecordState =
  | { phase: 'loading' }
  | { phase: 'ready'; result: CatalogReadResult<TitlePageRecord>; linkHeader: string | null }
  | { phase: 'error'; message: string };

export type LoadedCatalogRecord = { data: TitlePageRecord; card: CatalogCard; linkHeader: string | null };

/**
 * `loaded` is null for a ready state whose result isn't "ok", so pages have to handle that case
 * through `state`. `reloadKey` grows by one with each retry.
 */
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
 * Both paths go through `readable`, so they are compared in the same form. The guard ends at
 * exactly 10,000 ms, since the comparison is strict.
 */
function cameHereByRedirect(path: string): boolean {
  return (
    lastRedirect !== null &&
    readable(lastRedirect.to) === readable(path) &&
    Date.now() - lastRedirect.at < REDIRECT_LOOP_GUARD_MS
  );
}

/** Reads a record, and moves the route to the record's canonical address once. It loads until that is open. */
export function useRecordRead<K extends CatalogKind>(
  kind: K,
  recordRef: string,
  locale: LocaleCode,
): Read<CatalogReadResult<CatalogRecordByKind[K]>> {
  // A ref outlasts the renders and reads of one mount, which therefore redirects at most once,
  // even if its address changes later.
  const redirected = useRef(false);

  const read = async (signal: AbortSignal) => {
    const result = await fetchCatalogRecord(kind, recordRef, locale, { signal });
    // An aborted read must not move the route, because its page may already be gone or show
    // another record.
    if (signal.aborted || result.kind !== 'ok' || redirected.current) return result;
    // If A names B and B names A, the reader who was sent from A to B stays on B and sees its
    // record.
    if (cameHereByRedirect(`/${locale}/${kind}/${recordRef}`)) return result;
    const { canonicalPath } = result.data.summary.card;
    const target = catalogRedirectTarget(locale, kind, recordRef, canonicalPath);
    if (target === null) return result;
    redirected.current = true;
    // Stored before the route changes, so that the next page's read can already recognise its own
    // address.
    lastRedirect = { to: target, at: Date.now() };
    appRouter.replace(target);
    // Never resolves, so a first read stays in loading instead of showing the record under the
    // address being left.
    return new Promise<never>(() => undefined);
  };
  const warning = kind === 'person' ? PERSON_FAILED : RECORD_FAILED;
  // A link may write the address of an open page in another way: what is shown stays until the answer is there.
  return useRead('record', read, { again: `${locale} ${kind} ${recordRef}`, warning });
}

/** The record of a title's page, and how long to wait after a refusal. */
export function useCatalogRecord({
  kind,
  locale,
  recordRef,
}: {
  kind: TitlePageKind;
  locale: LocaleCode;
  recordRef: string;
}): CatalogRecordLoad {
  const read = useRecordRead(kind, recordRef, locale);
  const [reloadKey, setReloadKey] = useState(0);
  const { isRateLimited, retryAfter, setRateLimited } = useRateLimit();

  const error = read.phase === 'error' ? read.error : null;
  useEffect(() => {
    // Null stands for no error, or one that asks for no wait; the countdown is then left as it is.
    const seconds = rateLimitWait(error);
    if (seconds !== null) setRateLimited(seconds);
  }, [error, setRateLimited]);

  const state = recordState(read, locale);
  const loaded =
    state.phase === 'ready' && state.result.kind === 'ok'
      ? { data: state.result.data, card: state.result.data.summary.card, linkHeader: state.linkHeader }
      : null;
  // Both steps belong together: the read starts again, and the new key tells the page's other
  // parts that it did.
  const retry = () => {
    read.retry();
    setReloadKey((key) => key + 1);
  };
  return { state, loaded, retry, reloadKey, rateLimit: { isRateLimited, retryAfter } };
}

/**
 * Turns the read into what a page shows. A result that isn't "ok" still counts as ready, not as an
 * error, but has no canonical link to pass on.
 */
function recordState(read: Read<CatalogReadResult<TitlePageRecord>>, locale: LocaleCode): CatalogRecordState {
  if (read.phase === 'loading') return { phase: 'loading' };
  if (read.phase === 'error') return { phase: 'error', message: errorMessage(read.error, locale) };
  const { value: result } = read;
  return { phase: 'ready', result, linkHeader: result.kind === 'ok' ? result.links.canonical : null };
}
