import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAuth } from '../../core/session/authContext';
import { Spacing } from '../../design/theme/tokens';
import { Head } from '../../forms/formTexts';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { ConsentForm } from './ConsentForm';
import { beginSignUpConsent } from './signUpConsent';

/** The terms as a step of signing in. */
export function ConsentStep({
  locale,
  onAccepted,
  onBeforeRouteDoor,
}: {
  locale: LocaleCode;
  onAccepted: () => void | Promise<void>;
  onBeforeRouteDoor?: () => void;
}) {
  const { refreshUser, revalidateSession } = useAuth();
  useEffect(() => beginSignUpConsent(), []);
  const goOn = async () => {
    await refreshUser();
    await revalidateSession();
    await onAccepted();
  };
  return (
    <View style={styles.step} testID="consent-step">
      <Head
        title={t(locale, 'auth.acceptTermsPage.heading')}
        subtitle={t(locale, 'auth.acceptTermsPage.description')}
      />
      <ConsentForm locale={locale} onAccepted={goOn} onBeforeRouteDoor={onBeforeRouteDoor} />
    </View>
  );
}

const styles = StyleSheet.create({ step: { gap: Spacing.three } });
