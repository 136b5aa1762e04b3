/*
 * Declares the shapes of notifications, settings and the catalogue, and turns untyped backend
 * answers into them. Each exported reader runs a parser built with `shaped` and passes its result
 * through `needed`. In a parser the first group holds the fields that the type requires, the
 * second those it may lack, and `or` names the fallback for a field. The patch types go the other
 * way and describe what is sent to the backend.
 */
import { flag, list, listOf, number, oneOf, or, shaped, text } from '../core/narrow';
import { needed } from '../core/needed';
import { imageFrom, type ImageRecord } from '../design/images/imageRecord';

/** In the order in which they are shown. */
export const NOTIFICATION_CATEGORIES = ['COMMUNITY', 'CATALOG', 'ACCOUNT', 'PLAYBACK', 'SYSTEM'] as const;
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

/**
 * Paging by number and by cursor share this shape, so the counters and the cursor are both
 * optional; `hasMore` copes with either.
 */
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
  /**
   * Null means that the backend gave no flag. `validatePause` then goes by `currentlyPaused`
   * instead.
   */
  paused: boolean | null;
  currentlyPaused: boolean;
  pausedUntil: string | null;
};

export type NotificationCatalogue = { data: { id: string }[] };

export type NotificationPreferencePatch = { typeId: string; transport: string; enabled: boolean };
export type NotificationCategoryPatch = { category: string; transport: string; enabled: boolean };
/**
 * Carries just the fields to change. `timezone` is added here because the settings that are read
 * back have no such field.
 */
export type NotificationProfilePatch = Partial<
  Pick<
    NotificationSettings,
    'digestCadence' | 'quietHoursEnabled' | 'quietHoursStart' | 'quietHoursEnd' | 'paused' | 'pausedUntil'
  >
> & { timezone?: string };

/**
 * Only `id` has no fallback in the first group. An entry without a channel goes to SYSTEM, and one
 * without a read flag counts as unread.
 */
const entry = shaped<NotificationEntry>(
  {
    id: text,
    channel: or(text, 'SYSTEM'),
    createdAt: or(text, null),
    read: or(flag, false),
    unavailable: or(flag, false),
  },
  {
    type: text,
    sourceType: text,
    title: text,
    body: text,
    seenAt: text,
    translated: flag,
    aggregateCount: number,
    navigationTarget: text,
    actionUrl: text,
    outcome: text,
    subject: shaped<NonNullable<NotificationEntry['subject']>>(
      {},
      {
        image: imageFrom,
        imageUrl: text,
      },
    ),
  },
);

const page = shaped<NotificationPage>(
  {
    data: shaped<NotificationPageData>(
      { content: listOf(entry) },
      {
        page: number,
        totalPages: number,
        totalElements: number,
        unseenCount: number,
        nextCursor: text,
        // Any other word gives undefined, which `pagingModeOf` takes as paging by page.
        paging: (value) => oneOf(['page', 'cursor'], value),
      },
    ),
  },
  {},
);

export function readNotificationPage(answer: unknown): NotificationPage {
  return needed(page(answer));
}

const transportSetting = shaped<TransportSetting>(
  { transport: text, enabled: or(flag, false), explicit: or(flag, false) },
  {},
);

/**
 * Without its flag a type counts as one that can be turned off, so `isLocked` is false for it. A
 * transport without flags reads as disabled and as the backend's default.
 */
const typeSetting = shaped<NotificationTypeSetting>(
  {
    typeId: text,
    category: or(text, 'SYSTEM'),
    label: or(text, ''),
    description: or(text, ''),
    disableable: or(flag, true),
    transports: (sent) => list(sent, transportSetting),
  },
  {},
);

/**
 * Missing quiet hours read as disabled from 0 to 0. `validateQuietHours` accepts that pair only
 * while they stay disabled, so enabling them needs two different hours.
 */
const settings = shaped<NotificationSettings>(
  {
    types: listOf(typeSetting),
    digestCadence: or(text, 'off'),
    quietHoursEnabled: or(flag, false),
    quietHoursStart: or(number, 0),
    quietHoursEnd: or(number, 0),
    paused: or(flag, null),
    currentlyPaused: or(flag, false),
    pausedUntil: or(text, null),
  },
  {},
);

export function readNotificationSettings(answer: unknown): NotificationSettings {
  return needed(settings(answer));
}

/**
 * Just the ids are read from the catalogue.
 */
const catalogue = shaped<NotificationCatalogue>(
  { data: listOf(shaped<{ id: string }>({ id: text }, {})) },
  {},
);

export function readNotificationCatalogue(answer: unknown): NotificationCatalogue {
  return needed(catalogue(answer));
}
