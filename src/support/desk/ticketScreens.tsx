import { useAuth } from '../../core/session/authContext';
import { ThreadGhost } from '../../design/pageGhosts';
import type { LocaleCode } from '../../i18n/locales';
import {
  fetchGuestTicket,
  fetchTicket,
  replyToGuestTicket,
  replyToTicket,
  uploadGuestTicketAttachments,
  uploadTicketAttachments,
} from '../client/deskApi';
import { RequestsGate, SupportDeskGate } from './SupportDeskGate';
import { TicketThread } from './TicketThread';

export function SupportTicketScreen({ locale, ticketId }: { locale: LocaleCode; ticketId: string }) {
  return (
    <SupportDeskGate locale={locale} loading={<ThreadGhost />}>
      <RequestsGate locale={locale} loading={<ThreadGhost />}>
        <MembersTicket locale={locale} ticketId={ticketId} />
      </RequestsGate>
    </SupportDeskGate>
  );
}

function MembersTicket({ locale, ticketId }: { locale: LocaleCode; ticketId: string }) {
  const { user } = useAuth();
  return (
    <TicketThread
      locale={locale}
      question={`${user?.userId}:${ticketId}`}
      warning={{ namespace: 'SupportTicket', message: 'ticket read failed' }}
      access={{
        read: (options) => fetchTicket(ticketId, options),
        reply: (message, options) => replyToTicket(ticketId, message, options),
        attach: (id, photos, options) => uploadTicketAttachments(ticketId, id, photos, options),
        isFromStaff: ({ senderType }) => senderType === 'staff',
      }}
    />
  );
}

/** Whoever holds the token reads and answers, with or without an account. */
export function GuestTicketScreen({ locale, token }: { locale: LocaleCode; token: string }) {
  return (
    <SupportDeskGate locale={locale} loading={<ThreadGhost />}>
      <TicketThread
        locale={locale}
        question={token}
        warning={{ namespace: 'GuestTicket', message: 'guest thread read failed' }}
        access={{
          read: (options) => fetchGuestTicket(token, options),
          reply: (message, options) => replyToGuestTicket(token, message, options),
          attach: (id, photos, options) => uploadGuestTicketAttachments(token, id, photos, options),
          isFromStaff: ({ isStaffReply }) => isStaffReply === true,
          writerOf: ({ guestName }) => guestName,
        }}
      />
    </SupportDeskGate>
  );
}
