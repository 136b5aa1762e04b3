/*
 * Lays out one grid row in tiles of equal width and fills up a short row with empty ones: 2 items
 * in 3 columns get 1.
 */
import { useMappingHelper } from '@shopify/flash-list';
import { memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

type TileRowProps<T> = {
  items: readonly T[];
  /**
   * Index of the row's first item in the whole list; `renderItem` gets indices counted on from it.
   */
  first: number;
  columns: number;
  columnGap: number;
  keyOf: (item: T) => string;
  renderItem: (item: T, index: number) => ReactNode;
  testID?: string;
};

/**
 * The mapping key lets a recycled row reuse its tile views for new items instead of mounting them
 * afresh. Memo compares props shallowly, so a new `items` array or `renderItem` function draws the
 * row again.
 */
function Tiles<T>({ items, first, columns, columnGap, keyOf, renderItem, testID }: TileRowProps<T>) {
  const { getMappingKey } = useMappingHelper();
  return (
    <View testID={testID} style={[styles.row, { columnGap }]}>
      {items.map((item, position) => (
        <View key={getMappingKey(keyOf(item), position)} style={styles.tile}>
          {renderItem(item, first + position)}
        </View>
      ))}
      {Array.from({ length: columns - items.length }, (_, missing) => (
        <View key={`missing-${missing}`} style={styles.tile} />
      ))}
    </View>
  );
}

/** One row of a grid; a short last row keeps the width of its tiles. */
export const TileRow = memo(Tiles) as typeof Tiles;

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  tile: { flex: 1, minWidth: 0 },
});
