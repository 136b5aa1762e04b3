import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { maskEmail } from '../auth/masking';
import { localePath, ROUTES } from '../core/routes/routePaths';
import type { CurrentUser } from '../core/session/member';
import { ListRow } from '../design/rows';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing, Type } from '../design/theme/tokens';
import { formatMoment } from '../i18n/dates';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { appRouter } from '../navigation/routerBinding';

const VALUE_MAX_WIDTH = 200;
/** Above this text size, a title and its value have no room beside each other. */
const LARGE_TEXT = 1.3;

type Details = {
  locale: LocaleCode;
  user?: CurrentUser | null;
  handle?: string | null;
  displayName?: string | null;
  bio?: string | null;
  joinedAt?: string | null;
};

export type DetailRow = {
  key: string;
  labelKey: string;
  value: string | null;
  /** Where it can be changed. */
  route: string | null;
  /** Several lines, below their title. */
  block?: boolean;
};

/** What members see of themselves on their own page. */
export function detailRows({ locale, user, handle, displayName, bio, joinedAt }: Details): DetailRow[] {
  const username = written(user?.username) ?? written(handle);
  const profile = ROUTES.SETTINGS_PROFILE;
  return [
    {
      key: 'displayName',
      labelKey: 'settings.profile.displayName.label',
      value: written(user?.displayName) ?? written(displayName),
      route: profile,
    },
    {
      key: 'username',
      labelKey: 'settings.profile.username.title',
      value: username && `@${username}`,
      route: profile,
    },
    {
      key: 'firstName',
      labelKey: 'settings.profile.firstName.label',
      value: written(user?.firstName),
      route: profile,
    },
    {
      key: 'lastName',
      labelKey: 'settings.profile.lastName.label',
      value: written(user?.lastName),
      route: profile,
    },
    { key: 'bio', labelKey: 'community.bio.label', value: written(bio), route: profile, block: true },
    {
      key: 'memberSince',
      labelKey: 'profile.display.memberSince',
      value: moment(user?.createdAt ?? joinedAt, locale, { dateStyle: 'long' }),
      route: null,
    },
    {
      key: 'email',
      labelKey: 'profile.completeness.field.email',
      value: maskEmail(written(user?.email)) ?? null,
      route: ROUTES.SETTINGS_EMAILS,
    },
    {
      key: 'lastActive',
      labelKey: 'profile.display.lastActive',
      value: moment(user?.lastActiveAt, locale, { dateStyle: 'medium', timeStyle: 'short' }),
      route: null,
    },
  ];
}

function written(text: string | null | undefined): string | null {
  return text?.trim() || null;
}

function moment(
  text: string | null | undefined,
  locale: LocaleCode,
  style: Intl.DateTimeFormatOptions,
): string | null {
  const time = Date.parse(text ?? '');
  if (!text || Number.isNaN(time)) return null;
  try {
    return formatMoment(time, locale, style);
  } catch {
    return text.slice(0, 10); // a language that the platform refuses
  }
}

export function ProfileDetailsCard(details: Details) {
  const { locale } = details;
  const { colors } = useTheme();
  const isLarge = useWindowDimensions().fontScale > LARGE_TEXT;
  const rows = detailRows(details);
  return (
    <View>
      <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
        {t(locale, 'library.profile.detailsHeading')}
      </Text>
      {rows.map(({ key, labelKey, value, route, block = false }, place) => {
        const title = t(locale, labelKey);
        const isBelow = block || isLarge;
        const words = value ?? t(locale, 'library.profile.notSet');
        const text = (
          <Text
            numberOfLines={isBelow ? undefined : 1}
            style={[
              Type.small,
              { color: value === null ? colors.textMuted : colors.textSecondary },
              !isBelow && styles.value,
            ]}
          >
            {words}
          </Text>
        );
        return (
          <ListRow
            key={key}
            title={title}
            supporting={isBelow && text}
            accessory={!isBelow && text}
            accessibilityLabel={`${title}, ${words}`}
            onPress={route === null ? undefined : () => appRouter.push(localePath(locale, route))}
            last={place === rows.length - 1}
            testID={`profile-detail-${key}`}
          />
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { marginBottom: Spacing.one, fontFamily: FontFamily.semibold, fontSize: FontSize.body },
  value: { maxWidth: VALUE_MAX_WIDTH },
});
