import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTheme } from '../design/theme/ThemeProvider';

export type ListHeadProps = {
  header?: ReactNode;
  /** Stays at the top: above the list, or below the header until that has left. */
  stickyHeader?: ReactNode;
  gutter?: number;
};

/** What stands above the first row, and which part of it stays in sight. */
export function useListHead({
  header,
  stickyHeader,
  gutter,
  gap,
  testID,
}: ListHeadProps & { gap: number; testID: string }) {
  const { colors } = useTheme();
  const [slotTop, setSlotTop] = useState<number | null>(null);
  const [blockHeight, setBlockHeight] = useState(0);
  const [isPinned, setPinned] = useState(false);

  const sticksInside = Boolean(header) && Boolean(stickyHeader);
  const inset = { paddingHorizontal: gutter };
  const block = stickyHeader && (
    <View
      testID={`${testID}-sticky`}
      onLayout={
        sticksInside && !isPinned ? (event) => setBlockHeight(event.nativeEvent.layout.height) : undefined
      }
      style={
        sticksInside ? isPinned && [styles.pinned, inset, { backgroundColor: colors.background }] : inset
      }
    >
      {stickyHeader}
    </View>
  );

  const inList = header && (
    <View style={{ marginBottom: gap }}>
      {header}
      {sticksInside && (
        <View
          testID={`${testID}-sticky-slot`}
          onLayout={(event) => setSlotTop(event.nativeEvent.layout.y)}
          style={isPinned && { height: blockHeight }}
        >
          {!isPinned && block}
        </View>
      )}
    </View>
  );
  const scrolledTo = (offset: number) => {
    if (sticksInside) setPinned(slotTop !== null && offset > 0 && offset >= slotTop);
  };

  return {
    aboveList: !sticksInside && block,
    inList,
    overList: sticksInside && isPinned && block,
    sticksInside,
    scrolledTo,
  };
}

const styles = StyleSheet.create({
  pinned: { position: 'absolute', top: 0, start: 0, end: 0, zIndex: 1 },
});
