import type { ReactNode } from 'react';
import { View } from 'react-native';

import { GuestState } from '../../chrome/account/GuestState';
import { useNoteArrival } from '../../chrome/screen/arrivalFocus';
import { MemberGate } from '../../chrome/screen/MemberGate';
import { GhostRegion } from '../../design/ghosts';
import { useTheme } from '../../design/theme/ThemeProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { WriteToUsRow } from '../help/ContactRows';
import { useSupportDeskRead } from '../help/deskOffer';
import { HelpEmpty, HelpPage } from '../help/kit';

/** Lets a screen of the desk through where the desk is offered; elsewhere people can still write a mail. */
export function SupportDeskGate({
  locale,
  loading,
  children,
}: {
  locale: LocaleCode;
  loading: ReactNode;
  children: ReactNode;
}) {
  const { app } = useTheme();
  const { desk, retry } = useSupportDeskRead(app, locale);
  useNoteArrival();

  if (desk === 'offered') return children;
  if (desk === 'checking') return <WaitingPage locale={locale}>{loading}</WaitingPage>;
  return (
    <HelpPage>
      {desk === 'failed' && (
        <HelpEmpty locale={locale} message={t(locale, 'errors.unexpected')} onRetry={retry} />
      )}
      <View>
        <WriteToUsRow locale={locale} app={app} />
      </View>
    </HelpPage>
  );
}

/** Stands behind the desk's own gate, before requests that belong to a member. */
export function RequestsGate({
  locale,
  loading,
  children,
}: {
  locale: LocaleCode;
  loading: ReactNode;
  children: ReactNode;
}) {
  return (
    <MemberGate
      checking={<WaitingPage locale={locale}>{loading}</WaitingPage>}
      guest={<GuestState locale={locale} reasonKey="settings.help.ticketsSignIn" />}
    >
      {children}
    </MemberGate>
  );
}

/** A help page whose content isn't there yet. */
export function WaitingPage({ locale, children }: { locale: LocaleCode; children: ReactNode }) {
  return (
    <HelpPage>
      <GhostRegion locale={locale}>{children}</GhostRegion>
    </HelpPage>
  );
}
