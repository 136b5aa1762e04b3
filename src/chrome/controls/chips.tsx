/*
 * Draws chips in two variants that share ChipContent and surface: Chip handles its own presses,
 * while ChipFace is a plain view for a wrapper that does. Both take their size from the prop or
 * else from ChipSizeContext. looksSelected decides on the filled look for ink and background
 * alike, so the two can't disagree. Chip adds touch slop and the disabled and busy states;
 * ChipFace adds the ability to shrink.
 */
import { createContext, use, type ComponentType } from 'react';
import { StyleSheet, Text, View, type AccessibilityRole } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { CheckIcon, CloseIcon, DropdownIcon, type IconProps } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { selectedFill, selectedInk } from '../../design/rows';
import { withAlpha } from '../../design/sharedStyles';
import type { ThemeColors } from '../../design/theme/palettes';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, MIN_TOUCH_TARGET, Radius, Spacing } from '../../design/theme/tokens';

export type ChipSize = 'lg' | 'md' | 'sm';
/**
 * 'filter' shows a check when selected, 'active' is filled and ends in a cross, 'menu' ends in a
 * dropdown arrow, and 'assist' adds no glyph of its own.
 */
export type ChipKind = 'filter' | 'active' | 'menu' | 'assist';

export const CHIP_HEIGHT: Record<ChipSize, number> = { lg: 40, md: 36, sm: 32 };
export const CHIP_GAP = Spacing.two;
export const SOFT_CHIP_FILL_ALPHA = 0.08;

const GLYPH_SIZE = 18;
const CLOSE_GLYPH_SIZE = 16;

/** The size of the chips below it that name none themselves. */
export const ChipSizeContext = createContext<ChipSize>('md');

/** Widens a chip's touch area to the full target; neighbours meet in the gap without overlapping. */
export function chipHitSlop(size: ChipSize) {
  // Rounded up so that the target is reached: 13 missing gives 7 on each side, not 6.5. The lower
  // bound of 0 keeps a chip taller than the target from getting a negative slop.
  const vertical = Math.max(0, Math.ceil((MIN_TOUCH_TARGET - CHIP_HEIGHT[size]) / 2));
  return { top: vertical, bottom: vertical, left: CHIP_GAP / 2, right: CHIP_GAP / 2 };
}

type Tone = 'outline' | 'soft';

type ContentProps = {
  label: string;
  kind: ChipKind;
  selected: boolean;
  icon?: ComponentType<IconProps>;
  count?: number;
  tone?: Tone;
  shrink?: boolean;
  testID?: string;
};

/**
 * An 'active' chip counts as selected whatever its selected prop says.
 */
const looksSelected = (kind: ChipKind, selected: boolean) => selected || kind === 'active';

/**
 * Returns a fragment, so icon, label, badge and glyph become direct children of the face and its
 * row layout and gap apply to them. A count of zero, or none, draws no badge.
 */
export function ChipContent({ label, kind, selected, icon, count = 0, tone, shrink, testID }: ContentProps) {
  const { colors } = useTheme();
  // ChipFace passes no tone, which gives the same ink as 'outline'.
  const plainInk = tone === 'soft' ? colors.text : colors.textSecondary;
  const ink = looksSelected(kind, selected) ? selectedInk(colors) : plainInk;
  // The check takes the place of the chip's own icon, so a selected filter that has an icon keeps
  // its width.
  const Leading = kind === 'filter' && selected ? CheckIcon : icon;
  return (
    <>
      {Leading && <Leading size={GLYPH_SIZE} color={ink} />}
      <Text
        {...CHROME_TEXT}
        numberOfLines={1}
        testID={shrink && testID ? `${testID}-label` : undefined}
        style={[styles.label, { color: ink }, shrink && styles.shrink]}
      >
        {label}
      </Text>
      {count > 0 && <CountBadge count={count} testID={testID && `${testID}-count`} />}
      {kind === 'menu' && <DropdownIcon size={GLYPH_SIZE} color={ink} />}
      {kind === 'active' && <CloseIcon size={CLOSE_GLYPH_SIZE} color={ink} />}
    </>
  );
}

/** How many there are, beside the word for them. */
export function CountBadge({ count, testID }: { count: number; testID?: string }) {
  const { colors } = useTheme();
  return (
    <View testID={testID} style={[styles.count, { backgroundColor: selectedFill(colors) }]}>
      <Text {...CHROME_TEXT} style={[styles.countText, { color: selectedInk(colors) }]}>
        {count}
      </Text>
    </View>
  );
}

function surface(colors: ThemeColors, filled: boolean, tone: Tone) {
  // Filled is tested first, so a selected soft chip looks like any other selected one. The border
  // turns transparent but isn't removed, so an outline chip doesn't lose its border's width when
  // selected.
  if (filled) return { backgroundColor: selectedFill(colors), borderColor: 'transparent' };
  if (tone === 'soft')
    return { borderWidth: 0, backgroundColor: withAlpha(colors.text, SOFT_CHIP_FILL_ALPHA) };
  return { borderColor: colors.divider };
}

export type ChipProps = {
  label: string;
  onPress?: () => void;
  kind?: ChipKind;
  selected?: boolean;
  size?: ChipSize;
  tone?: Tone;
  icon?: ComponentType<IconProps>;
  count?: number;
  /** Single-choice groups pass "radio". */
  role?: AccessibilityRole;
  disabled?: boolean;
  busy?: boolean;
  expanded?: boolean;
  accessibilityLabel?: string;
  accessibilityHint?: string;
  focusable?: boolean;
  testID?: string;
};

/**
 * A filter is announced as checked or not, under the given role; the other kinds are buttons that
 * report selected. Busy blocks presses just as disabled does, but dims the chip to 0.6, not 0.38.
 * The rest props carry the label, hint and focusable through to Pressable.
 */
export function Chip({
  label,
  onPress,
  kind = 'filter',
  selected = false,
  size,
  tone = 'outline',
  icon,
  count,
  role = 'checkbox',
  disabled = false,
  busy = false,
  expanded,
  testID,
  ...described
}: ChipProps) {
  const { colors } = useTheme();
  const given = use(ChipSizeContext);
  // This is a size name, not a number of pixels; CHIP_HEIGHT turns it into one. An explicit size
  // wins over the context, which is 'md' when no provider is above.
  const height = size ?? given;
  const filled = looksSelected(kind, selected);
  return (
    <Pressable
      {...described}
      testID={testID}
      onPress={onPress}
      disabled={disabled || busy}
      hitSlop={chipHitSlop(height)}
      accessibilityRole={kind === 'filter' ? role : 'button'}
      accessibilityState={{
        ...(kind === 'filter' ? { checked: selected } : { selected: filled }),
        disabled: disabled || busy,
        busy,
        expanded,
      }}
      style={[
        styles.face,
        { minHeight: CHIP_HEIGHT[height] },
        surface(colors, filled, tone),
        disabled && styles.disabled,
        busy && styles.busy,
      ]}
    >
      <ChipContent {...{ label, kind, selected, icon, count, tone, testID }} />
    </Pressable>
  );
}

export type ChipFaceProps = {
  label: string;
  kind?: ChipKind;
  selected?: boolean;
  size?: ChipSize;
  icon?: ComponentType<IconProps>;
  count?: number;
  accessibilityLabel?: string;
  accessibilityValue?: string;
  /** May become narrower than its label, which is then cut. */
  shrink?: boolean;
  testID?: string;
};

/** A chip's face for a caller that takes the presses itself. */
export function ChipFace({
  label,
  kind = 'menu',
  selected = false,
  size,
  icon,
  count,
  accessibilityLabel,
  accessibilityValue,
  shrink = false,
  testID,
}: ChipFaceProps) {
  // Has no hitSlop or press state, so the wrapper decides the touch area. The tone is fixed to
  // 'outline'.
  const { colors } = useTheme();
  const given = use(ChipSizeContext);
  return (
    <View
      accessible
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      accessibilityValue={accessibilityValue === undefined ? undefined : { text: accessibilityValue }}
      testID={testID}
      style={[
        styles.face,
        { minHeight: CHIP_HEIGHT[size ?? given] },
        surface(colors, looksSelected(kind, selected), 'outline'),
        shrink && styles.shrink,
      ]}
    >
      <ChipContent {...{ label, kind, selected, icon, count, shrink, testID }} />
    </View>
  );
}

/**
 * Faces don't shrink by default, so a crowded row scrolls or overflows before it cuts labels. The
 * shrink style comes later in the style array and overrides that; face and label both need it,
 * since the text is cut only if each may become narrower than its content.
 */
const styles = StyleSheet.create({
  face: {
    flexDirection: 'row',
    alignItems: 'center',
    flexShrink: 0,
    gap: 6,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderWidth: 1,
    borderRadius: Radius.lg,
  },
  label: { fontFamily: FontFamily.medium, fontSize: 13 },
  shrink: { flexShrink: 1, minWidth: 0 },
  count: {
    minWidth: 20,
    minHeight: 20,
    paddingHorizontal: 6,
    borderRadius: Radius.full,
    alignItems: 'center',
    justifyContent: 'center',
  },
  countText: { fontFamily: FontFamily.semibold, fontSize: 11 },
  disabled: { opacity: 0.38 },
  busy: { opacity: 0.6 },
});
