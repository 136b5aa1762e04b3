import { logger } from '../../core/logger';

/** How long the steps to the first ad take, told in steps: exact times would differ in every report. */
const BOUNDS_MS = [500, 1_000, 2_000, 3_000, 4_000, 5_000, 6_000, 7_500, 10_000];
const LABELS = [
  'under 0.5 s',
  '0.5-1 s',
  '1-2 s',
  '2-3 s',
  '3-4 s',
  '4-5 s',
  '5-6 s',
  '6-7.5 s',
  '7.5-10 s',
  'over 10 s',
];

export type AdsTimingEvent =
  | 'switchboard known'
  | 'consent resolved'
  | 'init called'
  | 'init resolved'
  | 'app-open loaded'
  | 'app-open shown';

export function traceAdsLine(message: string): void {
  logger.trace('ADS', message);
}

export function adsTimeBucketIndex(ms: number): number {
  const index = BOUNDS_MS.findIndex((bound) => ms < bound);
  return index === -1 ? BOUNDS_MS.length : index;
}

export function traceAdsTimingSince(event: AdsTimingEvent, since: number): void {
  traceAdsLine(`timing: ${event} at ${LABELS[adsTimeBucketIndex(Date.now() - since)]}`);
}
