import { StyleSheet, View } from 'react-native';

import { HIDDEN } from '../../design/ghosts';
import { gradientBackground } from '../../design/gradient';
import { withAlpha } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { isLayoutRTL } from '../../i18n/layoutDirection';

export const EDGE_FADE_PX = 40;

type EdgeFadeProps = { side: 'start' | 'end'; width?: number; testID?: string };

/** Lets what scrolls sideways fade into the page at one edge. */
export function EdgeFade({ side, width = EDGE_FADE_PX, testID }: EdgeFadeProps) {
  const { background } = useTheme().colors;
  const angle = (side === 'end') === isLayoutRTL() ? '270deg' : '90deg';
  return (
    <View
      {...HIDDEN}
      testID={testID}
      style={[
        styles.fade,
        side === 'start' ? styles.start : styles.end,
        { width },
        gradientBackground(`linear-gradient(${angle}, ${withAlpha(background, 0)}, ${background})`),
      ]}
    />
  );
}

const styles = StyleSheet.create({
  fade: { position: 'absolute', top: 0, bottom: 0, pointerEvents: 'none' },
  start: { start: 0 },
  end: { end: 0 },
});
