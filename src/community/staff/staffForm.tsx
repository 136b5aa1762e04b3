/*
 * Building blocks for staff forms: a sheet with a scrolling body and a fixed footer, a radio
 * group, and a labelled text field. The sheet takes its fields as children and its two buttons as
 * plain data. Nothing here holds form state: values, errors and disabled flags come in as props,
 * and changes go out through callbacks.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View, type TextInputProps } from 'react-native';

import { AppSheet } from '../../chrome/sheets/AppSheet';
import { Pressable } from '../../design/Pressable';
import { CheckboxRow } from '../../design/rows';
import { TextInput } from '../../design/textInput';
import { useTheme } from '../../design/theme/ThemeProvider';
import { INPUT_FONT_SIZE, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';

type Choice = { label: string; onPress: () => void; disabled: boolean };

/** A sheet that staff fill in: its fields scroll, its two buttons stay in reach. */
export function StaffFormSheet({
  locale,
  visible,
  onClose,
  onClosedByLink,
  title,
  children,
  error,
  cancel,
  confirm,
  testID,
}: {
  locale: LocaleCode;
  visible: boolean;
  onClose: () => void;
  /**
   * Separate from `onClose`, so a caller can treat the two ways of closing differently, for
   * example by keeping a draft in one case and dropping it in the other.
   */
  onClosedByLink: () => void;
  title: string;
  children: ReactNode;
  /**
   * Null, undefined and an empty string all draw no error line.
   */
  error?: string | null;
  cancel: Choice;
  /**
   * Only the confirming button can be destructive, which turns its fill from the accent colour to
   * the danger colour.
   */
  confirm: Choice & { destructive?: boolean };
  testID: string;
}) {
  const { colors } = useTheme();
  // The error and the buttons come after the ScrollView, not inside it, so an error stays visible
  // however far the fields are scrolled. "handled" lets a tap on a button or radio work at once
  // while the keyboard is open, instead of only closing the keyboard.
  return (
    <AppSheet locale={locale} keyboard {...{ visible, onClose, onClosedByLink, testID }}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.scroll}
        contentContainerStyle={styles.fields}
      >
        <Text accessibilityRole="header" style={[Type.h3, { color: colors.text }]}>
          {title}
        </Text>
        {children}
      </ScrollView>
      {error ? (
        <Text accessibilityLiveRegion="polite" style={[Type.small, styles.error, { color: colors.danger }]}>
          {error}
        </Text>
      ) : null}
      <View style={styles.buttons}>
        <FormButton {...cancel} />
        <FormButton {...confirm} filled />
      </View>
    </AppSheet>
  );
}

/**
 * Draws cancel plain and confirm filled. The press effect belongs to the filled look only.
 * `dimmed` comes last in the style list, so its opacity of 0.5 wins over the 1 that a filled
 * button sets when it is not pressed.
 */
function FormButton({
  label,
  onPress,
  disabled,
  filled = false,
  destructive = false,
}: Choice & { filled?: boolean; destructive?: boolean }) {
  const { colors } = useTheme();
  return (
    <Pressable
      haptic="tap"
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        filled && {
          backgroundColor: destructive ? colors.danger : colors.accent,
          opacity: pressed ? 0.85 : 1,
        },
        disabled && styles.dimmed,
      ]}
    >
      <Text
        style={[Type.smallSemibold, styles.buttonLabel, { color: filled ? colors.onAccent : colors.text }]}
      >
        {label}
      </Text>
    </Pressable>
  );
}

/** One of several, each with its label. */
export function StaffRadios<Value extends string>({
  label,
  values,
  labelOf,
  chosen,
  onChoose,
  disabled,
}: {
  label: string;
  /**
   * Each value is also the React key of its row, so the list must not repeat one.
   */
  values: readonly Value[];
  labelOf: (value: Value) => string;
  /**
   * Null, or a string that is not among `values`, leaves every radio unchecked.
   */
  chosen: string | null;
  onChoose: (value: Value) => void;
  disabled: boolean;
}) {
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel={label}>
      <StaffFieldLabel>{label}</StaffFieldLabel>
      {values.map((value) => (
        <CheckboxRow
          key={value}
          role="radio"
          checked={value === chosen}
          onChange={() => onChoose(value)}
          disabled={disabled}
        >
          {labelOf(value)}
        </CheckboxRow>
      ))}
    </View>
  );
}

export function StaffFieldLabel({ children }: { children: string }) {
  const { colors } = useTheme();
  return <Text style={[Type.subMedium, { color: colors.text }]}>{children}</Text>;
}

/** A field under its label, which is also what a screen reader calls it. */
export function StaffField({
  label,
  hint,
  invalid = false,
  ...input
}: TextInputProps & { label: string; hint?: string; invalid?: boolean }) {
  // The order of props matters below. `input` is spread after the accessibility props and the
  // placeholder colour, so a caller can override those, but before `style`, so a `style` from the
  // caller has no effect. `invalid` only recolours the border; the words about the problem have to
  // come from elsewhere.
  const { colors } = useTheme();
  return (
    <View style={styles.field}>
      <StaffFieldLabel>{label}</StaffFieldLabel>
      <TextInput
        accessibilityLabel={label}
        accessibilityHint={hint}
        placeholderTextColor={colors.textMuted}
        {...input}
        style={[
          styles.input,
          input.multiline && styles.multiline,
          { color: colors.text, borderColor: invalid ? colors.danger : colors.border },
        ]}
      />
      {hint !== undefined && <Text style={[Type.small, { color: colors.textMuted }]}>{hint}</Text>}
    </View>
  );
}

/**
 * `scroll` does not grow but may shrink: a short form keeps its own height, a long one gives way
 * to the footer and scrolls. The buttons wrap onto a second line when long labels do not fit side
 * by side. In `input`, `fontSize` has to follow the spread of `Type.body` to override its size.
 */
const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  fields: { gap: Spacing.three, paddingHorizontal: Spacing.four },
  error: { paddingHorizontal: Spacing.four },
  buttons: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    gap: Spacing.two,
    paddingHorizontal: Spacing.four,
  },
  button: {
    maxWidth: '100%',
    minHeight: MIN_TOUCH_TARGET,
    justifyContent: 'center',
    paddingHorizontal: Spacing.three,
    borderRadius: Radius.full,
  },
  buttonLabel: { textAlign: 'center' },
  dimmed: { opacity: 0.5 },
  field: { gap: Spacing.one },
  input: {
    ...Type.body,
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.three,
    paddingVertical: Spacing.two,
    borderWidth: 1,
    borderRadius: Radius.lg,
    fontSize: INPUT_FONT_SIZE,
  },
  multiline: { minHeight: 96, maxHeight: 180, textAlignVertical: 'top' },
});
