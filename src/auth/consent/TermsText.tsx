import { Fragment } from 'react';
import { StyleSheet, Text } from 'react-native';

import type { AppId } from '../../core/app/appId';
import { doorFor, openDoor, type Door } from '../../core/routes/doors';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';

const NAMES = { terms: 'termsOfService', privacy: 'privacyPolicy', cookies: 'cookiePolicy' } as const;

type LegalText = keyof typeof NAMES;

/** Each with the words before it: "I agree to the", "," or "and". */
function sentence(locale: LocaleCode, app: AppId): { before: string; document: LegalText; name: string }[] {
  const text = (name: string) => t(locale, `auth.registerPage.${name}`);
  const named = (document: LegalText, before: string) => ({ before, document, name: text(NAMES[document]) });
  const start = named('terms', `${text('termsPrefix')} `);
  const and = ` ${text('termsAnd')} `;
  return isSameDoor(doorFor(app, 'cookies'), doorFor(app, 'privacy'))
    ? [start, named('privacy', and)]
    : [start, named('privacy', ', '), named('cookies', and)];
}

export function termsLabel(locale: LocaleCode, app: AppId): string {
  return sentence(locale, app)
    .map(({ before, name }) => before + name)
    .join('');
}

/** What a person agrees to, with a link to each text. */
export function TermsText({
  locale,
  onBeforeRouteDoor,
}: {
  locale: LocaleCode;
  onBeforeRouteDoor?: () => void;
}) {
  const { colors, app } = useTheme();
  const router = useLocaleRouter(locale);
  const open = (document: LegalText) => {
    const door = doorFor(app, document);
    if (!door) return;
    if (door.kind === 'route') onBeforeRouteDoor?.();
    void openDoor(door, { locale, push: router.push });
  };
  return (
    <Text style={[Type.small, { color: colors.textSecondary }]}>
      {sentence(locale, app).map(({ before, document, name }) => {
        const link = doorFor(app, document) && {
          accessibilityRole: 'link' as const,
          onPress: () => open(document),
          style: { color: colors.accent },
        };
        return (
          <Fragment key={document}>
            {before}
            <Text style={styles.name} {...link}>
              {name}
            </Text>
          </Fragment>
        );
      })}
    </Text>
  );
}

function isSameDoor(one: Door | null, other: Door | null): boolean {
  if (one?.kind === 'route' && other?.kind === 'route') return one.path === other.path;
  if (one?.kind === 'web' && other?.kind === 'web') return one.url('en') === other.url('en');
  return one === null && other === null;
}

const styles = StyleSheet.create({ name: { fontFamily: FontFamily.medium } });
