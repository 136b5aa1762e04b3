import { fields, flag, list, listOf, number, oneOf, text, type Fields } from '../core/narrow';
import { needed } from '../core/needed';
import type { ImageRecord } from '../design/images/imageRecord';

/** In the order in which they are shown. */
export const NOTIFICATION_CATEGORIES = ['COMMUNITY', 'CATALOG', 'ACCOUNT', 'PLAYBACK', 'SYSTEM'] as const;
export type NotificationCategory = (typeof NOTIFICATION_CATEGORIES)[number];
/** Nothing plays in this app. */
export const NO_PLAYER_NOTIFICATION_CATEGORIES = NOTIFICATION_CATEGORIES.filter(
  (category) => category !== 'PLAYBACK',
);

export type NotificationEntry = {
  id: string;
  type?: string | null;
  /** What it is about. */
  sourceType?: string | null;
  /** Its category. */
  channel: string;
  title?: string | null;
  body?: string | null;
  createdAt: string | null;
  seenAt?: string | null;
  read: boolean;
  /** What it was about is gone. */
  unavailable: boolean;
  translated?: boolean;
  /** How many events the row stands for. */
  aggregateCount?: number;
  navigationTarget?: string | null;
  /** Where it leads without a navigation target. */
  actionUrl?: string | null;
  outcome?: string | null;
  subject?: { image?: ImageRecord | null; imageUrl?: string | null } | null;
};

export type NotificationPageData = {
  content: NotificationEntry[];
  page?: number | null;
  totalPages?: number | null;
  totalElements?: number | null;
  unseenCount?: number;
  nextCursor?: string | null;
  paging?: 'page' | 'cursor';
};
export type NotificationPage = { data: NotificationPageData };

export type TransportSetting = {
  transport: string;
  enabled: boolean;
  /** False: the backend's default, not the member's choice. */
  explicit: boolean;
};

export type NotificationTypeSetting = {
  typeId: string;
  category: string;
  label: string;
  description: string;
  /** False: always on. */
  disableable: boolean;
  transports: TransportSetting[];
};

export type NotificationSettings = {
  types: NotificationTypeSetting[];
  digestCadence: string;
  quietHoursEnabled: boolean;
  quietHoursStart: number;
  quietHoursEnd: number;
  paused: boolean | null;
  currentlyPaused: boolean;
  pausedUntil: string | null;
};

export type NotificationCatalogue = { data: { id: string }[] };

export type NotificationPreferencePatch = { typeId: string; transport: string; enabled: boolean };
export type NotificationCategoryPatch = { category: string; transport: string; enabled: boolean };
export type NotificationProfilePatch = Partial<
  Pick<
    NotificationSettings,
    'digestCadence' | 'quietHoursEnabled' | 'quietHoursStart' | 'quietHoursEnd' | 'paused' | 'pausedUntil'
  >
> & { timezone?: string };

export function readNotificationPage(answer: unknown): NotificationPage {
  const data = fields(fields(answer)?.data) ?? {};
  return {
    data: {
      content: list(data.content, entry),
      page: number(data.page) ?? null,
      totalPages: number(data.totalPages) ?? null,
      totalElements: number(data.totalElements) ?? null,
      unseenCount: number(data.unseenCount) ?? 0,
      nextCursor: text(data.nextCursor) ?? null,
      paging: oneOf(['page', 'cursor'], data.paging),
    },
  };
}

function entry(value: unknown): NotificationEntry | undefined {
  const sent = fields(value);
  const id = text(sent?.id);
  if (!sent || !id) return undefined;
  return {
    id,
    ...texts(sent, [
      'type',
      'sourceType',
      'title',
      'body',
      'seenAt',
      'navigationTarget',
      'actionUrl',
      'outcome',
    ]),
    channel: text(sent.channel) ?? 'SYSTEM',
    createdAt: text(sent.createdAt) ?? null,
    read: flag(sent.read) ?? false,
    unavailable: flag(sent.unavailable) ?? false,
    translated: flag(sent.translated) ?? false,
    aggregateCount: number(sent.aggregateCount) ?? 1,
    subject: subject(sent.subject),
  };
}

function texts<Name extends string>(sent: Fields, names: readonly Name[]) {
  return Object.fromEntries(names.map((name) => [name, text(sent[name]) ?? null])) as Record<
    Name,
    string | null
  >;
}

function subject(value: unknown): NotificationEntry['subject'] {
  const sent = fields(value);
  if (!sent) return null;
  const image = fields(sent.image);
  return {
    image: text(image?.url) ? (image as ImageRecord) : null,
    imageUrl: text(sent.imageUrl) ?? null,
  };
}

export function readNotificationSettings(answer: unknown): NotificationSettings {
  const sent = fields(answer) ?? {};
  return {
    types: needed(listOf(typeSetting)(sent.types)),
    digestCadence: text(sent.digestCadence) ?? 'off',
    quietHoursEnabled: flag(sent.quietHoursEnabled) ?? false,
    quietHoursStart: number(sent.quietHoursStart) ?? 0,
    quietHoursEnd: number(sent.quietHoursEnd) ?? 0,
    paused: flag(sent.paused) ?? null,
    currentlyPaused: flag(sent.currentlyPaused) ?? false,
    pausedUntil: text(sent.pausedUntil) ?? null,
  };
}

function typeSetting(value: unknown): NotificationTypeSetting | undefined {
  const sent = fields(value);
  const typeId = text(sent?.typeId);
  if (!sent || !typeId) return undefined;
  return {
    typeId,
    category: text(sent.category) ?? 'SYSTEM',
    label: text(sent.label) ?? typeId,
    description: text(sent.description) ?? '',
    disableable: flag(sent.disableable) ?? true,
    transports: list(sent.transports, transportSetting),
  };
}

function transportSetting(value: unknown): TransportSetting | undefined {
  const sent = fields(value);
  const transport = text(sent?.transport);
  if (!transport) return undefined;
  return { transport, enabled: flag(sent?.enabled) ?? false, explicit: flag(sent?.explicit) ?? false };
}

export function readNotificationCatalogue(answer: unknown): NotificationCatalogue {
  return {
    data: needed(
      listOf((value) => {
        const type = fields(value);
        const id = text(type?.id);
        return id ? { ...type, id } : undefined;
      })(fields(answer)?.data),
    ),
  };
}
