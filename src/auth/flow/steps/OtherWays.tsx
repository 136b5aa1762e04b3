import { StyleSheet, View } from 'react-native';

import { PhoneIcon, WhatsAppMarkIcon } from '../../../design/icons';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { Spacing } from '../../../design/theme/tokens';
import { LinkButton, OAuthButton } from '../../../forms/buttons';
import { Divider } from '../../../forms/formTexts';
import { t } from '../../../i18n/translate';
import { hasNativeRedirectUri } from '../../oauth/redirectUri';
import { fetchPhoneChannelState, offersWhatsapp, phoneSignInOffered } from '../../phone/phoneChannels';
import { signInWithProvider } from '../providerSignIn';
import { NO_ERRORS } from '../signInFlow';
import { ProviderButtons } from './ProviderButtons';
import type { StepProps } from './stepParts';

/** The ways in that need no mail: an outside provider, or a phone. */
export function OtherWays(props: StepProps) {
  const { flow, state, host } = props;
  const { locale, phoneOffer } = host;
  const { retryProvider } = state;
  const { colors } = useTheme();
  const hasPhone = phoneSignInOffered(phoneOffer);
  if (!hasPhone && !hasNativeRedirectUri()) return null;

  const byWhatsapp = offersWhatsapp(phoneOffer.channels);
  const PhoneMark = byWhatsapp ? WhatsAppMarkIcon : PhoneIcon;
  const goToPhone = () => {
    void fetchPhoneChannelState().then((offer) => flow.change({ phoneOffer: offer }));
    const identifierBefore = state.identifier;
    flow.change({
      step: 'phone_entry',
      focusField: true,
      whatsappFallback: null,
      identifierBefore,
      ...NO_ERRORS,
    });
  };

  return (
    <View testID="auth-oauth-section" style={styles.ways}>
      <Divider>{t(locale, 'auth.orContinueWith')}</Divider>
      <ProviderButtons {...props} testID="auth-oauth" />
      {retryProvider && (
        <LinkButton
          label={t(locale, 'common.retry')}
          onPress={() => void signInWithProvider(flow, retryProvider)}
          disabled={state.busy}
          testID="auth-oauth-retry"
        />
      )}
      {hasPhone && (
        <OAuthButton
          icon={<PhoneMark size={18} color={colors.text} />}
          label={
            byWhatsapp
              ? t(locale, 'auth.oauth.continueWith', { provider: 'WhatsApp' })
              : t(locale, 'auth.continueWithPhone')
          }
          onPress={goToPhone}
          disabled={state.busy || state.busyProvider !== null}
          testID="auth-continue-with-phone"
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ ways: { gap: Spacing.two } });
