import { useState, type ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, Text, type ViewStyle } from 'react-native';

import { Pressable } from '../design/Pressable';
import { actionFill, actionFillDisabled, actionLabel, actionLabelDisabled } from '../design/sharedStyles';
import { AUTH_NATIVE_SHELL } from '../design/tables/surfaces';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, MIN_TOUCH_TARGET, Radius } from '../design/theme/tokens';
import { useAuthInSheet } from './formShell';

/** Buttons in a sheet are a little shorter; the slop keeps their touch area whole. */
export const SHEET_BUTTON_HEIGHT = 44;
const SLOP = Math.ceil((MIN_TOUCH_TARGET - SHEET_BUTTON_HEIGHT) / 2);
export const SHEET_BUTTON_SLOP = { top: SLOP, bottom: SLOP } as const;

type ButtonProps = {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  busy?: boolean;
  testID?: string;
};

/** The one filled button of a form. */
export function PrimaryButton(props: ButtonProps) {
  const { colors } = useTheme();
  const { label, disabled = false, busy = false } = props;
  const off = disabled && !busy;
  return (
    <FormButton
      {...props}
      look={(pressed) => (off ? actionFillDisabled(colors) : actionFill(colors, pressed))}
    >
      {busy ? (
        <ActivityIndicator color={colors.background} />
      ) : (
        <Text style={[styles.label, off ? actionLabelDisabled(colors) : actionLabel(colors)]}>{label}</Text>
      )}
    </FormButton>
  );
}

/** Signs in through an outside provider, or by another way than the form's own. */
export function OAuthButton({ icon, ...props }: ButtonProps & { icon?: ReactNode }) {
  const { colors } = useTheme();
  return (
    <OutlinedButton {...props} fill={colors.surface}>
      {props.busy ? (
        <ActivityIndicator color={colors.text} />
      ) : (
        <>
          {icon}
          <Text style={[styles.label, styles.providerLabel, { color: colors.text }]}>{props.label}</Text>
        </>
      )}
    </OutlinedButton>
  );
}

export function SecondaryButton(props: Omit<ButtonProps, 'busy'>) {
  const { colors } = useTheme();
  return (
    <OutlinedButton {...props} fill="transparent">
      <Text style={[styles.label, { color: colors.text }]}>{props.label}</Text>
    </OutlinedButton>
  );
}

export function LinkButton({ label, onPress, disabled = false, busy = false, testID }: ButtonProps) {
  const { colors } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled: disabled || busy, busy }}
      disabled={disabled || busy}
      onPress={onPress}
      testID={testID}
      style={styles.link}
    >
      {busy ? (
        <ActivityIndicator color={colors.accent} />
      ) : (
        <Text style={[styles.linkLabel, { color: disabled ? colors.textMuted : colors.accent }]}>
          {label}
        </Text>
      )}
    </Pressable>
  );
}

function OutlinedButton({ fill, ...props }: ButtonProps & { fill: string; children: ReactNode }) {
  const { colors } = useTheme();
  const look = (pressed: boolean) => [
    styles.outlined,
    { borderColor: colors.border, backgroundColor: pressed ? colors.surfaceElevated : fill },
    props.disabled && styles.dimmed,
  ];
  return <FormButton {...props} look={look} />;
}

type Look = ViewStyle | false | undefined | Look[];

function FormButton({
  label,
  onPress,
  disabled = false,
  busy = false,
  testID,
  look,
  children,
}: ButtonProps & { look: (pressed: boolean) => Look; children: ReactNode }) {
  const inSheet = useAuthInSheet();
  // A large label takes more room than the spinner in its place: nothing may move under the finger.
  const [height, setHeight] = useState(0);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled: disabled || busy, busy }}
      disabled={disabled || busy}
      onPress={onPress}
      hitSlop={inSheet ? SHEET_BUTTON_SLOP : undefined}
      testID={testID}
      onLayout={({ nativeEvent }) => {
        if (!busy) setHeight(nativeEvent.layout.height);
      }}
      style={({ pressed }) => [
        styles.button,
        inSheet && styles.sheetButton,
        look(pressed),
        busy && [styles.dimmed, height > 0 && { minHeight: height }],
      ]}
    >
      {children}
    </Pressable>
  );
}

const { button } = AUTH_NATIVE_SHELL;

const styles = StyleSheet.create({
  button: {
    alignSelf: 'stretch',
    minHeight: Math.max(MIN_TOUCH_TARGET, button.minHeightPx),
    paddingVertical: button.paddingPx.vertical,
    paddingHorizontal: button.paddingPx.horizontal,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.md,
  },
  sheetButton: { minHeight: SHEET_BUTTON_HEIGHT, paddingVertical: 11 },
  outlined: { borderWidth: 1, flexDirection: 'row', gap: 10 },
  dimmed: { opacity: 0.5 },
  label: {
    flexShrink: 1,
    fontFamily: FontFamily.semibold,
    fontSize: button.fontSizePx,
    textAlign: 'center',
  },
  providerLabel: { fontFamily: FontFamily.medium },
  link: { minHeight: MIN_TOUCH_TARGET, justifyContent: 'center' },
  linkLabel: { fontFamily: FontFamily.medium, fontSize: button.fontSizePx },
});
