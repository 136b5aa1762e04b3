import { StyleSheet, Text, View, type StyleProp, type TextStyle } from 'react-native';

import { useOwnPageHeading } from '../chrome/screen/screenRoles';
import { communityBylineHandleText } from '../community/cards/AuthorLine';
import { useCommunityTextTranslation } from '../community/cards/translated';
import type { CommunityTextTranslation } from '../community/model/records/posts';
import { memberTextStyle } from '../community/model/rules/textDirection';
import { avatarUrlWithVersion } from '../core/routes/profilePaths';
import { designEl } from '../design/elementIds';
import { UserAvatar } from '../design/images/Avatar';
import { memberHeaderSecondaryLine } from '../design/tables/surfaceRules';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, Spacing, Type } from '../design/theme/tokens';
import { formatMoment } from '../i18n/dates';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import type { MemberProfile } from '../library/profile/profileApi';

export const PROFILE_AVATAR_PX = 88;

/** Who the member is. Where a native header names them, the page doesn't repeat the handle. */
export function ProfileHead({ locale, profile }: { locale: LocaleCode; profile: MemberProfile }) {
  const { colors } = useTheme();
  const ownHeading = useOwnPageHeading();
  const { handle, displayName, isOwner, bioTranslation } = profile;
  const secondary = [Type.small, { color: colors.textSecondary }];
  const joined = joinedLabel(profile.joinedAt, locale);
  const bio = memberHeaderSecondaryLine(profile, handle);
  const at = communityBylineHandleText(handle);

  return (
    <View style={styles.head} testID={designEl('memberHeader')}>
      <UserAvatar
        src={avatarUrlWithVersion(profile.avatarUrl, profile.avatarVersion)}
        identity={{ displayName, username: handle }}
        size={PROFILE_AVATAR_PX}
      />
      <View style={styles.identity}>
        {displayName && (
          <Text
            accessibilityRole="header"
            style={[styles.name, { color: colors.text }, memberTextStyle(displayName, locale)]}
          >
            {displayName}
          </Text>
        )}
        {isOwner ? (
          <Text style={secondary}>{[at, joined].filter(Boolean).join(' · ')}</Text>
        ) : (
          <>
            {ownHeading && (
              <Text style={displayName ? secondary : [styles.name, { color: colors.text }]}>{at}</Text>
            )}
            {joined && <Text style={secondary}>{joined}</Text>}
            {bio?.kind === 'bio' && (
              <MemberSecondaryLine
                locale={locale}
                text={bio.text}
                translation={bioTranslation}
                style={secondary}
              />
            )}
          </>
        )}
      </View>
    </View>
  );
}

/** What a member says of themselves, in the reader's language first. */
export function MemberSecondaryLine({
  locale,
  text,
  translation,
  style,
}: {
  locale: LocaleCode;
  text: string;
  translation: CommunityTextTranslation | null;
  style?: StyleProp<TextStyle>;
}) {
  const shown = useCommunityTextTranslation(text, translation, locale);
  return (
    <>
      <Text style={[style, memberTextStyle(shown.text, locale)]}>{shown.text}</Text>
      {shown.badge}
    </>
  );
}

function joinedLabel(joinedAt: string | null, locale: LocaleCode): string | null {
  const time = Date.parse(joinedAt ?? '');
  if (Number.isNaN(time)) return null;
  return t(locale, 'library.profile.joinedMonthYear', { date: monthAndYear(time, locale) });
}

function monthAndYear(time: number, locale: LocaleCode): string {
  try {
    return formatMoment(time, locale, { month: 'long', year: 'numeric' });
  } catch {
    return String(new Date(time).getFullYear()); // a language that the platform refuses
  }
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: Spacing.three },
  identity: { flex: 1, minWidth: 0, gap: Spacing.half },
  name: { fontFamily: FontFamily.semibold, fontSize: 19 },
});
