import type { LoginResponse, TwoFactorChallenge } from '../../core/session/member';

export type AuthFlowStep =
  | 'entry'
  | 'phone_entry'
  | 'resuming'
  | 'magic_link_sent'
  | 'phone_otp'
  | 'two_factor'
  | 'oauth_link'
  | 'consent'
  | 'new_device'
  | 'username'
  | 'done';

/** By which way somebody signs in; the question about an unknown device names it. */
export type Road = 'generic' | 'magic_link' | 'phone_login';

export type FlowState = {
  step: AuthFlowStep;
  /** An operation runs. */
  busy: boolean;
  formError: string | null;
  fieldError: string | null;
  /** The step that comes next gives its field the focus. */
  focusField: boolean;

  /** The address or number that is signing in. */
  identifier: string;
  /** What is typed into the code boxes of any step. */
  code: string;
  /** How long the last code works. */
  expirySeconds: number | null;

  challenge: TwoFactorChallenge | null;

  /** A sign-in that waits for the member's consent. */
  pending: { response: LoginResponse; road: Road } | null;
};

export const START: FlowState = {
  step: 'entry',
  busy: false,
  formError: null,
  fieldError: null,
  focusField: false,
  identifier: '',
  code: '',
  expirySeconds: null,
  challenge: null,
  pending: null,
};
