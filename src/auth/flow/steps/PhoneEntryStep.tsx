import { useEffect, useEffectEvent, useRef } from 'react';
import type { TextInput } from 'react-native';

import { focusSheetField } from '../../../design/textInput';
import { hasNativeRedirectUri } from '../../oauth/redirectUri';
import { phoneSignupModeOf } from '../../phone/phoneChannels';
import { phoneFromParts, rememberPhoneCountry } from '../../phone/phoneCountries';
import { PhoneStep } from '../../phone/PhoneStep';
import { submitIdentifier } from '../sendCode';
import { NO_ERRORS } from '../signInFlow';
import { ProviderButtons } from './ProviderButtons';
import { WaitNote, type StepProps } from './stepParts';

export function PhoneEntryStep(props: StepProps) {
  const { flow, state, host } = props;
  const { phoneOffer, countdown } = host;
  const { country, number, whatsappFallback } = state;
  const field = useRef<TextInput>(null);

  const takeFocus = useEffectEvent(() => {
    if (!state.focusField) return;
    flow.change({ focusField: false });
    focusSheetField(field.current);
  });
  useEffect(() => takeFocus(), []);

  return (
    <PhoneStep
      ref={field}
      locale={host.locale}
      country={country}
      onCountry={(picked) => {
        flow.change({ country: picked });
        rememberPhoneCountry(picked.code);
      }}
      number={number}
      onNumber={(typed) => flow.change({ number: typed })}
      onNext={(channel) => {
        const phone = number.trim() ? phoneFromParts(country, number) : '';
        void submitIdentifier(flow, phone, channel);
      }}
      channels={phoneOffer.channels}
      mode={phoneSignupModeOf(phoneOffer)}
      lead={hasNativeRedirectUri() && <ProviderButtons {...props} testID="auth-phone-oauth" />}
      whatsappFallback={
        whatsappFallback
          ? {
              phone: whatsappFallback,
              onSend: () => void submitIdentifier(flow, whatsappFallback, 'whatsapp'),
              onChangeNumber: () => flow.change({ whatsappFallback: null, ...NO_ERRORS }),
            }
          : null
      }
      onUseEmail={() =>
        flow.change({
          step: 'entry',
          identifier: state.identifierBefore,
          whatsappFallback: null,
          focusField: true,
          ...NO_ERRORS,
        })
      }
      busy={state.busy}
      disabled={countdown.isRateLimited}
      emailFirst={state.emailFirst}
      fieldError={state.fieldError}
      formError={state.formError}
      rateLimitNote={<WaitNote host={host} />}
    />
  );
}
