/*
 * Draws the rows of lists and of choices, and gives the colours that mark something as selected.
 * Both kinds of row are controlled from outside: ListRow passes presses on, and CheckboxRow
 * reports the value it would change to and waits for new props. One part of a row is the press
 * area, and other content may stand beside it, so a control in that content gets its own presses.
 * The fixed heights are minimums, so a row can grow with its text.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View, type AccessibilityRole, type StyleProp, type ViewStyle } from 'react-native';

import { CheckIcon } from './icons';
import { Pressable, type AppPressableProps } from './Pressable';
import { withAlpha } from './sharedStyles';
import { RAIL_GEOMETRY } from './tables/metrics';
import type { ThemeColors } from './theme/palettes';
import { useTheme } from './theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing, Type } from './theme/tokens';

export const SELECTED_FILL_ALPHA = 0.12;
export const LIST_ROW_MIN_HEIGHT = RAIL_GEOMETRY.phoneRow.minHeightPx;
export const LIST_AD_ROW_PX = LIST_ROW_MIN_HEIGHT.twoLine;
export const LIST_DIVIDER_WIDTH = RAIL_GEOMETRY.phoneRow.dividerPx;

export function selectedInk(colors: ThemeColors): string {
  return colors.text;
}

/**
 * The colour has to be six-digit hex: #102030 becomes rgba(16, 32, 48, 0.12), while withAlpha
 * returns any other notation unchanged, which would fill at full strength.
 */
export function selectedFill(colors: ThemeColors): string {
  return withAlpha(colors.text, SELECTED_FILL_ALPHA);
}

export function ListDivider() {
  const { colors } = useTheme();
  return (
    <View style={{ height: LIST_DIVIDER_WIDTH, alignSelf: 'stretch', backgroundColor: colors.divider }} />
  );
}

export type ListRowProps = {
  title: string;
  supporting?: ReactNode;
  leading?: ReactNode;
  accessory?: ReactNode;
  /** Stands outside the row's own press area: a switch, a button. */
  trailing?: ReactNode;
  onPress?: () => void;
  onLongPress?: () => void;
  accessibilityRole?: AccessibilityRole;
  accessibilityLabel?: string;
  accessibilityHint?: string;
  /** Wins over everything that the row would give its body. */
  bodyProps?: AppPressableProps;
  titleLines?: number;
  supportingLines?: number;
  last?: boolean;
  divider?: boolean;
  inset?: boolean;
  /**
   * Dims the whole row but is handed only to the body; a control in trailing has to be disabled by
   * the caller.
   */
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/**
 * A row with onPress has the button role by default; one with only onLongPress has none unless the
 * caller names it. That default reads onPress, which must therefore come earlier in the parameter
 * list.
 */
export function ListRow({
  title,
  supporting,
  leading,
  accessory,
  trailing,
  onPress,
  onLongPress,
  accessibilityRole = onPress && 'button',
  accessibilityLabel,
  accessibilityHint,
  bodyProps,
  titleLines = 2,
  supportingLines = 1,
  last = false,
  divider = true,
  inset = false,
  disabled = false,
  style,
  testID,
}: ListRowProps) {
  const { colors } = useTheme();
  const part = (name: string) => testID && `${testID}-${name}`;

  // A supporting string is wrapped in Text, as React Native requires; another node is placed as it
  // is. An empty string becomes null, and the row then also takes the one-line height.
  const content = (
    <>
      {leading}
      <View style={styles.text}>
        <Text numberOfLines={titleLines} style={[styles.title, { color: colors.text }]}>
          {title}
        </Text>
        {typeof supporting === 'string' && supporting ? (
          <Text numberOfLines={supportingLines} style={[Type.small, { color: colors.textSecondary }]}>
            {supporting}
          </Text>
        ) : (
          supporting || null
        )}
      </View>
      {accessory ? (
        <View testID={part('accessory')} style={styles.accessory}>
          {accessory}
        </View>
      ) : null}
    </>
  );

  // Goes to both kinds of body, so label and testID don't depend on whether the row can be
  // pressed. An enabled row leaves aria-disabled out instead of setting it to false.
  const described = {
    accessibilityLabel,
    accessibilityHint,
    'aria-disabled': disabled || undefined,
    testID: part('body'),
  };

  // In the pressable body bodyProps is spread last, so a style in it replaces styles.body whole
  // instead of adding to it.
  return (
    <View
      testID={testID}
      style={[
        styles.row,
        supporting ? styles.twoLine : styles.oneLine,
        divider && !last && { borderBottomWidth: LIST_DIVIDER_WIDTH, borderBottomColor: colors.divider },
        inset && styles.inset,
        disabled && styles.disabled,
        style,
      ]}
    >
      {onPress || onLongPress || bodyProps?.onLongPress ? (
        <Pressable
          onPress={onPress}
          onLongPress={onLongPress}
          disabled={disabled}
          accessibilityRole={accessibilityRole}
          style={styles.body}
          {...described}
          {...bodyProps}
        >
          {content}
        </Pressable>
      ) : (
        <View accessibilityRole={accessibilityRole} style={styles.body} {...described}>
          {content}
        </View>
      )}
      {trailing ? (
        <View testID={part('trailing')} style={styles.trailing}>
          {trailing}
        </View>
      ) : null}
    </View>
  );
}

/**
 * Richer content lies outside the pressable box, so its words don't name the control;
 * accessibilityLabel has to do that.
 */
export function CheckboxRow({
  checked,
  onChange,
  children,
  accessibilityLabel,
  role = 'checkbox',
  disabled = false,
  testID,
}: {
  checked: boolean;
  onChange: (checked: boolean) => void;
  /** A text is the label and part of the press area; richer content stands beside the box. */
  children: ReactNode;
  accessibilityLabel?: string;
  /**
   * Also shapes the box: a radius of 10, half of BOX, makes the radio round.
   */
  role?: 'checkbox' | 'radio';
  disabled?: boolean;
  testID?: string;
}) {
  const { colors } = useTheme();
  const control = {
    role,
    'aria-checked': checked,
    'aria-disabled': disabled,
    accessibilityLabel,
    disabled,
    // Nothing is stored here: until the parent passes a new checked, the box stays as it was. A
    // checked radio reports false when pressed, and the parent decides what that means.
    onPress: () => onChange(!checked),
    testID,
  };
  const box = (
    <View
      style={[
        styles.box,
        { borderRadius: role === 'radio' ? 10 : 4, borderColor: colors.border },
        checked && { borderColor: selectedInk(colors), backgroundColor: selectedInk(colors) },
      ]}
    >
      {checked && <CheckIcon size={14} color={colors.background} />}
    </View>
  );

  if (typeof children === 'string') {
    return (
      <Pressable {...control} style={[styles.checkRow, disabled && styles.disabled]}>
        {box}
        <Text style={[Type.small, styles.fill, { color: colors.text }]}>{children}</Text>
      </Pressable>
    );
  }
  return (
    <View style={[styles.checkRow, disabled && styles.disabled]}>
      <Pressable {...control} style={[styles.boxArea, disabled && styles.disabled]}>
        {box}
      </Pressable>
      <View style={styles.fill}>{children}</View>
    </View>
  );
}

const BOX = 20;
/**
 * Negative: with a touch target of 44 it is (20 - 44) / 2 = -12 on each side, so the area takes up
 * 44 - 24 = 20 in the layout, just the box.
 */
const BOX_MARGIN = (BOX - MIN_TOUCH_TARGET) / 2;

/**
 * In body and text the zero minWidth lets long text give way to the accessory and trailing parts,
 * which don't shrink. The stretch makes the press area as high as the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two },
  oneLine: { minHeight: LIST_ROW_MIN_HEIGHT.oneLine },
  twoLine: { minHeight: LIST_ROW_MIN_HEIGHT.twoLine },
  inset: { paddingHorizontal: Spacing.three },
  disabled: { opacity: 0.5 },
  body: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    minWidth: 0,
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    paddingVertical: RAIL_GEOMETRY.phoneRow.paddingVerticalPx,
  },
  text: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 0, gap: Spacing.half },
  title: { fontFamily: FontFamily.medium, fontSize: FontSize.sub },
  accessory: { flexDirection: 'row', alignItems: 'center', gap: Spacing.one, flexShrink: 0 },
  trailing: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two, flexShrink: 0 },
  checkRow: {
    minHeight: MIN_TOUCH_TARGET,
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
  },
  fill: { flex: 1 },
  box: { width: BOX, height: BOX, borderWidth: 2, alignItems: 'center', justifyContent: 'center' },
  // A browser knows no hit slop: the area has its full size, and its margins give the room back.
  boxArea: {
    width: MIN_TOUCH_TARGET,
    height: MIN_TOUCH_TARGET,
    margin: BOX_MARGIN,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
