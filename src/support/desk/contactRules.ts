import { ApiError, errorMessage } from '../../core/errors';
import type { LocaleCode } from '../../i18n/locales';
import {
  TICKET_MESSAGE_MIN_LENGTH,
  TICKET_SUBJECT_MAX_LENGTH,
  TICKET_SUBJECT_MIN_LENGTH,
} from '../client/limits';

/** The message's first line, or where that says too little, its beginning on one line. */
export function contactSubjectFrom(message: string): string {
  const trimmed = message.trim();
  const [firstLine = ''] = trimmed.split(/\r?\n/);
  const line = firstLine.trim();
  return cut(line.length >= TICKET_SUBJECT_MIN_LENGTH ? line : trimmed.replace(/\s*\n\s*/g, ' '));
}

function cut(subject: string): string {
  // Never through the middle of an emoji.
  const splitsPair = /[\uD800-\uDBFF]/.test(subject.charAt(TICKET_SUBJECT_MAX_LENGTH - 1));
  return subject.slice(0, TICKET_SUBJECT_MAX_LENGTH - (splitsPair ? 1 : 0)).trimEnd();
}

/** What the text under a form says: what is wrong with its fields, or with the sending. */
export function sendFailure(error: unknown, locale: LocaleCode): string {
  if (error instanceof ApiError && error.hasFieldErrors) {
    return error.errors.map(({ message }) => message).join('\n');
  }
  return errorMessage(error, locale);
}

export type ContactDraft = { name: string; email: string; message: string };

/** A guest has to say who they are, or nobody could answer. */
export function canBeSent({ name, email, message }: ContactDraft, isMember: boolean): boolean {
  if (message.trim().length < TICKET_MESSAGE_MIN_LENGTH) return false;
  return isMember || (name.trim() !== '' && /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email.trim()));
}
