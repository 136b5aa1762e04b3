import { StyleSheet, Text, type StyleProp, type ViewStyle } from 'react-native';

import { CHROME_TEXT } from './chromeText';
import { Pressable } from './Pressable';
import { useTheme } from './theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET } from './theme/tokens';

/** A button that is only its label. */
export function TextButton({
  label,
  onPress,
  role = 'button',
  accessibilityLabel,
  disabled = false,
  color,
  underlined = false,
  centred = false,
  numberOfLines,
  pressedStyle,
  style,
  testID,
}: {
  label: string;
  onPress: () => void;
  role?: 'button' | 'link';
  accessibilityLabel?: string;
  disabled?: boolean;
  color?: string;
  underlined?: boolean;
  centred?: boolean;
  numberOfLines?: number;
  /** In place of the ripple. */
  pressedStyle?: ViewStyle;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}) {
  const { colors } = useTheme();
  const ink = disabled ? colors.textMuted : (color ?? colors.text);
  return (
    <Pressable
      ripple={pressedStyle ? 'none' : 'bounded'}
      accessibilityRole={role}
      accessibilityLabel={accessibilityLabel}
      accessibilityState={disabled ? { disabled } : undefined}
      onPress={disabled ? undefined : onPress}
      testID={testID}
      style={({ pressed }) => [styles.button, centred && styles.centred, style, pressed && pressedStyle]}
    >
      <Text
        {...CHROME_TEXT}
        numberOfLines={numberOfLines}
        style={[
          styles.label,
          underlined && styles.underlined,
          centred && styles.centredLabel,
          { color: ink },
        ]}
      >
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { alignSelf: 'flex-start', minHeight: MIN_TOUCH_TARGET, justifyContent: 'center' },
  label: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
  centred: { alignItems: 'center' },
  centredLabel: { textAlign: 'center' },
  underlined: { textDecorationLine: 'underline' },
});
