import { STORE_IDS, type AppDistribution, type StoreId } from '../../core/app/distribution';
import { settings } from '../../core/app/settings';

/**
 * Where a forced update may lead. A link to a host of another build of the family is well-formed, but not for this
 * one; a link to any other host is refused.
 */
export type ForceUpdateHosts = Readonly<{
  follow: readonly string[];
  foreign: readonly string[];
  /** A rule without a link applies and leads to the build's own page. */
  fallback: boolean;
}>;

const { hosts, updateHosts } = settings;

export const FORCE_UPDATE_HOSTS = {
  seravin: [hosts.playStore, ...updateHosts.seravin],
  tavorina: [hosts.playStore, hosts.appStore, ...updateHosts.tavorina],
};

export const STORE_LISTING_HOSTS: Readonly<Record<StoreId, readonly string[]>> = {
  oppo: [],
  xiaomi: [hosts.xiaomiStore],
  palmstore: [hosts.palmStore],
  samsung: [hosts.galaxyStore],
};

const PLAY = [hosts.playStore];
const ALL_STORES = STORE_IDS.flatMap((store) => STORE_LISTING_HOSTS[store]);

function hostsFor(
  own: readonly string[],
  websiteForeign: readonly string[],
  channel: AppDistribution,
): ForceUpdateHosts {
  if (channel === 'website') return { follow: own, foreign: websiteForeign, fallback: true };
  const follow = channel === 'unknown-store' ? [] : STORE_LISTING_HOSTS[channel];
  const foreign = [...own, ...ALL_STORES].filter((host) => !follow.includes(host));
  return { follow, foreign, fallback: false };
}

const known = new Map<string, ForceUpdateHosts>();

/** One and the same record for the same build, however often it is asked for. */
export function forceUpdateHostsForBuild(app: string, channel: AppDistribution): ForceUpdateHosts {
  const key = `${app}|${channel}`;
  const found = known.get(key) ?? makeHosts(app, channel);
  known.set(key, found);
  return found;
}

function makeHosts(app: string, channel: AppDistribution): ForceUpdateHosts {
  if (app === 'tavorina') return { follow: FORCE_UPDATE_HOSTS.tavorina, foreign: [], fallback: true };
  return hostsFor(app === 'lumora' ? PLAY : FORCE_UPDATE_HOSTS.seravin, ALL_STORES, channel);
}

export type GivenHosts = ForceUpdateHosts | readonly string[];

export function buildHostsOf(given: GivenHosts): ForceUpdateHosts {
  return 'follow' in given ? given : { follow: given, foreign: [], fallback: true };
}

export function acceptedHosts({ follow, foreign }: ForceUpdateHosts): string[] {
  return [...follow, ...foreign];
}
