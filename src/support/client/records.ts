import { entryOf, fields, list } from '../../core/narrow';

/** The backend leaves an empty field out or sends null. */
type Maybe<T> = T | null;

export type FaqArticleSummary = {
  id?: Maybe<string>;
  slug?: Maybe<string>;
  title?: Maybe<string>;
  /** Here and below: the text in the reader's language, where there is one. */
  translatedTitle?: Maybe<string>;
  categorySlug?: Maybe<string>;
  categoryName?: Maybe<string>;
  translatedCategoryName?: Maybe<string>;
};

export type FaqCategory = {
  slug?: Maybe<string>;
  name?: Maybe<string>;
  translatedName?: Maybe<string>;
  description?: Maybe<string>;
  articleCount?: Maybe<number>;
  /** Only when one category is read. */
  articles?: FaqArticleSummary[];
};

/** Its content is Markdown. */
export type FaqArticle = {
  title?: Maybe<string>;
  translatedTitle?: Maybe<string>;
  content?: Maybe<string>;
  translatedContent?: Maybe<string>;
};

/** In any letter case. */
export type SupportTicketStatus =
  'OPEN' | 'IN_PROGRESS' | 'WAITING_ON_USER' | 'RESOLVED' | 'CLOSED' | 'SPAM' | (string & {});

export type SupportTicketMessage = {
  id?: Maybe<string>;
  /** "staff" on a member's ticket. */
  senderType?: Maybe<string>;
  /** The same on a guest's. */
  isStaffReply?: Maybe<boolean>;
  authorName?: Maybe<string>;
  content?: Maybe<string>;
  translatedContent?: Maybe<string>;
  createdAt?: Maybe<string>;
};

export type SupportTicket = {
  ticketId?: Maybe<string>;
  /** What people quote. */
  ticketReference?: Maybe<string>;
  subject?: Maybe<string>;
  translatedSubject?: Maybe<string>;
  topicName?: Maybe<string>;
  status?: Maybe<SupportTicketStatus>;
  createdAt?: Maybe<string>;
  lastReplyAt?: Maybe<string>;
  guestName?: Maybe<string>;
  /** Only when one ticket is read. */
  messages?: SupportTicketMessage[];
};

/** All that the app reads of these records is text, but for these fields. */
const OTHER_TYPES: Readonly<Record<string, string>> = { articleCount: 'number', isStaffReply: 'boolean' };

/** The record without fields that the app couldn't use: they count as missing. */
function usable<T extends object>(value: unknown): T | undefined {
  const record = fields(value);
  const fits = ([name, content]: [string, unknown]) =>
    content === null || typeof content === (entryOf(OTHER_TYPES, name) ?? 'string');
  return record && (Object.fromEntries(Object.entries(record).filter(fits)) as T);
}

const messageFrom = (value: unknown) => usable<SupportTicketMessage>(value);

export function articleSummaryFrom(value: unknown): FaqArticleSummary | undefined {
  return usable(value);
}

export function articleFrom(value: unknown): FaqArticle | undefined {
  return usable(value);
}

export function categoryFrom(value: unknown): FaqCategory | undefined {
  const category = usable<FaqCategory>(value);
  const articles = fields(value)?.articles;
  return category && (articles ? { ...category, articles: list(articles, articleSummaryFrom) } : category);
}

export function ticketFrom(value: unknown): SupportTicket | undefined {
  const ticket = usable<SupportTicket>(value);
  const messages = fields(value)?.messages;
  return ticket && (messages ? { ...ticket, messages: list(messages, messageFrom) } : ticket);
}
