import type { Ref } from 'react';
import {
  ActivityIndicator,
  StyleSheet,
  Text,
  View,
  type TextInput as PlatformTextInput,
  type TextInputProps,
} from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { Pressable } from '../../design/Pressable';
import { actionFill, actionLabel } from '../../design/sharedStyles';
import { TextInput } from '../../design/textInput';
import { useTheme } from '../../design/theme/ThemeProvider';
import {
  FontFamily,
  FontSize,
  INPUT_FONT_SIZE,
  MIN_TOUCH_TARGET,
  Radius,
  Spacing,
} from '../../design/theme/tokens';
import type { HapticKind } from '../../device/haptics';

export const HELP_MESSAGE_MIN_HEIGHT = 120;

export function HelpField({
  label,
  multiline = false,
  fieldRef,
  ...input
}: Pick<
  TextInputProps,
  'value' | 'onChangeText' | 'maxLength' | 'keyboardType' | 'autoCapitalize' | 'testID'
> & {
  label: string;
  multiline?: boolean;
  fieldRef?: Ref<PlatformTextInput>;
}) {
  const { colors } = useTheme();
  return (
    <View style={styles.field}>
      <Text style={[styles.fieldLabel, { color: colors.text }]}>{label}</Text>
      <TextInput
        {...input}
        ref={fieldRef}
        multiline={multiline}
        accessibilityLabel={label}
        style={[
          styles.input,
          multiline && styles.message,
          { color: colors.text, borderColor: colors.border },
        ]}
      />
    </View>
  );
}

export function HelpPrimary({
  label,
  onPress,
  disabled = false,
  busy = false,
  onRefused,
  haptic,
  testID,
}: {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  busy?: boolean;
  /** Answers a press while the button is disabled, to say what is missing. */
  onRefused?: () => void;
  haptic?: HapticKind;
  testID?: string;
}) {
  const { colors } = useTheme();
  const off = disabled || busy;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled: off, busy }}
      // Where it isn't given, the state above tells a screen reader.
      disabled={(off && !onRefused) || undefined}
      onPress={off ? onRefused : onPress}
      haptic={haptic}
      testID={testID}
      style={({ pressed }) => [styles.primary, actionFill(colors, pressed && !off), off && styles.off]}
    >
      {busy ? (
        <ActivityIndicator color={actionLabel(colors).color} />
      ) : (
        <Text {...CHROME_TEXT} style={[styles.primaryLabel, actionLabel(colors)]}>
          {label}
        </Text>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  field: { gap: Spacing.one },
  fieldLabel: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
  input: {
    minHeight: MIN_TOUCH_TARGET,
    borderWidth: 1,
    borderRadius: Radius.lg,
    padding: Spacing.two,
    fontFamily: FontFamily.regular,
    fontSize: INPUT_FONT_SIZE,
  },
  message: { minHeight: HELP_MESSAGE_MIN_HEIGHT, textAlignVertical: 'top' },
  primary: {
    minHeight: MIN_TOUCH_TARGET,
    borderRadius: Radius.lg,
    paddingHorizontal: Spacing.four,
    alignItems: 'center',
    justifyContent: 'center',
  },
  off: { opacity: 0.6 },
  primaryLabel: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub },
});
