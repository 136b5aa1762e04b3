import { useImperativeHandle, useRef, useState } from 'react';
import { Animated, Pressable, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';

import { useTheme } from '../../design/theme/ThemeProvider';
import { ModalWindow } from '../../device/ModalWindow';
import { useSheetMotion } from './sheetMotion';
import type { SheetSurfaceProps } from './SheetSurface';
import { PLATFORM_SHEET_MAX_WIDTH } from './sideInsets';

/** What the platform's sheet looks like on a phone, and how it moves. */
export function SheetSurface({
  ref,
  onDismissRequest,
  dismissible,
  showDragHandle,
  color,
  fitToContents,
  singleStop,
  startsExpanded,
  children,
}: SheetSurfaceProps) {
  const { colors } = useTheme();
  const { height } = useWindowDimensions();
  const [visible, setVisible] = useState(true);
  const [expanded, setExpanded] = useState(singleStop || startsExpanded);
  const hidden = useRef<() => void>(null);

  const askToClose = () => {
    if (dismissible) setVisible(false);
  };
  const motion = useSheetMotion({
    visible,
    draggable: dismissible,
    heightCap: height,
    onClose: askToClose,
    onFallen: () => (hidden.current ?? onDismissRequest)(),
  });

  useImperativeHandle(ref, () => ({
    hide: () =>
      new Promise<void>((resolve) => {
        hidden.current = resolve;
        setVisible(false);
      }),
    expand: async () => setExpanded(true),
    partialExpand: async () => setExpanded(false),
  }));

  return (
    <ModalWindow visible onBack={askToClose}>
      <Animated.View style={[StyleSheet.absoluteFill, styles.scrim, { opacity: motion.scrimOpacity }]} />
      <Pressable tabIndex={-1} style={[StyleSheet.absoluteFill, styles.outside]} onPress={askToClose} />
      <View style={styles.window} pointerEvents="box-none">
        <Animated.View
          onLayout={motion.onLayout}
          style={[
            styles.sheet,
            { backgroundColor: color, transform: [{ translateY: motion.offset }] },
            !fitToContents && { height: expanded ? '100%' : '50%' },
          ]}
          {...motion.dragHandlers}
        >
          {showDragHandle && (
            <View style={styles.handleZone}>
              <View style={[styles.handle, { backgroundColor: colors.textSecondary }]} />
            </View>
          )}
          {children}
        </Animated.View>
      </View>
    </ModalWindow>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, justifyContent: 'flex-end' },
  scrim: { backgroundColor: 'rgba(0,0,0,0.32)' },
  outside: { cursor: 'auto', outlineWidth: 0 } as ViewStyle,
  sheet: {
    alignSelf: 'center',
    width: '100%',
    maxWidth: PLATFORM_SHEET_MAX_WIDTH,
    maxHeight: '100%',
    borderTopStartRadius: 28,
    borderTopEndRadius: 28,
    overflow: 'hidden',
  },
  handleZone: { alignItems: 'center', paddingVertical: 22 },
  handle: { width: 32, height: 4, borderRadius: 2 },
});
