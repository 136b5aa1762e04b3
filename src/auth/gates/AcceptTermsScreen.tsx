/*
 * Holds a member at the terms until they accept them or sign out. The session gate wraps the body,
 * and both ways out report the exit through the same markExiting.
 */
import { Head } from '../../forms/formTexts';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { ConsentForm } from '../consent/ConsentForm';
import { ForcedActionBanner } from './ForcedActionBanner';
import { useGateLeave } from './gateLeave';
import { GatePage, SignOutButton } from './gateParts';
import { SessionGate } from './SessionGate';

type Props = { locale: LocaleCode; onDone: () => Promise<void> };

/**
 * The body is a component of its own so that its hooks run inside SessionGate, and only when that
 * renders its children.
 */
export function AcceptTermsScreen(props: Props) {
  return (
    <SessionGate locale={props.locale} kind="terms_acceptance">
      <AcceptTermsBody {...props} />
    </SessionGate>
  );
}

function AcceptTermsBody({ locale, onDone }: Props) {
  const { markExiting } = useGateLeave('forced');
  // The exit is marked before onDone starts, so whatever onDone sets off already finds the gate as
  // one being left.
  const leave = async () => {
    markExiting();
    await onDone();
  };
  return (
    <GatePage>
      <ForcedActionBanner locale={locale} action="terms_acceptance" />
      <Head
        title={t(locale, 'auth.acceptTermsPage.heading')}
        subtitle={t(locale, 'auth.acceptTermsPage.description')}
      />
      <ConsentForm locale={locale} onAccepted={leave} />
      <SignOutButton locale={locale} onExit={markExiting} labelKey="auth.acceptTermsPage.signOut" />
    </GatePage>
  );
}
