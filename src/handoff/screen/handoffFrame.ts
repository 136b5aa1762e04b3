/*
 * Adds the theme's spacing to the insets the caller passes and to the side insets it reads itself,
 * and hands back ready paddings for a scrolling view and for a plain column.
 */
import { useUncoveredSideInsets } from '../../design/contentInsets';
import { Spacing } from '../../design/theme/tokens';

type Insets = { topInset: number; bottomInset: number };

/** What every view of the hand-off screen leaves free at its edges. */
export function useScreenFrame({ topInset, bottomInset }: Insets) {
  const sides = useUncoveredSideInsets();
  const atSides = { paddingStart: Spacing.three + sides.start, paddingEnd: Spacing.three + sides.end };
  // Only scrolled content gets Spacing.six on top of the bottom inset.
  return {
    inScroll: {
      ...atSides,
      paddingTop: topInset + Spacing.three,
      paddingBottom: bottomInset + Spacing.six,
    },
    inColumn: {
      ...atSides,
      paddingTop: topInset + Spacing.three,
      paddingBottom: bottomInset,
    },
  };
}
