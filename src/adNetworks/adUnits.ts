import { PLACEMENT_KEYS } from '../ads/placements';
import { unitIdFor } from './admob/units';
import { maxUnitFor } from './max/settings';

/** Without any, no ad could ever show, and nobody is asked for consent to one. */
export function hasAdUnits(): boolean {
  return PLACEMENT_KEYS.lumora.some((key) => (unitIdFor('lumora', key) ?? maxUnitFor(key)) !== null);
}
