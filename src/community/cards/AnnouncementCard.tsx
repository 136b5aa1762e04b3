/*
 * Draws a staff announcement as a list card: a head with author, staff seal, pin and time, then
 * the headline and a body cut to a fixed number of lines. The headline, body, name spans and badge
 * come from the translation hook, while the removed state is read from the post itself. The same
 * words go either into a pressable area that opens the post or into a plain view, depending on
 * whether an open handler was given. Links in the body are not drawn; names are just kept in
 * reading order.
 */
import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { StaffSealIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { HAIRLINE, withAlpha } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing } from '../../design/theme/tokens';
import { useCommunityNow } from '../../i18n/communityClock';
import { communityTime } from '../../i18n/communityTime';
import type { LocaleCode } from '../../i18n/locales';
import { communityTimeTitle } from '../../i18n/timeLabels';
import { t } from '../../i18n/translate';
import { COMMUNITY_ANNOUNCEMENT_BODY_CLAMP_LINES } from '../model/records/limits';
import type { CommunityPost } from '../model/records/posts';
import { memberTextStyle } from '../model/rules/textDirection';
import { removedLineText, withNamesInOrder, withoutBlankLines } from './BodyText';
import { useCommunityTranslatedContent } from './translated';

/** What staff have to say to everybody, in place of a post's card. */
export function CommunityAnnouncementCard({
  locale,
  post,
  onOpen,
  now,
  flat = false,
}: {
  locale: LocaleCode;
  post: CommunityPost;
  onOpen?: (postId: string) => void;
  /**
   * The time to count from for the time label; when left out, the head uses the community clock's
   * value.
   */
  now?: number;
  /** Without the room at the sides and the line below. */
  flat?: boolean;
}) {
  const { colors } = useTheme();
  // The references are offsets into this very body, so the two have to be used together. Pairing
  // them with the untranslated post.body would cut names at the wrong places.
  const { headline, body, references, badge } = useCommunityTranslatedContent(post, locale, post.id);
  // A post without a string body counts as removed even when its flag is not set, so a null body
  // gives the removed line and not an empty card. The test looks at the post and not at the
  // translated body, which is why that one still falls back to an empty string below.
  const isRemoved = post.removed === true || typeof post.body !== 'string';

  const words = (
    <>
      <Head locale={locale} post={post} now={now} />
      {headline ? (
        <Text
          accessibilityRole="header"
          style={[styles.headline, { color: colors.text }, memberTextStyle(headline, locale)]}
        >
          {headline}
        </Text>
      ) : null}
      {isRemoved ? (
        <Text style={[styles.body, { color: colors.textMuted }]} testID="community-body-removed">
          {removedLineText(locale, post.removedReasonClass, post.removedByAuthor)}
        </Text>
      ) : (
        <Text
          numberOfLines={COMMUNITY_ANNOUNCEMENT_BODY_CLAMP_LINES}
          style={[styles.body, { color: colors.textSecondary }, memberTextStyle(body, locale)]}
          testID="community-announcement-body"
        >
          {withoutBlankLines(withNamesInOrder(body ?? '', references))}
        </Text>
      )}
    </>
  );
  // The badge stays outside the pressable area, so a touch on it does not open the post.
  return (
    <View
      style={[styles.card, !flat && [styles.wide, { borderBottomColor: withAlpha(colors.accent, 0.3) }]]}
      testID="community-announcement"
    >
      {onOpen ? (
        <Pressable
          accessibilityRole="button"
          ripple="none"
          onPress={() => onOpen(post.id)}
          style={({ pressed }) => [styles.words, pressed && styles.pressed]}
          testID="community-announcement-open"
        >
          {words}
        </Pressable>
      ) : (
        <View style={styles.words}>{words}</View>
      )}
      {badge}
    </View>
  );
}

function Head({ locale, post, now }: { locale: LocaleCode; post: CommunityPost; now?: number }) {
  const { colors } = useTheme();
  // Hooks must run on each render, so the clock is read even when a time was passed in. The passed
  // one wins, and with ?? a value of 0 counts as given.
  const firstDrawn = useCommunityNow();
  const { author, createdAt, pinned } = post;
  // Blank names are skipped: a display name of two spaces with the handle "ana" gives "ana", and
  // with neither the team label stands in. The text found is used untrimmed.
  const name =
    [author?.displayName, author?.handle].find((each) => each?.trim()) ?? t(locale, 'community.author.team');
  const quiet = [styles.quiet, { color: colors.textMuted }];
  return (
    <View style={styles.head}>
      <Text
        numberOfLines={1}
        style={[styles.name, { color: colors.text }, memberTextStyle(name, locale)]}
        testID="community-announcement-author"
      >
        {name}
      </Text>
      <StaffSealIcon size={15} color={colors.accent} />
      <Text {...CHROME_TEXT} style={[styles.role, { color: colors.accent }]}>
        {t(locale, 'community.author.staff')}
      </Text>
      <View style={styles.spacer} />
      {pinned && (
        <Text {...CHROME_TEXT} style={quiet}>
          {t(locale, 'community.post.pinned')}
        </Text>
      )}
      <Text
        {...CHROME_TEXT}
        accessibilityLabel={communityTimeTitle(createdAt, locale) || undefined}
        style={quiet}
        testID="community-announcement-time"
      >
        {communityTime(createdAt, locale, now ?? firstDrawn)}
      </Text>
    </View>
  );
}

/**
 * In the head, the growing spacer pushes the pin and time to the end of the row. The role's start
 * margin of -3 narrows the gap of 7 to 4, which ties it to the seal.
 */
const styles = StyleSheet.create({
  card: { gap: Spacing.one, paddingVertical: Spacing.three },
  wide: { paddingHorizontal: Spacing.three, borderBottomWidth: HAIRLINE },
  words: { gap: Spacing.one },
  pressed: { opacity: 0.7 },
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 7,
    marginBottom: Spacing.one,
  },
  name: { flexShrink: 1, fontFamily: FontFamily.bold, fontSize: FontSize.small },
  role: { marginStart: -3, fontFamily: FontFamily.semibold, fontSize: FontSize.caption },
  spacer: { flexGrow: 1 },
  quiet: { fontFamily: FontFamily.regular, fontSize: 11.5 },
  headline: { fontFamily: FontFamily.bold, fontSize: FontSize.body },
  body: { fontFamily: FontFamily.regular, fontSize: 13.5, lineHeight: 20 },
});
