/*
 * Shows where an account's deletion stands and lets the member cancel it where that is allowed. A
 * guest with a scheduled deletion gets the confirmation page, and everyone else goes through the
 * session gate. Behind the gate the status is read from the server and narrowed to a fixed shape.
 * That leads to a way onward if nothing is pending, or to the pending view. A successful cancel
 * and the way onward both mark the exit before calling onDone.
 */
import { ApiError } from '../../core/errors';
import { logger } from '../../core/logger';
import { flag, number, type Fields } from '../../core/narrow';
import { productScopeForApp } from '../../core/routes/doors';
import { useAuth } from '../../core/session/authContext';
import { useRead } from '../../core/state/useRead';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { useTheme } from '../../design/theme/ThemeProvider';
import { PrimaryButton } from '../../forms/buttons';
import { FormError, Head, Note } from '../../forms/formTexts';
import { RateLimitNote } from '../../forms/RateLimitNote';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { cancelDeletion, fetchDeleteStatus } from '../authApi';
import { DeletionScheduledPage } from './DeletionScheduledState';
import { ForcedActionBanner } from './ForcedActionBanner';
import { DeletionBodyGhost } from './ForcedActionGhost';
import { useGateLeave } from './gateLeave';
import { GatePage, SignOutButton, useGateFailure } from './gateParts';
import { useScheduledDeletion } from './scheduledDeletion';
import { SessionGate } from './SessionGate';

type Props = { locale: LocaleCode; onDone: () => Promise<void> };

export type AccountDeletionStatus = {
  isPending: boolean;
  /**
   * Undefined means that the number isn't known, which is not the same as 0: zero is shown,
   * undefined leaves the line out.
   */
  daysRemaining?: number;
  adminInitiated: boolean;
  canCancel: boolean;
};

/** Shows how an account's deletion stands, also to whoever has just asked for it and is signed out by that. */
export function DeletionStatusScreen(props: Props) {
  const { status } = useAuth();
  const scheduled = useScheduledDeletion();
  // Someone halfway through two-factor sign-in has no full session yet and counts as a guest.
  // Without a scheduled deletion on record, guests go on to SessionGate like others.
  const isGuest = status === 'unauthenticated' || status === 'two_factor_pending';
  if (isGuest && scheduled) return <DeletionScheduledPage locale={props.locale} scheduled={scheduled} />;
  return (
    <SessionGate locale={props.locale} kind="account_deletion">
      <DeletionStatusBody {...props} />
    </SessionGate>
  );
}

const READ_FAILED = { namespace: 'DeletionStatus', message: 'status fetch failed' };

function DeletionStatusBody({ locale, onDone }: Props) {
  const { markExiting } = useGateLeave('forced');
  const read = useRead('deletion status', readStatus, { again: locale, warning: READ_FAILED });
  // Only a finished read may say that nothing is pending. While loading or after a failure the
  // code falls through to the boundary below.
  if (read.phase === 'ready' && !read.value.isPending) {
    const goOn = () => {
      markExiting();
      void onDone();
    };
    return (
      <GatePage>
        <Head
          title={t(locale, 'forcedAction.deletionStatus.notPending')}
          subtitle={t(locale, 'forcedAction.deletionStatus.notPendingDescription')}
        />
        <PrimaryButton label={t(locale, 'forcedAction.deletionStatus.goToDashboard')} onPress={goOn} />
      </GatePage>
    );
  }
  // The server's own message is used when the failure is an ApiError. Any other error, or an empty
  // message, gives a falsy value here and falls back to the translated text.
  const said = read.error instanceof ApiError && read.error.message;
  const exit = async () => {
    markExiting();
    await onDone();
  };
  // The banner and the sign-out button stand outside the boundary, so a member can leave while the
  // status loads or after it has failed.
  return (
    <GatePage>
      <ForcedActionBanner locale={locale} action="account_deletion" />
      <AsyncBoundary
        phase={read.phase}
        locale={locale}
        errorMessage={said || t(locale, 'forcedAction.deletionStatus.fetchError')}
        onRetry={read.retry}
        loading={<DeletionBodyGhost />}
      >
        {read.value && <PendingDeletion locale={locale} status={read.value} onCancelled={exit} />}
      </AsyncBoundary>
      <SignOutButton locale={locale} onExit={markExiting} />
    </GatePage>
  );
}

function PendingDeletion({
  locale,
  status,
  onCancelled,
}: {
  locale: LocaleCode;
  status: AccountDeletionStatus;
  onCancelled: () => Promise<void>;
}) {
  const { app } = useTheme();
  const failure = useGateFailure(locale);
  const { isRateLimited, retryAfter } = failure.limit;
  // onCancelled runs only after the server has accepted the cancel. If the request is refused, the
  // exit isn't marked and the member stays on this page with the problem shown.
  const cancel = useWrite(
    t(locale, 'forcedAction.deletionStatus.cancelDeletion'),
    async () => {
      await cancelDeletion();
      await onCancelled();
    },
    {
      onFailed(error) {
        logger.warn('DeletionStatus', 'cancel failed', error);
        failure.show(error);
      },
    },
  );
  // Removes the last problem first, so that it doesn't stand there while the new attempt runs.
  const submit = () => {
    failure.setProblem(null);
    cancel.run();
  };
  const text = (name: string, values?: Record<string, number>) =>
    t(locale, `forcedAction.deletionStatus.${name}`, values);

  // One of three endings, checked in this order: started by an admin, can be cancelled, can't be
  // cancelled. With adminInitiated and canCancel both true the note wins and there is no button.
  // The streaming warning depends on the app's product scope, not on the account.
  return (
    <>
      <Head title={text('title')} subtitle={text('description')} />
      {status.daysRemaining !== undefined && (
        <Note>{text('daysRemaining', { count: status.daysRemaining })}</Note>
      )}
      <Note>{text(productScopeForApp(app).streaming ? 'warning' : 'warningNoStreaming')}</Note>
      <FormError message={failure.problem} />
      {isRateLimited && (
        <RateLimitNote locale={locale} seconds={retryAfter} messageKey="common.rateLimited" />
      )}
      {status.adminInitiated ? (
        <Note>{text('adminInitiated')}</Note>
      ) : status.canCancel ? (
        <PrimaryButton
          label={text('cancelDeletion')}
          onPress={submit}
          busy={cancel.busy}
          disabled={isRateLimited}
          testID="submit-cancel-deletion"
        />
      ) : (
        <Note>{text('cannotCancel')}</Note>
      )}
    </>
  );
}

/**
 * An empty answer has to fail the read. Treated as an object without fields it would give
 * isPending false, and the member would be told that no deletion is pending. The signal is passed
 * on so that the request can be aborted.
 */
async function readStatus(signal: AbortSignal): Promise<AccountDeletionStatus> {
  const answer = await fetchDeleteStatus(signal);
  if (!answer) throw new Error('The answer has no deletion status');
  return deletionStatus(answer);
}

/**
 * Flags that can't be read become false, while an unreadable day count stays undefined. An answer
 * with just isPending true therefore gives the pending view with no day count, no button and the
 * note that it can't be cancelled.
 */
function deletionStatus({
  isPending,
  daysRemaining,
  adminInitiated,
  canCancel,
}: Fields): AccountDeletionStatus {
  return {
    isPending: flag(isPending) ?? false,
    daysRemaining: number(daysRemaining),
    adminInitiated: flag(adminInitiated) ?? false,
    canCancel: flag(canCancel) ?? false,
  };
}
