/*
 * Lets a signed-in member request a password reset by mail without leaving the form they are in.
 * It moves from a single link to an explanation with a send button, and then to a confirmation
 * that offers to send again. The address comes from the session and is never typed, and one write
 * object carries the busy state and the error through the steps.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAuth } from '../../core/session/authContext';
import { LIST_DIVIDER_WIDTH } from '../../design/rows';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing } from '../../design/theme/tokens';
import { LinkButton, PrimaryButton } from '../../forms/buttons';
import { FormError, Note } from '../../forms/formTexts';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { requestPasswordReset } from '../authApi';

const FAILED = { namespace: 'ForgotPasswordInline', message: 'reset request failed' };

/** For a member who is asked for the current password and doesn't know it. */
export function ForgotPasswordInline({
  locale,
  disabled = false,
}: {
  locale: LocaleCode;
  disabled?: boolean;
}) {
  const { colors } = useTheme();
  const email = useAuth().user?.email;
  // Opening leads to expanded and a finished request to sent. Sending again from there stays at
  // sent, and cancelling from either returns to collapsed.
  const [step, setStep] = useState<'collapsed' | 'expanded' | 'sent'>('collapsed');
  const reset = useWrite(
    t(locale, 'settings.password.forgotInline.sendButton'),
    (address: string) => requestPasswordReset(address, locale),
    {
      // The step changes only once the write reports that it is done, so the explanation and its
      // button stay in view while the request runs.
      onDone: () => setStep('sent'),
      warning: FAILED,
    },
  );
  // These returns have to stay below the hooks, since React needs the same hooks in the same order
  // at each render. Without an address there is nowhere to send, so nothing is shown.
  if (!email) return null;
  if (step === 'collapsed') {
    return (
      <LinkButton
        label={t(locale, 'auth.forgotPassword')}
        onPress={() => setStep('expanded')}
        disabled={disabled}
        testID="forgot-inline-open"
      />
    );
  }

  // Shared by the first send and the resend. It checks the flag itself, besides the buttons being
  // disabled by it.
  const send = () => {
    if (!disabled) reset.run(email);
  };
  const cancel = () => {
    // The error belongs to the write, which lives on while the block is collapsed. Left alone, it
    // would be there again at the next opening.
    reset.clearError();
    setStep('collapsed');
  };
  return (
    <View style={[styles.block, { borderTopColor: colors.divider }]} testID="forgot-inline">
      {step === 'expanded' ? (
        <>
          <Note>{t(locale, 'settings.password.forgotInline.explanation', { email })}</Note>
          <Note>{t(locale, 'settings.password.forgotInline.sessionWarning')}</Note>
          <PrimaryButton
            label={t(locale, 'settings.password.forgotInline.sendButton')}
            onPress={send}
            busy={reset.busy}
            disabled={disabled}
            testID="forgot-inline-send"
          />
        </>
      ) : (
        <>
          <View accessibilityLiveRegion="polite" testID="forgot-inline-sent">
            <Note>{t(locale, 'settings.password.forgotInline.sent', { email })}</Note>
          </View>
          <Note>{t(locale, 'settings.password.forgotInline.checkSpam')}</Note>
          <LinkButton
            label={t(locale, 'settings.password.forgotInline.resend')}
            onPress={send}
            disabled={disabled || reset.busy}
            testID="forgot-inline-resend"
          />
        </>
      )}
      <FormError message={reset.error} />
      <LinkButton
        label={t(locale, 'common.cancel')}
        onPress={cancel}
        disabled={reset.busy}
        testID="forgot-inline-cancel"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: Spacing.two, paddingTop: Spacing.three, borderTopWidth: LIST_DIVIDER_WIDTH },
});
