import { LinkButton, PrimaryButton } from '../../../forms/buttons';
import { Head, Note } from '../../../forms/formTexts';
import { OtpInput } from '../../../forms/OtpInput';
import { isolatedIn } from '../../../i18n/isolated';
import { t } from '../../../i18n/translate';
import { maskEmail, maskPhone } from '../../masking';
import { phoneSignInOffered, switchChannelKey, switchChannelOf } from '../../phone/phoneChannels';
import { looksLikePhone } from '../identifier';
import { callInstead } from '../phoneCodes';
import { resendSignInCode } from '../sendCode';
import { NO_ERRORS } from '../signInFlow';
import { CODE_LENGTH, verifyCode } from '../verify';
import { Hindrance, timeLeft, type StepProps } from './stepParts';

/** Asks for the code that was sent, to an address or to a phone. */
export function CodeStep(props: StepProps) {
  const { flow, state, host } = props;
  const { locale, countdown, callCountdown, phoneOffer } = host;
  const isPhone = looksLikePhone(state.identifier);
  const words = isPhone ? phoneWords(props) : mailWords(props);
  const changeAddress = () => {
    countdown.reset();
    callCountdown.reset();
    const step = isPhone && phoneSignInOffered(phoneOffer) ? 'phone_entry' : 'entry';
    flow.change({ step, focusField: true, code: '', offersCall: false, ...NO_ERRORS });
  };

  return (
    <>
      <Head title={words.title} subtitle={words.sentTo} />
      <LinkButton label={words.change} onPress={changeAddress} testID="auth-change-identifier" />
      <OtpInput
        locale={locale}
        length={CODE_LENGTH}
        mode={isPhone ? 'numeric' : 'alphanumeric'}
        value={state.code}
        onChange={flow.typeCode}
        onComplete={(code) => void verifyCode(flow, code)}
        error={state.fieldError}
        busy={state.busy}
      />
      {words.notes.map((note) => (
        <Note key={note}>{note}</Note>
      ))}
      <Hindrance state={state} host={host} />
      <PrimaryButton
        label={words.verify}
        onPress={() => void verifyCode(flow)}
        busy={state.busy}
        testID="auth-verify-code"
      />
      <LinkButton
        label={
          countdown.isRateLimited
            ? t(locale, 'auth.phoneAuth.resendIn', { seconds: countdown.retryAfter })
            : words.resend
        }
        onPress={() => void resendSignInCode(flow)}
        disabled={countdown.isRateLimited || state.busy}
        testID="auth-resend"
      />
      {isPhone && <OtherChannels {...props} />}
    </>
  );
}

/** For whom the code doesn't reach by the way that it took. */
function OtherChannels({ flow, state, host }: StepProps) {
  const { locale, phoneOffer, countdown, callCountdown } = host;
  const other = switchChannelOf(phoneOffer.channels, state.codeChannel);
  return (
    <>
      {other && (
        <LinkButton
          label={t(locale, switchChannelKey(state.codeChannel))}
          onPress={() => void resendSignInCode(flow, other)}
          disabled={countdown.isRateLimited || state.busy}
          testID="auth-switch-channel"
        />
      )}
      {state.offersCall && (
        <LinkButton
          label={t(locale, `auth.phoneAuth.${state.isCalling ? 'callingNow' : 'callInstead'}`)}
          onPress={() => void callInstead(flow)}
          disabled={callCountdown.isRateLimited || state.busy}
          testID="auth-call-instead"
        />
      )}
    </>
  );
}

function mailWords({ state: { identifier, expirySeconds }, host: { locale } }: StepProps) {
  const text = (name: string, values?: Record<string, string | number>) =>
    t(locale, `auth.magicLink.emailSent.${name}`, values);
  return {
    title: text('heading'),
    sentTo: text('description', { email: maskEmail(identifier.trim()) }),
    change: text('changeEmail'),
    notes: [
      ...(expirySeconds === null ? [] : [text('expiresIn', { minutes: Math.ceil(expirySeconds / 60) })]),
      text('checkSpam'),
    ],
    verify: text('verify'),
    resend: text('resend'),
  };
}

function phoneWords({ state: { identifier, expirySeconds, wentByWhatsapp }, host: { locale } }: StepProps) {
  const text = (name: string, values?: Record<string, string | number>) =>
    t(locale, `auth.phoneAuth.${name}`, values);
  return {
    title: text('verifyTitle'),
    sentTo: text('codeSentTo', { phone: isolatedIn(locale, maskPhone(identifier)) }),
    change: text('changeNumber'),
    notes: [
      ...(expirySeconds === null ? [] : [text('codeExpiresIn', { time: timeLeft(locale, expirySeconds) })]),
      ...(wentByWhatsapp ? [text('newNumbers.sentOnWhatsapp')] : []),
    ],
    verify: text('verify'),
    resend: text('resendCode'),
  };
}
