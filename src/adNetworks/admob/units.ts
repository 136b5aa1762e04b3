import type { AdsHomeApp, PlacementKey } from '../../ads/placements';
import { settings } from '../../core/app/settings';

/** For phones that are registered with the networks: they get test ads, and the networks' own tools. */
export const REAL_TEST_BUILD = settings.ads.testBuild;
export const TEST_IDS_BUILD = settings.ads.testIds;

/** What Google's published test units begin with. */
export const GOOGLE_TEST_PUBLISHER = 'ca-app-pub-3940256099942544/';

/** Google's test unit of each format, by the beginning of the placement. The first that fits counts. */
const TEST_UNITS = [
  ['app_open', '9257395921'],
  ['banner_', '9214589741'],
  ['int_', '1033173712'],
  ['native_', '2247696110'],
  ['rewarded_int_', '5354046379'],
  ['', '5224354917'],
] as const;

const UNITS: Partial<Record<AdsHomeApp, Readonly<Record<string, string>>>> = {
  lumora: settings.ads.admobUnitIds,
};

export function unitIdFor(
  app: AdsHomeApp,
  placement: PlacementKey,
  useTestIds = TEST_IDS_BUILD,
): string | null {
  if (useTestIds) {
    const [, unit] = TEST_UNITS.find(([start]) => placement.startsWith(start)) ?? [];
    return `${GOOGLE_TEST_PUBLISHER}${unit}`;
  }
  const unit = UNITS[app]?.[placement];
  return unit?.startsWith('ca-app-pub-') && !unit.startsWith(GOOGLE_TEST_PUBLISHER) ? unit : null;
}

/** The devices whose ads are never charged for, and every emulator. */
export function testDeviceIds(list = settings.ads.admobTestDevices): string[] {
  const ids = list.split(',').map((id) => id.trim());
  return [...new Set([...ids.filter((id) => /^[A-Za-z\d-]{8,64}$/.test(id)), 'EMULATOR'])];
}
