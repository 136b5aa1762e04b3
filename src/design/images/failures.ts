import { logger } from '../../core/logger';
import { LAUNCHED_AT, monotonicNow } from '../../core/monotonicNow';
import type { NetInfo } from '../../device/netInfo';
import { loadNetInfo } from '../../device/optionalModules';
import { resetLatePasses } from './latePasses';

/** A picture host that fails for everybody is reported once; one broken picture or a missing connection isn't. */

export const HOST_FAILURE_THRESHOLD = 3;
export const IMAGE_COLD_START_GRACE_MS = 10_000;
export const NETINFO_WAIT_MS = 3_000;

const LOCAL = '(local)';
const failedUrls = new Map<string, Set<string>>();
const healthyHosts = new Set<string>();
const reportedHosts = new Set<string>();

export function recordImageLoad(host: string | null): void {
  healthyHosts.add(host ?? LOCAL);
}

export function reportImageFailure(givenHost: string | null, url: string | null, errorText: unknown): void {
  const host = givenHost ?? LOCAL;
  const urls = failedUrls.get(host) ?? new Set();
  failedUrls.set(host, urls.add(url?.split(/[?#]/, 1)[0] ?? '(unknown)'));

  if (healthyHosts.has(host) || reportedHosts.has(host) || urls.size < HOST_FAILURE_THRESHOLD) {
    logger.warn('AppImage', 'image failed to load', { host });
    return;
  }
  const sinceStart = monotonicNow() - LAUNCHED_AT;
  if (sinceStart >= 0 && sinceStart < IMAGE_COLD_START_GRACE_MS) {
    failedUrls.delete(host);
    logger.warn('AppImage', 'image host is failing during start-up', { host });
    return;
  }

  reportedHosts.add(host);
  const context = {
    host,
    failures: urls.size,
    error: imageErrorText(errorText),
    msSinceLaunch: Math.max(0, Math.round(sinceStart)),
  };
  const report = () => logger.error('AppImage', 'image host is failing', context, { userImpact: 'shown' });
  const netInfo = loadNetInfo();
  if (!netInfo) return report();
  void isExplicitlyOffline(netInfo).then((offline) => {
    if (!offline) return report();
    reportedHosts.delete(host);
    failedUrls.delete(host);
    logger.warn('AppImage', 'image host is failing while offline', { host });
  });
}

/** No answer in time counts as online: the report must not depend on it. */
async function isExplicitlyOffline(netInfo: NetInfo): Promise<boolean> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLate = new Promise<null>((resolve) => {
    timer = setTimeout(resolve, NETINFO_WAIT_MS, null);
  });
  const state = await Promise.race([netInfo.fetch().catch(() => null), tooLate]);
  clearTimeout(timer);
  return state?.isConnected === false || state?.isInternetReachable === false;
}

/** The error without addresses, which may name what somebody looked at. */
export function imageErrorText(text: unknown): string {
  if (typeof text !== 'string' || text.trim() === '') return 'unknown';
  return text
    .replace(/[a-z][a-z\d+.-]*:\/\/[^\s"'<>]+/gi, '[url]')
    .replace(/\b[a-z\d-]+(?:\.[a-z\d-]+)+\/[^\s"'<>]*/gi, '[url]')
    .replace(/\?[^\s"'<>]*/g, '?[q]')
    .replace(/\s+/g, ' ')
    .trim()
    .slice(0, 160);
}

export function resetImageFailureReports(): void {
  failedUrls.clear();
  healthyHosts.clear();
  reportedHosts.clear();
  resetLatePasses();
}
