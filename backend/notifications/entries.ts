import type { NotificationEntry } from '../../src/push/notificationRecords';
import { imageRecord } from '../art/imageRecords';
import { SHOWCASE } from '../data/showcase';
import type { Member } from '../members';
import { resettable } from '../state';

/** A member whom a lot has reached: an entry of every kind, and enough for three pages. */
export const WELL_INFORMED = 'regular@lumora.example';

const PAST_ENTRIES = 60;
const HOUR_MS = 3_600_000;

type Draft = Partial<NotificationEntry> & Pick<NotificationEntry, 'channel' | 'title'>;

const state = resettable(() => new Map<string, NotificationEntry[]>());
const made = resettable(() => ({ count: 0 }));

/** Newest first. */
export function entriesOf(member: Member): NotificationEntry[] {
  const known = state.current.get(member.userId);
  if (known) return known;
  const entries = member.email === WELL_INFORMED ? past() : [];
  state.current.set(member.userId, entries);
  return entries;
}

export function keepEntries(member: Member, entries: NotificationEntry[]): void {
  state.current.set(member.userId, entries);
}

export function addEntry(member: Member, draft: Draft): NotificationEntry {
  const entry = entryFrom(draft, new Date().toISOString());
  keepEntries(member, [entry, ...entriesOf(member)]);
  return entry;
}

function entryFrom(draft: Draft, createdAt: string | null): NotificationEntry {
  made.current.count += 1;
  return {
    id: `notification-${made.current.count}`,
    type: null,
    sourceType: null,
    body: null,
    createdAt,
    seenAt: null,
    read: false,
    unavailable: false,
    translated: false,
    aggregateCount: 1,
    navigationTarget: null,
    actionUrl: null,
    outcome: null,
    subject: null,
    ...draft,
  };
}

const film = `/movie/${SHOWCASE.film}`;

/** One of each kind that a row can be. */
const KINDS: readonly Draft[] = [
  {
    channel: 'CATALOG',
    type: 'catalog.availability.title.available',
    title: 'Metropolis is available',
    body: 'A title that you waited for can be downloaded now.',
    navigationTarget: film,
    subject: { image: imageRecord('poster', SHOWCASE.film, ''), imageUrl: null },
  },
  {
    channel: 'ACCOUNT',
    type: 'support.ticket.replied',
    sourceType: 'support_ticket',
    title: 'The support team answered',
    body: 'Your question about downloads has an answer.',
    navigationTarget: '/support/tickets',
  },
  {
    channel: 'COMMUNITY',
    type: 'community.request.state_changed',
    outcome: 'fulfilled',
    title: 'Your request was added',
    body: 'The serial that you asked for is in the catalogue.',
    navigationTarget: `/series/${SHOWCASE.serial}`,
  },
  {
    channel: 'COMMUNITY',
    type: 'community.post.liked',
    title: '12 people liked your post',
    aggregateCount: 12,
    navigationTarget: '/community',
  },
  {
    channel: 'COMMUNITY',
    type: 'community.reply.created',
    title: 'A reply to your post',
    body: 'I saw it in a small cinema with a live piano, and it was wonderful.',
    translated: true,
    navigationTarget: '/community',
  },
  {
    channel: 'COMMUNITY',
    title: 'A post that you followed was removed',
    unavailable: true,
    actionUrl: '/community',
  },
  { channel: 'PLAYBACK', title: 'Your list is up to date', body: 'Nothing is left to do.' },
  { channel: 'SYSTEM', title: 'New rules for collections', actionUrl: '/help' },
];

/** Some from today, some from yesterday, the rest from earlier; one doesn't say when. */
function past(): NotificationEntry[] {
  return Array.from({ length: PAST_ENTRIES }, (_, index) => {
    const hoursAgo = index < 10 ? index / 4 : index < 20 ? 24 + index / 10 : 24 * (index - 17);
    const createdAt = new Date(Date.now() - hoursAgo * HOUR_MS).toISOString();
    const draft = KINDS[index % KINDS.length] ?? { channel: 'SYSTEM', title: 'News' };
    const isOld = index >= 6;
    const entry = entryFrom({ ...draft, read: isOld && index % 3 !== 0 }, index === 13 ? null : createdAt);
    return { ...entry, seenAt: isOld ? createdAt : null };
  });
}
