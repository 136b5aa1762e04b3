import { inRuns } from '../../../core/inRuns';

/**
 * How many options of a segmented choice stand in a row. Where they don't all fit, the rows are as full as they can be
 * without leaving an option alone in the last one.
 */
export function communitySegmentColumns(widths: readonly number[], maxWidth: number, gap: number): number {
  const fits = (row: readonly number[]) =>
    row.reduce((sum, width) => sum + width, 0) + (row.length - 1) * gap <= maxWidth;
  for (let columns = widths.length; columns > 1; columns--) {
    const left = widths.length % columns;
    const isEven = left === 0 || (left === columns - 1 && left >= 2);
    if (isEven && communitySegmentRows(widths, columns).every(fits)) return columns;
  }
  return 1;
}

export function communitySegmentRows<T>(items: readonly T[], columns: number): T[][] {
  return inRuns(items, Math.max(1, Math.floor(columns)));
}
