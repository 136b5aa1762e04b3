/*
 * Makes a member choose a new password before going on. The three typed values live together in
 * one state object, and one submit sends them through the shared password change. A refusal that
 * names a field is shown at that field, and any other goes to the gate's common failure handling,
 * which also supplies the rate limit. After a successful change the exit is marked and onDone
 * takes over.
 */
import { useState } from 'react';

import { ApiError } from '../../core/errors';
import { logger } from '../../core/logger';
import { PrimaryButton } from '../../forms/buttons';
import { Field } from '../../forms/Field';
import { FormError, Head } from '../../forms/formTexts';
import { RateLimitNote } from '../../forms/RateLimitNote';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { changePassword } from '../authApi';
import { ForgotPasswordInline } from '../password/ForgotPasswordInline';
import { createPasswordChange } from '../password/passwordChange';
import { PasswordStrengthMeter } from '../password/PasswordStrengthMeter';
import { ForcedActionBanner } from './ForcedActionBanner';
import { useGateLeave } from './gateLeave';
import { GatePage, SignOutButton, useGateFailure } from './gateParts';
import { SessionGate } from './SessionGate';

type Props = { locale: LocaleCode; onDone: () => Promise<void> };

export function ChangePasswordScreen(props: Props) {
  return (
    <SessionGate locale={props.locale} kind="password_change">
      <ChangePasswordBody {...props} />
    </SessionGate>
  );
}

type Passwords = { currentPassword: string; newPassword: string; confirmPassword: string };
/**
 * A missing key, undefined and null all mean that the field has no error.
 */
type FieldErrors = Partial<Record<keyof Passwords, string | null>>;

function ChangePasswordBody({ locale, onDone }: Props) {
  const [passwords, setPasswords] = useState<Passwords>({
    currentPassword: '',
    newPassword: '',
    confirmPassword: '',
  });
  // React calls createPasswordChange once, on the first render, and keeps the function it returns.
  // Calling it in the render body would make a new one on each keystroke and lose anything it
  // remembers between attempts.
  const [changeOnce] = useState(createPasswordChange);
  const [fieldErrors, setFieldErrors] = useState<FieldErrors>({});
  const failure = useGateFailure(locale);
  const { isRateLimited, retryAfter } = failure.limit;
  const { markExiting } = useGateLeave('forced');

  // If changeOnce rejects, neither markExiting nor onDone runs, so the member stays on the form
  // with the typed values intact.
  const change = useWrite(
    t(locale, 'auth.changePassword'),
    async () => {
      await changeOnce(passwords, changePassword);
      markExiting();
      await onDone();
    },
    {
      onFailed(error) {
        // Field errors end the handling here: nothing is logged and no general problem is shown.
        // Everything else is logged and passed to failure.show.
        const refused = fieldErrorsOf(error);
        if (refused) return setFieldErrors(refused);
        logger.warn('ChangePassword', 'submit failed', error);
        failure.show(error);
      },
    },
  );
  // Clears both kinds of message before the new attempt, so an old refusal doesn't stand beside a
  // new result. Typing alone doesn't clear a field's error; it stays until the next submit.
  const submit = () => {
    failure.setProblem(null);
    setFieldErrors({});
    change.run();
  };
  // The props that the three inputs share, spread last at each Field. The name picks the value and
  // the error, and tells the password manager whether to offer the current password or a new one.
  const field = (name: keyof Passwords) => ({
    value: passwords[name],
    // Builds on the latest state, not on the one from this render. If a password manager fills
    // newPassword and confirmPassword before the next render, both survive; spreading passwords
    // would drop the first.
    onChangeText: (typed: string) => setPasswords((now) => ({ ...now, [name]: typed })),
    error: fieldErrors[name],
    secureTextEntry: true,
    autoCapitalize: 'none' as const,
    autoComplete: name === 'currentPassword' ? ('current-password' as const) : ('new-password' as const),
  });

  return (
    <GatePage>
      <ForcedActionBanner locale={locale} action="password_change" />
      <Head
        title={t(locale, 'auth.changePasswordPage.heading')}
        subtitle={t(locale, 'auth.changePasswordPage.description')}
      />
      <Field
        label={t(locale, 'settings.password.change.currentLabel')}
        placeholder={t(locale, 'settings.password.change.currentPlaceholder')}
        testID="current-password"
        {...field('currentPassword')}
      />
      <ForgotPasswordInline locale={locale} disabled={change.busy || isRateLimited} />
      <Field
        label={t(locale, 'settings.password.change.newLabel')}
        placeholder={t(locale, 'settings.password.change.newPlaceholder')}
        testID="new-password"
        {...field('newPassword')}
      />
      <PasswordStrengthMeter locale={locale} password={passwords.newPassword} />
      <Field
        label={t(locale, 'settings.password.change.confirmLabel')}
        placeholder={t(locale, 'settings.password.change.confirmPlaceholder')}
        testID="confirm-password"
        {...field('confirmPassword')}
      />
      <FormError message={failure.problem} />
      {isRateLimited && (
        <RateLimitNote locale={locale} seconds={retryAfter} messageKey="auth.hub.rateLimited" />
      )}
      <PrimaryButton
        label={t(
          locale,
          change.busy ? 'settings.password.change.submitting' : 'settings.password.change.submitButton',
        )}
        onPress={submit}
        busy={change.busy}
        disabled={isRateLimited}
        testID="submit-change-password"
      />
      <SignOutButton locale={locale} onExit={markExiting} />
    </GatePage>
  );
}

/**
 * Sorts a failure: field errors if the server named one of the three fields, otherwise null, which
 * sends the caller down the general path.
 */
function fieldErrorsOf(error: unknown): FieldErrors | null {
  if (!(error instanceof ApiError)) return null;
  const errors: FieldErrors = {
    currentPassword: error.getFieldError('currentPassword'),
    newPassword: error.getFieldError('newPassword') ?? error.getFieldError('password'),
    confirmPassword: error.getFieldError('confirmPassword'),
  };
  // Without this check an ApiError about something else would return an object of empty values.
  // The caller would take that as handled, and the member would see no message at all.
  return Object.values(errors).some(Boolean) ? errors : null;
}
