import { isLoaded, isLoading, loadAsync, type FontSource } from 'expo-font';
import { useCallback, useSyncExternalStore } from 'react';
import { Text, type ColorValue } from 'react-native';

import { createEvent } from '../core/state/event';
import { ionGlyphs, materialGlyphs } from '../device/glyphMaps';

type GlyphFont = { face: string; source: FontSource; glyphs: Readonly<Record<string, number>> };

const FILLED: GlyphFont = {
  face: 'MaterialIcons',
  source: require('@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/MaterialIcons.ttf'),
  glyphs: materialGlyphs,
};
const MARKS: GlyphFont = {
  face: 'Ionicons',
  source: require('@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/Ionicons.ttf'),
  glyphs: ionGlyphs,
};

export const GLYPH_FONTS = { [FILLED.face]: FILLED.source, [MARKS.face]: MARKS.source };

export function FontGlyph({
  family,
  name,
  size = 20,
  color,
}: {
  family: 'filled' | 'mark';
  name: string;
  size?: number;
  color?: ColorValue;
}) {
  const font = family === 'filled' ? FILLED : MARKS;
  const code = Object.hasOwn(font.glyphs, name) ? font.glyphs[name] : undefined;
  const loaded = useFontLoaded(font);

  if (!loaded || code === undefined) return <Text style={{ fontFamily: font.face }} />;
  return (
    <Text
      aria-hidden
      allowFontScaling={false}
      selectable={false}
      style={{ fontSize: size, color, fontFamily: font.face, fontStyle: 'normal' }}
    >
      {String.fromCodePoint(code)}
    </Text>
  );
}

const fontLoaded = createEvent();
const awaited = new Set<string>();

function useFontLoaded(font: GlyphFont): boolean {
  const subscribe = useCallback(
    (redraw: () => void) => {
      const stop = fontLoaded.listen(redraw);
      awaitRunningLoad(font);
      return stop;
    },
    [font],
  );
  return useSyncExternalStore(subscribe, () => isLoaded(font.face));
}

/** Joins the load that the start-up began. A glyph never starts one: a font that isn't coming stays a placeholder. */
function awaitRunningLoad({ face, source }: GlyphFont) {
  if (awaited.has(face) || isLoaded(face) || !isLoading(face)) return;
  awaited.add(face);
  const settle = () => {
    awaited.delete(face);
    fontLoaded.tell();
  };
  loadAsync({ [face]: source }).then(settle, settle);
}
