/*
 * Draws the spoiler checkbox and, when staff have set the mark, a line that says so.
 */
import { StyleSheet, Text, View } from 'react-native';

import { CheckboxRow } from '../../design/rows';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { COMMUNITY_SPOILER_KEYS } from '../model/rules/sensitive';

/** Lets authors say that their post gives a story away. What staff have marked stays marked. */
export function CommunitySpoilerToggle({
  locale,
  checked,
  onChange,
  lockedByStaff = false,
  disabled = false,
}: {
  locale: LocaleCode;
  checked: boolean;
  onChange: (checked: boolean) => void;
  /**
   * Wins over both `checked` and `disabled`: with `checked` false the box still shows a tick and
   * can't be pressed.
   */
  lockedByStaff?: boolean;
  disabled?: boolean;
}) {
  const { colors } = useTheme();
  // `checked` itself is not changed by the staff's mark, so the author's own choice is shown again
  // if `lockedByStaff` becomes false.
  return (
    <View>
      <CheckboxRow
        checked={checked || lockedByStaff}
        disabled={disabled || lockedByStaff}
        onChange={onChange}
      >
        {t(locale, COMMUNITY_SPOILER_KEYS.toggle)}
      </CheckboxRow>
      {lockedByStaff && (
        <Text style={[styles.note, { color: colors.textMuted }]}>
          {t(locale, 'community.spoiler.markedByStaff')}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ note: Type.caption });
