import { StyleSheet, Text, View } from 'react-native';

import { HIDDEN } from '../../design/ghosts';
import { CheckIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { selectedFill, selectedInk } from '../../design/rows';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import {
  isCollectionPrivacyAvailable,
  type CollectionCreateRules,
  type CollectionDraft,
} from '../createDraft';
import { PRIVACY_ICONS } from '../privacyIcons';
import { COLLECTION_PRIVACY_OPTIONS, type CollectionCopy, type CollectionPrivacy } from '../records';

/** Who may see the new collection. Without the backend's words for it there is nothing to choose. */
export function VisibilityStep({
  locale,
  draft,
  rules,
  labels,
  onPick,
}: {
  locale: LocaleCode;
  draft: CollectionDraft;
  rules: CollectionCreateRules;
  labels: CollectionCopy['privacyLabels'];
  onPick: (privacy: CollectionPrivacy) => void;
}) {
  const { colors } = useTheme();
  return (
    <View accessibilityRole="radiogroup" style={styles.options}>
      {COLLECTION_PRIVACY_OPTIONS.map((privacy) => {
        const words = labels[privacy];
        if (!words) return null;
        const checked = draft.privacy === privacy;
        const disabled = !isCollectionPrivacyAvailable(privacy, draft, rules);
        const missing = disabled ? rules.publicMinimum : null;
        const hint =
          missing === null
            ? words.summary
            : t(locale, 'library.collections.createFlow.publicLocked', { required: missing });
        const Glyph = PRIVACY_ICONS[privacy];
        return (
          <Pressable
            key={privacy}
            accessibilityRole="radio"
            accessibilityLabel={words.label}
            accessibilityHint={hint}
            accessibilityState={{ checked, disabled }}
            disabled={disabled}
            haptic="toggle"
            onPress={() => onPick(privacy)}
            style={[
              styles.option,
              { borderColor: colors.border },
              checked && { borderColor: selectedInk(colors), backgroundColor: selectedFill(colors) },
              disabled && styles.dimmed,
            ]}
          >
            <View {...HIDDEN} style={styles.row}>
              <Glyph size={18} color={colors.text} />
              <Text style={[Type.subMedium, styles.label, { color: colors.text }]}>{words.label}</Text>
              {checked && <CheckIcon size={18} color={colors.text} />}
            </View>
            <Text
              {...HIDDEN}
              style={[Type.small, { color: missing === null ? colors.textSecondary : colors.warning }]}
            >
              {hint}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  options: { gap: Spacing.two },
  option: {
    gap: Spacing.one,
    minHeight: MIN_TOUCH_TARGET,
    padding: Spacing.three,
    borderWidth: 1,
    borderRadius: Radius.lg,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two },
  label: { flex: 1 },
  dimmed: { opacity: 0.5 },
});
