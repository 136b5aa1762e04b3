import type { LoginMismatch, LoginResponse, TwoFactorChallenge } from '../../core/session/member';
import type { OAuthProvider } from '../oauth/pendingFlow';
import type { PhoneChannel, PhoneChannelState } from '../phone/phoneChannels';
import { deviceCountry, type PhoneCountry } from '../phone/phoneCountries';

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

/** An account that a provider's sign-in has to be connected to, once it is proven to be the same person's. */
export type AccountLink = {
  token: string;
  provider: string | null;
  /** Null where nobody said. */
  hasPassword: boolean | null;
  isMailing: boolean;
  hasCode: boolean;
  /** Where the code went. */
  note: string | null;
};

export type FlowState = {
  step: AuthFlowStep;
  /** An operation runs. */
  busy: boolean;
  /** A text, or the error itself. */
  formError: unknown;
  fieldError: string | null;
  /** Tries again what failed and can't be asked for by a button of the form. */
  retry: (() => void) | null;
  /** The step that comes next gives its field the focus. */
  focusField: boolean;

  /** The address or number that is signing in. */
  identifier: string;
  /** What is typed into the code boxes of any step. */
  code: string;
  /** How long the last code works. */
  expirySeconds: number | null;

  country: PhoneCountry;
  number: string;
  /** What the mail field held when the person went on to their phone. */
  identifierBefore: string;
  /** What the flow itself learned about the ways to reach a phone; null: nothing newer than what all screens know. */
  phoneOffer: PhoneChannelState | null;
  codeChannel: PhoneChannel | 'call';
  /** A text was asked for, and WhatsApp took it. */
  wentByWhatsapp: boolean;
  /** The number that no text could reach. */
  whatsappFallback: string | null;
  emailFirst: boolean;
  offersCall: boolean;
  isCalling: boolean;

  challenge: TwoFactorChallenge | null;

  busyProvider: OAuthProvider | null;
  /** Its browser was left open for too long. */
  retryProvider: OAuthProvider | null;
  link: AccountLink | null;

  /** A mailed link for which nobody here had asked signed the person in, so the account may be anybody's. */
  byUnaskedLink: boolean;
  /** The account turned out to be somebody else's. */
  isLeaving: boolean;

  /** A sign-in that waits for the member's consent. */
  pending: { response: LoginResponse; road: Road } | null;
  /** The sign-in was finished elsewhere than it was asked for. */
  newDevice: { details: LoginMismatch; road: Road; owesUsername: boolean } | null;
  /** Where the person wants to go once all is done. */
  afterDone: string | null;
};

export function startState(step: AuthFlowStep): FlowState {
  return {
    step,
    busy: false,
    formError: null,
    fieldError: null,
    retry: null,
    focusField: false,
    identifier: '',
    code: '',
    expirySeconds: null,
    country: deviceCountry(),
    number: '',
    identifierBefore: '',
    phoneOffer: null,
    codeChannel: 'sms',
    wentByWhatsapp: false,
    whatsappFallback: null,
    emailFirst: false,
    offersCall: false,
    isCalling: false,
    challenge: null,
    busyProvider: null,
    retryProvider: null,
    link: null,
    byUnaskedLink: false,
    isLeaving: false,
    pending: null,
    newDevice: null,
    afterDone: null,
  };
}
