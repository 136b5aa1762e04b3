/*
 * Arranges a collection's posters into one cover, by a layout that the caller has already chosen.
 * Each arrangement is built from the same few pieces: a frame whose colour shows through the gaps,
 * and cells that share the room evenly. Flexbox does the actual placing; the box sizes are passed
 * along only so that each picture can be requested at about the width it will have.
 */
import { useMappingHelper } from '@shopify/flash-list';
import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { HIDDEN } from '../design/ghosts';
import { BookmarkIcon } from '../design/icons';
import { AppImage } from '../design/images/AppImage';
import type { ImageRecord } from '../design/images/imageRecord';
import { useTheme } from '../design/theme/ThemeProvider';
import type { CollectionCoverTiles } from './covers';

/**
 * Used both in the styles and in the arithmetic for half a side, which have to agree.
 */
const GAP = 1.5;

type CollectionCoverProps = {
  layout: CollectionCoverTiles;
  glyphSize: number;
  /** The drawn size, so that pictures of the right width are asked for before anything is laid out. */
  boxWidth?: number;
  /**
   * Left out, it equals the width, as for a square cover.
   */
  boxHeight?: number;
};

/** Up to four posters that fill the caller's frame; a bookmark where there are none. */
export function CollectionCover({
  layout: { kind, posters },
  glyphSize,
  boxWidth,
  boxHeight = boxWidth,
}: CollectionCoverProps) {
  const { colors } = useTheme();
  const { getMappingKey } = useMappingHelper();
  // Half of what the gap leaves: a side of 100 gives 49.25. An unknown side stays unknown.
  const half = (side: number | undefined) => (side === undefined ? undefined : (side - GAP) / 2);
  const [first, second, third, fourth] = posters;

  // A missing poster draws nothing, and its neighbours grow into the room. Within a FlashList the
  // mapping key is the place, so a recycled cell keeps its views; elsewhere it is the place with
  // the URL, which keeps two equal posters apart.
  const tile = (poster: ImageRecord | undefined, place: number, width?: number, height?: number) =>
    poster && (
      <View key={getMappingKey(`${place}-${poster.url}`, place)} style={styles.cell}>
        <Poster poster={poster} width={width} height={height} />
      </View>
    );
  const small = (poster: ImageRecord | undefined, place: number) =>
    tile(poster, place, half(boxWidth), half(boxHeight));
  // Half the width at full height, for a poster with no other above or below it.
  const tall = (poster: ImageRecord | undefined, place: number) =>
    tile(poster, place, half(boxWidth), boxHeight);
  const frame = (style: ViewStyle, children: ReactNode) => (
    <View style={[style, { backgroundColor: colors.border }]}>{children}</View>
  );

  switch (kind) {
    case 'empty':
      return (
        <View style={styles.empty}>
          <BookmarkGlyph size={glyphSize} />
        </View>
      );
    case 'single':
      return first && <Poster poster={first} width={boxWidth} height={boxHeight} />;
    case 'duo':
      return frame(styles.row, [tall(first, 0), tall(second, 1)]);
    // One tall poster at the start, and two small ones stacked in the other half. The inner column
    // needs a key of its own because it is an item of an array.
    case 'trio':
      return frame(styles.row, [
        tall(first, 0),
        <View key="beside" style={styles.column}>
          {[small(second, 1), small(third, 2)]}
        </View>,
      ]);
    case 'mosaic':
      // Two rows of two, filled in reading order.
      return frame(styles.column, [
        <View key="top" style={styles.row}>
          {[small(first, 0), small(second, 1)]}
        </View>,
        <View key="bottom" style={styles.row}>
          {[small(third, 2), small(fourth, 3)]}
        </View>,
      ]);
  }
}

/**
 * The URL as recycling key tells a reused view that it now shows another picture, so that the last
 * one doesn't linger.
 */
function Poster({ poster, width, height }: { poster: ImageRecord; width?: number; height?: number }) {
  return (
    <AppImage
      image={poster}
      boxWidth={width}
      boxHeight={height}
      contentFit="cover"
      recyclingKey={poster.url}
      style={styles.poster}
    />
  );
}

/**
 * The caller's style comes last and can override the size of the box, but not that of the icon.
 */
export function BookmarkGlyph({ size = 24, style }: { size?: number; style?: StyleProp<ViewStyle> }) {
  const { colors } = useTheme();
  return (
    <View {...HIDDEN} style={[{ width: size, height: size }, styles.glyph, style]}>
      <BookmarkIcon size={size} color={colors.textMuted} />
    </View>
  );
}

/**
 * Growing from a basis of 0 makes neighbours equal whatever they hold, and the zero minimums let a
 * cell become smaller than its content.
 */
const filling = { flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 0, minHeight: 0 } as const;

const styles = StyleSheet.create({
  empty: { width: '100%', height: '100%', alignItems: 'center', justifyContent: 'center' },
  row: { ...filling, width: '100%', height: '100%', flexDirection: 'row', gap: GAP },
  column: { ...filling, width: '100%', height: '100%', gap: GAP },
  cell: { ...filling, overflow: 'hidden' },
  poster: { width: '100%', height: '100%' },
  glyph: { alignItems: 'center', justifyContent: 'center' },
});
