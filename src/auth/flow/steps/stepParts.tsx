import { LinkButton } from '../../../forms/buttons';
import { FormError } from '../../../forms/formTexts';
import { RateLimitNote } from '../../../forms/RateLimitNote';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import type { FlowState } from '../flowState';
import type { FlowHost, SignInFlow } from '../signInFlow';

export type StepProps = { flow: SignInFlow; state: FlowState; host: FlowHost };

/** What keeps the form from going on; it stands just above the button. */
export function Hindrance({ state, host }: Pick<StepProps, 'state' | 'host'>) {
  return (
    <>
      <FormError message={state.formError} />
      {state.retry && (
        <LinkButton label={t(host.locale, 'common.retry')} onPress={state.retry} testID="auth-retry" />
      )}
      <WaitNote host={host} />
    </>
  );
}

export function WaitNote({ host: { locale, countdown } }: Pick<StepProps, 'host'>) {
  if (!countdown.isRateLimited) return null;
  return <RateLimitNote locale={locale} seconds={countdown.retryAfter} messageKey="auth.hub.rateLimited" />;
}

/** Where 2:05 is a time of day. */
const SPELT_OUT: readonly LocaleCode[] = ['ja', 'ko', 'zh', 'zh-TW'];

/** Minutes and seconds, as in 2:05. */
export function timeLeft(locale: LocaleCode, seconds: number): string {
  const whole = Math.max(0, Math.round(seconds));
  const m = Math.floor(whole / 60);
  const s = whole % 60;
  if (SPELT_OUT.includes(locale)) return t(locale, 'security.accountLock.timeFormat.minutes', { m, s });
  return `${m}:${String(s).padStart(2, '0')}`;
}
