import { suppressNextAdArrival } from '../../ads/adGates';
import { FirstScreenReady } from './FirstScreenReady';
import { ROUTES } from '../../core/routes/routePaths';
import { PrimaryButton } from '../../forms/buttons';
import { AuthScreenShell } from '../../forms/formShell';
import { Head } from '../../forms/formTexts';
import { useAppLocale } from '../../i18n/LocaleProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';

export function NotFoundScreen({ locale }: { locale: LocaleCode }) {
  const router = useLocaleRouter(locale);
  const goHome = () => {
    suppressNextAdArrival();
    router.replace(ROUTES.HOME);
  };
  return (
    <AuthScreenShell>
      <Head title={t(locale, 'errors.notFound')} subtitle={t(locale, 'errors.notFoundDescription')} />
      <PrimaryButton
        testID="not-found-home"
        label={t(locale, 'forcedAction.deletionStatus.goHome')}
        onPress={goHome}
      />
    </AuthScreenShell>
  );
}

export function NotFoundRoute() {
  return (
    <>
      <NotFoundScreen locale={useAppLocale()} />
      <FirstScreenReady />
    </>
  );
}
