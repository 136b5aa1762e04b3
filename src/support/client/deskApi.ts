/*
 * Reads and writes support tickets, for members with their session and for guests by the token in
 * their link. Both sides share the message and attachment paths under their own base path, and
 * `asGuest` takes the session off a guest's requests. Reads pass through the readers in `answers`
 * and `ticketFrom`; a member's new ticket or reply also tells `ticketsChanged`.
 */
import { apiPost, type ApiRequestOptions } from '../../core/api/apiClient';
import { appendFileParts } from '../../core/api/fileParts';
import type { AppId } from '../../core/app/appId';
import { ApiError } from '../../core/errors';
import { fields, number, type Fields } from '../../core/narrow';
import { createEvent } from '../../core/state/event';
import type { FilePart } from '../../device/imagePicker';
import { entries, readAnswer, readData, record } from './answers';
import { ticketFrom, type SupportTicket } from './records';

/**
 * Has to be the same for every page of a list: with another size in between, entries would be
 * skipped or repeated.
 */
const PAGE_SIZE = 20;

export type SupportTicketDraft = {
  subject: string;
  message: string;
  category: string;
  /** The decision about a member that it appeals. */
  appealStatementId?: string | number;
};
export type GuestContactDraft = SupportTicketDraft & { name: string; email: string };
export type SupportTicketPage = { content: SupportTicket[]; totalPages?: number };

/** A member has written to the desk: a request is new, or open again. */
export const ticketsChanged = createEvent();

/**
 * Encoding keeps an id with a slash or question mark inside its own path segment.
 */
const ticketPath = (ticketId: string) => `/support/tickets/${encodeURIComponent(ticketId)}`;
const guestPath = (token: string) => `/support/guest/${encodeURIComponent(token)}`;
/**
 * `auth` comes after the spread, so it wins over whatever the caller passed; the other options
 * stay.
 */
const asGuest = (options?: ApiRequestOptions): ApiRequestOptions => ({ ...options, auth: false });

/** Whether people can write to the desk inside this home app. */
export async function fetchSupportDeskOffered(app: AppId, options?: ApiRequestOptions): Promise<boolean> {
  // Any other app gets its yes without a request.
  if (app !== 'lumora') return true;
  try {
    return fields(await readData('/support/capabilities', asGuest(options)))?.inAppDesk === true;
  } catch (error) {
    // A 404 means a backend without a desk. Other failures are thrown on, so that a broken backend
    // isn't taken for a no.
    if (error instanceof ApiError && error.status === 404) return false;
    throw error;
  }
}

/** Answers the ticket's reference and the link that leads back to it. */
export async function sendGuestContact(
  draft: GuestContactDraft,
  options?: ApiRequestOptions,
): Promise<Fields | undefined> {
  return fields(await apiPost('/support/contact', draft, asGuest(options)));
}

/** Answers the ticket's id and reference under `data`. */
export async function createTicket(
  draft: SupportTicketDraft,
  options?: ApiRequestOptions,
): Promise<Fields | undefined> {
  return telling(apiPost('/support/tickets', draft, options));
}

/**
 * Takes a request already under way. If it fails, the `await` throws before the event is told, so
 * listeners hear only of writes that succeeded.
 */
async function telling(write: Promise<unknown>): Promise<Fields | undefined> {
  const answer = fields(await write);
  ticketsChanged.tell();
  return answer;
}

/** Pages count from 0. */
export async function fetchMyTickets(
  page: number,
  options?: ApiRequestOptions,
): Promise<SupportTicketPage | null> {
  // No data gives null, and so does the whole function; data that can't be read throws.
  const data = record(await readData(`/support/tickets?page=${page}&size=${PAGE_SIZE}`, options), fields);
  // A page without `content` becomes an empty list, and tickets that can't be read are left out.
  return data && { content: entries(data.content, ticketFrom), totalPages: number(data.totalPages) };
}

export async function fetchTicket(
  ticketId: string,
  options?: ApiRequestOptions,
): Promise<SupportTicket | null> {
  return record(await readData(ticketPath(ticketId), options), ticketFrom);
}

export async function fetchGuestTicket(
  token: string,
  options?: ApiRequestOptions,
): Promise<SupportTicket | null> {
  // A guest's thread is the answer itself, where a member's ticket lies under `data`; hence
  // `readAnswer` here and `readData` above.
  return record(await readAnswer(guestPath(token), asGuest(options)), ticketFrom);
}

/** Both replies answer the new message's id under `data`. */
export async function replyToTicket(
  ticketId: string,
  message: string,
  options?: ApiRequestOptions,
): Promise<Fields | undefined> {
  return telling(apiPost(`${ticketPath(ticketId)}/messages`, { message }, options));
}

export async function replyToGuestTicket(
  token: string,
  message: string,
  options?: ApiRequestOptions,
): Promise<Fields | undefined> {
  // Tells no event: `ticketsChanged` is about members' requests.
  return fields(await apiPost(`${guestPath(token)}/messages`, { message }, asGuest(options)));
}

/**
 * The message has to exist first, since its id is part of the path.
 */
function attach(ticket: string, messageId: string, files: readonly FilePart[], options?: ApiRequestOptions) {
  const path = `${ticket}/messages/${encodeURIComponent(messageId)}/attachments`;
  return apiPost(path, appendFileParts(new FormData(), 'files', files), options);
}

export function uploadTicketAttachments(
  ticketId: string,
  messageId: string,
  files: readonly FilePart[],
  options?: ApiRequestOptions,
): Promise<unknown> {
  return attach(ticketPath(ticketId), messageId, files, options);
}

export function uploadGuestTicketAttachments(
  token: string,
  messageId: string,
  files: readonly FilePart[],
  options?: ApiRequestOptions,
): Promise<unknown> {
  return attach(guestPath(token), messageId, files, asGuest(options));
}

/** The token in the link to a guest's thread, wherever the link leads otherwise. */
export function guestTokenFromAccessUrl(url: string | null | undefined): string | null {
  // The token has to be followed by "/", "?", "#" or the end. Without that, 65 characters would
  // pass as their first 64.
  return /\/support\/guest\/([\w-]{64})(?:[/?#]|$)/.exec(url ?? '')?.[1] ?? null;
}
