import { createContext, use } from 'react';
import { ActivityIndicator, StyleSheet, Text } from 'react-native';

import { Pressable } from '../design/Pressable';
import { actionFill, actionFillDisabled, actionLabel, actionLabelDisabled } from '../design/sharedStyles';
import { AUTH_NATIVE_SHELL } from '../design/tables/surfaces';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, MIN_TOUCH_TARGET, Radius } from '../design/theme/tokens';

const { button } = AUTH_NATIVE_SHELL;

/** Buttons in a sheet are a little shorter; the slop keeps their touch area whole. */
export const SHEET_BUTTON_HEIGHT = 44;
const SLOP = Math.ceil((MIN_TOUCH_TARGET - SHEET_BUTTON_HEIGHT) / 2);
export const SHEET_BUTTON_SLOP = { top: SLOP, bottom: SLOP } as const;

/** True inside a sheet that carries a form. */
export const FormInSheetContext = createContext(false);

export function PrimaryButton({
  label,
  onPress,
  disabled = false,
  busy = false,
  testID,
}: {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  busy?: boolean;
  testID?: string;
}) {
  const { colors } = useTheme();
  const inSheet = use(FormInSheetContext);
  const off = disabled && !busy;

  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={busy}
      aria-disabled={disabled || busy}
      disabled={disabled || busy}
      onPress={onPress}
      hitSlop={inSheet ? SHEET_BUTTON_SLOP : undefined}
      testID={testID}
      style={({ pressed }) => [
        styles.button,
        inSheet && styles.inSheet,
        off ? actionFillDisabled(colors) : actionFill(colors, pressed),
        busy && styles.busy,
      ]}
    >
      {busy ? (
        <ActivityIndicator color={colors.background} />
      ) : (
        <Text style={[styles.label, off ? actionLabelDisabled(colors) : actionLabel(colors)]}>{label}</Text>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    alignSelf: 'stretch',
    minHeight: Math.max(button.minHeightPx, MIN_TOUCH_TARGET),
    paddingVertical: button.paddingPx.vertical,
    paddingHorizontal: button.paddingPx.horizontal,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.md,
  },
  inSheet: { minHeight: SHEET_BUTTON_HEIGHT, paddingVertical: 11 },
  busy: { opacity: 0.5 },
  label: { fontFamily: FontFamily.semibold, fontSize: button.fontSizePx, textAlign: 'center' },
});
