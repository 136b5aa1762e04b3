/*
 * Draws a small film strip out of plain views: a rounded frame and two upright bars, all scaled
 * from `size`.
 */
import { StyleSheet, View, type ColorValue } from 'react-native';

import { HIDDEN } from '../../design/ghosts';

/** A strip of film: the mark of a number of titles. */
export function FilmStripGlyph({ size, color }: { size: number; color: ColorValue }) {
  const width = Math.round(size * 1.15);
  const border = Math.max(1, Math.round(size / 12));
  // Absolute children are placed from inside the border, hence `inset - border`: size 24 gives
  // width 28, border 2, inset 6, so 4.
  const inset = Math.round(width * 0.22);
  const bar = [styles.bar, { width: border, backgroundColor: color }];
  return (
    <View
      {...HIDDEN}
      style={{ width, height: size, borderWidth: border, borderRadius: 2 * border, borderColor: color }}
    >
      <View style={[bar, { start: inset - border }]} />
      <View style={[bar, { end: inset - border }]} />
    </View>
  );
}

const styles = StyleSheet.create({ bar: { position: 'absolute', top: 0, bottom: 0 } });
