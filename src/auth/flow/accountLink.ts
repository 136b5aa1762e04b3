/*
 * Connects a provider's sign-in to an existing account after a proof by mailed code or password.
 * The link in the flow's state carries the token for the requests; both kinds of proof go through
 * submit, which finishes the sign-in. Where the state holds no link, the person is sent back to
 * the entry step with an error.
 */
import type { ApiError } from '../../core/errors';
import { fields, text } from '../../core/narrow';
import type { LoginResponse } from '../../core/session/member';
import { t } from '../../i18n/translate';
import { confirmOAuthLink, requestOAuthLinkEmail, verifyOAuthLinkEmail } from '../authApi';
import type { SignInFlow } from './signInFlow';
import { CODE_LENGTH } from './verify';

/** Mails a code to the account's address. What comes after the person has left the question is dropped. */
export async function sendLinkEmail(flow: SignInFlow): Promise<void> {
  const { link } = flow.state.get();
  if (!link) return sayNoLink(flow);
  if (link.isMailing) return;
  // Compares tokens, not objects, because the change below already replaces the link object.
  const isAsked = () => flow.state.get().link?.token === link.token;
  flow.change({ link: { ...link, isMailing: true }, formError: null, fieldError: null });
  try {
    const answer = fields(await requestOAuthLinkEmail(link.token));
    if (!isAsked()) return;
    const email = text(answer?.email);
    const note = email
      ? t(flow.surroundings().locale, 'auth.oauth.link.emailSent', { email })
      : (text(answer?.message) ?? null);
    // Spreads the link as it was before mailing, so isMailing is false again with the same write.
    flow.change({ link: { ...link, hasCode: true, note }, code: '' });
  } catch (error) {
    if (!isAsked()) return;
    // Puts back the earlier link, so a code and note from a previous mail survive a failed resend.
    flow.change({ link });
    await flow.fail(error, 'request failed', flow.showRefusal);
  }
}

export function submitLinkCode(flow: SignInFlow): Promise<void> {
  return submit(flow, 'code', (token) => {
    const code = flow.state.get().code.trim();
    // A code that is too short sets its own field error and yields null, which makes submit stop
    // without a request.
    if (code.length >= CODE_LENGTH) return verifyOAuthLinkEmail(token, code);
    flow.change({ fieldError: t(flow.surroundings().locale, 'auth.otp.error.incomplete') });
    return null;
  });
}

export function submitLinkPassword(flow: SignInFlow, password: string): Promise<void> {
  return submit(flow, 'password', (token) => confirmOAuthLink(token, password));
}

function submit(
  flow: SignInFlow,
  field: 'code' | 'password',
  prove: (token: string) => Promise<LoginResponse> | null,
): Promise<void> {
  return flow.run(async () => {
    const { link } = flow.state.get();
    if (!link) return sayNoLink(flow);
    const showRefusal = (refusal: ApiError) => {
      const fieldError = refusal.getFieldError(field);
      if (fieldError) flow.change({ fieldError });
      else flow.showRefusal(refusal);
    };
    try {
      const proof = prove(link.token);
      if (proof) await flow.finishSignIn(await proof, 'generic');
    } catch (error) {
      await flow.fail(error, 'submit failed', showRefusal);
    }
  });
}

function sayNoLink(flow: SignInFlow) {
  flow.change({ step: 'entry', formError: t(flow.surroundings().locale, 'auth.oauth.link.noToken') });
}
