/*
 * Covers the app with the terms for a signed-in member who still owes acceptance. The outer
 * component decides whether the gate stands, the middle one hides it on exempt paths, and the
 * innermost shows the form and the other ways out. The ticks are held by the middle one and passed
 * down. After an acceptance the session is read again, and the outcome of that decides whether the
 * form starts afresh.
 */
import { usePathname } from 'expo-router';
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useBackPress } from '../../chrome/sheets/backPress';
import { logger } from '../../core/logger';
import { ROUTES } from '../../core/routes/routePaths';
import { useAuth } from '../../core/session/authContext';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing } from '../../design/theme/tokens';
import { RootOverlay } from '../../design/toast/RootOverlay';
import { closeApp } from '../../device/backPress';
import { SecondaryButton } from '../../forms/buttons';
import { AuthScreenShell } from '../../forms/formShell';
import { FormError, Head } from '../../forms/formTexts';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { ConsentForm, NO_TICKS, type ConsentTicks } from '../consent/ConsentForm';
import { useSignUpConsentActive } from '../consent/signUpConsent';
import { isConsentExemptPath, owesLegalAcceptance, setConsentExemptRoute } from '../consentExempt';

/** Keeps a member who hasn't accepted the terms in force out of the app, unless they are accepting them elsewhere. */
export function ConsentGate({ locale }: { locale: LocaleCode }) {
  const { status, user } = useAuth();
  const isSigningUp = useSignUpConsentActive();
  // All three must hold. While a sign-up is handling consent itself the gate stays away, so the
  // member isn't asked twice. When this turns false the body unmounts and its ticks are gone.
  const stands = status === 'authenticated' && owesLegalAcceptance(user) && !isSigningUp;
  return stands && <ConsentGateBody locale={locale} />;
}

/** Steps aside where a member may be without accepting, and keeps the ticks meanwhile. */
export function ConsentGateBody({ locale }: { locale: LocaleCode }) {
  const isExempt = isConsentExemptPath(usePathname());
  // Kept here and not in the screen, because this component stays mounted on an exempt path while
  // the screen below does not.
  const [ticks, setTicks] = useState(NO_TICKS);
  // Tells code outside React whether the current path is exempt. The cleanup sets it back to
  // false, so an exemption can't outlive the gate when it unmounts on such a path.
  useEffect(() => {
    setConsentExemptRoute(isExempt);
    return () => setConsentExemptRoute(false);
  }, [isExempt]);
  // Has to come after the hooks, which React needs in the same order on each render.
  if (isExempt) return null;
  return (
    <RootOverlay>
      <ConsentGateScreen locale={locale} ticks={ticks} onTicksChange={setTicks} />
    </RootOverlay>
  );
}

export function ConsentGateScreen({
  locale,
  ticks,
  onTicksChange,
}: {
  locale: LocaleCode;
  ticks: ConsentTicks;
  onTicksChange: (ticks: ConsentTicks) => void;
}) {
  const { colors } = useTheme();
  const { error, refreshUser, revalidateSession, readLiveAuth, signOut } = useAuth();
  const router = useLocaleRouter(locale);
  // Counts the acceptances after which the member still owed, and serves as the form's key. Going
  // from 0 to 1 makes React throw the used form away and mount a new one, while the ticks survive
  // because they come from above.
  const [failedReads, setFailedReads] = useState(0);
  const leave = useWrite(t(locale, 'auth.verifyEmailPage.signOut'), signOut, {
    warning: { namespace: 'Consent', message: 'sign-out from the gate failed' },
  });
  // Back leads out of the app and not to the page under the overlay; true marks the press as
  // handled.
  useBackPress(() => {
    closeApp();
    return true;
  });

  // A failed re-read is only logged, because the check after it has to run either way. It asks
  // readLiveAuth because a user taken from useAuth would be the one of the render before the
  // refresh. If nothing is owed any more, nothing happens here: ConsentGate takes the gate down
  // from the session state.
  const onAccepted = async () => {
    try {
      await refreshUser();
      await revalidateSession();
    } catch (failure) {
      logger.warn('Consent', 'the re-read after consent failed', failure);
    }
    // The spent form would lock out whoever still owes, as far as this phone knows.
    if (owesLegalAcceptance(readLiveAuth().user)) setFailedReads((count) => count + 1);
  };

  // The session's error is shown only once a re-read has left the member still owing, so one from
  // before the acceptance doesn't appear over an untouched form. Export and deletion push a route,
  // and the gate makes way there if the path is exempt.
  return (
    <View style={[styles.gate, { backgroundColor: colors.background }]} testID="consent-gate">
      <AuthScreenShell>
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.column}>
          <Head
            title={t(locale, 'auth.acceptTermsPage.heading')}
            subtitle={t(locale, 'auth.acceptTermsPage.description')}
          />
          <FormError message={failedReads > 0 ? error : null} />
          <ConsentForm
            key={failedReads}
            locale={locale}
            ticks={ticks}
            onTicksChange={onTicksChange}
            onAccepted={onAccepted}
          />
          <SecondaryButton
            label={t(locale, 'settings.nav.dataExport')}
            onPress={() => router.push(ROUTES.SETTINGS_DATA_EXPORT)}
            testID="consent-gate-export"
          />
          <SecondaryButton
            label={t(locale, 'settings.nav.deleteAccount')}
            onPress={() => router.push(ROUTES.SETTINGS_DELETE_ACCOUNT)}
            testID="consent-gate-delete"
          />
          <SecondaryButton
            label={t(locale, 'auth.acceptTermsPage.signOut')}
            onPress={() => leave.run()}
            disabled={leave.busy}
            testID="consent-gate-sign-out"
          />
        </ScrollView>
      </AuthScreenShell>
    </View>
  );
}

/**
 * The gate fills its parent and gets an opaque place in it from the theme's background, set
 * inline.
 */
const styles = StyleSheet.create({
  gate: { ...StyleSheet.absoluteFill },
  column: { gap: Spacing.three, paddingBottom: Spacing.five },
});
