import { fields, number } from '../../core/narrow';
import { t } from '../../i18n/translate';
import { requestMagicLink, requestPhoneOtp } from '../authApi';
import { routeEmailRequestError } from '../formErrors';
import { phoneCodeResendOutcome, normalizePhoneIdentifier, validatePhoneInput } from '../phone/phoneInput';
import { funnelCodeSent } from '../signInFunnel';
import { looksLikePhone } from './identifier';
import type { SignInFlow } from './signInFlow';

/** Sends a code to whatever was typed: an e-mail address or a phone number. */
export function submitIdentifier(flow: SignInFlow, typed: string): Promise<void> {
  return flow.run(async () => {
    const { locale } = flow.surroundings();
    const address = typed.trim();
    if (!address) {
      flow.change({ fieldError: t(locale, 'auth.entry.identifierRequired') });
      return;
    }
    flow.change({ identifier: typed });
    try {
      if (looksLikePhone(address)) await sendToPhone(flow, address);
      else await sendByMail(flow, address);
    } catch (error) {
      fail(flow, error, 'identifier submit failed');
    }
  });
}

async function sendByMail(flow: SignInFlow, email: string) {
  const answer = await requestMagicLink(email);
  funnelCodeSent('email', 'email', false, true);
  flow.change({ step: 'magic_link_sent', code: '', expirySeconds: expiryOf(answer) });
}

async function sendToPhone(flow: SignInFlow, typed: string) {
  const { locale, toast } = flow.surroundings();
  const { phone, errorKey } = validatePhoneInput(typed);
  if (errorKey) {
    flow.change({ fieldError: t(locale, `validation.identifier.errors.${errorKey}`) });
    return;
  }
  const answer = await requestPhoneOtp(phone);
  const { newCodeSent } = phoneCodeResendOutcome(answer, 0);
  funnelCodeSent('phone', 'sms', false, newCodeSent);
  flow.change({ step: 'phone_otp', code: '', expirySeconds: expiryOf(answer) });
  if (!newCodeSent) toast.show(t(locale, 'auth.phoneAuth.codeStillValid'), { tone: 'info' });
}

/** Sends the code again. */
export function resendSignInCode(flow: SignInFlow): Promise<void> {
  return flow.run(async () => {
    const { locale, toast } = flow.surroundings();
    const { identifier } = flow.state.get();
    const isPhone = looksLikePhone(identifier);
    try {
      const answer = isPhone
        ? await requestPhoneOtp(normalizePhoneIdentifier(identifier), { resend: true })
        : await requestMagicLink(identifier.trim());
      const newCodeSent = !isPhone || phoneCodeResendOutcome(answer, 0).newCodeSent;
      funnelCodeSent(isPhone ? 'phone' : 'email', isPhone ? 'sms' : 'email', true, newCodeSent);
      flow.change({ expirySeconds: expiryOf(answer) });
      if (!newCodeSent) {
        toast.show(t(locale, 'auth.phoneAuth.codeStillValid'), { tone: 'info' });
        return;
      }
      flow.change({ code: '' });
      toast.show(t(locale, 'auth.registerPage.emailSent.resendSuccess'), { tone: 'success' });
    } catch (error) {
      fail(flow, error, 'resend failed');
    }
  });
}

function fail(flow: SignInFlow, error: unknown, what: string) {
  const { locale, countdown, leaveTo } = flow.surroundings();
  flow.fail(error, what, (refusal) =>
    routeEmailRequestError(
      refusal,
      {
        setRateLimited: countdown.setRateLimited,
        setFormError: (formError) => flow.change({ formError }),
        setEmailError: (fieldError) => flow.change({ fieldError }),
        navigate: leaveTo,
      },
      locale,
    ),
  );
}

/** Seconds, however the answer counts them. */
function expiryOf(answer: unknown): number | null {
  const { expiresInSeconds, expiresIn, expiresInMinutes } = fields(fields(answer)?.data) ?? {};
  const minutes = number(expiresInMinutes);
  return number(expiresInSeconds) ?? number(expiresIn) ?? (minutes === undefined ? null : minutes * 60);
}
