import { useEffect, useEffectEvent } from 'react';
import { useWindowDimensions, View } from 'react-native';

import { useSafeArea } from '../../design/contentInsets';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing } from '../../design/theme/tokens';
import { BottomSheet, BottomSheetView } from './BottomSheet';
import { ChromedContent } from './sheetChrome';
import type { SheetFrameProps } from './sheetProps';

/** What the platform draws above the content. */
const DRAG_HANDLE_HEIGHT = 48;

/** The platform's own bottom sheet. It grows with its content, up to the window; longer lists scroll. */
export function NativeSheet({
  locale,
  visible,
  onClose,
  testID,
  contentTestID = testID,
  children,
  contentStyle,
  header,
  actions,
  blocking = false,
  noticeChrome,
  onShow,
}: SheetFrameProps) {
  const { colors } = useTheme();
  const { width, height } = useWindowDimensions();
  const insets = useSafeArea();

  const show = useEffectEvent(() => onShow?.());
  useEffect(() => {
    if (visible) show();
  }, [visible]);

  if (!visible) return null;
  return (
    <BottomSheet
      index={0}
      enablePanDownToClose={!blocking}
      onClose={onClose}
      backgroundStyle={{ backgroundColor: colors.surfaceElevated }}
    >
      {/* The platform's sheet measures its content once: another width needs a new one. */}
      <BottomSheetView key={Math.round(width)}>
        <View
          testID={contentTestID}
          style={[
            {
              gap: Spacing.two,
              maxHeight: height - insets.top - DRAG_HANDLE_HEIGHT,
              paddingBottom: insets.bottom + Spacing.three,
            },
            contentStyle,
          ]}
        >
          {noticeChrome ? (
            <ChromedContent {...{ locale, testID, onClose, header, actions, blocking }}>
              {children}
            </ChromedContent>
          ) : (
            children
          )}
        </View>
      </BottomSheetView>
    </BottomSheet>
  );
}
