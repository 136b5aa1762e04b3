import { useState } from 'react';
import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';

import { withAlpha } from '../sharedStyles';
import { useTheme } from '../theme/ThemeProvider';
import { FontFamily } from '../theme/tokens';
import { artPlaceholderGlyphSize, artPlaceholderInitials, artPlaceholderTone } from './placeholderTone';

const TITLE_TINT_ALPHA = 0.06;

export type ArtPlaceholderProps = {
  kind?: 'title' | 'still' | 'person';
  label?: string;
  locale?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** Stands where a picture is missing: a quiet tile, for a person with initials in a colour of their own. */
export function ArtPlaceholder({ kind = 'title', ...tile }: ArtPlaceholderProps) {
  return kind === 'person' ? <PersonTile {...tile} /> : <TitleTile {...tile} />;
}

function TitleTile({ style, testID }: ArtPlaceholderProps) {
  const { colors } = useTheme();
  return (
    <View
      accessible={false}
      testID={testID}
      style={[style, styles.clipped, { backgroundColor: colors.surfaceElevated }]}
    >
      <View style={[styles.tint, { backgroundColor: withAlpha(colors.accent, TITLE_TINT_ALPHA) }]} />
    </View>
  );
}

function PersonTile({ label = '', locale = 'en', style, testID }: ArtPlaceholderProps) {
  const [width, setWidth] = useState(0);
  const initials = artPlaceholderInitials(label, locale);
  return (
    <View
      accessible={false}
      testID={testID}
      onLayout={(event) => setWidth(event.nativeEvent.layout.width)}
      style={[style, styles.person, { backgroundColor: artPlaceholderTone(label) }]}
    >
      {initials !== '' && (
        <Text
          allowFontScaling={false}
          style={[styles.initials, { fontSize: artPlaceholderGlyphSize(width) }]}
        >
          {initials}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  clipped: { overflow: 'hidden' },
  tint: { position: 'absolute', inset: 0, pointerEvents: 'none' },
  person: { overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
  initials: { color: 'rgba(255, 255, 255, 0.9)', fontFamily: FontFamily.bold },
});
