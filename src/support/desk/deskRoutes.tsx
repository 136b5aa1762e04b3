import { useLocalSearchParams } from 'expo-router';

import { firstParam } from '../../core/routes/routePaths';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { SupportContactScreen } from './SupportContactScreen';
import { SupportTicketsScreen } from './SupportTicketsScreen';
import { GuestTicketScreen, SupportTicketScreen } from './ticketScreens';

export function SupportNewRoute() {
  return <SupportContactScreen locale={useAppLocale()} />;
}

export function SupportTicketsIndexRoute() {
  return <SupportTicketsScreen locale={useAppLocale()} />;
}

export function SupportTicketsTicketIdRoute() {
  const { ticketId } = useLocalSearchParams();
  return <SupportTicketScreen locale={useAppLocale()} ticketId={firstParam(ticketId) ?? ''} />;
}

export function SupportGuestTokenRoute() {
  const { token } = useLocalSearchParams();
  return <GuestTicketScreen locale={useAppLocale()} token={firstParam(token) ?? ''} />;
}
