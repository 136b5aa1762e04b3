import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AsyncBoundary } from '../../design/AsyncBoundary';
import { Bone, textLineHeight } from '../../design/bones';
import { HIDDEN, ListGhost, repeat } from '../../design/ghosts';
import { CollectionGhost } from '../../design/pageGhosts';
import { RAIL_GEOMETRY } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontSize, Radius, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { useItemStyle } from '../../titles/cards/itemStyle';
import { HomePosterTileGhost } from '../../titles/cards/PosterTileGhost';
import { useMemberGrid } from './detailGrid';

export const COLLECTION_START_ALL_GHOST_PX = 2 * Spacing.two + textLineHeight(FontSize.small);
export const COLLECTION_SECONDARY_GHOST_PX = COLLECTION_START_ALL_GHOST_PX + 2;

/** A control of the host's, first among a collection's actions. */
export type StartAllSlot = (collectionId: string) => ReactNode;

export function MemberTileGhosts({
  count,
  tileWidth,
  columnGap,
}: {
  count: number;
  tileWidth: number;
  columnGap: number;
}) {
  const rowGap = RAIL_GEOMETRY.collections.memberPosterRowGapPx;
  return (
    <View {...HIDDEN} style={[styles.tiles, { columnGap, rowGap }]}>
      {repeat(count, (index) => (
        <HomePosterTileGhost key={index} width={tileWidth} />
      ))}
    </View>
  );
}

export function CollectionDetailGhost({
  posterGrid,
  startAll,
  columns,
  tileWidth,
  columnGap,
}: {
  posterGrid: boolean;
  startAll: boolean;
  columns: number;
  tileWidth: number;
  columnGap: number;
}) {
  const button = (width: number, height: number) => <Bone width={width} height={height} radius={Radius.lg} />;
  return (
    <View {...HIDDEN}>
      <CollectionGhost actions={false} rows={0} />
      <View style={styles.actions}>
        {startAll && button(112, COLLECTION_START_ALL_GHOST_PX)}
        {button(72, COLLECTION_SECONDARY_GHOST_PX)}
        {button(112, COLLECTION_SECONDARY_GHOST_PX)}
      </View>
      {posterGrid ? (
        <MemberTileGhosts count={columns * 2} tileWidth={tileWidth} columnGap={columnGap} />
      ) : (
        <ListGhost rows={4} trailing="actions" />
      )}
    </View>
  );
}

/** A collection's page before anything of it is known. */
export function CollectionDetailLoadingPage({
  locale,
  topInset = 0,
  renderStartAll,
}: {
  locale: LocaleCode;
  topInset?: number;
  renderStartAll?: StartAllSlot;
}) {
  const { colors } = useTheme();
  const posterGrid = useItemStyle().itemStyle === 'poster';
  const grid = useMemberGrid(posterGrid);
  return (
    <View style={[styles.page, { paddingTop: topInset + Spacing.three, backgroundColor: colors.background }]}>
      <AsyncBoundary
        phase="loading"
        locale={locale}
        onRetry={() => {}}
        loading={
          <CollectionDetailGhost {...grid} posterGrid={posterGrid} startAll={renderStartAll !== undefined} />
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, paddingHorizontal: Spacing.three },
  tiles: { flexDirection: 'row', flexWrap: 'wrap' },
  actions: { flexDirection: 'row', gap: Spacing.two, marginVertical: Spacing.three },
});
