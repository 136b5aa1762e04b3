import { hasErrorSink, logger } from '../core/logger';
import { phoneStore } from '../core/state/phoneStores';
import { appVersionText } from './fastStart';

export type AdapterFailureReason =
  'resources' | 'timeout' | 'blocked' | 'config' | 'network' | 'internal' | 'other';

/** They come and go with the phone's connection, and say nothing about the build. */
const PASSING: readonly AdapterFailureReason[] = ['timeout', 'blocked', 'network'];

const store = phoneStore('tavorin.ads.adapter-status');

/** Each case is reported once for each version of the app. */
export function reportAdapterNotReady(adapter: string, reason: AdapterFailureReason): void {
  logger.warn('ADS', `adapter ${adapter}: not ready`, { reason });
  if (PASSING.includes(reason)) return;
  try {
    const reported = store();
    const version = appVersionText();
    if (!reported || version === null || !hasErrorSink()) return;
    const key = `${version}|${adapter}|${reason}`;
    if (reported.getString(key) !== undefined) return;
    reported.set(key, '1');
    const message = `adapter ${adapter}: not ready (reason ${reason})`;
    const options = { userImpact: 'none' as const, fingerprint: ['ads-adapter-not-ready'] };
    logger.error('ADS', message, { adapter, reason }, options);
  } catch {
    // The warning has said it; a report that can't be remembered would come with every start.
  }
}
