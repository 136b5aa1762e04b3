import { StyleSheet, View } from 'react-native';

import { Bone } from '../../design/bones';
import { repeat } from '../../design/ghosts';
import { RAIL_GEOMETRY } from '../../design/tables/metrics';
import { Radius } from '../../design/theme/tokens';
import { POSTER_CAPTION_LINE_PX } from './posterGrid';

const { caption } = RAIL_GEOMETRY.poster;

/** Stands for one poster with its facts. */
export function HomePosterTileGhost({ width, captionRows = 2 }: { width: number; captionRows?: number }) {
  return (
    <View testID="home-skeleton-tile" style={[styles.tile, { width }]}>
      <Bone width={width} radius={0} style={styles.art} />
      <View testID="home-skeleton-caption" style={styles.caption}>
        {repeat(captionRows, (line) => (
          <View key={line} testID="home-skeleton-caption-line" style={styles.captionLine}>
            <Bone width={line === 0 ? '70%' : '45%'} height={10} />
          </View>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  tile: { overflow: 'hidden', borderRadius: Radius.lg },
  art: { aspectRatio: 2 / 3 },
  caption: {
    alignItems: 'center',
    backgroundColor: caption.panelRgba,
    paddingTop: caption.paddingTopPx.mobile,
    paddingHorizontal: caption.paddingHorizontalPx.mobile,
    paddingBottom: caption.paddingBottomPx.mobile,
    gap: caption.gapPx.mobile,
  },
  captionLine: {
    height: POSTER_CAPTION_LINE_PX,
    alignSelf: 'stretch',
    alignItems: 'center',
    justifyContent: 'center',
  },
});
