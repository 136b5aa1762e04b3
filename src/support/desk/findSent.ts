import type { ApiRequestOptions } from '../../core/api/apiClient';
import { needed } from '../../core/needed';
import { fetchMyTickets, fetchTicket } from '../client/deskApi';
import type { SupportTicket, SupportTicketMessage } from '../client/records';

/** The desk knows no second try for one: whoever sends again looks first whether the words are there. */

const isSince = (at: string | null | undefined, since: number) => Date.parse(at ?? '') >= since;

export function findMessage(
  { messages = [] }: SupportTicket,
  words: string,
  since: number,
): SupportTicketMessage | undefined {
  return messages.find(({ content, createdAt }) => content === words && isSince(createdAt, since));
}

export async function findTicket(
  { subject, message }: { subject: string; message: string },
  since: number,
  options: ApiRequestOptions,
): Promise<SupportTicket | undefined> {
  for (const ticket of needed((await fetchMyTickets(0, options)) ?? undefined).content) {
    if (!ticket.ticketId || ticket.subject !== subject || !isSince(ticket.createdAt, since)) continue;
    const thread = needed((await fetchTicket(ticket.ticketId, options)) ?? undefined);
    if (findMessage(thread, message, since)) return thread;
  }
  return undefined;
}
