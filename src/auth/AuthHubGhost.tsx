/*
 * Draws a still placeholder in the shape of the sign-in page: heading, one field, the main button,
 * a divider, a column of outlined buttons, then the legal text and tagline. It keeps no state. The
 * theme supplies the border colour and the app, and the app decides how many outlined buttons
 * appear, so that count follows the sign-in providers on offer.
 */
import { StyleSheet, View } from 'react-native';

import { TextBone } from '../design/bones';
import { GhostRegion, repeat } from '../design/ghosts';
import { FormGhost } from '../design/pageGhosts';
import { HAIRLINE } from '../design/sharedStyles';
import { useTheme } from '../design/theme/ThemeProvider';
import { Spacing } from '../design/theme/tokens';
import { AuthScreenShell } from '../forms/formShell';
import type { LocaleCode } from '../i18n/locales';
import { AUTH_GHOST, AuthHeadGhost, AuthOutlinedGhost, AuthPrimaryGhost } from './formGhosts';
import { oauthProvidersFor } from './oauth/browserFlow';
import { hasNativeRedirectUri } from './oauth/redirectUri';

/** The sign-in page, before it is known whether anybody has to sign in. */
export function AuthHubGhost({ locale }: { locale: LocaleCode }) {
  const { colors, app } = useTheme();
  // Without a native redirect URI no provider is counted. One outlined button is always added
  // below, so two providers give three buttons and none still gives one.
  const providers = hasNativeRedirectUri() ? oauthProvidersFor(app).length : 0;
  // One element placed on both sides of the divider text; each copy stretches over half of the
  // width that the text and gaps leave.
  const rule = <View style={[styles.rule, { backgroundColor: colors.border }]} />;
  return (
    <AuthScreenShell>
      <GhostRegion locale={locale} testID="auth-page-arriving-ghost">
        <View style={styles.hub} testID="auth-hub-ghost">
          <AuthHeadGhost align="center" subLines={1} />
          <FormGhost fields={1} testID="auth-hub-ghost-field" />
          <AuthPrimaryGhost />
          <View style={styles.otherWays}>
            <View style={styles.divider} testID="auth-hub-ghost-divider">
              {rule}
              <TextBone fontSize={AUTH_GHOST.dividerFontSize} width={96} />
              {rule}
            </View>
            {repeat(providers + 1, (way) => (
              <AuthOutlinedGhost key={way} testID="auth-hub-ghost-oauth" />
            ))}
          </View>
          <View style={styles.centred}>
            <TextBone
              fontSize={AUTH_GHOST.legalFontSize}
              lineHeight={AUTH_GHOST.legalLineHeight}
              lines={2}
              width={260}
              lastWidth={160}
            />
          </View>
          <View style={styles.centred}>
            <TextBone fontSize={AUTH_GHOST.taglineFontSize} width={200} />
          </View>
        </View>
      </GhostRegion>
    </AuthScreenShell>
  );
}

/**
 * `rule` needs the row direction of `divider`: its flex then acts on the width, and the hairline
 * stays its height.
 */
const styles = StyleSheet.create({
  hub: { gap: Spacing.three, paddingBottom: Spacing.five },
  otherWays: { gap: Spacing.two },
  divider: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two },
  rule: { flex: 1, height: HAIRLINE },
  centred: { alignItems: 'center' },
});
