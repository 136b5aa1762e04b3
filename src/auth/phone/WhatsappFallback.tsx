/*
 * Replaces the number form after a refused text and offers three ways on: send by WhatsApp, sign
 * in by mail, or change the number. It keeps no state, and each button calls straight back to the
 * parent.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import { LinkButton, PrimaryButton, SecondaryButton } from '../../forms/buttons';
import { FormError, Head } from '../../forms/formTexts';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { sendByKey } from './phoneChannels';

/**
 * The offer carries its own number, which is the one displayed, so the screen doesn't depend on
 * what the entry field last held.
 */
export type WhatsappFallbackOffer = { phone: string; onSend: () => void; onChangeNumber: () => void };

/** A text could not be sent to this number, but WhatsApp can reach it. */
export function WhatsappFallback({
  locale,
  offer,
  formError,
  fieldError,
  rateLimitNote,
  busy,
  disabled,
  onUseEmail,
}: {
  locale: LocaleCode;
  offer: WhatsappFallbackOffer;
  formError: unknown;
  /**
   * There is no number field here to carry this error, so it shares the line with the form error
   * and shows only when that one is null or undefined.
   */
  fieldError: string | null;
  rateLimitNote: ReactNode;
  busy: boolean;
  /**
   * Blocks only the sending. Mail and changing the number stay open, for instance during a rate
   * limit, and close only while a request is busy.
   */
  disabled: boolean;
  onUseEmail: () => void;
}) {
  const { colors } = useTheme();
  return (
    <View testID="auth-phone-whatsapp-fallback" style={styles.column}>
      <Head
        title={t(locale, 'auth.phoneAuth.newNumbers.fallbackTitle')}
        subtitle={t(locale, 'auth.phoneAuth.newNumbers.fallbackSubtitle')}
      />
      <Text testID="auth-phone-fallback-number" style={[Type.body, styles.number, { color: colors.text }]}>
        {offer.phone}
      </Text>
      <FormError message={formError ?? fieldError} />
      {rateLimitNote}
      <PrimaryButton
        label={t(locale, sendByKey('whatsapp'))}
        onPress={offer.onSend}
        busy={busy}
        disabled={busy || disabled}
        testID="auth-phone-fallback-send-whatsapp"
      />
      <SecondaryButton
        label={t(locale, 'auth.useEmail')}
        onPress={onUseEmail}
        disabled={busy}
        testID="auth-use-email"
      />
      <LinkButton
        label={t(locale, 'auth.phoneAuth.changeNumber')}
        onPress={offer.onChangeNumber}
        disabled={busy}
        testID="auth-phone-change-number"
      />
    </View>
  );
}

// A number reads from left to right in every language.
const styles = StyleSheet.create({ column: { gap: Spacing.three }, number: { writingDirection: 'ltr' } });
