/*
 * Puts a collection's cover into a square, bordered frame of a given size, choosing the
 * arrangement from the posters it is handed and hiding the whole from screen readers.
 */
import { StyleSheet, View } from 'react-native';

import { HIDDEN } from '../design/ghosts';
import { useTheme } from '../design/theme/ThemeProvider';
import { Radius } from '../design/theme/tokens';
import { CollectionCover } from './CollectionCover';
import { collectionCoverArtTiles } from './covers';

/**
 * Drawn by the style and taken off the inner width twice. A size of 120 leaves 118 for the
 * pictures, since the border lies within the given width.
 */
const BORDER = 1;

/** A square cover in its frame, for a page that is about one collection. */
export function CoverBox({
  posters,
  size,
  glyphSize = 28,
  radius = Radius.lg,
}: {
  posters: Parameters<typeof collectionCoverArtTiles>[0];
  size: number;
  glyphSize?: number;
  radius?: number;
}) {
  const { colors } = useTheme();
  const look = { width: size, height: size, borderRadius: radius, borderColor: colors.border };
  return (
    <View {...HIDDEN} style={[styles.box, look, { backgroundColor: colors.surface }]}>
      <CollectionCover
        layout={collectionCoverArtTiles(posters)}
        glyphSize={glyphSize}
        boxWidth={size - 2 * BORDER}
      />
    </View>
  );
}

/**
 * The clipping cuts the posters to the frame's rounded corners.
 */
const styles = StyleSheet.create({ box: { borderWidth: BORDER, overflow: 'hidden' } });
