/*
 * Answers whether an item is held for review and draws the notice that says so: a marker, a
 * sentence and, if wanted, a link to the statements page. The notice knows nothing of the item and
 * appears wherever it is mounted, so the check belongs to the caller.
 */
import { StyleSheet, Text, View } from 'react-native';

import { localePath, ROUTES } from '../../core/routes/routePaths';
import { CHROME_TEXT } from '../../design/chromeText';
import { Pressable } from '../../design/Pressable';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { goForward } from '../../navigation/verbs';
import type { Maybe } from '../model/records/posts';

/** Whether the team still looks at it, so that only its author sees it. */
export function isHeldForReview(item: Maybe<{ viewerContentState?: Maybe<string> }>): boolean {
  // A missing item and a missing state both give false, as does any state other than this exact
  // string.
  return item?.viewerContentState === 'UNDER_REVIEW';
}

export function CommunityUnderReviewNotice({
  locale,
  withLink = true,
}: {
  locale: LocaleCode;
  /**
   * False leaves out the link and keeps the marker and the sentence.
   */
  withLink?: boolean;
}) {
  const { colors } = useTheme();
  return (
    <View style={styles.notice} testID="community-under-review">
      <View style={[styles.marker, { borderColor: colors.border, backgroundColor: colors.surfaceElevated }]}>
        <Text {...CHROME_TEXT} style={[styles.markerLabel, { color: colors.text }]}>
          {t(locale, 'community.underReview.marker')}
        </Text>
      </View>
      <Text style={[Type.caption, styles.body, { color: colors.textSecondary }]}>
        {t(locale, 'community.underReview.body')}
      </Text>
      {withLink && (
        <Pressable
          accessibilityRole="link"
          hitSlop={LINK_SLOP}
          onPress={() => goForward(appRouter, localePath(locale, ROUTES.COMMUNITY_STATEMENTS))}
          style={styles.link}
        >
          <Text style={[Type.caption, styles.linkLabel, { color: colors.text }]}>
            {t(locale, 'settings.nav.statements')}
          </Text>
        </Pressable>
      )}
    </View>
  );
}

/**
 * Adds to the touch area what the link's minHeight leaves out, so the two must change together. If
 * the minimum target were 48 and Spacing.three 16, the link would be 16 high with 16 more above
 * and below, which makes 48 again. The constant may stand below the component because it is read
 * only while rendering.
 */
const LINK_SLOP = { top: Spacing.three, bottom: Spacing.three } as const;

/**
 * The row wraps, so the link can move to a line of its own when the sentence takes the width.
 */
const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: Spacing.one,
    marginTop: Spacing.two,
  },
  marker: {
    paddingHorizontal: Spacing.two,
    paddingVertical: Spacing.half,
    borderWidth: HAIRLINE,
    borderRadius: Radius.full,
  },
  markerLabel: { fontFamily: FontFamily.medium, fontSize: FontSize.caption },
  body: { flexShrink: 1 },
  link: { minHeight: MIN_TOUCH_TARGET - 2 * Spacing.three, justifyContent: 'center' },
  linkLabel: { textDecorationLine: 'underline' },
});
