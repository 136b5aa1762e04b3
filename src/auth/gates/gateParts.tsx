/*
 * Holds what the gate pages have in common: the scrolling frame, the handling of failures, and the
 * ways out by signing out or asking support. A page keeps its problem and rate limit in
 * `useGateFailure` and passes its own exit mark to the sign-out button as `onExit`. The support
 * parts depend on the current app, which they read from the theme.
 */
import { useState, type ReactNode } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';

import { HOME_TAB_PATH } from '../../chrome/screen/screenRoles';
import { logger } from '../../core/logger';
import { doorFor, openDoor, supportAddress } from '../../core/routes/doors';
import { useAuth } from '../../core/session/authContext';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import { LinkButton, SecondaryButton } from '../../forms/buttons';
import { AuthScreenShell } from '../../forms/formShell';
import { useRateLimit, type RateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { handleApiCatchError } from '../formErrors';

/** The page of a gate: what doesn't fit on a small phone is scrolled to. */
export function GatePage({ children, testID }: { children: ReactNode; testID?: string }) {
  // With "handled", a press on a button counts at once while the keyboard is open, instead of only
  // closing the keyboard.
  return (
    <AuthScreenShell>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.column} testID={testID}>
        {children}
      </ScrollView>
    </AuthScreenShell>
  );
}

export type GateFailure = {
  /**
   * A ready text or the raw error, as the caller sets it; null when there is nothing to show.
   */
  problem: unknown;
  setProblem: (problem: unknown) => void;
  limit: RateLimit;
  /** Says what went wrong, unless the person is being taken elsewhere. */
  show: (error: unknown) => void;
};

export function useGateFailure(locale: LocaleCode): GateFailure {
  // Don't set a function as the problem: React would call it as an updater and keep its result.
  const [problem, setProblem] = useState<unknown>(null);
  const limit = useRateLimit();
  const { replaceUrl } = useLocaleRouter(locale);
  return {
    problem,
    setProblem,
    limit,
    // The handler gets three outlets: keep the error as the problem, start the rate limit, or go
    // to another URL.
    show: (error) =>
      handleApiCatchError(error, locale, () => setProblem(error), limit.setRateLimited, replaceUrl),
  };
}

export function SignOutButton({
  locale,
  onExit,
  labelKey = 'auth.verifyEmailPage.signOut',
}: {
  locale: LocaleCode;
  onExit: () => void;
  labelKey?: string;
}) {
  const { signOut } = useAuth();
  const router = useLocaleRouter(locale);
  const leave = async () => {
    // Comes first because the page is left even if signing out fails. The session may then still
    // be authenticated, and a gate that isn't marked as exiting would revalidate it.
    onExit();
    try {
      await signOut();
    } catch (failure) {
      // Logged and not thrown on, so that the way home below is taken in either case.
      logger.warn('ForcedAction', 'sign-out from a gate failed', failure);
    }
    router.dismissTo(HOME_TAB_PATH);
  };
  return (
    <SecondaryButton label={t(locale, labelKey)} onPress={() => void leave()} testID="forced-sign-out" />
  );
}

/** For whoever can't do anything else here. */
export function ContactSupport({ locale, testID }: { locale: LocaleCode; testID: string }) {
  const { app } = useTheme();
  const router = useLocaleRouter(locale);
  // An app may have no contact door. The link is then left out, and the address below it remains.
  const contact = doorFor(app, 'contact');
  return (
    <>
      {contact && (
        <LinkButton
          label={t(locale, 'auth.accountSuspended.contactSupport')}
          onPress={() => void openDoor(contact, { locale, push: router.push })}
          testID={`${testID}-contact-support`}
        />
      )}
      <SupportAddress testID={`${testID}-support-address`} />
    </>
  );
}

/** The address can be copied where no mail app opens. */
export function SupportAddress({ testID }: { testID?: string }) {
  const { app, colors } = useTheme();
  return (
    <Text selectable style={[styles.address, { color: colors.textSecondary }]} testID={testID}>
      {supportAddress(app)}
    </Text>
  );
}

const styles = StyleSheet.create({
  column: { gap: Spacing.three },
  address: { ...Type.sub, textAlign: 'center' },
});
