import { GitHubMarkIcon, GoogleMarkIcon } from '../../../design/icons';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { OAuthButton } from '../../../forms/buttons';
import { t } from '../../../i18n/translate';
import { oauthProvidersFor } from '../../oauth/browserFlow';
import { hasNativeRedirectUri } from '../../oauth/redirectUri';
import { providerLabel, signInWithProvider } from '../providerSignIn';
import type { StepProps } from './stepParts';

const MARKS = { google: GoogleMarkIcon, github: GitHubMarkIcon };

/** One for each outside provider of this app; none where nobody could come back from one. */
export function ProviderButtons({
  flow,
  state: { busyProvider },
  host: { locale, countdown },
  testID,
}: StepProps & { testID: string }) {
  const { colors, app } = useTheme();
  if (!hasNativeRedirectUri()) return null;
  return oauthProvidersFor(app).map((provider) => {
    const Mark = MARKS[provider];
    return (
      <OAuthButton
        key={provider}
        icon={<Mark size={18} color={colors.text} />}
        label={t(locale, 'auth.oauth.continueWith', { provider: providerLabel(provider) })}
        onPress={() => void signInWithProvider(flow, provider)}
        busy={busyProvider === provider}
        disabled={countdown.isRateLimited || (busyProvider !== null && busyProvider !== provider)}
        testID={`${testID}-${provider}`}
      />
    );
  });
}
