/*
 * Requests codes for a phone number by text, WhatsApp or call and records in the flow's state how
 * they went out. Sending and resending share request(), which reports the channel that delivered;
 * that channel, not the one asked for, decides what the person is told. Once the budget for texts
 * is used up, routeSmsBudgetRefusal looks for another way on.
 */
import { ApiError, errorMessage } from '../../core/errors';
import { fields } from '../../core/narrow';
import { t } from '../../i18n/translate';
import { requestPhoneOtp, retryPhoneOtp } from '../authApi';
import {
  codeChannelOf,
  fetchPhoneChannelState,
  offersWhatsapp,
  phoneSignInOffered,
  phoneSignupModeOf,
  sentViaKey,
  type PhoneChannel,
} from '../phone/phoneChannels';
import { normalizePhoneIdentifier, phoneCodeResendOutcome, validatePhoneInput } from '../phone/phoneInput';
import { funnelCodeSent } from '../signInFunnel';
import { expiryOf, showSendFailure } from './codeRequests';
import type { SignInFlow } from './signInFlow';

/** So long a code may take before a call is offered. */
export const VOICE_FALLBACK_DELAY_MS = 60_000;

/** No text can be paid for today. */
export function isSmsBudgetExceeded(error: unknown): boolean {
  return error instanceof ApiError && error.errorCode === 'SMS_BUDGET_EXCEEDED';
}

export async function sendToPhone(flow: SignInFlow, typed: string, channel: PhoneChannel): Promise<void> {
  const { locale } = flow.surroundings();
  // Taken before the first await, so that routeSmsBudgetRefusal can compare it later and notice
  // that the person has moved on.
  const moves = flow.moves();
  const { phone, errorKey } = validatePhoneInput(typed);
  if (errorKey) {
    flow.change({ fieldError: t(locale, `validation.identifier.errors.${errorKey}`) });
    return;
  }
  try {
    const answer = await request(flow, phone, channel, false);
    const { delivered: codeChannel, newCodeSent } = answer;
    // Asked for 'sms' and delivered by 'whatsapp' gives true; asked for 'whatsapp' outright gives
    // false.
    const wentByWhatsapp = channel !== 'whatsapp' && codeChannel === 'whatsapp';
    // The code step opens even if no new code went out, because the earlier one still works.
    flow.change({ step: 'phone_otp', code: '', codeChannel, wentByWhatsapp, whatsappFallback: null });
    if (!newCodeSent) sayStillValid(flow);
  } catch (error) {
    const what = 'identifier submit failed';
    if (!isSmsBudgetExceeded(error)) return showSendFailure(flow, error, what, 'fieldError');
    // A number in whatsappFallback means that a refused text has already led to WhatsApp. A second
    // refusal is then shown instead of routed, or the person could be sent round to the same step
    // again.
    const isFallback = flow.state.get().whatsappFallback !== null;
    await flow.fail(error, what, async (refusal) => {
      const mayRoute = channel !== 'whatsapp' && !isFallback;
      if (mayRoute && (await routeSmsBudgetRefusal(flow, phone, refusal, moves))) return;
      flow.change({ formError: errorMessage(refusal, locale), emailFirst: !isFallback });
    });
  }
}

export async function resendToPhone(
  flow: SignInFlow,
  identifier: string,
  channel: PhoneChannel,
): Promise<void> {
  const { locale, toast } = flow.surroundings();
  const moves = flow.moves();
  const phone = normalizePhoneIdentifier(identifier);
  try {
    const { delivered, newCodeSent } = await request(flow, phone, channel, true);
    if (!newCodeSent) return sayStillValid(flow);
    // Read before the change below overwrites both values.
    const { codeChannel: before, wentByWhatsapp: instead } = flow.state.get();
    // A resend by WhatsApp keeps the earlier answer, since it says nothing about where a text
    // would go.
    const wentByWhatsapp = channel === 'whatsapp' ? instead : delivered === 'whatsapp';
    flow.change({ code: '', codeChannel: delivered, wentByWhatsapp });
    // Sets WhatsApp against everything else: from 'sms' to 'whatsapp' is another way, from 'call'
    // to 'sms' is not.
    const isOtherWay = (delivered === 'whatsapp') !== (before === 'whatsapp');
    const message = isOtherWay ? sentViaKey(delivered) : 'auth.registerPage.emailSent.resendSuccess';
    toast.show(t(locale, message), { tone: 'success' });
  } catch (error) {
    if (!isSmsBudgetExceeded(error)) return showSendFailure(flow, error, 'resend failed', 'formError');
    await flow.fail(error, 'resend failed', async (refusal) => {
      if (channel !== 'whatsapp' && (await routeSmsBudgetRefusal(flow, phone, refusal, moves))) return;
      flow.change({ formError: errorMessage(refusal, locale) });
    });
  }
}

/** Has the code read out. What was typed so far stays. */
export function callInstead(flow: SignInFlow): Promise<void> {
  return flow.run(async () => {
    const { locale, toast, callCountdown } = flow.surroundings();
    flow.change({ isCalling: true });
    try {
      const answer = await retryPhoneOtp(normalizePhoneIdentifier(flow.state.get().identifier));
      flow.change({ expirySeconds: expiryOf(answer), codeChannel: 'call', wentByWhatsapp: false });
      toast.show(t(locale, 'auth.phoneAuth.codeSentViaCall'), { tone: 'success' });
    } catch (error) {
      await flow.fail(error, 'voice call request failed', (refusal) => {
        const { retryAfter } = refusal;
        // The wait goes to the countdown for calls, so asking for another code isn't held up by
        // it. A used-up budget starts no countdown.
        if (retryAfter !== null && !isSmsBudgetExceeded(refusal)) callCountdown.setRateLimited(retryAfter);
        flow.change({ formError: errorMessage(refusal, locale) });
      });
    } finally {
      flow.change({ isCalling: false });
    }
  });
}

async function request(flow: SignInFlow, phone: string, channel: PhoneChannel, resend: boolean) {
  const answer = await requestPhoneOtp(phone, { resend, channel });
  const delivered = codeChannelOf(fields(fields(answer)?.data)?.channel);
  const { newCodeSent } = phoneCodeResendOutcome(answer, 0);
  funnelCodeSent('phone', delivered, resend, newCodeSent);
  // Written before the callers change the step, so the code step opens with the new expiry.
  flow.change({ expirySeconds: expiryOf(answer) });
  return { delivered, newCodeSent };
}

function sayStillValid(flow: SignInFlow) {
  const { locale, toast } = flow.surroundings();
  toast.show(t(locale, 'auth.phoneAuth.codeStillValid'), { tone: 'info' });
}

/** Leads on from a refused text: to WhatsApp, or to the news that new numbers have to wait. False: it leads nowhere. */
async function routeSmsBudgetRefusal(flow: SignInFlow, phone: string, refusal: ApiError, moves: number) {
  const { locale, phoneOffer } = flow.surroundings();
  // With sign-up open and no WhatsApp among the known channels there is no detour to find, which
  // spares the request below.
  const knowsNoWay = phoneSignupModeOf(phoneOffer) === 'open' && !offersWhatsapp(phoneOffer.channels);
  if (knowsNoWay || !phoneSignInOffered(phoneOffer)) return false;
  const hasMovedOn = () => flow.moves() !== moves;
  // True makes the callers stop without a message, because a change of step now would pull the
  // person back from where they went.
  if (hasMovedOn()) return true;

  const fresh = await fetchPhoneChannelState({ fresh: true });
  // Stored even if the person has moved on, as the news about the channels holds for any step.
  flow.change({ phoneOffer: fresh });
  if (hasMovedOn()) return true;
  if (offersWhatsapp(fresh.channels)) {
    flow.change({ step: 'phone_entry', whatsappFallback: phone });
    return true;
  }
  // In any other mode false leaves it to the caller to show the refusal.
  if (phoneSignupModeOf(fresh) !== 'paused_for_new') return false;
  flow.change({ step: 'phone_entry', formError: errorMessage(refusal, locale) });
  return true;
}
