import { StyleSheet, Text, View } from 'react-native';

import { CommunityBodyText } from '../../community/cards/BodyText';
import { CommunitySensitiveCover } from '../../community/cards/SensitiveCover';
import { useCommunityTranslatedContent } from '../../community/cards/translated';
import { communityAuthorLabel } from '../../community/model/rules/authorNames';
import { communitySensitiveReason, communitySensitiveTreatment } from '../../community/model/rules/sensitive';
import { HIDDEN } from '../../design/ghosts';
import { FavoriteIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { ProfileReply } from './profileApi';

export type OpenReply = (postId: string, replyId: string) => void;

/** A reply outside its thread: what it answers, when, and how it begins. */
export function ProfileReplyRow({
  locale,
  reply,
  isOwner,
  timeLabel,
  onOpenReply,
}: {
  locale: LocaleCode;
  reply: ProfileReply;
  isOwner: boolean;
  timeLabel: string | null;
  onOpenReply: OpenReply;
}) {
  const { colors } = useTheme();
  const { id, postId, parent, reactionCount = 0 } = reply;
  const { body, references, badge } = useCommunityTranslatedContent(
    { ...reply, viewerIsAuthor: isOwner },
    locale,
    id,
  );
  // What gives away the story of a post does so in its replies.
  const reason = communitySensitiveReason(parent);
  const treatment = communitySensitiveTreatment(parent, isOwner);
  const isCovered = treatment === 'cover';

  const target =
    parent.headline?.trim() ||
    communityAuthorLabel(parent.author, (key) => t(locale, key), { handleAsMention: true });
  const replyingTo = t(locale, 'community.profile.replyingTo', { target });
  const likes =
    reactionCount > 0 ? t(locale, 'home.tavorina.community.likes', { count: reactionCount }) : null;
  const words = (
    <CommunitySensitiveCover locale={locale} treatment={treatment} reason={reason} resetKey={id}>
      <CommunityBodyText
        locale={locale}
        body={body}
        removed={false}
        references={references}
        numberOfLines={2}
      />
    </CommunitySensitiveCover>
  );

  return (
    <View style={[styles.row, { borderBottomColor: colors.border }]} testID="profile-reply">
      <Pressable
        accessibilityRole="link"
        accessibilityLabel={spokenReply({ replyingTo, timeLabel, body: isCovered ? null : body, likes })}
        onPress={() => onOpenReply(postId, id)}
        style={styles.target}
        testID="profile-reply-target"
      >
        <Text numberOfLines={1} style={[Type.small, { color: colors.accentText }]}>
          {replyingTo}
          {timeLabel && <Text style={{ color: colors.textMuted }}>{`  ·  ${timeLabel}`}</Text>}
        </Text>
        {!isCovered && words}
        {likes && (
          <View style={styles.likes} testID="profile-reply-hearts">
            <View {...HIDDEN}>
              <FavoriteIcon size={14} color={colors.textMuted} />
            </View>
            <Text style={[Type.small, { color: colors.textMuted }]}>{likes}</Text>
          </View>
        )}
      </Pressable>
      {isCovered && words}
      {badge}
    </View>
  );
}

/** What a screen reader says for the row; a covered text isn't given away. */
export function spokenReply({
  replyingTo,
  timeLabel,
  body,
  likes,
}: {
  replyingTo: string;
  timeLabel: string | null;
  body: string | null | undefined;
  likes: string | null;
}): string {
  const head = timeLabel === null ? replyingTo : `${replyingTo}, ${timeLabel}`;
  const firstLine = body
    ?.split('\n')
    .map((line) => line.trim())
    .find((line) => line !== '');
  const spoken = firstLine ? `${head}: ${firstLine}` : head;
  if (likes === null) return spoken;
  return `${spoken}${/[.!?。！？]$/.test(spoken) ? ' ' : '. '}${likes}`;
}

const styles = StyleSheet.create({
  row: { gap: Spacing.one, paddingVertical: Spacing.three, borderBottomWidth: HAIRLINE },
  target: { minHeight: MIN_TOUCH_TARGET, justifyContent: 'center', gap: Spacing.one },
  likes: { flexDirection: 'row', alignItems: 'center', gap: Spacing.one },
});
