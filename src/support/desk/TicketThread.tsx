import { useScreenTitle } from '../../chrome/header/ScreenHeader';
import type { ApiRequestOptions } from '../../core/api/apiClient';
import { ApiError } from '../../core/errors';
import type { Warning } from '../../core/logger';
import { fields, text, type Fields } from '../../core/narrow';
import { needed } from '../../core/needed';
import { createEvent, useOnEvent } from '../../core/state/event';
import { useRead } from '../../core/state/useRead';
import { ThreadGhost } from '../../design/pageGhosts';
import type { FilePart } from '../../device/imagePicker';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { ticketsChanged } from '../client/deskApi';
import type { SupportTicket, SupportTicketMessage } from '../client/records';
import { HelpEmpty, HelpPage } from '../help/kit';
import { findMessage } from './findSent';
import { WaitingPage } from './SupportDeskGate';
import { Thread } from './Thread';

/** What differs between a member's ticket and a guest's. */
export type TicketAccess = {
  read: (options: ApiRequestOptions) => Promise<SupportTicket | null>;
  reply: (message: string, options: ApiRequestOptions) => Promise<Fields | undefined>;
  attach: (messageId: string, photos: readonly FilePart[], options: ApiRequestOptions) => Promise<unknown>;
  isFromStaff: (message: SupportTicketMessage) => boolean;
  /** The name of a writer whose messages carry none. */
  writerOf?: (ticket: SupportTicket) => string | null | undefined;
};

/** Heard also by a page of the same thread that was opened before the answer came. */
const threadGrew = createEvent<[question: string]>();

/** A ticket stays in sight while it is read again after each write, so that nothing half-written is lost. */
export function TicketThread({
  locale,
  question,
  access,
  warning,
}: {
  locale: LocaleCode;
  /** Whose ticket it is, and which. */
  question: string;
  access: TicketAccess;
  warning: Warning;
}) {
  const read = useRead(question, (signal) => access.read({ locale, signal }), { again: locale, warning });
  const { phase, value: ticket, error, retry, pull } = read;
  useOnEvent(threadGrew, (grown) => {
    if (grown === question) pull();
  });
  const isGone = phase === 'ready' ? ticket === null : error instanceof ApiError && error.status === 404;
  const shown = isGone ? null : ticket;
  useScreenTitle(shown && (shown.ticketReference || t(locale, 'settings.help.myTickets')));

  if (shown) {
    return (
      <Thread
        locale={locale}
        title={shown.translatedSubject ?? shown.subject ?? shown.topicName ?? ''}
        reference={shown.ticketReference}
        status={shown.status}
        messages={(shown.messages ?? []).map((message, place) => {
          const fromStaff = access.isFromStaff(message);
          return {
            id: message.id ?? String(place),
            fromStaff,
            author: fromStaff ? null : (message.authorName ?? access.writerOf?.(shown)),
            text: message.translatedContent ?? message.content ?? '',
            at: message.createdAt,
          };
        })}
        place={question}
        onReply={async (message) => {
          const answer = await access.reply(message, { locale });
          threadGrew.tell(question);
          return text(fields(answer?.data)?.id);
        }}
        earlierReply={(message) => ({
          find: async (isNew) =>
            findMessage(needed((await access.read({ locale })) ?? undefined), message, isNew),
          tell() {
            threadGrew.tell(question);
            ticketsChanged.tell();
          },
        })}
        onAttach={async (messageId, photos) => {
          await access.attach(messageId, photos, { locale });
          threadGrew.tell(question);
        }}
      />
    );
  }
  if (phase === 'loading') {
    return (
      <WaitingPage locale={locale}>
        <ThreadGhost />
      </WaitingPage>
    );
  }
  return (
    <HelpPage>
      {isGone ? (
        <HelpEmpty locale={locale} message={t(locale, 'errors.notFound')} />
      ) : (
        <HelpEmpty locale={locale} message={t(locale, 'errors.unexpected')} onRetry={retry} />
      )}
    </HelpPage>
  );
}
