import { fields, number } from '../../core/narrow';
import { routeEmailRequestError } from '../formErrors';
import type { SignInFlow } from './signInFlow';

/** Says why a code could not be sent: at the field that took the address, or above the form where there is none. */
export function showSendFailure(
  flow: SignInFlow,
  error: unknown,
  what: string,
  place: 'fieldError' | 'formError',
): Promise<void> {
  const { locale, countdown, leaveTo } = flow.surroundings();
  return flow.fail(error, what, (refusal) =>
    routeEmailRequestError(
      refusal,
      {
        setRateLimited: countdown.setRateLimited,
        setFormError: (formError) => flow.change({ formError }),
        setEmailError: (message) => flow.change({ [place]: message }),
        navigate: leaveTo,
      },
      locale,
    ),
  );
}

/** Seconds, however the answer counts them. */
export function expiryOf(answer: unknown): number | null {
  const { expiresInSeconds, expiresIn, expiresInMinutes } = fields(fields(answer)?.data) ?? {};
  const minutes = number(expiresInMinutes);
  return number(expiresInSeconds) ?? number(expiresIn) ?? (minutes === undefined ? null : minutes * 60);
}
