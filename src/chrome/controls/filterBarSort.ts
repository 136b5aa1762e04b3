/*
 * Chooses the form of a sort control from measured widths alone, and answers even while some of
 * them are still unknown. Both exported functions first take the trailing content and its gap off
 * the bar; the capped width belongs to the 'fit' form, where it is at least 96.
 */
import { MIN_TOUCH_TARGET } from '../../design/theme/tokens';
import { CHIP_GAP } from './chips';

/** Which form the pinned sort takes beside the chips. */
export type FilterBarSortMode = 'full' | 'fit' | 'shrink' | 'icon';

/** With less room than this the sort is an icon. */
export const FILTER_BAR_COMPACT_WIDTH = 320;
export const FILTER_BAR_SORT_MIN_WIDTH = 96;

type Measured = {
  width?: number | null;
  trailingWidth: number;
  chipsWidth?: number | null;
  sortWidth?: number | null;
};

const room = (width: number, trailingWidth: number) =>
  width - (trailingWidth > 0 ? trailingWidth + CHIP_GAP : 0);

export function filterBarSortFitWidth({
  width,
  trailingWidth,
  chipsWidth,
}: Omit<Measured, 'sortWidth'>): number {
  return room(width ?? 0, trailingWidth) - (chipsWidth ?? 0) - CHIP_GAP;
}

export function filterBarSortMode({
  width = null,
  trailingWidth,
  chipsWidth = null,
  sortWidth = null,
}: Measured): FilterBarSortMode {
  if (width === null) return 'shrink';
  const available = room(width, trailingWidth);
  // Asked before the sort's own width, so a narrow bar settles on the icon without waiting for
  // that measurement.
  if (available < FILTER_BAR_COMPACT_WIDTH) return 'icon';
  if (sortWidth === null) return 'shrink';
  // Unknown chips count as 0 here, so the sort can be 'full' before they are measured; the checks
  // further down need their real width.
  if ((chipsWidth ?? 0) + CHIP_GAP + sortWidth <= available) return 'full';
  if (chipsWidth === null) return 'shrink';
  if (available - chipsWidth - CHIP_GAP >= FILTER_BAR_SORT_MIN_WIDTH) return 'fit';
  return chipsWidth + CHIP_GAP + MIN_TOUCH_TARGET <= available ? 'icon' : 'shrink';
}
