/*
 * Sorts what the mediation adapters say about their start into a few fixed names and reasons. The
 * pipeline passes the SDK's list of statuses in after initialization. Each adapter leaves a trace
 * line, and one that is not ready also gets a reason and a report. Only the fixed words go out,
 * not the raw class name or description.
 */
import { reportAdapterNotReady, type AdapterFailureReason } from '../../ads/adapterReport';
import { traceAdsLine } from '../host/timings';

/** AdMob asks other networks too, each through an adapter that has to start for itself. */

const ADAPTERS: readonly (readonly [RegExp, string])[] = [
  [/applovin/, 'AppLovin'],
  [/facebook|meta/, 'Meta'],
  [/unity/, 'Unity'],
  [/pangle|bytedance/, 'Pangle'],
  [/vungle|liftoff/, 'Liftoff'],
  [/com\.google\.android\.gms\.ads/, 'AdMob'],
];

/** The first that fits counts: a connection that timed out is a timeout. */
const REASONS: readonly (readonly [RegExp, AdapterFailureReason])[] = [
  [/resource/, 'resources'],
  [/timeout|timed out/, 'timeout'],
  [/ad[\s_-]?blocker/, 'blocked'],
  [
    /missing or invalid|invalid[\s_]argument|invalid server param|(missing|invalid)\s(app|game|placement|site)\s?id/,
    'config',
  ],
  [
    /network\s(error|failure|unreachable|(is )?unavailable)|no\s(internet|network)|connection\s(failed|lost|error|refused|timed out)|unknownhost|unable to resolve host/,
    'network',
  ],
  [/internal[\s_]error/, 'internal'],
];

const READY = 1;

/**
 * The patterns are in lower case, hence the lowering. A class such as
 * com.google.ads.mediation.facebook.FacebookMediationAdapter gives "Meta"; a name that fits no
 * pattern still gets a usable label.
 */
export function adsAdapterFor(className: string): string {
  const name = className.toLowerCase();
  return ADAPTERS.find(([pattern]) => pattern.test(name))?.[1] ?? 'another adapter';
}

/**
 * A description that is not a string becomes empty text, fits no pattern and ends as "other".
 * "Connection timed out" would fit the network pattern as well, but the timeout pattern is tried
 * first.
 */
export function adapterFailureReason(description: unknown): AdapterFailureReason {
  const text = typeof description === 'string' ? description.toLowerCase() : '';
  return REASONS.find(([pattern]) => pattern.test(text))?.[1] ?? 'other';
}

export function traceAdapters(statuses: unknown): void {
  if (!Array.isArray(statuses)) return;
  for (const { name, state, description } of statuses) {
    const adapter = adsAdapterFor(String(name));
    traceAdsLine(`adapter ${adapter}: ${state === READY ? 'initialized' : 'not ready'}`);
    if (state === READY) continue;
    const reason = adapterFailureReason(description);
    traceAdsLine(`adapter ${adapter}: init failed (reason ${reason})`);
    reportAdapterNotReady(adapter, reason);
  }
}
