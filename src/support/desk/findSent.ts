import type { ApiRequestOptions } from '../../core/api/apiClient';
import type { Earlier, IsNew } from '../../core/api/sendOnce';
import { fields, text, type Fields } from '../../core/narrow';
import { needed } from '../../core/needed';
import { fetchMyTickets, fetchTicket, ticketsChanged } from '../client/deskApi';
import type { SupportTicket, SupportTicketMessage } from '../client/records';

/** The desk knows no second try for one: whoever sends again looks first whether the words are there. */

export function findMessage(
  { messages = [] }: SupportTicket,
  words: string,
  isNew: IsNew,
): SupportTicketMessage | undefined {
  return messages.find((message) => message.content === words && isNew(message));
}

type SentTicket = { id?: string; reference?: string };

/** What the desk answers to a new request. */
export function sentTicketFrom(answer: Fields | undefined): SentTicket {
  const ticket = fields(answer?.data);
  return { id: text(ticket?.ticketId), reference: text(ticket?.ticketReference) };
}

export function earlierTicket(
  { subject, message }: { subject: string; message: string },
  options: ApiRequestOptions,
): Earlier<SentTicket> {
  return {
    async find(isNew) {
      for (const { ticketId: id, ...ticket } of needed((await fetchMyTickets(0, options)) ?? undefined)
        .content) {
        if (!id || ticket.subject !== subject || !isNew({ ...ticket, id })) continue;
        const thread = needed((await fetchTicket(id, options)) ?? undefined);
        if (findMessage(thread, message, isNew))
          return { id, reference: ticket.ticketReference ?? undefined };
      }
      return undefined;
    },
    tell: ticketsChanged.tell,
  };
}
