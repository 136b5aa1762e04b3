/*
 * Connects the gate screens to the session, the app's language and the router. Four of them end
 * through useForcedActionExit, which reads the user and the session again and then goes home even
 * if that fails. The page for a suspended account gets only a message and no way on, while the one
 * for a blocked address can start the sign-in check anew.
 */
import { AcceptTermsScreen } from '../auth/gates/AcceptTermsScreen';
import { AccountSuspendedScreen } from '../auth/gates/AccountSuspendedScreen';
import { ChangePasswordScreen } from '../auth/gates/ChangePasswordScreen';
import { DeletionStatusScreen } from '../auth/gates/DeletionStatusScreen';
import { IpBlockedScreen } from '../auth/gates/IpBlockedScreen';
import { VerifyEmailScreen } from '../auth/gates/VerifyEmailScreen';
import { useAuth } from '../core/session/authContext';
import { useAppLocale } from '../i18n/LocaleProvider';
import { useLocaleRouter } from '../navigation/localeRouter';
import { FORCED_ACTION_EXIT_HREF, useForcedActionExit } from './forcedActionExit';

export function ChangePasswordRoute() {
  const locale = useAppLocale();
  return <ChangePasswordScreen locale={locale} onDone={useForcedActionExit(locale)} />;
}

export function VerifyEmailRoute() {
  const locale = useAppLocale();
  const { user } = useAuth();
  const onDone = useForcedActionExit(locale);
  // Without a user, both the address and the id are undefined, and the screen has to cope with
  // that.
  return <VerifyEmailScreen locale={locale} email={user?.email} userId={user?.userId} onDone={onDone} />;
}

export function AcceptTermsRoute() {
  const locale = useAppLocale();
  return <AcceptTermsScreen locale={locale} onDone={useForcedActionExit(locale)} />;
}

export function DeletionStatusRoute() {
  const locale = useAppLocale();
  return <DeletionStatusScreen locale={locale} onDone={useForcedActionExit(locale)} />;
}

export function AccountSuspendedRoute() {
  // The message comes from the session state, not from the route, so opening this address by
  // itself brings none along.
  return <AccountSuspendedScreen locale={useAppLocale()} message={useAuth().blockedMessage} />;
}

export function IpBlockedRoute() {
  const locale = useAppLocale();
  const { blockedMessage, retryAuth } = useAuth();
  const router = useLocaleRouter(locale);
  // Unlike the shared exit, this doesn't wait: the check is started and the way home taken in the
  // same turn, whatever the check will find.
  const startAnew = () => {
    retryAuth();
    router.dismissTo(FORCED_ACTION_EXIT_HREF);
  };
  return <IpBlockedScreen locale={locale} message={blockedMessage} onRetry={startAnew} />;
}
