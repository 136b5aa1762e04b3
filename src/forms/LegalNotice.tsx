import { StyleSheet, Text } from 'react-native';

import { doorFor, openDoor } from '../core/routes/doors';
import { localePath } from '../core/routes/routePaths';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { appRouter } from '../navigation/routerBinding';

const DOCUMENTS = {
  '{terms}': { door: 'terms', label: 'auth.legalNotice.termsLink', testID: 'auth-legal-terms' },
  '{privacy}': { door: 'privacy', label: 'auth.legalNotice.privacyLink', testID: 'auth-legal-privacy' },
} as const;

const isToken = (piece: string): piece is keyof typeof DOCUMENTS => piece in DOCUMENTS;

/** What a person agrees to by going on, with a link to each text. */
export function LegalNotice({
  locale,
  onLeave,
}: {
  locale: LocaleCode;
  /** Comes before a text opens as a page of the app: a sheet has to close for it. */
  onLeave?: () => void;
}) {
  const { colors, app } = useTheme();
  const open = (document: 'terms' | 'privacy') => {
    const door = doorFor(app, document);
    if (!door) return;
    if (door.kind === 'route') onLeave?.();
    void openDoor(door, { locale, push: (path) => appRouter.push(localePath(locale, path)) });
  };

  // Without values for them, the places of the two links stay in the text.
  const pieces = t(locale, 'auth.legalNotice.body').split(/(\{terms\}|\{privacy\})/);
  return (
    <Text testID="auth-legal-notice" style={[styles.notice, { color: colors.textMuted }]}>
      {pieces.map((piece, index) => {
        if (!isToken(piece)) return piece;
        const { door, label, testID } = DOCUMENTS[piece];
        const link = doorFor(app, door) && {
          accessibilityRole: 'link' as const,
          onPress: () => open(door),
          style: { color: colors.accent },
        };
        return (
          <Text key={index} testID={testID} {...link}>
            {t(locale, label)}
          </Text>
        );
      })}
    </Text>
  );
}

const styles = StyleSheet.create({
  notice: { fontFamily: FontFamily.regular, fontSize: 12, lineHeight: 18, textAlign: 'center' },
});
