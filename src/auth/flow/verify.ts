import { ApiError, isAbortError } from '../../core/errors';
import { logger } from '../../core/logger';
import {
  extractTwoFactorChallenge,
  isTwoFactorRequired,
  loginUserFromResponse,
  type LoginResponse,
} from '../../core/session/member';
import { t } from '../../i18n/translate';
import { takeMagicLinkToken } from '../../navigation/signInLinks';
import { verifyMagicLinkCode, verifyMagicLinkToken, verifyPhoneOtp } from '../authApi';
import { routeVerifyError } from '../formErrors';
import { normalizePhoneIdentifier } from '../phone/phoneInput';
import { funnelVerifyResult } from '../signInFunnel';
import type { Road } from './flowState';
import { looksLikePhone } from './identifier';
import type { SignInFlow } from './signInFlow';

export const CODE_LENGTH = 6;

export function verifyCode(flow: SignInFlow, typed = flow.state.get().code): Promise<void> {
  return flow.run(async () => {
    const { locale } = flow.surroundings();
    const { identifier } = flow.state.get();
    if (typed.length < CODE_LENGTH) {
      flow.change({ fieldError: t(locale, 'auth.otp.error.incomplete') });
      return;
    }
    if (looksLikePhone(identifier)) {
      const phone = normalizePhoneIdentifier(identifier);
      await verifyWith(flow, verifyPhoneOtp(phone, typed), 'phone_login', 'code');
    } else {
      await verifyWith(flow, verifyMagicLinkCode(identifier.trim(), typed), 'magic_link', 'code');
    }
  });
}

/** A mailed link may reach an open form on any of its steps. */
export function verifyWaitingLink(flow: SignInFlow): void {
  const token = takeMagicLinkToken();
  if (token) void verifyLink(flow, token);
}

/**
 * A link may open anybody's account, so it changes nothing for who is signed in, and is given up with the form, which
 * would have said whose account it is.
 */
function verifyLink(flow: SignInFlow, token: string): Promise<void> {
  return flow.runNext(async () => {
    if (!flow.isOpen() || flow.surroundings().auth.readLiveAuth().status === 'authenticated') return;
    const verification = verifyMagicLinkToken(token, flow.whileOpen());
    const isAnswered = await verifyWith(flow, verification, 'magic_link', 'link');
    if (!isAnswered) flow.change({ retry: () => void verifyLink(flow, token) });
  });
}

/** False when the backend had no say. */
async function verifyWith(
  flow: SignInFlow,
  verification: Promise<LoginResponse>,
  road: Road,
  proof: 'code' | 'link',
): Promise<boolean> {
  const tell = (outcome: string, refusal?: ApiError) => {
    const failure = refusal && { status: refusal.status, errorCode: refusal.errorCode };
    funnelVerifyResult(road === 'phone_login' ? 'phone' : 'email', proof, outcome, failure);
  };
  try {
    const answer = await verification;
    if (isTwoFactorRequired(answer)) {
      if (askSecondFactor(flow, answer, 'unparseable 2FA challenge on verify')) tell('two_factor');
      return true;
    }
    flow.change({ byUnaskedLink: proof === 'link' && !isAskedFor(flow, answer) });
    await flow.finishSignIn(answer, road);
    tell('signed_in');
    return true;
  } catch (error) {
    if (isAbortError(error)) return true;
    await flow.fail(error, 'verify failed', (refusal) => showRefusal(flow, refusal, proof));
    const isRefused = error instanceof ApiError;
    if (isRefused) tell('refused', error);
    else tell('failed');
    return isRefused;
  }
}

function isAskedFor(flow: SignInFlow, answer: LoginResponse): boolean {
  const address = loginUserFromResponse(answer)?.email?.toLowerCase();
  return address === flow.state.get().identifier.trim().toLowerCase();
}

/** False when the answer asks for a second factor and doesn't say for which sign-in. */
export function askSecondFactor(flow: SignInFlow, answer: LoginResponse, complaint: string): boolean {
  const { auth, locale } = flow.surroundings();
  const challenge = extractTwoFactorChallenge(answer);
  if (!challenge) {
    logger.error('AuthFlow', complaint);
    flow.change({ formError: t(locale, 'errors.unexpected') });
    return false;
  }
  if (!flow.isOpen()) return true;
  auth.setTwoFactorChallenge(challenge);
  flow.change({ step: 'two_factor', challenge, code: '' });
  return true;
}

function showRefusal(flow: SignInFlow, refusal: ApiError, proof: 'code' | 'link') {
  const { locale, leaveTo } = flow.surroundings();
  const setFormError = (formError: string) => flow.change({ formError });
  routeVerifyError(
    refusal,
    {
      setFormError,
      setCodeError: proof === 'link' ? setFormError : (fieldError) => flow.change({ fieldError }),
      onChallengeExpired: (formError) => flow.change({ formError, code: '', step: 'entry' }),
      navigate: leaveTo,
    },
    locale,
  );
}
