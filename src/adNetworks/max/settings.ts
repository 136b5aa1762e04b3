/*
 * Reads MAX's key, units and test devices from the app's settings and lets through only values of
 * the right shape; a malformed one counts as missing. Each function can be given its source
 * instead of the settings.
 */
import type { PlacementKey } from '../../ads/placements';
import { settings } from '../../core/app/settings';

type Units = Readonly<Record<string, string>>;

const UUID = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i;

export function maxSdkKey(key: string | undefined = settings.ads.maxSdkKey): string | null {
  return key && /^[\w-]{60,120}$/.test(key) ? key : null;
}

/** One unit may serve several placements. */
export function maxUnitFor(placement: PlacementKey, units: Units = settings.ads.maxUnitIds): string | null {
  const unit = units[placement];
  // Capital hex digits do not pass.
  return unit && /^[\da-f]{16}$/.test(unit) ? unit : null;
}

export function allMaxUnits(units: Units = settings.ads.maxUnitIds): string[] {
  const placements = Object.keys(units) as PlacementKey[];
  return [
    ...new Set(placements.map((placement) => maxUnitFor(placement, units)).filter((unit) => unit !== null)),
  ];
}

export function maxTestDeviceIds(list = settings.ads.maxTestDevices): string[] {
  const ids = list.split(',').map((id) => id.trim());
  // Duplicates are dropped as written, so one id in capitals and in small letters counts as two.
  return [...new Set(ids.filter((id) => UUID.test(id)))];
}
