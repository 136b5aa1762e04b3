import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { ApiError } from '../../core/errors';
import { logger } from '../../core/logger';
import { useAuth } from '../../core/session/authContext';
import type { RequiredLegalAction } from '../../core/session/member';
import { CheckboxRow } from '../../design/rows';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing, Type } from '../../design/theme/tokens';
import { PrimaryButton } from '../../forms/buttons';
import { FormError } from '../../forms/formTexts';
import { RateLimitNote } from '../../forms/RateLimitNote';
import { useRateLimit } from '../../forms/useRateLimit';
import { useWrite } from '../../forms/useWrite';
import { isolatedIn } from '../../i18n/isolated';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { recordConsent } from '../authApi';
import { consentLabelsFor, owedLegalActions } from '../consentExempt';
import { handleApiCatchError } from '../formErrors';
import { TermsText, termsLabel } from './TermsText';

export type ConsentTicks = { terms: boolean; age: boolean };

export const NO_TICKS: ConsentTicks = { terms: false, age: false };

/** Shows what a member still has to agree to, and records that they do. Once recorded, the form is spent. */
export function ConsentForm({
  locale,
  onAccepted,
  ticks: givenTicks,
  onTicksChange,
  onBeforeRouteDoor,
}: {
  locale: LocaleCode;
  onAccepted: () => Promise<void>;
  /** Given, they outlive the form. */
  ticks?: ConsentTicks;
  onTicksChange?: (ticks: ConsentTicks) => void;
  /** Comes before a text opens as a page of the app: a sheet has to close for it. */
  onBeforeRouteDoor?: () => void;
}) {
  const { app } = useTheme();
  const { user, refreshUser } = useAuth();
  const { replaceUrl } = useLocaleRouter(locale);
  const [ownTicks, setOwnTicks] = useState(NO_TICKS);
  const [isAccepted, setAccepted] = useState(false);
  const [problem, setProblem] = useState<unknown>(null);
  const limit = useRateLimit();

  const ticks = givenTicks ?? ownTicks;
  const knowsAge = user?.ageConfirmed === true;
  const age = knowsAge || ticks.age;
  const tick = (change: Partial<ConsentTicks>) => {
    const next = { terms: ticks.terms, age, ...change };
    setOwnTicks(next);
    onTicksChange?.(next);
  };

  const accept = useWrite(
    t(locale, 'auth.acceptTermsPage.submit'),
    async () => {
      const now = new Date().toISOString();
      await recordConsent({
        termsAcceptedAt: now,
        privacyAcceptedAt: now,
        ageConfirmed: age,
        ...consentLabelsFor(user, app),
      });
      setAccepted(true);
      await onAccepted();
    },
    {
      onFailed(error) {
        logger.warn('Consent', 'submit failed', error);
        handleApiCatchError(error, locale, () => setProblem(error), limit.setRateLimited, replaceUrl);
        // The member's record then names the versions that count now.
        if (error instanceof ApiError && error.errorCode === 'LEGAL_VERSION_NOT_CURRENT') void refreshUser();
      },
    },
  );
  const submit = () => {
    setProblem(null);
    accept.run();
  };

  const isLocked = accept.busy || isAccepted;
  return (
    <View style={styles.form} testID="consent-form">
      <FormError message={problem} />
      {owedLegalActions(user).map((action) => (
        <OwedDocument key={action.documentKey} locale={locale} action={action} />
      ))}
      {limit.isRateLimited && (
        <RateLimitNote
          locale={locale}
          seconds={limit.retryAfter}
          messageKey="auth.registerPage.rateLimited"
        />
      )}
      <CheckboxRow
        checked={ticks.terms}
        onChange={(terms) => tick({ terms })}
        disabled={isLocked}
        accessibilityLabel={termsLabel(locale, app)}
        testID="accept-terms-terms"
      >
        <TermsText locale={locale} onBeforeRouteDoor={onBeforeRouteDoor} />
      </CheckboxRow>
      {!knowsAge && (
        <CheckboxRow
          checked={ticks.age}
          onChange={(confirmed) => tick({ age: confirmed })}
          disabled={isLocked}
          testID="accept-terms-age"
        >
          {t(locale, 'auth.registerPage.ageConfirmation')}
        </CheckboxRow>
      )}
      <PrimaryButton
        label={t(locale, accept.busy ? 'auth.acceptTermsPage.submitting' : 'auth.acceptTermsPage.submit')}
        onPress={submit}
        busy={accept.busy}
        disabled={isAccepted || limit.isRateLimited || !ticks.terms || !age}
        testID="submit-accept-terms"
      />
    </View>
  );
}

function OwedDocument({ locale, action }: { locale: LocaleCode; action: RequiredLegalAction }) {
  const { colors } = useTheme();
  const { documentKey, versionLabel, reason } = action;
  const name = documentKey === 'TERMS' ? 'termsOfService' : 'privacyPolicy';
  const document = t(locale, `auth.registerPage.${name}`);
  const why = reason === 'MATERIAL_CHANGE' ? 'reasonMaterialChange' : 'reasonNotAccepted';
  return (
    <View style={styles.owed} testID={`consent-owed-${documentKey}`}>
      <Text style={[styles.document, { color: colors.text }]}>
        {versionLabel
          ? t(locale, 'auth.acceptTermsPage.documentVersion', {
              document,
              version: isolatedIn(locale, versionLabel),
            })
          : document}
      </Text>
      <Text style={[Type.small, { color: colors.textSecondary }]}>
        {t(locale, `auth.acceptTermsPage.${why}`)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: Spacing.three },
  owed: { gap: Spacing.one },
  document: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
});
