import type { TwoFactorChallenge } from '../../core/session/member';
import { t } from '../../i18n/translate';
import { verifyTwoFactor } from '../authApi';
import { route2FAError } from '../formErrors';
import type { SignInFlow } from './signInFlow';
import { CODE_LENGTH } from './verify';

/** An answer that names no methods leaves the authenticator app, and the choice. */
export function initialMethod({ methods, methodsKnown }: TwoFactorChallenge): string {
  return !methodsKnown || methods.includes('totp') ? 'totp' : (methods[0] ?? 'totp');
}

export function canSwitchMethod(challenge: TwoFactorChallenge | null): boolean {
  if (!challenge) return false;
  const { methods, methodsKnown } = challenge;
  return !methodsKnown || (methods.includes('totp') && methods.includes('backup_code'));
}

export function submitTwoFactor(flow: SignInFlow, method: string, trustDevice: boolean): Promise<void> {
  return flow.run(async () => {
    const { locale, auth } = flow.surroundings();
    const { challenge, code } = flow.state.get();
    if (!challenge) {
      flow.change({ step: 'entry', formError: t(locale, 'auth.errors.no2FAPending') });
      return;
    }
    if (code.trim().length < CODE_LENGTH) {
      flow.change({ fieldError: t(locale, 'auth.otp.error.incomplete') });
      return;
    }
    const startOver = (message: string) => {
      auth.setTwoFactorChallenge(null);
      const formError = message || t(locale, 'auth.twoFactor.challengeExpired');
      flow.change({ step: 'entry', formError, challenge: null, code: '' });
    };
    try {
      const answer = await verifyTwoFactor(challenge.challengeToken, code.trim(), { method, trustDevice });
      await flow.finishSignIn(answer, 'generic');
    } catch (error) {
      const setFormError = (formError: string) => flow.change({ formError });
      await flow.fail(error, '2FA failed', (refusal) =>
        route2FAError(refusal, { setFormError, onChallengeExpired: startOver }, locale),
      );
    }
  });
}
