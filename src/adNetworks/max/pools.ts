import type { AdsHomeApp, PlacementKey } from '../../ads/placements';
import { maxNativeModule } from '../../device/maxNatives';
import type { AdPool, AdPoolOrder } from '../network';
import { maxUnitFor } from './settings';
import { createMaxSlot } from './slots';

/** A build without the extension for native ads has no places for them. */
export function unitFor(_app: AdsHomeApp, placement: PlacementKey): string | null {
  return placement.startsWith('native_') && !maxNativeModule() ? null : maxUnitFor(placement);
}

export async function openMaxPool({ format, unit, placement }: AdPoolOrder): Promise<AdPool> {
  return createMaxSlot(format, unit, { placement });
}
