/*
 * Builds a bar from an optional lead, then either a sideways scroller of chips or a replacement,
 * and the account control at its end. The geometry function works out how far the scroller has to
 * reach beyond the row, and the component turns that into a negative margin outside and padding
 * inside. The chip size reaches the children through context, so they and the geometry go by the
 * same one.
 */
import type { ComponentProps, ReactNode } from 'react';
import { ScrollView, StyleSheet, View, type AccessibilityRole } from 'react-native';

import { AccountAffordance } from '../chrome/account/AccountAffordance';
import { CHIP_GAP, CHIP_HEIGHT, chipHitSlop, ChipSizeContext, type ChipSize } from '../chrome/controls/chips';
import { FILTER_BAR_HEIGHT } from '../chrome/controls/FilterBar';
import { useAccountInBars } from '../chrome/screen/posture';
import { LIST_GUTTER } from './CatalogList';

/** The chips' touch areas need room inside the scroller; what the row lacks of it, the scroller takes above and below. */
export function topBarRowGeometry(rowHeight: number, chipSize: ChipSize) {
  const slopY = chipHitSlop(chipSize).top;
  // With a slop of 8, a row of 44 and chips of 32, the row leaves 6 on either side, so the
  // overflow is 2. The scroller is then 48 high and gives back 2 above and 2 below, which keeps
  // the row at 44.
  return { slopY, overflow: Math.max(0, slopY - (rowHeight - CHIP_HEIGHT[chipSize]) / 2) };
}

type TopBarRowProps = {
  /**
   * Not drawn at all while there is a replacement.
   */
  children?: ReactNode;
  /** Stands in the place of the chips. */
  replacement?: ReactNode;
  lead?: ReactNode;
  /**
   * A minimum: taller content stretches the row, but the overflow is still reckoned from this
   * number.
   */
  rowHeight?: number;
  chipSize?: ChipSize;
  testID?: string;
  scrollerTestID?: string;
  scrollerLabel?: string;
  scrollerRole?: AccessibilityRole;
  /** How the account control looks to a guest. */
  guest?: ComponentProps<typeof AccountAffordance>['guest'];
};

/** The row at the top of home and explore: shortcuts that scroll sideways, or a heading. */
export function TopBarRow({
  children,
  replacement,
  lead,
  rowHeight = FILTER_BAR_HEIGHT,
  chipSize = 'sm',
  testID,
  scrollerTestID,
  scrollerLabel,
  scrollerRole,
  guest,
}: TopBarRowProps) {
  const accountInBars = useAccountInBars();
  const { slopY, overflow } = topBarRowGeometry(rowHeight, chipSize);
  return (
    <View
      testID={testID}
      style={[
        styles.row,
        { minHeight: rowHeight },
        Boolean(replacement) && styles.insetStart,
        (Boolean(replacement) || accountInBars) && styles.insetEnd,
      ]}
    >
      {lead}
      {replacement || (
        <View style={styles.fill}>
          <ScrollView
            horizontal
            showsHorizontalScrollIndicator={false}
            keyboardShouldPersistTaps="handled"
            testID={scrollerTestID}
            accessibilityLabel={scrollerLabel}
            accessibilityRole={scrollerRole}
            style={{ marginVertical: -overflow }}
            contentContainerStyle={[styles.chips, { paddingVertical: slopY }]}
          >
            <ChipSizeContext value={chipSize}>{children}</ChipSizeContext>
          </ScrollView>
        </View>
      )}
      <AccountAffordance size="compact" guest={guest} />
    </View>
  );
}

/**
 * The start inset goes with a replacement alone, because the scroller pads its own content and so
 * lets chips slide right to the edge. The zero basis and minimum width of `fill` give the scroller
 * what is left over, not the width of its chips.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: CHIP_GAP },
  insetStart: { paddingStart: LIST_GUTTER },
  insetEnd: { paddingEnd: LIST_GUTTER },
  fill: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 0 },
  chips: { alignItems: 'center', gap: CHIP_GAP, paddingHorizontal: LIST_GUTTER },
});
