import { useState } from 'react';
import { StyleSheet, Text, View, type TextInputProps } from 'react-native';

import { TextInput } from '../../design/textInput';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { COLLECTION_DESCRIPTION_MAX, COLLECTION_TITLE_MAX } from '../limits';
import { outlinedField } from './outlinedField';

export const EDITOR_FIELD_MIN_HEIGHT = 56;
export const EDITOR_LABEL_MARGIN = { marginTop: Spacing.three, marginBottom: Spacing.one } as const;
export const EDITOR_MULTILINE_MIN_HEIGHT = 96;

type Field = 'name' | 'description';

/** What a collection is called, and what its owner says of it. */
export function NameFields({
  locale,
  name,
  description,
  onChange,
  autoFocus = false,
  marksOptional = false,
}: {
  locale: LocaleCode;
  name: string;
  description: string;
  onChange: (change: Partial<Record<Field, string>>) => void;
  autoFocus?: boolean;
  /** Says of the description that it can stay empty. */
  marksOptional?: boolean;
}) {
  const { colors } = useTheme();
  const [focused, setFocused] = useState<Field | null>(null);
  const label = [Type.smallSemibold, EDITOR_LABEL_MARGIN, { color: colors.text }];

  const field = (which: Field, labelKey: string): TextInputProps => {
    const isLong = which === 'description';
    return {
      value: isLong ? description : name,
      onChangeText: (text) => onChange({ [which]: text }),
      onFocus: () => setFocused(which),
      onBlur: () => setFocused((now) => (now === which ? null : now)),
      accessibilityLabel: t(locale, labelKey),
      multiline: isLong,
      style: [
        styles.field,
        { color: colors.text },
        isLong && styles.long,
        outlinedField(colors, focused === which, isLong),
      ],
    };
  };
  return (
    <View>
      <Text style={label}>{t(locale, 'library.collections.titleLabel')}</Text>
      <TextInput
        {...field('name', 'library.collections.titleLabel')}
        maxLength={COLLECTION_TITLE_MAX}
        autoFocus={autoFocus}
        placeholder={t(locale, 'library.collections.namePlaceholder')}
        placeholderTextColor={colors.textMuted}
      />
      <Text style={label}>
        {t(locale, 'library.collections.descriptionLabel')}
        {marksOptional && (
          <Text style={[Type.small, { color: colors.textMuted }]}>
            {' '}
            {t(locale, 'library.collections.optionalMark')}
          </Text>
        )}
      </Text>
      <TextInput
        {...field('description', 'library.collections.descriptionLabel')}
        maxLength={COLLECTION_DESCRIPTION_MAX}
        numberOfLines={3}
        placeholder={t(locale, 'library.collections.descriptionPlaceholder')}
        placeholderTextColor={colors.textMuted}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: {
    ...Type.body,
    minHeight: EDITOR_FIELD_MIN_HEIGHT,
    borderRadius: Radius.sm,
    // The frame shows the focus. Browsers ignore the width of their own ring.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  long: { minHeight: EDITOR_MULTILINE_MIN_HEIGHT, paddingBottom: Spacing.three, textAlignVertical: 'top' },
});
