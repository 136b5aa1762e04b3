import { LinkButton } from '../../../forms/buttons';
import { FormError } from '../../../forms/formTexts';
import { RateLimitNote } from '../../../forms/RateLimitNote';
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

/** Minutes and seconds, as in 2:05. */
export function clockTime(seconds: number): string {
  const whole = Math.max(0, Math.round(seconds));
  return `${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, '0')}`;
}
