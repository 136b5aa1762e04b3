import { StyleSheet, Text, View } from 'react-native';

import { CheckBoxBlankIcon, CheckBoxIcon, RadioCheckedIcon, RadioUncheckedIcon } from '../../../design/icons';
import { Pressable } from '../../../design/Pressable';
import { selectedInk } from '../../../design/rows';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, MIN_TOUCH_TARGET, Spacing, Type } from '../../../design/theme/tokens';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { splitAroundPlaceholder } from '../../model/rules/display';
import {
  communityReplyAttachTarget,
  type CommunityReplyAttachCandidate,
  type CommunityReplyAttachChoice,
} from '../../model/rules/replyAttach';

export type CommunityReplyAttachRowProps = {
  locale: LocaleCode;
  /** The titles that the reply mentions. */
  candidates: readonly CommunityReplyAttachCandidate[];
  choice: CommunityReplyAttachChoice;
  onChoiceChange: (choice: CommunityReplyAttachChoice) => void;
  disabled?: boolean;
};

/** Staff choose which of the mentioned titles answers the request. */
export function CommunityReplyAttachRow({
  locale,
  candidates,
  choice,
  onChoiceChange,
  disabled = false,
}: CommunityReplyAttachRowProps) {
  const { colors } = useTheme();
  const target = communityReplyAttachTarget(candidates, choice);
  const [first, ...others] = candidates;
  if (!first) return null;

  const muted = [Type.caption, { color: colors.textMuted }];
  const labelStyle = [styles.label, { color: disabled ? colors.textMuted : colors.text }];
  if (others.length === 0) {
    const isAttached = target !== null;
    const sentence = splitAroundPlaceholder(attachSentence(locale), 'title');
    return (
      <Choice
        role="checkbox"
        checked={isAttached}
        disabled={disabled}
        onPress={() =>
          onChoiceChange(isAttached ? { kind: 'NONE' } : { kind: 'PICKED', targetId: first.targetId })
        }
      >
        <Text style={muted}>
          {sentence?.before ?? `${attachSentence(locale)} `}
          <Text style={labelStyle}>{first.label}</Text>
          {sentence?.after}
        </Text>
      </Choice>
    );
  }
  return (
    <View role="radiogroup">
      <Text style={muted}>{t(locale, 'community.staff.attachByReply.choose')}</Text>
      {candidates.map(({ targetId, label }) => (
        <Choice
          key={targetId}
          role="radio"
          checked={target === targetId}
          disabled={disabled}
          onPress={() => onChoiceChange({ kind: 'PICKED', targetId })}
        >
          <Text style={labelStyle}>{label}</Text>
        </Choice>
      ))}
      <Choice
        role="radio"
        checked={choice.kind === 'NONE'}
        disabled={disabled}
        onPress={() => onChoiceChange({ kind: 'NONE' })}
      >
        <Text style={muted}>{t(locale, 'community.staff.attachByReply.none')}</Text>
      </Choice>
    </View>
  );
}

/** With its placeholder left in it, which the title fills in another weight. */
function attachSentence(locale: LocaleCode): string {
  return t(locale, 'community.staff.attachByReply.one', { title: '{title}' });
}

const ICONS = {
  checkbox: { on: CheckBoxIcon, off: CheckBoxBlankIcon },
  radio: { on: RadioCheckedIcon, off: RadioUncheckedIcon },
};

function Choice({
  role,
  checked,
  disabled,
  onPress,
  children,
}: {
  role: keyof typeof ICONS;
  checked: boolean;
  disabled: boolean;
  onPress: () => void;
  children: React.ReactNode;
}) {
  const { colors } = useTheme();
  const Glyph = ICONS[role][checked ? 'on' : 'off'];
  return (
    <Pressable
      role={role}
      aria-checked={checked}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={styles.choice}
    >
      <Glyph size={24} color={checked && !disabled ? selectedInk(colors) : colors.textMuted} />
      <View style={styles.words}>{children}</View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  choice: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two, minHeight: MIN_TOUCH_TARGET },
  words: { flex: 1 },
  label: { ...Type.caption, fontFamily: FontFamily.semibold },
});
