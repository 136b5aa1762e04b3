import { useContentWindowDimensions } from '../../design/contentInsets';
import { MEMBER_PAGE } from '../../design/tables/surfaces';
import { Spacing } from '../../design/theme/tokens';

/** The room beside a thread: it reads in one column, however wide the screen. */
export function useThreadGutter(): number {
  const { width } = useContentWindowDimensions();
  return Spacing.three + Math.max(0, (width - MEMBER_PAGE.maxWidthPx) / 2);
}
