import { AuthPage } from '../auth/AuthPage';
import { useAppLocale } from '../i18n/LocaleProvider';
import { useLocaleRouter } from '../navigation/localeRouter';
import { FORCED_ACTION_EXIT_HREF } from './forcedActionExit';

export function AuthRoute() {
  const locale = useAppLocale();
  const router = useLocaleRouter(locale);
  const leave = () => (router.canGoBack() ? router.back() : router.dismissTo(FORCED_ACTION_EXIT_HREF));
  return (
    <AuthPage locale={locale} taglineKey="auth.hub.taglineNoStreaming" onDone={leave} onCancel={leave} />
  );
}
