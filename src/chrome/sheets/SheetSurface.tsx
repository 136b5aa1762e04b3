import { Host, ModalBottomSheet, RNHostView } from '@expo/ui/jetpack-compose';
import type { ReactNode, Ref } from 'react';
import { useWindowDimensions, View, type ColorValue } from 'react-native';

import { PLATFORM_SHEET_MAX_WIDTH } from './sideInsets';

export type SheetSurfaceHandle = {
  /** Settles when the sheet is out of sight. */
  hide(): Promise<void>;
  expand(): Promise<void>;
  partialExpand(): Promise<void>;
};

export type SheetSurfaceProps = {
  ref: Ref<SheetSurfaceHandle>;
  /** By a swipe, the back button or a tap beside the sheet; by then it is out of sight. */
  onDismissRequest: () => void;
  dismissible: boolean;
  showDragHandle: boolean;
  color?: ColorValue;
  fitToContents: boolean;
  /** Without a stop between closed and full. */
  singleStop: boolean;
  startsExpanded: boolean;
  children: ReactNode;
};

/** The platform's modal bottom sheet, open as long as it is drawn. */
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
  const { width } = useWindowDimensions();
  // What is wider than the sheet is cut off at both sides.
  const contentWidth = Math.min(width, PLATFORM_SHEET_MAX_WIDTH);
  return (
    <Host pointerEvents="box-none" style={{ position: 'absolute', top: 0, bottom: 0, width }}>
      <ModalBottomSheet
        ref={ref}
        skipPartiallyExpanded={singleStop}
        initialFullyExpanded={startsExpanded}
        showDragHandle={showDragHandle}
        sheetGesturesEnabled={dismissible}
        containerColor={color}
        properties={{ shouldDismissOnBackPress: dismissible, shouldDismissOnClickOutside: dismissible }}
        onDismissRequest={onDismissRequest}
      >
        <RNHostView matchContents={fitToContents}>
          {/* Without a height of its own the view fills the sheet, and long content scrolls to its end. */}
          <View style={fitToContents ? { width: contentWidth } : { flexGrow: 1, height: 0 }}>{children}</View>
        </RNHostView>
      </ModalBottomSheet>
    </Host>
  );
}
