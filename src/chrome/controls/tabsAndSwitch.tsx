/*
 * Themed controls for making a choice: a row of underlined tabs, a switch and a round tick. None
 * of them holds state; the caller passes the current value and gets changes through its own
 * handlers. They share one ink for what is selected, taken from `selectedInk`, and the tabs and
 * the switch share the same dimming when disabled.
 */
import { StyleSheet, Switch, Text, View, type SwitchProps } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { HIDDEN } from '../../design/ghosts';
import { CheckIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { selectedInk } from '../../design/rows';
import { HAIRLINE, withAlpha } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing } from '../../design/theme/tokens';
import { switchThumb } from '../../device/switchThumb';

/**
 * Thins only the track of a switch that is on; its thumb takes the same ink at full strength.
 */
export const SWITCH_ON_TRACK_ALPHA = 0.38;
export const CHECK_DISC_SIZE = 24;

/**
 * `testID` doubles as the React key, so it must be unique in the row, as must `value`, or two tabs
 * would read as selected.
 */
export type UnderlineTab<T extends string = string> = { value: T; label: string; testID: string };

export function UnderlineTabs<T extends string>({
  tabs,
  value,
  onChange,
  disabled = false,
  accessibilityLabel,
  testID,
}: {
  tabs: readonly UnderlineTab<T>[];
  value: T;
  onChange: (value: T) => void;
  disabled?: boolean;
  accessibilityLabel?: string;
  testID?: string;
}) {
  const { colors } = useTheme();
  return (
    <View
      accessibilityRole="tablist"
      accessibilityLabel={accessibilityLabel}
      testID={testID}
      style={[styles.tabs, { borderBottomColor: colors.border }]}
    >
      {tabs.map((tab) => {
        const selected = tab.value === value;
        const ink = selected ? selectedInk(colors) : colors.textMuted;
        // The indicator is drawn under every tab and only coloured under the selected one, so
        // labels don't shift when the choice moves. Its test id exists only while selected, which
        // lets a test find the chosen tab.
        return (
          <Pressable
            key={tab.testID}
            testID={tab.testID}
            accessibilityRole="tab"
            accessibilityState={{ selected, disabled }}
            disabled={disabled}
            onPress={() => {
              // A press on the current tab does nothing, so `onChange` always means a different
              // value.
              if (!selected) onChange(tab.value);
            }}
            style={styles.tab}
          >
            <Text
              {...CHROME_TEXT}
              numberOfLines={2}
              style={[styles.tabLabel, { color: ink }, disabled && styles.disabled]}
            >
              {tab.label}
            </Text>
            <View
              testID={selected ? `${tab.testID}-indicator` : undefined}
              style={[styles.indicator, selected && { backgroundColor: ink }]}
            />
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * A caller's colours replace the theme's one by one. They are taken out of `given` so that an
 * undefined one can't undo the defaults, and the caller's style comes last, so it can override the
 * dimming.
 */
export function AppSwitch({ style, trackColor, thumbColor, ...given }: SwitchProps) {
  const { colors, mode } = useTheme();
  const on = selectedInk(colors);
  // An explicit `disabled`, even false, wins over the accessibility state. This value only decides
  // the dimming; the switch itself still gets both props as given.
  const disabled = given.disabled ?? given.accessibilityState?.disabled;
  return (
    <Switch
      accessible
      {...given}
      trackColor={
        trackColor ?? { false: withAlpha(colors.textMuted, 0.5), true: withAlpha(on, SWITCH_ON_TRACK_ALPHA) }
      }
      {...switchThumb(
        thumbColor ?? (given.value === true ? on : mode === 'dark' ? colors.textSecondary : colors.surface),
      )}
      style={[disabled === true && styles.disabled, style]}
    />
  );
}

/** The round tick of a selectable row; the row itself says what is selected. */
export function CheckDisc({
  on,
  size = CHECK_DISC_SIZE,
  testID,
}: {
  on: boolean;
  size?: number;
  testID?: string;
}) {
  const { colors } = useTheme();
  const ink = selectedInk(colors);
  // The border stays when the disc is filled, so its size is the same on and off. The tick has the
  // background's colour and scales with the disc: 24 * 0.62 = 14.88, rounded to 15.
  return (
    <View
      {...HIDDEN}
      testID={testID}
      style={[
        styles.disc,
        { width: size, height: size, borderRadius: size / 2, borderColor: on ? ink : colors.border },
        on && { backgroundColor: ink },
      ]}
    >
      {on && <CheckIcon size={Math.round(size * 0.62)} color={colors.background} />}
    </View>
  );
}

/**
 * Tabs share the width equally and set their content at the bottom, so the indicators line up on
 * the row's border even if one label takes two lines and another takes one.
 */
const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', borderBottomWidth: HAIRLINE },
  tab: { flex: 1, minHeight: MIN_TOUCH_TARGET, justifyContent: 'flex-end' },
  tabLabel: {
    textAlign: 'center',
    fontSize: FontSize.small,
    fontFamily: FontFamily.semibold,
    paddingHorizontal: Spacing.one,
    paddingBottom: Spacing.two,
  },
  indicator: { height: 2 },
  disabled: { opacity: 0.38 },
  disc: { flexShrink: 0, borderWidth: 1.5, alignItems: 'center', justifyContent: 'center' },
});
