/*
 * Draws the page for someone whose address is blocked and lets them ask whether that still holds.
 * The retry button runs `askAgain` through `useWrite`: if it resolves, `onRetry` hands control
 * back to the caller, and if it throws, `check.error` reaches `failureText`, which words it for
 * the form.
 */
import { ApiError, errorMessage, isIpBlockedError } from '../../core/errors';
import { logger } from '../../core/logger';
import { useAuth } from '../../core/session/authContext';
import { hasSession } from '../../core/session/sessionCookie';
import { PrimaryButton } from '../../forms/buttons';
import { FormError, Head } from '../../forms/formTexts';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { fetchCurrentUser } from '../authApi';
import { ContactSupport, GatePage, SignOutButton } from './gateParts';

export function IpBlockedScreen({
  locale,
  onRetry,
  message,
}: {
  locale: LocaleCode;
  onRetry: () => void;
  message?: string | null;
}) {
  const { status } = useAuth();
  const check = useWrite(null, askAgain, { onDone: onRetry });
  // While the status is loading, `hasSession` stands in for it, so that a member who is held up by
  // the block can still sign out. A plain guest gets no such button.
  const mayBeMember = status === 'authenticated' || (status === 'loading' && hasSession());
  return (
    <GatePage>
      <Head title={t(locale, 'ipBlocked.title')} subtitle={message || t(locale, 'ipBlocked.description')} />
      <FormError message={failureText(check.error, locale)} />
      <PrimaryButton
        label={t(locale, check.busy ? 'ipBlocked.retrying' : 'ipBlocked.retry')}
        onPress={() => check.run()}
        busy={check.busy}
        testID="ip-blocked-retry"
      />
      <ContactSupport locale={locale} testID="ip-blocked" />
      {mayBeMember && <SignOutButton locale={locale} onExit={() => undefined} />}
    </GatePage>
  );
}

/** Any answer proves that this address is let in, also the one that nobody is signed in. */
async function askAgain(): Promise<void> {
  try {
    await fetchCurrentUser(undefined, { suppressUnauthorized: true });
  } catch (failure) {
    if (failure instanceof ApiError && failure.isUnauthorized) return;
    // A block that still stands is an expected answer and isn't logged. Both kinds of failure are
    // thrown on, because a normal return would count as success and call `onRetry`.
    if (!isStillBlocked(failure)) logger.warn('IpBlocked', 'retry check failed', failure);
    throw failure;
  }
}

function failureText(failure: unknown, locale: LocaleCode): string | null {
  if (failure === null) return null;
  return isStillBlocked(failure) ? t(locale, 'ipBlocked.stillBlocked') : errorMessage(failure, locale);
}

function isStillBlocked(failure: unknown): boolean {
  return failure instanceof ApiError && isIpBlockedError(failure);
}
