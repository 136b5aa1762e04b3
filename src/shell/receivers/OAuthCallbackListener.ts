import { useOAuthCallback } from '../../auth/oauth/useOAuthCallback';
import { ROUTES } from '../../core/routes/routePaths';
import type { LocaleCode } from '../../i18n/locales';
import { useLocaleRouter } from '../../navigation/localeRouter';

/** A provider's answer that no open form took goes on at the sign-in page. */
export function OAuthCallbackListener({ locale }: { locale: LocaleCode }) {
  const router = useLocaleRouter(locale);
  useOAuthCallback({ onNeedsAuthScreen: () => router.push(ROUTES.AUTH) });
  return null;
}
