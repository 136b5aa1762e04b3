import type { NotificationEntry } from '../../src/push/notificationRecords';
import { imageRecord } from '../art/imageRecords';
import type { Words } from '../data/model';
import { SHOWCASE } from '../data/showcase';
import type { Member } from '../members';
import { resettable } from '../state';

/** A member whom a lot has reached: an entry of every kind, and enough for three pages. */
export const WELL_INFORMED = 'regular@lumora.example';

const PAST_ENTRIES = 60;
const HOUR_MS = 3_600_000;

/** It is read in the language that its member has by then. */
export type KeptEntry = Omit<NotificationEntry, 'title' | 'body'> & { title: Words; body: Words | null };

type Draft = Partial<KeptEntry> & Pick<KeptEntry, 'channel' | 'title'>;

const state = resettable(() => new Map<string, KeptEntry[]>());
const made = resettable(() => ({ count: 0 }));

/** Newest first. */
export function entriesOf(member: Member): KeptEntry[] {
  const known = state.current.get(member.userId);
  if (known) return known;
  const entries = member.email === WELL_INFORMED ? past() : [];
  state.current.set(member.userId, entries);
  return entries;
}

export function keepEntries(member: Member, entries: KeptEntry[]): void {
  state.current.set(member.userId, entries);
}

export function addEntry(member: Member, draft: Draft): KeptEntry {
  const entry = entryFrom(draft, new Date().toISOString());
  keepEntries(member, [entry, ...entriesOf(member)]);
  return entry;
}

function entryFrom(draft: Draft, createdAt: string | null): KeptEntry {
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
    title: {
      en: 'Metropolis is available',
      de: 'Metropolis ist da',
      es: 'Metropolis ya está disponible',
      ar: 'أصبح Metropolis متوفرًا',
    },
    body: {
      en: 'A title that you waited for can be downloaded now.',
      de: 'Ein Titel, auf den du gewartet hast, lässt sich jetzt herunterladen.',
      es: 'Ya puedes descargar un título que esperabas.',
      ar: 'يمكنك الآن تنزيل عمل كنت تنتظره.',
    },
    navigationTarget: film,
    subject: { image: imageRecord('poster', SHOWCASE.film, ''), imageUrl: null },
  },
  {
    channel: 'ACCOUNT',
    type: 'support.ticket.replied',
    sourceType: 'support_ticket',
    title: {
      en: 'The support team answered',
      de: 'Der Support hat geantwortet',
      es: 'El equipo de soporte respondió',
      ar: 'فريق الدعم ردّ عليك',
    },
    body: {
      en: 'Your question about downloads has an answer.',
      de: 'Auf deine Frage zu Downloads gibt es eine Antwort.',
      es: 'Tu pregunta sobre las descargas tiene respuesta.',
      ar: 'وصل الرد على سؤالك عن التنزيلات.',
    },
    navigationTarget: '/support/tickets',
  },
  {
    channel: 'COMMUNITY',
    type: 'community.request.state_changed',
    outcome: 'fulfilled',
    title: {
      en: 'Your request was added',
      de: 'Dein Wunsch ist da',
      es: 'Tu petición ya está en el catálogo',
      ar: 'أُضيف ما طلبته',
    },
    body: {
      en: 'The serial that you asked for is in the catalogue.',
      de: 'Die Serie, die du dir gewünscht hast, steht im Katalog.',
      es: 'La serie que pediste está en el catálogo.',
      ar: 'المسلسل الذي طلبته أصبح في المكتبة.',
    },
    navigationTarget: `/series/${SHOWCASE.serial}`,
  },
  {
    channel: 'COMMUNITY',
    type: 'community.post.liked',
    title: {
      en: '12 people liked your post',
      de: 'Dein Beitrag gefällt 12 Leuten',
      es: 'A 12 personas les gustó tu publicación',
      ar: 'أعجب منشورك 12 شخصًا',
    },
    aggregateCount: 12,
    navigationTarget: '/community',
  },
  {
    channel: 'COMMUNITY',
    type: 'community.reply.created',
    title: {
      en: 'A reply to your post',
      de: 'Eine Antwort auf deinen Beitrag',
      es: 'Una respuesta a tu publicación',
      ar: 'رد على منشورك',
    },
    body: {
      en: 'I saw it in a small cinema with a live piano, and it was wonderful.',
      de: 'Ich habe ihn in einem kleinen Kino mit Klavier gesehen, und es war wunderbar.',
      es: 'La vi en un cine pequeño con piano en vivo, y fue maravilloso.',
      ar: 'شاهدته في سينما صغيرة مع عزف حي على البيانو، وكان رائعًا.',
    },
    translated: true,
    navigationTarget: '/community',
  },
  {
    channel: 'COMMUNITY',
    title: {
      en: 'A post that you followed was removed',
      de: 'Ein Beitrag, dem du gefolgt bist, wurde entfernt',
      es: 'Se eliminó una publicación que seguías',
      ar: 'أُزيل منشور كنت تتابعه',
    },
    unavailable: true,
    actionUrl: '/community',
  },
  {
    channel: 'PLAYBACK',
    title: {
      en: 'Your list is up to date',
      de: 'Deine Liste ist auf dem neuesten Stand',
      es: 'Tu lista está al día',
      ar: 'قائمتك محدّثة',
    },
    body: {
      en: 'Nothing is left to do.',
      de: 'Es gibt nichts mehr zu tun.',
      es: 'No queda nada por hacer.',
      ar: 'لم يبقَ شيء لتفعله.',
    },
  },
  {
    channel: 'SYSTEM',
    title: {
      en: 'New rules for collections',
      de: 'Neue Regeln für Sammlungen',
      es: 'Nuevas normas para las colecciones',
      ar: 'قواعد جديدة للمجموعات',
    },
    actionUrl: '/help',
  },
];

/** Some from today, some from yesterday, the rest from earlier; one doesn't say when. */
function past(): KeptEntry[] {
  return Array.from({ length: PAST_ENTRIES }, (_, index) => {
    const hoursAgo = index < 10 ? index / 4 : index < 20 ? 24 + index / 10 : 24 * (index - 17);
    const createdAt = new Date(Date.now() - hoursAgo * HOUR_MS).toISOString();
    const draft = KINDS[index % KINDS.length] ?? { channel: 'SYSTEM', title: { en: 'News' } };
    const isOld = index >= 6;
    const entry = entryFrom({ ...draft, read: isOld && index % 3 !== 0 }, index === 13 ? null : createdAt);
    return { ...entry, seenAt: isOld ? createdAt : null };
  });
}
