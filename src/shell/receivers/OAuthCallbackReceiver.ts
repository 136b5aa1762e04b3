import { useOAuthCallback } from '../../auth/oauth/useOAuthCallback';
import { ROUTES } from '../../core/routes/routePaths';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { useLocaleRouter } from '../../navigation/localeRouter';

/** A provider's answer that no open form took goes on at the sign-in page. */
export function OAuthCallbackReceiver() {
  const router = useLocaleRouter(useAppLocale());
  useOAuthCallback({ onNeedsAuthScreen: () => router.push(ROUTES.AUTH) });
  return null;
}
