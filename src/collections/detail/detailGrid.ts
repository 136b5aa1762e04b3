import { useContentWindowDimensions } from '../../design/contentInsets';
import { RAIL_GEOMETRY } from '../../design/tables/metrics';
import { Spacing } from '../../design/theme/tokens';
import { browseGridMetrics } from '../../lists/gridMetrics';

const { memberPosterColumnGapPx, memberPosterRowGapPx } = RAIL_GEOMETRY.collections;

export type MemberGrid = { columns: number; tileWidth: number; columnGap: number; rowGap: number };

/** How a collection's titles stand as posters. */
export function useMemberGrid(isPoster: boolean): MemberGrid {
  const { width } = useContentWindowDimensions();
  const { columns } = browseGridMetrics(width, isPoster, Spacing.three);
  const gaps = memberPosterColumnGapPx * (columns - 1);
  return {
    columns,
    tileWidth: Math.floor((width - 2 * Spacing.three - gaps) / columns),
    columnGap: memberPosterColumnGapPx,
    rowGap: memberPosterRowGapPx,
  };
}
