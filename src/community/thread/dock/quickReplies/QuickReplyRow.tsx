/*
 * Draws one entry of the manager's list: two arrows to move it, its title and context, and the
 * actions to edit and retire it. The row keeps no state and sends nothing; each press goes to a
 * callback of the parent. Two small render helpers build the arrows and the actions, so that what
 * is disabled also looks disabled and is announced as such.
 */
import { StyleSheet, Text, View } from 'react-native';

import { ArrowDownIcon, ArrowUpIcon, type NamedIcon } from '../../../../design/icons';
import { Pressable } from '../../../../design/Pressable';
import { useTheme } from '../../../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Spacing, Type } from '../../../../design/theme/tokens';
import type { LocaleCode } from '../../../../i18n/locales';
import { t } from '../../../../i18n/translate';
import {
  communityQuickReplyContextLabelKey,
  type CommunityQuickReply,
} from '../../../model/rules/quickReplies';

type QuickReplyRowProps = {
  locale: LocaleCode;
  quickReply: CommunityQuickReply;
  /**
   * Switches off the arrow that points out of the list. An entry that stands alone is both first
   * and last, so neither arrow works.
   */
  isFirst: boolean;
  isLast: boolean;
  busy: boolean;
  /**
   * The step in the list: -1 from the upper arrow, 1 from the lower one.
   */
  onMove: (delta: -1 | 1) => void;
  onEdit: () => void;
  onRetire: () => void;
};

/** A quick reply in the list in which staff sort them. */
export function QuickReplyRow({
  locale,
  quickReply: { title, context },
  isFirst,
  isLast,
  busy,
  onMove,
  onEdit,
  onRetire,
}: QuickReplyRowProps) {
  const { colors } = useTheme();
  // An arrow has no words, so its accessible name carries the title, as in “Move “Patience” up”.
  // The `disabled` prop stops the press, while the accessibility state tells a screen reader why
  // nothing happens.
  const arrow = (label: string, Glyph: NamedIcon, disabled: boolean, delta: -1 | 1) => (
    <Pressable
      ripple="borderless"
      accessibilityRole="button"
      accessibilityLabel={t(locale, label, { name: title })}
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={() => onMove(delta)}
      style={styles.arrow}
    >
      <Glyph size={20} color={disabled ? colors.textMuted : colors.text} />
    </Pressable>
  );
  // The visible word is the same in all rows, so the title is added as a hint to tell one entry
  // from another. Unlike the arrows, these depend on `busy` alone, not on the position.
  const action = (key: string, onPress: () => void) => (
    <Pressable
      accessibilityRole="button"
      accessibilityHint={title}
      accessibilityState={{ disabled: busy }}
      disabled={busy}
      onPress={onPress}
      style={styles.action}
    >
      <Text style={[Type.smallSemibold, { color: busy ? colors.textMuted : colors.text }]}>
        {t(locale, key)}
      </Text>
    </Pressable>
  );
  return (
    <View style={styles.row}>
      {arrow('community.quickReply.moveUp', ArrowUpIcon, busy || isFirst, -1)}
      {arrow('community.quickReply.moveDown', ArrowDownIcon, busy || isLast, 1)}
      <View style={styles.words}>
        <Text numberOfLines={1} style={[Type.smallSemibold, { color: colors.text }]}>
          {title}
        </Text>
        <Text style={[Type.caption, { color: colors.textMuted }]}>
          {t(locale, communityQuickReplyContextLabelKey(context))}
        </Text>
      </View>
      <View style={styles.actions}>
        {action('community.quickReply.edit', onEdit)}
        {action('community.quickReply.retire', onRetire)}
      </View>
    </View>
  );
}

/**
 * The arrows give up some width to leave room for the words, but keep the full touch height. The
 * words take the remaining space and don't shrink below 96, after which the row wraps.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  arrow: {
    width: MIN_TOUCH_TARGET - Spacing.two,
    height: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1, minWidth: 96 },
  // They wrap together: alone, one of them would seem to belong to the next entry.
  actions: { flexDirection: 'row' },
  action: { minHeight: MIN_TOUCH_TARGET, justifyContent: 'center', paddingHorizontal: Spacing.two },
});
