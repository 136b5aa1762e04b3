import {
  createContext,
  use,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
  type ReactElement,
  type ReactNode,
  type Ref,
} from 'react';
import {
  FlatList,
  ScrollView,
  SectionList,
  StyleSheet,
  TextInput,
  View,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

import { SheetScrollContextReset } from './scrollContextReset';
import { SheetSurface, type SheetSurfaceHandle } from './SheetSurface';
import { nearestStop, type SnapPoint } from './snapPoints';

export type BottomSheetMethods = {
  snapToIndex: (index: number) => void;
  snapToPosition: (position: SnapPoint) => void;
  expand: () => void;
  collapse: () => void;
  close: () => void;
  forceClose: () => void;
  present: () => void;
  dismiss: () => void;
};

export type BottomSheetProps = {
  ref?: Ref<BottomSheetMethods>;
  /** Where the sheet may rest; without any it fits its content. */
  snapPoints?: readonly SnapPoint[];
  /** Open at this stop, or closed at -1. */
  index?: number;
  onChange?: (index: number) => void;
  onClose?: () => void;
  onDismiss?: () => void;
  enablePanDownToClose?: boolean;
  enableDynamicSizing?: boolean;
  handleComponent?: ReactElement | null;
  backgroundStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

export const BottomSheetContext = createContext<BottomSheetMethods | null>(null);
export const BottomSheetInternalContext = createContext({ fitToContents: false });

/** The sheet around the caller. */
export function useBottomSheet(): BottomSheetMethods {
  const methods = use(BottomSheetContext);
  if (!methods) throw new Error('useBottomSheet must be used within a BottomSheet component');
  return methods;
}

const NO_STOPS: readonly SnapPoint[] = [];

export function BottomSheet({
  ref,
  snapPoints = NO_STOPS,
  index = 0,
  onChange,
  onClose,
  onDismiss,
  enablePanDownToClose = false,
  enableDynamicSizing = true,
  handleComponent,
  backgroundStyle,
  children,
}: BottomSheetProps) {
  const lastIndex = Math.max(0, snapPoints.length - 1);
  const severalStops = snapPoints.length > 1;
  const fitToContents = enableDynamicSizing && snapPoints.length === 0;
  const clamp = (stop: number) => Math.min(Math.max(stop, 0), lastIndex);

  /** The stop that the sheet opened at; null while it is closed. */
  const [openedAt, setOpenedAt] = useState(index >= 0 ? clamp(index) : null);
  const surface = useRef<SheetSurfaceHandle>(null);

  const asked = `${index} of ${snapPoints.length}`;
  const [followed, setFollowed] = useState(asked);
  if (asked !== followed) {
    setFollowed(asked);
    if (index === -1) setOpenedAt(null);
    else if (index >= 0) setOpenedAt(clamp(index));
  }

  const latest = useRef({ onChange, onClose, onDismiss });
  useLayoutEffect(() => {
    latest.current = { onChange, onClose, onDismiss };
  });

  // A swipe and a call to close may meet: each opening tells of its end once.
  const closeReported = useRef(index < 0);
  const reportClosed = () => {
    if (closeReported.current) return;
    closeReported.current = true;
    latest.current.onClose?.();
    latest.current.onDismiss?.();
    latest.current.onChange?.(-1);
  };
  const followIndex = useEffectEvent(() => {
    if (index === -1) reportClosed();
    else if (index >= 0) closeReported.current = false;
  });
  useEffect(() => followIndex(), [asked]);

  const closed = () => {
    setOpenedAt(null);
    reportClosed();
  };
  const close = () => void surface.current?.hide().then(closed, closed);
  const snapToIndex = (wanted: number) => {
    if (wanted === -1) return close();
    const stop = clamp(wanted);
    closeReported.current = false;
    if (!surface.current) setOpenedAt(stop);
    else if (severalStops) {
      void (stop === lastIndex ? surface.current.expand() : surface.current.partialExpand());
    }
    latest.current.onChange?.(stop);
  };
  const methods: BottomSheetMethods = {
    snapToIndex,
    snapToPosition: (position) => snapToIndex(nearestStop(snapPoints, position)),
    expand: () => snapToIndex(lastIndex),
    collapse: () => snapToIndex(0),
    present: () => snapToIndex(0),
    close,
    forceClose: close,
    dismiss: close,
  };
  useImperativeHandle(ref, () => methods);

  return (
    <BottomSheetInternalContext value={{ fitToContents }}>
      <BottomSheetContext value={methods}>
        {openedAt !== null && (
          <SheetSurface
            ref={surface}
            onDismissRequest={closed}
            dismissible={enablePanDownToClose}
            showDragHandle={handleComponent !== null}
            color={StyleSheet.flatten(backgroundStyle)?.backgroundColor}
            fitToContents={fitToContents}
            singleStop={fitToContents || !severalStops}
            startsExpanded={severalStops && openedAt === lastIndex}
          >
            <SheetScrollContextReset>{children}</SheetScrollContextReset>
          </SheetSurface>
        )}
      </BottomSheetContext>
    </BottomSheetInternalContext>
  );
}

/** The sheet's body. Where the sheet fits its content there is no room to share out. */
export function BottomSheetView({ style, children }: { style?: StyleProp<ViewStyle>; children?: ReactNode }) {
  const { fitToContents } = use(BottomSheetInternalContext);
  return <View style={fitToContents ? withoutFlex(style) : style}>{children}</View>;
}

function withoutFlex(style: StyleProp<ViewStyle>): ViewStyle {
  const { flex, flexGrow, flexShrink, flexBasis, ...kept } = StyleSheet.flatten(style) ?? {};
  return kept;
}

export const BottomSheetScrollView = ScrollView;
export const BottomSheetFlatList = FlatList;
export const BottomSheetSectionList = SectionList;
export const BottomSheetTextInput = TextInput;

/** A sheet that waits for `present()`. */
export function BottomSheetModal({ ref, index = 0, ...props }: BottomSheetProps) {
  const sheet = useRef<BottomSheetMethods>(null);
  useImperativeHandle(ref, () => ({
    snapToIndex: (stop) => sheet.current?.snapToIndex(stop),
    snapToPosition: (position) => sheet.current?.snapToPosition(position),
    expand: () => sheet.current?.expand(),
    collapse: () => sheet.current?.collapse(),
    close: () => sheet.current?.close(),
    forceClose: () => sheet.current?.forceClose(),
    present: () => sheet.current?.snapToIndex(index),
    dismiss: () => sheet.current?.close(),
  }));
  return <BottomSheet {...props} ref={sheet} index={-1} />;
}

export function BottomSheetModalProvider({ children }: { children: ReactNode }) {
  return children;
}
