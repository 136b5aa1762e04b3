/*
 * Condenses an outage's failed requests into flat fields for the error log, and measures the time
 * since launch.
 */
import type { TransportFailure } from '../../core/api/transportListener';
import { LAUNCHED_AT, monotonicNow } from '../../core/monotonicNow';

export function msSinceLaunch(now = monotonicNow()): number {
  return now - LAUNCHED_AT;
}

/** What an error report says about an outage. */
export function outageEventFields(failures: readonly TransportFailure[], now = monotonicNow()) {
  // Failures of 1200 and 800 ms give maxDurationMs 1200; an empty list gives 0.
  return {
    failurePaths: failures.map(({ method, path }) => `${method} ${path}`).join(','),
    failureKinds: failures.map(({ kind }) => kind).join(','),
    maxDurationMs: Math.max(0, ...failures.map(({ durationMs }) => durationMs)),
    msSinceLaunch: Math.max(0, Math.round(msSinceLaunch(now))),
  };
}
