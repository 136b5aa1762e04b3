import { Hono, type Context } from 'hono';

import { APPEAL_CATEGORY } from '../../src/community/statements/appealLimits';
import { flag } from '../../src/core/narrow';
import {
  TICKET_ATTACHMENT_MAX_BYTES,
  TICKET_ATTACHMENT_MAX_FILES,
  TICKET_MESSAGE_MAX_LENGTH,
  TICKET_MESSAGE_MIN_LENGTH,
  TICKET_REPLY_MIN_LENGTH,
  TICKET_SUBJECT_MAX_LENGTH,
} from '../../src/support/client/limits';
import type { SupportTicketStatus } from '../../src/support/client/records';
import type { LocaleCode } from '../../src/i18n/locales';
import { anonymous, isSaidIn, said, wholeNumber } from '../catalogue/reader';
import { statementsAbout } from '../community/statements';
import type { Words } from '../data/model';
import {
  FREQUENT_REQUESTS,
  FREQUENT_WRITER,
  GUEST_TOKEN,
  type WrittenRequest,
} from '../data/supportRequests';
import { requireMember } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, language, requiredTexts } from '../requests';
import { resettable } from '../state';

const HOUR = 60 * 60_000;
const PHOTO_TYPES = ['image/jpeg', 'image/png', 'image/webp', 'image/gif'];

type Message = { id: string; staff: boolean; text: Words; at: number; photos: string[] };

type Ticket = {
  id: string;
  reference: string;
  subject: string;
  status: SupportTicketStatus;
  /** A member's e-mail address or id; null for a guest's thread, which its token opens. */
  owner: string | null;
  guest?: { name: string; token: string };
  messages: Message[];
};

const desk = resettable(() => {
  const tickets = FREQUENT_REQUESTS.map((request, age) =>
    ticketOf(age + 1, request, { owner: FREQUENT_WRITER }, (age + 1) * age * HOUR),
  );
  const guest = { name: 'Rosa', token: GUEST_TOKEN };
  const question: WrittenRequest = {
    status: 'OPEN',
    messages: [{ staff: false, text: { en: 'Is there a list of all silent films that you have?' } }],
  };
  tickets.push(ticketOf(tickets.length + 1, question, { owner: null, guest }, 30 * HOUR));
  return { offered: true, tickets };
});

function ticketOf(
  number: number,
  { status, messages }: WrittenRequest,
  from: Pick<Ticket, 'owner' | 'guest'>,
  age: number,
): Ticket {
  const reference = `LUM-${1000 + number}`;
  const said = messages.map(({ staff, text }, index) => ({
    id: `${reference}-${index}`,
    staff,
    text,
    at: Date.now() - age + index * 60_000,
    photos: [],
  }));
  const [subject = ''] = messages[0]?.text.en.split('\n') ?? [];
  return { id: `ticket-${number}`, reference, subject, status, messages: said, ...from };
}

function ticketRecord({ id, reference, subject, status, guest, messages }: Ticket) {
  const [first] = messages;
  return {
    ticketId: guest ? null : id,
    ticketReference: reference,
    subject,
    translatedSubject: null,
    topicName: 'General',
    status,
    createdAt: isoTime(first?.at),
    lastReplyAt: messages.length > 1 ? isoTime(messages.at(-1)?.at) : null,
    guestName: guest?.name ?? null,
  };
}

const isoTime = (at: number | undefined) => (at === undefined ? null : new Date(at).toISOString());

function thread(ticket: Ticket, locale: LocaleCode) {
  return {
    ...ticketRecord(ticket),
    messages: ticket.messages.map(({ id, staff, text: words, at }) => ({
      id,
      ...(ticket.guest ? { isStaffReply: staff } : { senderType: staff ? 'staff' : 'user' }),
      authorName: staff ? 'Support' : null,
      content: words.en,
      translatedContent: locale !== 'en' && isSaidIn(words, locale) ? said(words, locale) : null,
      createdAt: isoTime(at),
    })),
  };
}

function opened(c: Context): Ticket {
  const { email, userId } = requireMember(c);
  return found(({ id, owner }) => id === c.req.param('id') && owner === (email ?? userId));
}

function openedByGuest(c: Context): Ticket {
  return found(({ guest }) => guest?.token === c.req.param('token'));
}

function found(fits: (ticket: Ticket) => boolean): Ticket {
  const ticket = desk.current.tickets.find(fits);
  if (!ticket) throw new Refusal(404, 'There is no such conversation');
  return ticket;
}

function checkLength(field: string, value: string, min: number, max: number): void {
  if (value.trim() === value && value.length >= min && value.length <= max) return;
  const message = `This takes ${min} to ${max} characters`;
  throw new Refusal(400, 'Something is too short or too long', { errors: [{ field, message }] });
}

async function draft<Name extends string = never>(c: Context, more: readonly Name[] = []) {
  const texts = requiredTexts(await jsonBody(c), ['subject', 'message', 'category', ...more]);
  checkLength('subject', texts.subject, 1, TICKET_SUBJECT_MAX_LENGTH);
  checkLength('message', texts.message, TICKET_MESSAGE_MIN_LENGTH, TICKET_MESSAGE_MAX_LENGTH);
  return texts;
}

function open(message: string, subject: string, from: Pick<Ticket, 'owner' | 'guest'>): Ticket {
  const request: WrittenRequest = { status: 'OPEN', messages: [{ staff: false, text: { en: message } }] };
  const { tickets } = desk.current;
  const ticket = { ...ticketOf(tickets.length + 1, request, from, 0), subject };
  tickets.unshift(ticket);
  return ticket;
}

async function reply(c: Context, ticket: Ticket): Promise<Response> {
  const { message } = requiredTexts(await jsonBody(c), ['message']);
  checkLength('message', message, TICKET_REPLY_MIN_LENGTH, TICKET_MESSAGE_MAX_LENGTH);
  if (['RESOLVED', 'CLOSED', 'SPAM'].includes(ticket.status)) {
    throw new Refusal(409, 'This conversation is closed');
  }
  const id = crypto.randomUUID();
  ticket.messages.push({ id, staff: false, text: { en: message }, at: Date.now(), photos: [] });
  ticket.status = 'OPEN';
  return c.json({ data: { id } }, 201);
}

async function attach(c: Context, ticket: Ticket): Promise<Response> {
  const message = ticket.messages.find(({ id }) => id === c.req.param('message'));
  if (!message || message.staff) throw new Refusal(404, 'There is no such message');
  const { files } = await c.req.parseBody({ all: true });
  const photos = [files].flat().map((file) => (file instanceof File ? file : undefined));
  const fits = (photo: File | undefined) =>
    photo && PHOTO_TYPES.includes(photo.type) && photo.size <= TICKET_ATTACHMENT_MAX_BYTES;
  if (message.photos.length + photos.length > TICKET_ATTACHMENT_MAX_FILES || !photos.every(fits)) {
    throw new Refusal(400, 'These photos can’t be taken');
  }
  message.photos.push(...photos.map((photo) => photo?.name ?? ''));
  return c.json({ data: message.photos }, 201);
}

export const supportDesk = new Hono()
  .use('/support/capabilities', anonymous)
  .use('/support/contact', anonymous)
  .use('/support/guest/*', anonymous)
  .get('/support/capabilities', (c) => c.json({ data: { inAppDesk: desk.current.offered } }))
  .post('/support/contact', async (c) => {
    const { name, email, subject, message } = await draft(c, ['name', 'email']);
    if (!email.includes('@')) {
      const errors = [{ field: 'email', message: 'This is no e-mail address' }];
      throw new Refusal(400, 'Nobody could answer you', { errors });
    }
    const token = `${crypto.randomUUID()}${crypto.randomUUID()}`.replaceAll('-', '');
    const ticket = open(message, subject, { owner: null, guest: { name, token } });
    const guestAccessUrl = `https://lumora.example/${language(c)}/support/guest/${token}?from=mail`;
    return c.json({ ticketReference: ticket.reference, guestAccessUrl }, 201);
  })
  .get('/support/tickets', (c) => {
    const { email, userId } = requireMember(c);
    const own = desk.current.tickets.filter(({ owner }) => owner === (email ?? userId));
    const page = wholeNumber(c, 'page', { or: 0 });
    const size = wholeNumber(c, 'size', { min: 1, max: 50, or: 20 });
    const content = own.slice(page * size, (page + 1) * size).map(ticketRecord);
    return c.json({ data: { content, totalPages: Math.ceil(own.length / size) } });
  })
  .post('/support/tickets', async (c) => {
    const member = requireMember(c);
    const { email, userId } = member;
    const { subject, message, category } = await draft(c);
    if (category === APPEAL_CATEGORY) {
      const { appealStatementId } = await jsonBody(c);
      const isKnown = statementsAbout(member).some(({ id }) => id === appealStatementId);
      if (!isKnown) throw new Refusal(404, 'There is no such decision');
    }
    const { id, reference } = open(message, subject, { owner: email ?? userId });
    return c.json({ data: { ticketId: id, ticketReference: reference } }, 201);
  })
  .get('/support/tickets/:id', (c) => c.json({ data: thread(opened(c), language(c)) }))
  .post('/support/tickets/:id/messages', (c) => reply(c, opened(c)))
  .post('/support/tickets/:id/messages/:message/attachments', (c) => attach(c, opened(c)))
  .get('/support/guest/:token', (c) => c.json(thread(openedByGuest(c), language(c))))
  .post('/support/guest/:token/messages', (c) => reply(c, openedByGuest(c)))
  .post('/support/guest/:token/messages/:message/attachments', (c) => attach(c, openedByGuest(c)));

/** `POST /support` with `deskOffered`: whether people can write to the desk inside the app. */
export const supportSwitch = new Hono().post('/support', async (c) => {
  desk.current.offered = flag((await jsonBody(c)).deskOffered) ?? desk.current.offered;
  return c.body(null, 204);
});
