/*
 * Renders a label, an input and the error text below it as one block for forms. Colours come from
 * the theme, sizes mostly from shared tables and tokens, and a form inside a sheet gets its own
 * vertical padding.
 */
import { StyleSheet, Text, View } from 'react-native';

import { AUTH_NATIVE_SHELL } from '../design/tables/surfaces';
import { TextInput, type AppTextInputProps } from '../design/textInput';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, INPUT_FONT_SIZE, MIN_TOUCH_TARGET, Radius, Spacing } from '../design/theme/tokens';
import { useAuthInSheet } from './formShell';
import { FieldError } from './formTexts';

type FieldProps = AppTextInputProps & { label: string; error?: string | null };

/** A labelled text field. What it doesn't know itself goes on to the input. */
export function Field({ label, error, placeholder, style, ...input }: FieldProps) {
  const { colors } = useTheme();
  const inSheet = useAuthInSheet();
  // The caller's props are spread after the label, placeholder and placeholder colour and can
  // replace them; its style is taken out and comes last, so it wins over the styles here without
  // removing them.
  return (
    <View style={styles.field}>
      <Text style={[styles.label, { color: colors.textSecondary }]}>{label}</Text>
      <TextInput
        accessibilityLabel={label}
        placeholder={placeholder === label ? undefined : placeholder}
        placeholderTextColor={colors.textMuted}
        {...input}
        style={[
          styles.input,
          inSheet && styles.inSheet,
          {
            color: colors.text,
            backgroundColor: colors.surface,
            borderColor: error ? colors.danger : colors.border,
          },
          style,
        ]}
      />
      <FieldError problem={error} />
    </View>
  );
}

const { input, fieldLabelSizePx } = AUTH_NATIVE_SHELL;

/**
 * The font size never falls below INPUT_FONT_SIZE, whatever the table says. The padding of inSheet
 * takes effect only because it follows input in the style list.
 */
const styles = StyleSheet.create({
  field: { gap: Spacing.one },
  label: { fontFamily: FontFamily.medium, fontSize: fieldLabelSizePx },
  input: {
    minHeight: MIN_TOUCH_TARGET,
    borderWidth: 1,
    borderRadius: Radius.md,
    paddingVertical: input.paddingPx.vertical,
    paddingHorizontal: input.paddingPx.horizontal,
    fontFamily: FontFamily.regular,
    fontSize: Math.max(INPUT_FONT_SIZE, input.fontSizePx),
  },
  inSheet: { paddingVertical: 11 },
});
