import { StyleSheet, View, type TextInput as PlatformTextInput, type TextInputProps } from 'react-native';

import { SearchIcon } from '../../design/icons';
import { TextInput } from '../../design/textInput';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';

/** A line to search in. What it searches stands in the field while it is empty. */
export function SearchField({
  label,
  style,
  ...input
}: TextInputProps & { label: string; ref?: React.Ref<PlatformTextInput> }) {
  const { colors } = useTheme();
  return (
    <View style={[styles.box, { borderColor: colors.border, backgroundColor: colors.surface }, style]}>
      <SearchIcon size={20} color={colors.textSecondary} />
      <TextInput
        {...input}
        placeholder={label}
        placeholderTextColor={colors.textMuted}
        accessibilityLabel={label}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        style={[styles.field, { color: colors.text }]}
      />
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
});
