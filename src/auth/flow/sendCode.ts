import { t } from '../../i18n/translate';
import { requestMagicLink } from '../authApi';
import { phoneSignInOffered, resendChannelOf, type PhoneChannel } from '../phone/phoneChannels';
import { funnelCodeSent } from '../signInFunnel';
import { expiryOf, showSendFailure } from './codeRequests';
import { looksLikePhone } from './identifier';
import { resendToPhone, sendToPhone } from './phoneCodes';
import type { SignInFlow } from './signInFlow';

/** Sends a code to whatever was typed: an e-mail address or a phone number. */
export function submitIdentifier(
  flow: SignInFlow,
  typed: string,
  channel: PhoneChannel = 'sms',
): Promise<void> {
  return flow.run(async () => {
    const { locale, phoneOffer } = flow.surroundings();
    const asksForPhone = flow.state.get().step === 'phone_entry';
    const address = typed.trim();
    if (!address) {
      const missing = phoneSignInOffered(phoneOffer)
        ? 'auth.entry.identifierRequired'
        : 'validation.email.errors.required';
      flow.change({ fieldError: t(locale, missing) });
      return;
    }
    flow.change({ identifier: typed });
    if (asksForPhone || looksLikePhone(address)) return sendToPhone(flow, address, channel);
    try {
      const answer = await requestMagicLink(address);
      funnelCodeSent('email', 'email', false, true);
      flow.change({ step: 'magic_link_sent', code: '', expirySeconds: expiryOf(answer) });
    } catch (error) {
      await showSendFailure(flow, error, 'identifier submit failed', 'fieldError');
    }
  });
}

/** Sends the code again, to a phone by the way that the last one took or by another. */
export function resendSignInCode(flow: SignInFlow, channel?: PhoneChannel): Promise<void> {
  return flow.run(async () => {
    const { locale, toast } = flow.surroundings();
    const { identifier, codeChannel } = flow.state.get();
    if (looksLikePhone(identifier)) {
      return resendToPhone(flow, identifier, channel ?? resendChannelOf(codeChannel) ?? 'sms');
    }
    try {
      const answer = await requestMagicLink(identifier.trim());
      funnelCodeSent('email', 'email', true, true);
      flow.change({ code: '', expirySeconds: expiryOf(answer) });
      toast.show(t(locale, 'auth.registerPage.emailSent.resendSuccess'), { tone: 'success' });
    } catch (error) {
      await showSendFailure(flow, error, 'resend failed', 'formError');
    }
  });
}
