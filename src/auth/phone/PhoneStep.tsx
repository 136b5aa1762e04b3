/*
 * Asks for a phone number and passes on the channel by which the code should travel. The parent
 * owns the number, the country, the errors and the sending; this step only decides what to offer.
 * The sign-up mode and the available channels together choose the buttons, and an offer to go on
 * by WhatsApp replaces the whole entry form.
 */
import { useState, type ReactNode, type Ref } from 'react';
import { StyleSheet, Text, View, type TextInput } from 'react-native';

import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import { LinkButton, PrimaryButton } from '../../forms/buttons';
import { Field } from '../../forms/Field';
import { FormError, Head, Note } from '../../forms/formTexts';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { CountryPicker } from './CountryPicker';
import { offersWhatsapp, sendByKey, type PhoneChannel, type PhoneSignupMode } from './phoneChannels';
import type { PhoneCountry } from './phoneCountries';
import { WhatsappFallback, type WhatsappFallbackOffer } from './WhatsappFallback';

export type PhoneStepProps = {
  ref?: Ref<TextInput>;
  locale: LocaleCode;
  country: PhoneCountry;
  onCountry: (country: PhoneCountry) => void;
  number: string;
  onNumber: (number: string) => void;
  onNext: (channel: PhoneChannel) => void;
  channels: readonly PhoneChannel[];
  onUseEmail: () => void;
  busy: boolean;
  /** Nothing may be sent now. */
  disabled: boolean;
  /**
   * Appears at the number field, or in the general error line when the WhatsApp offer has replaced
   * that field.
   */
  fieldError: string | null;
  formError: unknown;
  rateLimitNote: ReactNode;
  /** The way out by mail stands above the ways to send. */
  emailFirst?: boolean;
  mode?: PhoneSignupMode;
  /** Other ways in, for new members while phones are no way. */
  lead?: ReactNode;
  /** Given after a text was refused that could go on WhatsApp. */
  whatsappFallback?: WhatsappFallbackOffer | null;
};

/** Asks for a phone number, and offers the ways by which its code can travel right now. */
export function PhoneStep({ whatsappFallback, ...props }: PhoneStepProps) {
  // While an offer is present the number and country fields are not mounted, so the ref to the
  // input has nothing to point at.
  return whatsappFallback ? (
    <WhatsappFallback {...props} offer={whatsappFallback} />
  ) : (
    <NumberEntry {...props} />
  );
}

function NumberEntry(props: PhoneStepProps) {
  const { ref, locale, country, onCountry, number, onNumber, channels, mode = 'open' } = props;
  const { fieldError, formError, rateLimitNote, lead, onUseEmail } = props;
  const { colors } = useTheme();
  // A pause concerns new members only: the number field stays, because existing members can still
  // get a text.
  const isPaused = mode === 'paused_for_new';
  // The mode alone isn't enough. If WhatsApp is not among the channels, the step behaves as in the
  // open mode instead of offering a way that cannot work.
  const onlyWhatsappForNew = mode === 'whatsapp_for_new' && offersWhatsapp(channels);
  const newNumbers = (name: string) => t(locale, `auth.phoneAuth.newNumbers.${name}`);
  // Built once and placed in exactly one of three spots: inside the paused notice, above the ways
  // to send when mail comes first, or otherwise below them. The conditions there exclude each
  // other, so the shared test ID stays unique.
  const useEmail = (
    <LinkButton
      label={onlyWhatsappForNew ? newNumbers('noWhatsappUseEmail') : t(locale, 'auth.useEmail')}
      onPress={onUseEmail}
      testID="auth-use-email"
    />
  );

  return (
    <View testID="auth-phone-step" style={styles.column}>
      <Head
        title={t(locale, 'auth.continueWithPhone')}
        subtitle={onlyWhatsappForNew ? newNumbers('whatsappSubtitle') : undefined}
      />
      {isPaused && (
        <>
          <Text testID="auth-phone-paused-note" style={[Type.body, { color: colors.text }]}>
            {newNumbers('signupPaused')}
          </Text>
          {lead}
          {useEmail}
        </>
      )}
      <CountryPicker locale={locale} country={country} onCountry={onCountry} />
      <Field
        ref={ref}
        label={t(locale, 'auth.phone.label')}
        value={number}
        onChangeText={onNumber}
        keyboardType="phone-pad"
        textContentType="telephoneNumber"
        autoComplete="tel"
        error={fieldError}
        testID="auth-phone-number"
      />
      <FormError message={formError} />
      {rateLimitNote}
      {props.emailFirst && !isPaused && useEmail}
      <WaysToSend {...props} isPaused={isPaused} onlyWhatsappForNew={onlyWhatsappForNew} />
      {!props.emailFirst && !isPaused && useEmail}
    </View>
  );
}

/**
 * Chooses the buttons from the strictest case to the loosest: paused, WhatsApp for new numbers,
 * WhatsApp with a text as second choice, and last a plain next button. The order matters, since a
 * paused sign-up must not offer WhatsApp even when that channel is available.
 */
function WaysToSend({
  locale,
  channels,
  onNext,
  busy,
  disabled,
  isPaused,
  onlyWhatsappForNew,
}: PhoneStepProps & { isPaused: boolean; onlyWhatsappForNew: boolean }) {
  // The parent reports one busy flag for both channels, so the button pressed last is remembered
  // here to show the progress on the right one.
  const [pressed, setPressed] = useState<PhoneChannel>('whatsapp');
  // Gives a button its props for one channel. After a press on the text button, busy shows there
  // alone, while both buttons are disabled until the sending ends.
  const send = (channel: PhoneChannel) => ({
    onPress: () => {
      setPressed(channel);
      onNext(channel);
    },
    busy: busy && pressed === channel,
    disabled: busy || disabled,
    testID: `auth-phone-send-${channel}`,
  });
  const textForMembers = (
    <LinkButton label={t(locale, 'auth.phoneAuth.newNumbers.sendByTextExisting')} {...send('sms')} />
  );
  const byWhatsapp = <PrimaryButton label={t(locale, sendByKey('whatsapp'))} {...send('whatsapp')} />;

  // The available channels are not consulted here; a text to an existing member is the only way
  // left.
  if (isPaused) return textForMembers;
  if (onlyWhatsappForNew) {
    return (
      <>
        <Note>{t(locale, 'auth.phoneAuth.newNumbers.textForExisting')}</Note>
        {byWhatsapp}
        {textForMembers}
      </>
    );
  }
  // Here both channels are open to everyone, so the text needs no note about who may use it.
  if (offersWhatsapp(channels)) {
    return (
      <>
        {byWhatsapp}
        <LinkButton label={t(locale, 'auth.phoneAuth.resendBySms')} {...send('sms')} />
      </>
    );
  }
  // With no WhatsApp to choose there is one button, which asks for a text. It needs no memory of
  // what was pressed and takes busy as it comes.
  return (
    <PrimaryButton
      label={t(locale, 'common.next')}
      onPress={() => onNext('sms')}
      busy={busy}
      disabled={disabled}
      testID="auth-phone-next"
    />
  );
}

const styles = StyleSheet.create({ column: { gap: Spacing.three } });
