/*
 * Turns the state of a request into two small pieces of interface: a coloured chip for the post
 * and a line of text for a staff reply. The model rules choose tone, icon, count and translation
 * keys; the code here only maps them to theme colours, glyphs and words. Both components take
 * their state from props and keep none.
 */
import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { CheckIcon, ClockIcon, CloseIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { withAlpha } from '../../design/sharedStyles';
import type { ThemeColors } from '../../design/theme/palettes';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CommunityRequestEvent, Maybe } from '../model/records/posts';
import { communityCount } from '../model/rules/display';
import {
  COMMUNITY_EVENT_LINK_FALLBACK_KEY,
  communityEventLineText,
  communityReplyStatusLine,
} from '../model/rules/requestEvents';
import {
  COMMUNITY_REQUEST_CHIP_COUNT_KEY,
  communityRequestChip,
  communityRequestChipIcon,
  type CommunityRequestChipTone,
} from '../model/rules/requestStates';

/**
 * The keys are the names that communityRequestChipIcon returns, so a new name there needs an entry
 * here.
 */
const ICONS = { clock: ClockIcon, check: CheckIcon, closed: CloseIcon } as const;

/**
 * Looks the tone up in an object built from the current theme's colours, so the result changes
 * with the theme.
 */
function toneColor(tone: CommunityRequestChipTone, colors: ThemeColors): string {
  return {
    warn: colors.warning,
    success: colors.success,
    info: colors.accent,
    neutral: colors.textSecondary,
  }[tone];
}

/** What became of a request. */
export function CommunityRequestStatusChip({
  locale,
  requestState,
  removed,
  moderated,
  addedTitleCount = 0,
}: {
  locale: LocaleCode;
  requestState: Maybe<string>;
  removed: boolean;
  moderated: boolean;
  addedTitleCount?: number;
}) {
  const { colors } = useTheme();
  // Removal and moderation come before any state: such a post gets no chip, whatever became of its
  // request. communityRequestChip may also return null, and then nothing is drawn either.
  const chip = removed || moderated ? null : communityRequestChip(requestState, addedTitleCount);
  if (!chip) return null;
  const color = toneColor(chip.tone, colors);
  const Glyph = ICONS[communityRequestChipIcon(chip.tone)];
  const label = t(locale, chip.labelKey);
  // Compares with null, so a count of 0 would still be written out. A label "Added" with a count
  // of 3 reads "Added · 3".
  const counted =
    chip.count === null
      ? label
      : t(locale, COMMUNITY_REQUEST_CHIP_COUNT_KEY, { label, count: communityCount(chip.count, locale) });
  // Border and background are the tone's own colour at 40% and 10% strength. A reason, if there is
  // one, follows the label and count after another dot.
  return (
    <View
      style={[styles.chip, { borderColor: withAlpha(color, 0.4), backgroundColor: withAlpha(color, 0.1) }]}
      testID="community-request-status"
    >
      <Glyph size={12} color={color} />
      <Text {...CHROME_TEXT} style={[styles.label, { color }]}>
        {chip.reasonKey ? `${counted} · ${t(locale, chip.reasonKey)}` : counted}
      </Text>
    </View>
  );
}

/** The line of a staff reply that says what it did to the request. */
export function CommunityReplyStatusChip({
  locale,
  status,
  onOpenThread,
}: {
  locale: LocaleCode;
  status: CommunityRequestEvent;
  /**
   * Without this handler the linked post is still named, but as plain text.
   */
  onOpenThread?: (postId: string) => void;
}) {
  const { colors } = useTheme();
  const line = communityEventLineText(communityReplyStatusLine(status).chip, (key, params) =>
    t(locale, key, params),
  );
  const linked = status.linkedPost;
  // Uses || so that an empty title gets the fallback words as well as a missing one; the link
  // would otherwise have nothing to press.
  const linkText = linked && (linked.title || t(locale, COMMUNITY_EVENT_LINK_FALLBACK_KEY));
  return (
    <View style={styles.event} testID="community-reply-status">
      <Text style={[styles.label, { color: colors.textSecondary }]}>{line}</Text>
      {linked && onOpenThread && (
        <Pressable accessibilityRole="link" onPress={() => onOpenThread(linked.id)} style={styles.eventLink}>
          <Text style={[styles.label, { color: colors.accent }]}>{linkText}</Text>
        </Pressable>
      )}
      {linked && !onOpenThread && (
        <Text style={[styles.label, { color: colors.textSecondary }]}>{linkText}</Text>
      )}
    </View>
  );
}

/**
 * alignSelf keeps the chip as wide as its content instead of stretching it across the column. The
 * event line wraps, so a long link title can move below the sentence.
 */
const styles = StyleSheet.create({
  chip: {
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.one,
    paddingHorizontal: Spacing.two,
    paddingVertical: 3,
    borderWidth: 1,
    borderRadius: Radius.full,
  },
  label: { flexShrink: 1, fontFamily: FontFamily.medium, fontSize: FontSize.caption },
  event: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: Spacing.one },
  eventLink: { flexShrink: 1, minHeight: MIN_TOUCH_TARGET, justifyContent: 'center' },
});
