import type { Ref } from 'react';
import { StyleSheet, View, type TextInput as PlatformTextInput, type TextInputProps } from 'react-native';

import { HIDDEN } from '../design/ghosts';
import { CloseIcon, SearchIcon } from '../design/icons';
import { Pressable } from '../design/Pressable';
import { TextInput } from '../design/textInput';
import { useTheme } from '../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../design/theme/tokens';

type SearchFieldProps = TextInputProps & {
  ref?: Ref<PlatformTextInput>;
  label: string;
  /** A button that empties the field. */
  clear?: { label: string; onPress: () => void };
};

/** A line to search in. What it searches stands in the field while it is empty. */
export function SearchField({ label, placeholder = label, clear, style, ...input }: SearchFieldProps) {
  const { colors } = useTheme();
  return (
    <View style={[styles.box, { borderColor: colors.border, backgroundColor: colors.surface }, style]}>
      <SearchIcon size={20} color={colors.textSecondary} />
      <TextInput
        {...input}
        placeholder={placeholder}
        placeholderTextColor={colors.textMuted}
        accessibilityLabel={label}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        style={[styles.field, { color: colors.text }]}
      />
      {clear && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={clear.label}
          {...(!input.value && HIDDEN)}
          disabled={!input.value}
          ripple="borderless"
          onPress={clear.onPress}
          style={[styles.clear, !input.value && styles.unseen]}
        >
          <CloseIcon size={24} color={colors.textSecondary} />
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
    minHeight: MIN_TOUCH_TARGET,
    paddingStart: Spacing.three,
    borderWidth: 1,
    borderRadius: Radius.lg,
  },
  field: {
    ...Type.sub,
    flex: 1,
    minWidth: 0,
    alignSelf: 'stretch',
    paddingVertical: 0,
    paddingEnd: Spacing.three,
    // The cursor shows the focus, and the box has a frame already. Browsers ignore the width of their own ring.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  clear: {
    width: MIN_TOUCH_TARGET,
    height: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
  },
  unseen: { opacity: 0 },
});
