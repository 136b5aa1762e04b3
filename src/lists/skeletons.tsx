import { StyleSheet, View } from 'react-native';

import { Bone } from '../design/bones';
import { useContentWindowDimensions } from '../design/contentInsets';
import { GRID_GHOST_PANEL, HIDDEN, ListGhost, repeat } from '../design/ghosts';
import { CARD_META, RAIL_GEOMETRY } from '../design/tables/metrics';
import { useTheme } from '../design/theme/ThemeProvider';
import { Radius, Spacing } from '../design/theme/tokens';
import { browseGridMetrics } from './gridMetrics';

const { browseCaption } = CARD_META;
const CAPTION_LINE = Math.round(browseCaption.fontSizeMaxPx * 1.2);
const CAPTION_HEIGHT =
  GRID_GHOST_PANEL.paddingTop +
  browseCaption.lines * CAPTION_LINE +
  browseCaption.gapPx * (browseCaption.lines - 1) +
  GRID_GHOST_PANEL.paddingBottom;

/** Stands for a grid of titles, in the measures of the real one. */
export function BrowseGridSkeleton({
  posterMode,
  horizontalPadding,
  layout = 'grid',
  count = posterMode ? 9 : 6,
}: {
  posterMode: boolean;
  horizontalPadding: number;
  layout?: 'grid' | 'list';
  count?: number;
}) {
  const { width } = useContentWindowDimensions();
  const { tileWidth, columnGap, rowGap } = browseGridMetrics(width, posterMode, horizontalPadding);
  return (
    <View {...HIDDEN} testID="browse-grid-skeleton" style={[styles.grid, { columnGap, rowGap }]}>
      {repeat(count, (index) =>
        posterMode ? (
          <PosterBone key={index} width={tileWidth} />
        ) : (
          <CardBone key={index} width={layout === 'grid' ? tileWidth : '100%'} />
        ),
      )}
    </View>
  );
}

function PosterBone({ width }: { width: number }) {
  return (
    <View testID="browse-skeleton-tile" style={[styles.poster, { width }]}>
      <Bone radius={0} style={styles.art} />
      <View testID="browse-skeleton-caption" style={styles.caption}>
        <Bone width="70%" height={12} />
        <Bone width="45%" height={12} />
      </View>
    </View>
  );
}

function CardBone({ width }: { width: number | '100%' }) {
  const { colors } = useTheme();
  return (
    <View testID="browse-skeleton-card" style={[styles.card, { width, borderColor: colors.border }]}>
      <Bone testID="browse-skeleton-thumb" width={RAIL_GEOMETRY.card.thumbPx.mobile} style={styles.art} />
      <View style={styles.lines}>
        <Bone width="70%" height={14} />
        <Bone width="40%" height={10} />
      </View>
    </View>
  );
}

export function SearchListSkeleton() {
  return (
    <View {...HIDDEN} testID="search-list-skeleton">
      <ListGhost rows={6} testID="search-skeleton-rows" />
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  poster: { borderRadius: Radius.lg, overflow: 'hidden' },
  art: { aspectRatio: 2 / 3 },
  caption: {
    height: CAPTION_HEIGHT,
    paddingTop: GRID_GHOST_PANEL.paddingTop,
    paddingHorizontal: GRID_GHOST_PANEL.paddingHorizontal,
    backgroundColor: GRID_GHOST_PANEL.backgroundColor,
    gap: browseCaption.gapPx,
  },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    borderWidth: 1,
    borderRadius: Radius.lg,
    padding: Spacing.two,
    paddingEnd: RAIL_GEOMETRY.card.rowPaddingEndPx.mobile,
  },
  lines: { flex: 1, gap: 6 },
});
