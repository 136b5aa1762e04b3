import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, Text, View, type StyleProp, type TextStyle } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { ErrorIcon, WarningIcon } from '../../design/icons';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing, Type } from '../../design/theme/tokens';
import { announce } from '../../device/accessibility';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CommunityComposerState } from '../model/records/posts';
import {
  communityPostsLimitLine,
  communityRepliesLimitLine,
  communityRequestsLimitLine,
  type CommunityLimitLine,
} from '../model/rules/allowances';
import { communityBodyMaxLength } from '../model/rules/composing';

/** Tells new accounts that their posts are shorter for a while. */
export function CommunityFloorLine({ locale, belowFloor }: { locale: LocaleCode; belowFloor: boolean }) {
  const { colors } = useTheme();
  if (!belowFloor) return null;
  return (
    <Text style={[Type.caption, { color: colors.textMuted }]}>
      {t(locale, 'community.composer.floorHint', { max: String(communityBodyMaxLength(true)) })}
    </Text>
  );
}

/** How close somebody is to the day's limit for what they write. */
export function communityAllowanceRule(
  kind: string,
  { postsLeftToday, requestsLeftToday, repliesLeftToday }: CommunityComposerState,
): CommunityLimitLine | null {
  if (kind === 'reply') return communityRepliesLimitLine(repliesLeftToday);
  return kind === 'request'
    ? communityRequestsLimitLine(postsLeftToday, requestsLeftToday)
    : communityPostsLimitLine(postsLeftToday);
}

export function CommunityAllowanceLine({
  locale,
  line,
}: {
  locale: LocaleCode;
  line: CommunityLimitLine | null;
}) {
  const { colors } = useTheme();
  const text = line && t(locale, line.key);
  useAnnouncement(text);
  if (!line) return null;
  const isOver = line.tone === 'danger';
  const color = isOver ? colors.danger : colors.warning;
  const Glyph = isOver ? ErrorIcon : WarningIcon;
  return (
    <View style={styles.allowance}>
      <Glyph size={16} color={color} />
      <Text style={[styles.allowanceText, { color }]}>{text}</Text>
    </View>
  );
}

export function CommunityLengthCounter({
  locale,
  count,
  max,
  testID,
  style,
  capped = false,
}: {
  locale: LocaleCode;
  count: number;
  max: number;
  testID?: string;
  style?: StyleProp<TextStyle>;
  /** The field takes no more than `max`, so that reaching it is the end. */
  capped?: boolean;
}) {
  const { colors } = useTheme();
  const isOver = capped ? count >= max : count > max;
  const text = t(locale, 'settings.deleteAccount.reason.customCount', { count, max });
  useAnnouncement(isOver ? text : null, isOver);
  return (
    <Text
      {...CHROME_TEXT}
      testID={testID}
      style={[Type.caption, { color: isOver ? colors.danger : colors.textMuted }, style]}
    >
      {text}
    </Text>
  );
}

/** Says a text to the screen reader when it first comes up, and again only when `occasion` has changed. */
function useAnnouncement(text: string | null, occasion: unknown = text) {
  const say = useEffectEvent(() => {
    if (text) announce(text);
  });
  useEffect(() => say(), [occasion]);
}

const styles = StyleSheet.create({
  allowance: { flexDirection: 'row', alignItems: 'center', gap: Spacing.one },
  allowanceText: { flexShrink: 1, fontFamily: FontFamily.medium, fontSize: FontSize.caption },
});
