/*
 * Draws a block with an optional leading element, one or two lines of text, a sideways rail of
 * tabs and whatever the caller puts at the end. The caller owns the selection: a chip brings its
 * own selected flag and press handler, and no state is kept here. While there are no chips, ghost
 * chips can hold the rail's place, so that the block need not jump when the tabs arrive. The chip
 * measures at the top tie touch areas, rail padding and ghosts together.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { Bone, textLineHeight } from '../design/bones';
import { CHROME_TEXT } from '../design/chromeText';
import { designEl } from '../design/elementIds';
import { HIDDEN } from '../design/ghosts';
import { Pressable } from '../design/Pressable';
import { selectedFill, selectedInk } from '../design/rows';
import { HAIRLINE } from '../design/sharedStyles';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../design/theme/tokens';

/**
 * The chip's style does not read this number: its height follows from the label's line, the
 * padding and the border. Whoever changes those has to change this too, or the touch area is
 * reckoned from a wrong height.
 */
export const STICKY_CHIP_PAINT_PX = 30;
/**
 * Half of what the painted chip lacks of the touch target, rounded up so that both sides together
 * do not fall short: a target of 45 would lack 15 and get 8 above and 8 below.
 */
export const STICKY_CHIP_HIT_SLOP = Math.ceil((MIN_TOUCH_TARGET - STICKY_CHIP_PAINT_PX) / 2);
export const STICKY_CHIP_GAP_PX = 8;
/**
 * Sideways a chip reaches over half the gap, 4 of 8 pixels, so that neighbouring touch areas meet
 * without overlapping.
 */
export const STICKY_CHIP_HIT_SLOP_RECT = {
  top: STICKY_CHIP_HIT_SLOP,
  bottom: STICKY_CHIP_HIT_SLOP,
  left: STICKY_CHIP_GAP_PX / 2,
  right: STICKY_CHIP_GAP_PX / 2,
};

const CHIP_FONT_SIZE = 12.5;
/**
 * The 14 is the chip's padding of 6 and border of 1, each counted above and below the text.
 */
const GHOST_CHIP_HEIGHT = textLineHeight(CHIP_FONT_SIZE) + 14;
const GHOST_CHIP_WIDTHS = { first: 92, other: 40 };

export type StickyHeaderChip = {
  key: string;
  label: string;
  /**
   * Undefined draws nothing, while 0 is drawn as a number.
   */
  count?: number | string;
  selected: boolean;
  onPress: () => void;
  accessibilityLabel?: string;
  testID?: string;
};

export type StickyPageHeaderProps = {
  /**
   * Undefined leaves the line out; an empty string would still take up its height.
   */
  title?: string;
  subLine: string;
  subLineTestID?: string;
  leading?: ReactNode;
  chips?: readonly StickyHeaderChip[];
  railElement?: Parameters<typeof designEl>[0];
  railTestID?: string;
  railAccessibilityLabel?: string;
  /**
   * Counts only while `chips` is empty; at 0 no rail is drawn then.
   */
  railGhostChips?: number;
  trailing?: ReactNode;
  /**
   * How far the block reaches past its parent's content on both sides. The same amount comes back
   * as inner padding, so at 16 the background grows by 32 while the text stays in line with the
   * page.
   */
  bleed?: number;
  testID?: string;
};

/** The heading of a catalogue page below a title: what the list is about, and its tabs. */
export function StickyPageHeader({
  title,
  subLine,
  subLineTestID,
  leading,
  chips = [],
  railElement,
  railTestID,
  railAccessibilityLabel,
  railGhostChips = 0,
  trailing,
  bleed = Spacing.three,
  testID = designEl('stickySubHeader'),
}: StickyPageHeaderProps) {
  const { colors } = useTheme();
  return (
    <View
      testID={testID}
      style={[
        styles.block,
        { marginHorizontal: -bleed, paddingHorizontal: bleed },
        { backgroundColor: colors.surfaceElevated, borderBottomColor: colors.border },
      ]}
    >
      <View style={styles.lines}>
        {leading}
        <View style={styles.texts}>
          {title !== undefined && (
            <Text numberOfLines={1} accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
              {title}
            </Text>
          )}
          <Text
            numberOfLines={1}
            testID={subLineTestID}
            style={[styles.subLine, { color: colors.textMuted }]}
          >
            {subLine}
          </Text>
        </View>
      </View>
      {chips.length > 0 ? (
        <View testID={railElement && designEl(railElement)}>
          <ScrollView
            horizontal
            showsHorizontalScrollIndicator={false}
            accessibilityRole="tablist"
            accessibilityLabel={railAccessibilityLabel}
            testID={railTestID}
            contentContainerStyle={styles.rail}
          >
            {chips.map((chip) => (
              <HeaderChip key={chip.key} chip={chip} />
            ))}
          </ScrollView>
        </View>
      ) : (
        railGhostChips > 0 && (
          <View {...HIDDEN} style={styles.rail}>
            {Array.from({ length: railGhostChips }, (_, index) => (
              <Bone
                key={index}
                width={index === 0 ? GHOST_CHIP_WIDTHS.first : GHOST_CHIP_WIDTHS.other}
                height={GHOST_CHIP_HEIGHT}
                radius={Radius.full}
              />
            ))}
          </View>
        )
      )}
      {trailing}
    </View>
  );
}

/**
 * A selected chip keeps its border and makes it transparent. Without one it would be 2 pixels
 * smaller each way, and the rail would shift with every change of tab.
 */
function HeaderChip({ chip }: { chip: StickyHeaderChip }) {
  const { colors } = useTheme();
  const { label, count, selected, onPress, accessibilityLabel, testID } = chip;
  const ink = selectedInk(colors);
  return (
    <Pressable
      testID={testID}
      onPress={onPress}
      hitSlop={STICKY_CHIP_HIT_SLOP_RECT}
      accessibilityRole="tab"
      accessibilityState={{ selected }}
      accessibilityLabel={accessibilityLabel}
      style={[
        styles.chip,
        selected
          ? { backgroundColor: selectedFill(colors), borderColor: 'transparent' }
          : { backgroundColor: colors.surfaceElevated, borderColor: colors.border },
      ]}
    >
      <Text {...CHROME_TEXT} style={[styles.chipLabel, { color: selected ? ink : colors.textSecondary }]}>
        {label}
      </Text>
      {count !== undefined && (
        <Text {...CHROME_TEXT} style={[styles.chipCount, { color: selected ? ink : colors.textMuted }]}>
          {count}
        </Text>
      )}
    </Pressable>
  );
}

/**
 * The rail's vertical padding equals the chips' hit slop, because a touch outside the scroller's
 * bounds would not reach a chip. Baseline alignment sets the smaller count on the label's line.
 */
const styles = StyleSheet.create({
  block: { paddingTop: Spacing.two, gap: Spacing.half, borderBottomWidth: HAIRLINE },
  lines: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 20 },
  texts: { flex: 1, gap: Spacing.half },
  title: { fontFamily: FontFamily.bold, fontSize: FontSize.body },
  subLine: { fontFamily: FontFamily.regular, fontSize: FontSize.small },
  rail: { flexDirection: 'row', gap: STICKY_CHIP_GAP_PX, paddingVertical: STICKY_CHIP_HIT_SLOP },
  chip: {
    flexDirection: 'row',
    alignItems: 'baseline',
    gap: 6,
    borderWidth: 1,
    borderRadius: Radius.full,
    paddingVertical: 6,
    paddingHorizontal: 13,
  },
  chipLabel: { fontFamily: FontFamily.semibold, fontSize: CHIP_FONT_SIZE },
  chipCount: { fontFamily: FontFamily.regular, fontSize: 11 },
});
