/*
 * Tells a member that the account is suspended and offers a way back to sign-in, or to support.
 * The way back ends the session first, then returns to the home tab and opens sign-in there.
 */
import { HOME_TAB_PATH } from '../../chrome/screen/screenRoles';
import { useNotice } from '../../chrome/sheets/notice';
import { logger } from '../../core/logger';
import { useAuth } from '../../core/session/authContext';
import { PrimaryButton } from '../../forms/buttons';
import { Head, Note } from '../../forms/formTexts';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { useGateLeave } from './gateLeave';
import { ContactSupport, GatePage } from './gateParts';

export function AccountSuspendedScreen({ locale, message }: { locale: LocaleCode; message?: string | null }) {
  const { signOut } = useAuth();
  const { openSignIn } = useNotice();
  const router = useLocaleRouter(locale);
  const { markExiting } = useGateLeave('suspended');
  // The order matters: mark the exit, sign out, go home, then open sign-in. A failed sign-out is
  // logged and goes no further, so the member still reaches sign-in instead of being stuck here.
  const backToSignIn = async () => {
    markExiting();
    try {
      await signOut();
    } catch (failure) {
      logger.warn('AccountSuspended', 'sign-out before sign-in failed', failure);
    }
    router.dismissTo(HOME_TAB_PATH);
    openSignIn();
  };

  // The message passed in wins over the standard text; null, undefined and an empty string all
  // fall back to the translation.
  return (
    <GatePage>
      <Head
        title={t(locale, 'auth.accountSuspended.title')}
        subtitle={message || t(locale, 'auth.accountSuspended.description')}
      />
      <Note>{t(locale, 'auth.accountSuspended.supportInfo')}</Note>
      <PrimaryButton
        label={t(locale, 'auth.accountSuspended.backToSignIn')}
        onPress={() => void backToSignIn()}
        testID="suspended-back-to-sign-in"
      />
      <ContactSupport locale={locale} testID="suspended" />
    </GatePage>
  );
}
