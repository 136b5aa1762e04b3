/*
 * Shows one reply as a single line: avatar, name, staff mark, shortened words and a badge for the
 * replies beyond it. Name and words are settled first, since an automated reply speaks as the team
 * and a reply may have a status instead of a body. It handles no presses itself; the View props it
 * is given go to the outermost View.
 */
import { StyleSheet, Text, View, type ViewProps } from 'react-native';

import { avatarUrlWithVersion } from '../../core/routes/profilePaths';
import { CHROME_TEXT } from '../../design/chromeText';
import { UserAvatar } from '../../design/images/Avatar';
import { replyPeekSnippet } from '../../design/tables/surfaceRules';
import { REPLY_PEEK } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Radius } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CommunityReply } from '../model/records/posts';
import { communityDisplayName } from '../model/rules/authorNames';
import { communityCount } from '../model/rules/display';
import { communityReplyStatusText } from '../model/rules/requestEvents';
import { communityTranslationOf } from '../model/rules/translation';
import { COMMUNITY_PEEK_COMPACT_MARGIN_TOP } from './measures';
import { CommunityTranslatedMark } from './translated';

/** The best reply, in one line below its post. */
export function ReplyPeek({
  locale,
  reply,
  replyCount,
  ...opens
}: ViewProps & { locale: LocaleCode; reply: CommunityReply; replyCount: number }) {
  const { colors } = useTheme();
  const { author, status } = reply;
  // Binds the locale, so the rule functions below need only a key and its parameters.
  const translate = (key: string, params?: Record<string, string | number>) => t(locale, key, params);
  // A missing status, or one without the flag, counts as a reply written by a person.
  const isAutomated = status?.automated === true;
  const name = isAutomated ? t(locale, 'community.author.team') : communityDisplayName(author, translate);
  // Stays undefined when there is no translation. It picks the words below and also decides
  // whether the translated mark is drawn.
  const translatedBody = communityTranslationOf(reply)?.body;
  // The status text steps in only when there is a status and the body is empty or blank: a body of
  // three spaces trims to nothing and gives way to it. Otherwise the translation comes before the
  // original body, and replyPeekSnippet shortens whichever is used.
  const words =
    status && !reply.body?.trim()
      ? communityReplyStatusText(status, translate)
      : replyPeekSnippet(translatedBody ?? reply.body);
  // The reply shown here is part of replyCount. With 4 replies the badge counts 3 more; with 1 the
  // result is 0 and no badge is drawn. A count of 0 gives -1, which the check for more than 0 also
  // leaves out.
  const others = replyCount - 1;

  // The caller's props are spread before style and testID, so these two win over whatever the
  // caller passes under the same names.
  return (
    <View {...opens} style={[styles.peek, { backgroundColor: colors.surface }]} testID="community-reply-peek">
      {!isAutomated && (
        <UserAvatar
          src={avatarUrlWithVersion(author?.avatarUrl, author?.avatarVersion)}
          identity={{ displayName: author?.displayName, username: author?.handle }}
          size={REPLY_PEEK.avatarPx}
        />
      )}
      {/* Apart from each other: in one text, an Arabic reply to a Latin name would turn their order around. */}
      <View style={styles.line}>
        <Text numberOfLines={1} style={[styles.text, styles.name, { color: colors.text }]}>
          {name}
        </Text>
        {(isAutomated || author?.staff) && (
          <Text {...CHROME_TEXT} style={[styles.staff, { color: colors.accent }]}>
            {t(locale, 'community.author.staff')}
          </Text>
        )}
        <Text numberOfLines={1} style={[styles.text, styles.words, { color: colors.textSecondary }]}>
          {words}
        </Text>
      </View>
      {translatedBody && <CommunityTranslatedMark locale={locale} />}
      {others > 0 && (
        <View style={[styles.more, { backgroundColor: colors.surfaceElevated }]}>
          <Text
            {...CHROME_TEXT}
            accessibilityLabel={t(locale, 'community.post.moreReplies', { count: others })}
            style={[styles.moreLabel, { color: colors.textMuted }]}
          >
            {`+${communityCount(others, locale)}`}
          </Text>
        </View>
      )}
    </View>
  );
}

/**
 * The line may shrink (minWidth 0) so that the mark and the badge keep their place beside it.
 * Within it a long name gives way first, because the words hold at least 35% of the width. Tabular
 * figures keep the badge from changing width between digits.
 */
const styles = StyleSheet.create({
  peek: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: REPLY_PEEK.gapPx,
    marginTop: COMMUNITY_PEEK_COMPACT_MARGIN_TOP,
    paddingVertical: REPLY_PEEK.paddingYPx,
    paddingHorizontal: REPLY_PEEK.paddingXPx,
    borderRadius: REPLY_PEEK.radiusPx,
  },
  line: { flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'baseline', gap: 6 },
  text: {
    fontFamily: FontFamily.regular,
    fontSize: REPLY_PEEK.bodySizePx,
    lineHeight: Math.round(REPLY_PEEK.bodySizePx * REPLY_PEEK.bodyLineHeight),
  },
  name: { flexShrink: 1, fontFamily: FontFamily.semibold },
  words: { flex: 1, minWidth: '35%' },
  staff: { fontFamily: FontFamily.bold, fontSize: REPLY_PEEK.staffSizePx },
  more: {
    paddingVertical: REPLY_PEEK.morePaddingYPx,
    paddingHorizontal: REPLY_PEEK.morePaddingXPx,
    borderRadius: Radius.full,
  },
  moreLabel: {
    fontFamily: FontFamily.medium,
    fontSize: REPLY_PEEK.moreSizePx,
    fontVariant: ['tabular-nums'],
  },
});
