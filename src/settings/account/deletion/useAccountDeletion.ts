import { useRef, useState } from 'react';

import { confirmAccountDeletion, requestAccountDeletion } from '../../../auth/account/ownData';
import {
  noteUnansweredDeletion,
  recordScheduledDeletion,
  type ScheduledDeletion,
} from '../../../auth/gates/scheduledDeletion';
import { maskEmail, maskPhone } from '../../../auth/masking';
import { phoneSignInOffered, usePhoneChannelState } from '../../../auth/phone/phoneChannels';
import { confirmDestructive } from '../../../chrome/sheets/confirm';
import { attemptSettledBy } from '../../../core/api/attemptKeys';
import { ApiError } from '../../../core/errors';
import { logger } from '../../../core/logger';
import { fields, number, text } from '../../../core/narrow';
import { productScopeForApp } from '../../../core/routes/doors';
import { useAuth } from '../../../core/session/authContext';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { useToast } from '../../../design/toast/ToastProvider';
import { useWrite } from '../../../forms/useWrite';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { usePasswordFlag } from '../usePasswordFlag';
import { encodeDeletionReason, NO_REASONS, type DeletionReasons } from './deletionReasons';

/** Shown before the backend has said how long it waits. */
export const DELETION_GRACE_DAYS = 30;

const LOG = 'DeleteAccount';

export type DeletionStep = 'warning' | 'request' | 'code' | 'reason' | 'success';
export type CodeChannel = 'EMAIL' | 'SMS';

export type AccountDeletion = ReturnType<typeof useAccountDeletion>;

/** The way from the warning to the scheduled deletion: what was typed and chosen on it, and its calls. */
export function useAccountDeletion(locale: LocaleCode, reasons: DeletionReasons = NO_REASONS) {
  const { user, signOut } = useAuth();
  const scope = productScopeForApp(useTheme().app);
  const toast = useToast();

  const hasEmail = Boolean(user?.emails?.length || user?.email);
  const hasPhone = Boolean(user?.phones?.length);
  const phoneState = usePhoneChannelState(hasEmail && hasPhone);
  const offersChoice = hasEmail && hasPhone && phoneSignInOffered(phoneState);

  const [step, setStep] = useState<DeletionStep>('warning');
  const [password, setPassword] = useState('');
  const [channel, setChannel] = useState<CodeChannel>(hasEmail ? 'EMAIL' : 'SMS');
  const [wentBySms, setWentBySms] = useState(false);
  const [code, setCode] = useState('');
  const [selected, setSelected] = useState<string[]>([]);
  const [customReason, setCustomReason] = useState('');
  const [scheduled, setScheduled] = useState<ScheduledDeletion | null>(null);
  const hasPassword = usePasswordFlag(step);

  const request = async () => {
    const onlyWay = hasEmail ? 'EMAIL' : hasPhone ? 'SMS' : null;
    const answer = await requestAccountDeletion(
      {
        currentPassword: (hasPassword && password) || null,
        preferredChannel: offersChoice ? channel : onlyWay,
      },
      { locale },
    );
    return text(fields(answer)?.channel)?.toLowerCase() === 'sms';
  };

  const confirm = async () => {
    const reason = encodeDeletionReason(reasons.categories, selected, customReason);
    const body = { code: code.trim().toUpperCase(), ...reason };
    const answer = fields(await confirmAccountDeletion(body, { locale }).catch(noteUnanswered));
    const days = number(answer?.daysRemaining) || number(answer?.gracePeriodDays) || DELETION_GRACE_DAYS;
    const deletion = { scheduledFor: text(answer?.scheduledFor) ?? '', days };
    // Both hold whether or not this page is still open.
    recordScheduledDeletion(deletion);
    signOut().catch((failure) => logger.warn(LOG, 'post-deletion sign-out failed', failure));
    return deletion;
  };

  const call = useWrite(
    t(locale, 'settings.deleteAccount.title'),
    async (what: 'request' | 'resend' | 'confirm') =>
      what === 'confirm' ? { deletion: await confirm() } : { bySms: await request() },
    {
      onDone(answer, what) {
        if (answer.deletion) {
          setScheduled(answer.deletion);
          return setStep('success');
        }
        setWentBySms(answer.bySms);
        if (what === 'request') return setStep('code');
        toast.show(t(locale, 'auth.registerPage.emailSent.resendSuccess'), { tone: 'success' });
      },
      // Whoever went back is a guest by now, and reads here why.
      onDoneUnseen({ deletion }) {
        if (!deletion) return;
        const days = String(deletion.days);
        toast.show(t(locale, 'settings.deleteAccount.success.description', { days }));
      },
      warning: { namespace: LOG, message: 'step failed' },
    },
  );

  const isAsking = useRef(false);
  const askAndConfirm = async () => {
    if (isAsking.current) return;
    isAsking.current = true;
    const agreed = await confirmDestructive(locale, 'settings.deleteAccount.confirm.question', {
      bodyKey: `settings.deleteAccount.confirm.${scope.streaming ? 'questionBody' : 'questionBodyNoHistory'}`,
      confirmKey: 'settings.deleteAccount.confirm.button',
    });
    isAsking.current = false;
    if (agreed) call.run('confirm');
  };

  return {
    step,
    goTo: setStep,
    scope,
    reasons,
    busy: call.busy,
    problem: problemOf(call.error),

    hasPassword,
    password,
    setPassword,
    /** Null where there is only one way for the code. */
    channel: offersChoice ? channel : null,
    setChannel,
    request: () => call.run('request'),

    wentBySms,
    destination: wentBySms ? maskPhone(user?.phone) : maskEmail(user?.email),
    code,
    setCode,
    resend() {
      setCode('');
      call.run('resend');
    },

    selected,
    toggle: (reason: string) =>
      setSelected((now) => (now.includes(reason) ? now.filter((one) => one !== reason) : [...now, reason])),
    customReason,
    setCustomReason,
    confirm: () => void askAndConfirm(),
    scheduled,
  };
}

function noteUnanswered(failure: unknown): never {
  if (!attemptSettledBy(failure)) noteUnansweredDeletion(DELETION_GRACE_DAYS);
  throw failure;
}

function problemOf(failure: unknown): unknown {
  const refused = failure instanceof ApiError ? failure : null;
  return refused?.getFieldError('currentPassword') ?? refused?.getFieldError('code') ?? failure;
}
