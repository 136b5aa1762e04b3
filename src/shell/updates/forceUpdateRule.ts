import { noteVisitorCountry } from '../../auth/phone/visitorCountry';
import { apiGet } from '../../core/api/apiClient';
import { settings } from '../../core/app/settings';
import {
  NO_FORCE_UPDATE,
  updateStorage,
  type ForceUpdateMode,
  type ForceUpdateRule,
} from '../../core/app/updateState';
import { isAbortError, NetworkError } from '../../core/errors';
import { logger } from '../../core/logger';
import { fields, text } from '../../core/narrow';
import { SITE_ORIGIN } from '../../core/routes/webOrigins';
import { applicationInfo } from '../../device/applicationInfo';
import type { LocaleCode } from '../../i18n/locales';
import { acceptedHosts, buildHostsOf, type ForceUpdateHosts, type GivenHosts } from './forceUpdateHosts';

/** What the backend demands of this installed build, and the copy of it that the next start knows at once. */

export const FORCE_UPDATE_PATH = '/app/force-update';
export const FORCE_UPDATE_MODES: readonly ForceUpdateMode[] = ['none', 'warn', 'force'];

export type InstallIdentity = { platform: 'android'; packageName: string; versionCode: number };
export type CachedForceUpdate = { response: ForceUpdateRule; versionCode: number };
export type ForceUpdateCheckResult =
  | { kind: 'answer'; response: ForceUpdateRule }
  | { kind: 'failed'; unreachable: boolean }
  | { kind: 'refused' };

/** Null where the build can't say who it is: it is never forced then. */
export function readInstallIdentity(): InstallIdentity | null {
  const { packageName, versionCode: written } = applicationInfo;
  const versionCode = Number(written);
  if (!packageName || !Number.isInteger(versionCode) || versionCode <= 0) return null;
  return { platform: 'android', packageName, versionCode };
}

export function isAllowedForceUpdateUrl(url: unknown, hosts: readonly string[]): boolean {
  if (typeof url !== 'string') return false;
  const host = /^https:\/\/([^/?#:@]+)(?:[/?#]|$)/.exec(url)?.[1];
  return host !== undefined && hosts.includes(host.toLowerCase());
}

export function validateForceUpdate(answer: unknown, accepted: readonly string[]): ForceUpdateRule | null {
  const given = fields(answer);
  const mode = FORCE_UPDATE_MODES.find((known) => known === given?.mode);
  if (!given || !mode) return null;
  if (mode === 'none') return NO_FORCE_UPDATE;
  const linked = given.url !== undefined && given.url !== null && given.url !== '';
  if (linked && !isAllowedForceUpdateUrl(given.url, accepted)) return null;
  return {
    mode,
    url: text(given.url) ?? null,
    forceAt: text(given.forceAt) ?? null,
    title: text(given.title) ?? null,
    body: text(given.body) ?? null,
    button: text(given.button) ?? null,
    dismiss: text(given.dismiss) ?? null,
    message: text(given.message) ?? null,
  };
}

export function ruleForBuild(rule: ForceUpdateRule, { follow, fallback }: ForceUpdateHosts): ForceUpdateRule {
  if (rule.mode === 'none') return rule;
  const applies = rule.url === null ? fallback : isAllowedForceUpdateUrl(rule.url, follow);
  return applies ? rule : NO_FORCE_UPDATE;
}

const refusedBefore = new Set<string>();

export async function fetchForceUpdate(
  { platform, packageName, versionCode }: InstallIdentity,
  hosts: GivenHosts,
  locale: LocaleCode,
  signal?: AbortSignal,
): Promise<ForceUpdateCheckResult> {
  const query = `platform=${platform}&package=${encodeURIComponent(packageName)}&versionCode=${versionCode}`;
  let answer: unknown;
  try {
    answer = await apiGet(`${FORCE_UPDATE_PATH}?${query}`, {
      auth: false,
      suppressUnauthorized: true,
      suppressForcedAction: true,
      background: true,
      expectBody: true,
      locale,
      signal,
    });
  } catch (error) {
    if (!isAbortError(error) && !signal?.aborted) {
      logger.warn('Updates', 'force-update check failed; the cached rule stands', { error });
    }
    return { kind: 'failed', unreachable: error instanceof NetworkError };
  }

  noteVisitorCountry(answer);
  const given = fields(answer);
  if (!given) {
    const kind = Array.isArray(answer) ? 'array' : typeof answer;
    logger.warn('Updates', 'force-update answer was not an object; the cached rule stands', { kind });
    return { kind: 'failed', unreachable: false };
  }
  const build = buildHostsOf(hosts);
  const rule = validateForceUpdate(given, acceptedHosts(build));
  if (rule) return { kind: 'answer', response: ruleForBuild(rule, build) };
  reportRefusal(given);
  return { kind: 'refused' };
}

function reportRefusal({ mode, url }: Record<string, unknown>): void {
  const answer = JSON.stringify([mode, url]);
  if (refusedBefore.has(answer)) {
    logger.warn('Updates', 'force-update answer refused again', { mode });
    return;
  }
  refusedBefore.add(answer);
  const message = 'force-update answer refused (link off the allow-list or unknown mode)';
  logger.error('Updates', message, { mode }, { userImpact: 'risk' });
}

const cacheKey = (packageName: string) => `forceUpdate:${packageName}`;

type Parsed = { record: CachedForceUpdate | null; unusable: boolean; error?: unknown };

/** The stored copy is judged anew each time: it must fit this version and this build's hosts. */
function parseCache({ packageName, versionCode }: InstallIdentity, hosts: GivenHosts): Parsed {
  const stored = updateStorage.read(cacheKey(packageName));
  if (stored === null) return { record: null, unusable: false };
  let cached: unknown;
  try {
    cached = JSON.parse(stored);
  } catch (error) {
    return { record: null, unusable: true, error };
  }
  const record = fields(cached);
  const build = buildHostsOf(hosts);
  const rule =
    record?.versionCode === versionCode ? validateForceUpdate(record.response, acceptedHosts(build)) : null;
  const response = rule && ruleForBuild(rule, build);
  if (!response || response.mode === 'none') return { record: null, unusable: true };
  return { record: { response, versionCode }, unusable: false };
}

export function readCachedForceUpdate(
  identity: InstallIdentity,
  hosts: GivenHosts,
): CachedForceUpdate | null {
  return parseCache(identity, hosts).record;
}

export function pruneCachedForceUpdate(identity: InstallIdentity, hosts: GivenHosts): void {
  const { unusable, error } = parseCache(identity, hosts);
  if (!unusable) return;
  if (error) logger.warn('Updates', 'force-update cache unreadable; dropped', { error });
  updateStorage.remove(cacheKey(identity.packageName));
}

export function writeCachedForceUpdate(packageName: string, record: CachedForceUpdate | null): void {
  if (!record || record.response.mode === 'none') {
    updateStorage.remove(cacheKey(packageName));
    return;
  }
  const { response, versionCode } = record;
  const { mode, url, forceAt, title, body, button, dismiss, message } = response;
  const ordered = { mode, url, forceAt, title, body, button, dismiss, message };
  updateStorage.write(cacheKey(packageName), JSON.stringify({ response: ordered, versionCode }));
}

/** A warning past its moment counts as a force, unless the backend has warned again since. */
export function effectiveMode(
  cached: CachedForceUpdate | null,
  now: number,
  lastWarnAt: number | null = null,
): ForceUpdateMode {
  if (!cached) return 'none';
  const { mode, forceAt } = cached.response;
  if (mode !== 'warn' || forceAt === null) return mode;
  const deadline = Date.parse(forceAt);
  if (!Number.isFinite(deadline) || deadline > now) return 'warn';
  return lastWarnAt !== null && lastWarnAt >= deadline ? 'warn' : 'force';
}

export function forceUpdateFallbackUrl(app: string, locale: string, packageName: string): string {
  return app === 'lumora'
    ? `https://${settings.hosts.playStore}/store/apps/details?id=${encodeURIComponent(packageName)}`
    : `${SITE_ORIGIN}/${locale}/app`;
}
