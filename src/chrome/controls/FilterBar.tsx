/*
 * Lays out a row of scrolling chips, an optional sort control and optional trailing content.
 * Layout callbacks store the widths of the bar, the chips, the trailing part and an invisible
 * full-width copy of the sort chip. Those widths go to filterBarSortMode and
 * filterBarSortFitWidth, and PinnedSort draws the form they choose. The first render happens
 * before anything is measured, and each new width renders the bar again.
 */
import { useState, type ReactNode, type Ref } from 'react';
import {
  ScrollView,
  StyleSheet,
  View,
  type AccessibilityRole,
  type LayoutChangeEvent,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

import { HIDDEN } from '../../design/ghosts';
import { SortIcon } from '../../design/icons';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Radius } from '../../design/theme/tokens';
import { ActionMenu, type ActionMenuItem } from '../menu/ActionMenu';
import { CHIP_GAP, CHIP_HEIGHT, ChipFace, chipHitSlop, ChipSizeContext, type ChipSize } from './chips';
import { filterBarSortFitWidth, filterBarSortMode, type FilterBarSortMode } from './filterBarSort';

export const FILTER_BAR_HEIGHT = 48;
export const FILTER_BAR_CHIP_SIZE: ChipSize = 'sm';
/**
 * The room above and below a chip: (48 - 32) / 2 = 8.
 */
export const FILTER_BAR_PAD_Y = (FILTER_BAR_HEIGHT - CHIP_HEIGHT[FILTER_BAR_CHIP_SIZE]) / 2;
export const FILTER_BAR_SORT_ICON_BOX = MIN_TOUCH_TARGET;
export const FILTER_BAR_CHIP_SLOP_Y = chipHitSlop(FILTER_BAR_CHIP_SIZE).top;
/**
 * How far a chip's touch area reaches past the bar. If the slop were 10, it would pass the padding
 * of 8 by 2, and the chip row takes that 2 back as a negative margin on each side: 32 + 20 - 4 =
 * 48.
 */
export const FILTER_BAR_SLOP_OVERFLOW = Math.max(0, FILTER_BAR_CHIP_SLOP_Y - FILTER_BAR_PAD_Y);
/**
 * The same for the sort button's box: one of 52 would stick out by (52 - 48) / 2 = 2 on each side,
 * and a negative margin keeps it from making the bar taller.
 */
export const FILTER_BAR_BOX_OVERFLOW = Math.max(0, (FILTER_BAR_SORT_ICON_BOX - FILTER_BAR_HEIGHT) / 2);

export type FilterBarSort = {
  /** The current sort's name. */
  label: string;
  /**
   * Names the control for a screen reader; label is then read as its value, which matters most in
   * the icon form, where the label isn't drawn.
   */
  accessibilityLabel: string;
  /**
   * The base for two more ids, with -trigger on the control and -measure on the hidden copy.
   */
  testID: string;
  items: readonly ActionMenuItem[];
  onSelect: (id: string) => void;
};

export type FilterBarProps = {
  /** The chips. */
  children?: ReactNode;
  sort?: FilterBarSort;
  /**
   * 'icon' forces the round button and mounts no measuring copy; 'fit' lets the measured widths
   * decide.
   */
  sortDisplay?: 'fit' | 'icon';
  trailing?: ReactNode;
  /** Dims and freezes the bar while the screen is in another mode. */
  held?: boolean;
  /**
   * Drops the minimum height of 48, so the bar is as tall as its contents.
   */
  dense?: boolean;
  keyboardShouldPersistTaps?: 'handled' | 'always' | 'never';
  style?: StyleProp<ViewStyle>;
  testID?: string;
  chipsTestID?: string;
  chipsAccessibilityRole?: AccessibilityRole;
  chipsAccessibilityLabel?: string;
  chipsContentStyle?: StyleProp<ViewStyle>;
  chipsGrow?: boolean;
  chipsScrollRef?: Ref<ScrollView>;
};

/** The one row of filters and sort above a list. The sort takes the form that leaves the chips their room. */
export function FilterBar({
  children,
  sort,
  sortDisplay = 'fit',
  trailing,
  held = false,
  dense = false,
  keyboardShouldPersistTaps = 'handled',
  style,
  testID = 'filter-bar',
  chipsTestID = `${testID}-chips`,
  chipsAccessibilityRole,
  chipsAccessibilityLabel,
  chipsContentStyle,
  chipsGrow = true,
  chipsScrollRef,
}: FilterBarProps) {
  // Whole pixels, the room rounded down and its contents up: a form fits only where it really does.
  const [width, setWidth] = useState<number | null>(null);
  const [trailingWidth, setTrailingWidth] = useState(0);
  // Null means not measured yet, which is different from a measured width of zero.
  const [chipsWidth, setChipsWidth] = useState<number | null>(null);
  const [sortWidth, setSortWidth] = useState<number | null>(null);
  // What has left the bar leaves its room to the others.
  const measured = {
    width,
    trailingWidth: trailing ? trailingWidth : 0,
    chipsWidth: children ? chipsWidth : null,
    sortWidth,
  };
  // Growing chips take all the spare width and push the sort to the far end; otherwise they keep
  // their content's width and the sort follows right after them.
  const grows = chipsGrow ? styles.grow : styles.shrink;

  // The context gives the visible sort chip and its hidden copy the same size; with two different
  // sizes the measured width would be wrong.
  return (
    <ChipSizeContext value={FILTER_BAR_CHIP_SIZE}>
      <View
        testID={testID}
        {...(held && HIDDEN)}
        onLayout={(event) => setWidth(Math.floor(event.nativeEvent.layout.width))}
        style={[styles.bar, !dense && { minHeight: FILTER_BAR_HEIGHT }, held && styles.held, style]}
      >
        {children ? (
          <ScrollView
            ref={chipsScrollRef}
            horizontal
            showsHorizontalScrollIndicator={false}
            keyboardShouldPersistTaps={keyboardShouldPersistTaps}
            onContentSizeChange={(content) => setChipsWidth(Math.ceil(content))}
            testID={chipsTestID}
            accessibilityRole={chipsAccessibilityRole}
            accessibilityLabel={chipsAccessibilityLabel}
            style={[grows, { marginVertical: -FILTER_BAR_SLOP_OVERFLOW }]}
            contentContainerStyle={[styles.chips, chipsContentStyle]}
          >
            {children}
          </ScrollView>
        ) : (
          <View style={grows} />
        )}
        {sort && (
          <PinnedSort
            sort={sort}
            mode={sortDisplay === 'icon' ? 'icon' : filterBarSortMode(measured)}
            fitWidth={filterBarSortFitWidth(measured)}
          />
        )}
        {sort && sortDisplay === 'fit' && (
          <SortMeasure sort={sort} onWidth={(natural) => setSortWidth(Math.ceil(natural))} />
        )}
        {trailing ? (
          <View
            testID={`${testID}-trailing`}
            onLayout={(event) => setTrailingWidth(Math.ceil(event.nativeEvent.layout.width))}
            style={styles.trailing}
          >
            {trailing}
          </View>
        ) : null}
      </View>
    </ChipSizeContext>
  );
}

/**
 * Draws the sort as an icon or as a chip. In both forms ActionMenu wraps the face and handles the
 * press, so the face itself has no press handler.
 */
function PinnedSort({
  sort,
  mode,
  fitWidth,
}: {
  sort: FilterBarSort;
  mode: FilterBarSortMode;
  fitWidth: number;
}) {
  const { colors } = useTheme();
  const { label, accessibilityLabel, testID, items, onSelect } = sort;
  const trigger = `${testID}-trigger`;
  if (mode === 'icon') {
    return (
      <ActionMenu items={items} onSelect={onSelect} testID={testID}>
        <View
          accessible
          accessibilityRole="button"
          accessibilityLabel={accessibilityLabel}
          accessibilityValue={{ text: label }}
          testID={trigger}
          style={styles.iconBox}
        >
          <View style={[styles.iconCircle, { borderColor: colors.divider }]}>
            <SortIcon size={18} color={colors.textSecondary} />
          </View>
        </View>
      </ActionMenu>
    );
  }
  // 'fit' caps the chip at the computed width and 'shrink' at half of its parent; in any other
  // mode it may take its natural width.
  const cap = mode === 'fit' ? fitWidth : mode === 'shrink' ? '50%' : undefined;
  return (
    <ActionMenu items={items} onSelect={onSelect} testID={testID} style={[styles.sort, { maxWidth: cap }]}>
      <ChipFace
        label={label}
        icon={SortIcon}
        shrink
        accessibilityLabel={accessibilityLabel}
        accessibilityValue={label}
        testID={trigger}
      />
    </ActionMenu>
  );
}

/** An unseen copy of the sort chip tells how wide it would like to be. */
function SortMeasure({ sort, onWidth }: { sort: FilterBarSort; onWidth: (width: number) => void }) {
  // Measuring the visible chip wouldn't work: once capped, it would report the capped width and
  // could never ask for more. This copy is positioned absolutely, so it takes no room in the row,
  // and it leaves out shrink, so its label keeps its full length.
  return (
    <View
      {...HIDDEN}
      testID={`${sort.testID}-measure`}
      onLayout={(event: LayoutChangeEvent) => onWidth(event.nativeEvent.layout.width)}
      style={styles.measure}
    >
      <ChipFace label={sort.label} icon={SortIcon} />
    </View>
  );
}

/**
 * minWidth 0 lets chips and sort become narrower than their contents. The trailing part has
 * flexShrink 0, so the other two give way first. The chips' vertical padding keeps their touch
 * slop inside the scroll view, which would otherwise cut it off.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: CHIP_GAP },
  held: { opacity: 0.5, pointerEvents: 'none' },
  grow: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 0 },
  shrink: { flexGrow: 0, flexShrink: 1, minWidth: 0 },
  chips: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: CHIP_GAP,
    paddingVertical: FILTER_BAR_CHIP_SLOP_Y,
  },
  sort: { flexShrink: 1, minWidth: 0, overflow: 'hidden' },
  measure: { position: 'absolute', top: 0, start: 0, opacity: 0, pointerEvents: 'none' },
  trailing: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: CHIP_GAP,
    flexShrink: 0,
    marginVertical: -FILTER_BAR_BOX_OVERFLOW,
  },
  iconBox: {
    width: FILTER_BAR_SORT_ICON_BOX,
    height: FILTER_BAR_SORT_ICON_BOX,
    marginVertical: -FILTER_BAR_BOX_OVERFLOW,
    alignItems: 'center',
    justifyContent: 'center',
  },
  iconCircle: {
    width: CHIP_HEIGHT.sm,
    height: CHIP_HEIGHT.sm,
    borderRadius: Radius.full,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
