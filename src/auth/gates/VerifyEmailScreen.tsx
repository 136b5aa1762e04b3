/*
 * Has a signed-in member type the code that was mailed to them, and says so when it is accepted.
 * Checking a code and sending a new one share a single `useWrite` call, whose callbacks sort the
 * result: an accepted code turns the page into a success page, a refused one goes through
 * `routeVerifyError`, and other failures go to `useGateFailure`. The caller's `onDone` runs only
 * when the person presses on from the success page.
 */
import { useState } from 'react';

import { ApiError } from '../../core/errors';
import { logger } from '../../core/logger';
import { useToast } from '../../design/toast/ToastProvider';
import { LinkButton, PrimaryButton } from '../../forms/buttons';
import { FormError, Head } from '../../forms/formTexts';
import { OtpInput } from '../../forms/OtpInput';
import { RateLimitNote } from '../../forms/RateLimitNote';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { resendVerificationEmail, verifyEmailByCode } from '../authApi';
import { routeVerifyError } from '../formErrors';
import { maskEmail } from '../masking';
import { ForcedActionBanner } from './ForcedActionBanner';
import { useGateLeave } from './gateLeave';
import { GatePage, SignOutButton, useGateFailure } from './gateParts';
import { SessionGate } from './SessionGate';

type Props = {
  locale: LocaleCode;
  email?: string | null;
  userId?: string | null;
  onDone: () => Promise<void>;
};

const CODE_LENGTH = 6;

export function VerifyEmailScreen(props: Props) {
  return (
    <SessionGate locale={props.locale} kind="email_verification">
      <VerifyEmailBody {...props} />
    </SessionGate>
  );
}

/**
 * Kept apart from the screen so that its state and the leave check of `useGateLeave` exist only
 * while `SessionGate` shows its children.
 */
function VerifyEmailBody({ locale, email, userId, onDone }: Props) {
  const [code, setCode] = useState('');
  const [codeError, setCodeError] = useState<string | null>(null);
  const [isVerified, setVerified] = useState(false);
  const failure = useGateFailure(locale);
  const { isRateLimited, retryAfter } = failure.limit;
  const { markExiting } = useGateLeave('forced');
  const { replaceUrl } = useLocaleRouter(locale);
  const toast = useToast();

  /** One call at a time, whichever of the two it is. */
  const call = useWrite(
    t(locale, 'auth.verifyEmail'),
    async (what: 'verify' | 'resend', about: string) => {
      // `about` is the user's id for a check and the email address for a resend.
      await (what === 'verify' ? verifyEmailByCode(code, about) : resendVerificationEmail(about));
    },
    {
      onDone(_, what) {
        if (what === 'verify') return setVerified(true);
        toast.show(t(locale, 'auth.registerPage.emailSent.resendSuccess'), { tone: 'success' });
        // What was typed belongs to an earlier mail, so the field is emptied for the new code.
        setCode('');
      },
      onFailed(error, what) {
        // `refuseCode` is a const declared further down. That works because this callback runs
        // after the render has reached it. A failure that is no `ApiError` says nothing about the
        // code and takes the general way below.
        if (what === 'verify' && error instanceof ApiError) return refuseCode(error);
        logger.warn('VerifyEmail', what === 'verify' ? 'submit failed' : 'resend failed', error);
        failure.show(error);
      },
    },
  );
  const refuseCode = (error: ApiError) => {
    // With an expired challenge the typed code is of no more use, so it is emptied and the message
    // goes to the form, not to the field.
    const onChallengeExpired = (message: string) => {
      failure.setProblem(message);
      setCode('');
    };
    routeVerifyError(
      error,
      { onChallengeExpired, navigate: replaceUrl, setFormError: failure.setProblem, setCodeError },
      locale,
    );
  };
  const submit = () => {
    // Checked before the messages are cleared, so a second press during a call changes nothing on
    // the page.
    if (call.busy) return;
    failure.setProblem(null);
    setCodeError(null);
    // The field is judged first: '12345' has 5 of 6 characters, so it is marked incomplete and no
    // request goes out. A missing user id is reported only for a full code, as a problem of the
    // form.
    if (code.length < CODE_LENGTH) setCodeError(t(locale, 'auth.otp.error.incomplete'));
    else if (!userId) failure.setProblem(t(locale, 'errors.unexpected'));
    else call.run('verify', userId);
  };
  /** A refusal was about the code that stood there before. */
  const typeCode = (typed: string) => {
    setCode(typed);
    setCodeError(null);
  };
  const resend = () => {
    failure.setProblem(null);
    if (email) call.run('resend', email);
  };

  if (isVerified) {
    const goOn = () => {
      // Must come before `onDone`, which may take this page away. Unmarked, the cleanup in
      // `useGateLeave` would take the exit for slipping away and could clear the forced action and
      // revalidate the session a second time.
      markExiting();
      void onDone();
    };
    return (
      <GatePage testID="verify-email-success">
        <Head
          title={t(locale, 'auth.verifyEmailPage.success.heading')}
          subtitle={t(locale, 'auth.verifyEmailPage.success.description')}
        />
        <PrimaryButton
          label={t(locale, 'auth.entry.continue')}
          onPress={goOn}
          testID="verify-email-continue"
        />
      </GatePage>
    );
  }
  return (
    <GatePage>
      <ForcedActionBanner locale={locale} action="email_verification" />
      <Head
        title={t(locale, 'auth.verifyEmailPage.heading')}
        subtitle={
          email
            ? t(locale, 'auth.verifyEmailPage.description', { email: maskEmail(email) })
            : t(locale, 'auth.verifyEmailPage.descriptionGeneric')
        }
      />
      <OtpInput value={code} onChange={typeCode} length={CODE_LENGTH} locale={locale} error={codeError} />
      <FormError message={failure.problem} />
      {isRateLimited && (
        <RateLimitNote locale={locale} seconds={retryAfter} messageKey="auth.verifyEmailPage.rateLimited" />
      )}
      <PrimaryButton
        label={t(locale, 'auth.verifyEmail')}
        onPress={submit}
        busy={call.busy}
        disabled={isRateLimited}
        testID="submit-verify-email"
      />
      <LinkButton
        label={t(locale, 'auth.resendCode')}
        onPress={resend}
        disabled={isRateLimited || call.busy || !email}
        testID="resend-verification"
      />
      <SignOutButton locale={locale} onExit={markExiting} />
    </GatePage>
  );
}
