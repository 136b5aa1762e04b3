/*
 * Holds home plans in a memory map, with optional storage behind it, and decides by age how far
 * each may still be used. A read tries memory first, then parses the stored record and puts it in
 * memory for the next read. A write fills memory, then storage, and then sweeps out what is past
 * the stale limit. Ages count from fetchedAt, not from the time of storing.
 */
import type { HomeApp } from '../../core/app/homeApps';
import { fields, parsedJson } from '../../core/narrow';
import { normalizeLocale, type LocaleCode } from '../../i18n/locales';
import type { CatalogCard, CatalogGenre } from '../../titles/types';
import type { HomeViewport } from '../homeRules';
import type { HomeRow } from './homeRecords';
import { homeStorage, keepForNextVisit, type HomeKeyValueStorage } from './homeStorage';

/** The last home page of each language, so that the next visit draws it before any answer. */

export const HOME_PLAN_FRESH_MS = 30_000;
export const HOME_PLAN_MAX_AGE_MS = 15 * 60_000;
export const HOME_PLAN_STALE_MAX_AGE_MS = 7 * 24 * 60 * 60_000;
export const HOME_PLAN_UNSUPPORTED_LOCALE = 'x-unsupported';
export const HOME_PLAN_SCHEMA = 2;
export const HOME_VIEWPORT: HomeViewport = 'compact';
export const HOME_PLAN_KEY_SEPARATOR = '|';
export const HOME_PLAN_STORAGE_PREFIX = 'home-plan|';

export type HomePlan = {
  rows: HomeRow[];
  genres: CatalogGenre[];
  tail: string | null;
  spotlightSeed: string | null;
  rowSetVersion: string | null;
  /** The chunk still to read; null when all rows are in. */
  nextCursor: string | null;
  /**
   * Marks where the first chunk ends within rows. When it is null that border is unknown, and
   * revalidateFirstChunk replaces the whole page.
   */
  firstChunkRowCount: number | null;
  fetchedAt: number;
  etag: string | null;
  tailCards?: CatalogCard[];
  storedAt?: number;
};

export type HomePlanStore = ReturnType<typeof createHomePlanStore>;

export function homePlanAgeMs(plan: Pick<HomePlan, 'fetchedAt'>, now: number): number | null {
  const age = now - plan.fetchedAt;
  return Number.isFinite(age) && age >= 0 ? age : null;
}

/**
 * The limit itself is already too old here: 29,999 ms is fresh, 30,000 ms is not. A plan from the
 * future has no age and is not fresh.
 */
export function isHomePlanFresh(plan: Pick<HomePlan, 'fetchedAt'>, now = Date.now()): boolean {
  const age = homePlanAgeMs(plan, now);
  return age !== null && age < HOME_PLAN_FRESH_MS;
}

export function isHomePlanExpired(plan: Pick<HomePlan, 'fetchedAt'>, now = Date.now()): boolean {
  const age = homePlanAgeMs(plan, now);
  return age === null || age > HOME_PLAN_MAX_AGE_MS;
}

export type HomePlace = { app: HomeApp; locale: LocaleCode };
export type HomePlanKeyParts = { app: HomeApp; locale: string; viewport: HomeViewport };

export function createHomePlanKey(normalize: (locale: string) => string | null) {
  // Every locale that the normalizer rejects ends in the same key part, so such locales share one
  // plan per app and viewport.
  return ({ app, locale, viewport }: HomePlanKeyParts): string =>
    [app, normalize(locale.trim()) ?? HOME_PLAN_UNSUPPORTED_LOCALE, viewport].join(HOME_PLAN_KEY_SEPARATOR);
}

export const homePlanKeyFor = createHomePlanKey(normalizeLocale);

function isReadablePlan(value: unknown): value is HomePlan {
  const plan = fields(value);
  return Array.isArray(plan?.rows) && Number.isFinite(plan.fetchedAt);
}

function storedPlan(value: string): HomePlan | null {
  const stored = fields(parsedJson(value));
  // A record of another schema number reads as no plan, and load then removes it. A change to the
  // plan's shape therefore needs a new number.
  if (stored?.v !== HOME_PLAN_SCHEMA || !isReadablePlan(stored.plan)) return null;
  return Array.isArray(stored.plan.genres) ? stored.plan : { ...stored.plan, genres: [] };
}

export function createHomePlanStore(storage?: HomeKeyValueStorage) {
  const memory = new Map<string, HomePlan>();
  // With storage a plan can serve as a stale fallback for 7 days; a store that has only memory
  // lets go after 15 minutes.
  const staleLimit = storage ? HOME_PLAN_STALE_MAX_AGE_MS : HOME_PLAN_MAX_AGE_MS;
  const storageKey = (key: string) => HOME_PLAN_STORAGE_PREFIX + key;
  // The storage also holds records under other prefixes. Cutting the prefix off makes these keys
  // match those in memory, so a plan held in both places counts once.
  const storedKeys = () =>
    (storage?.keys() ?? [])
      .filter((key) => key.startsWith(HOME_PLAN_STORAGE_PREFIX))
      .map((key) => key.slice(HOME_PLAN_STORAGE_PREFIX.length));

  const drop = (key: string) => {
    memory.delete(key);
    storage?.remove(storageKey(key));
  };

  function load(key: string): HomePlan | null {
    const known = memory.get(key);
    if (known) return known;
    const value = storage?.read(storageKey(key)) ?? null;
    if (value === null) return null;
    const plan = storedPlan(value);
    if (plan) memory.set(key, plan);
    else storage?.remove(storageKey(key));
    return plan;
  }

  /** A clock that was set back leaves plans from the future: they serve for as long as old ones. */
  const isWithin = (limit: number, plan: HomePlan, now: number) => Math.abs(now - plan.fetchedAt) <= limit;

  function readStale(key: string, now = Date.now()): HomePlan | null {
    const plan = load(key);
    if (!plan || isWithin(staleLimit, plan, now)) return plan;
    drop(key);
    return null;
  }

  function sweep(now: number): void {
    for (const key of new Set([...memory.keys(), ...storedKeys()])) {
      const known = memory.get(key) ?? storedPlan(storage?.read(storageKey(key)) ?? '');
      if (!known || !isWithin(staleLimit, known, now)) drop(key);
    }
  }

  return {
    read(key: string, now = Date.now()): HomePlan | null {
      const plan = load(key);
      if (!plan || !isHomePlanExpired(plan, now)) return plan;
      // With storage behind it, an expired plan stays: readStale may still hand it out until the 7
      // days are over.
      if (!storage) memory.delete(key);
      return null;
    },
    readStale,
    // Stricter than readStale about the clock: a plan fetched 5 seconds in the future stays
    // stored, but is not returned here.
    readForFirstPaint(key: string, now = Date.now()): HomePlan | null {
      const plan = readStale(key, now);
      return plan && homePlanAgeMs(plan, now) !== null ? plan : null;
    },
    // A plan that is turned away leaves the earlier one under this key untouched.
    write(key: string, plan: HomePlan, storedAt = Date.now()): void {
      // Plans outlive a sign-out, so one that holds a member's titles is never kept.
      if (plan.rows.length === 0 || plan.rows.some((row) => row.personal && row.items.length > 0)) return;
      const { rows, genres, tailCards } = plan;
      const record = {
        ...plan,
        rows: [...rows],
        genres: [...genres],
        ...(tailCards && { tailCards: [...tailCards] }),
        storedAt,
      };
      // Memory comes first because keepForNextVisit swallows a failed write: the plan still serves
      // until the app closes.
      memory.set(key, record);
      if (storage) keepForNextVisit(storage, storageKey(key), { v: HOME_PLAN_SCHEMA, plan: record });
      // The sweep covers all keys, so languages that are no longer opened don't pile up.
      sweep(storedAt);
    },
    clear(): void {
      for (const key of new Set([...memory.keys(), ...storedKeys()])) drop(key);
    },
    size: (): number => new Set([...memory.keys(), ...storedKeys()]).size,
  };
}

export const homePlanStore = createHomePlanStore(homeStorage);

export type FirstChunkRevalidation = {
  rows: HomeRow[];
  nextCursor: string | null;
  firstChunkRowCount: number;
  replaced: boolean;
};

/** A new first chunk of an unchanged set of rows refreshes the page's top and keeps what was read below it. */
export function revalidateFirstChunk(
  stored: Pick<HomePlan, 'rows' | 'nextCursor' | 'rowSetVersion' | 'firstChunkRowCount'>,
  fresh: Pick<HomePlan, 'rows' | 'nextCursor' | 'rowSetVersion'>,
): FirstChunkRevalidation {
  // With 12 stored rows, a count of 5 and 5 fresh rows of the same version, the result is the 5
  // fresh rows plus stored rows 6 to 12, and the stored cursor stays, since it points past row 12.
  // With 6 fresh rows the cut at 5 would no longer fit, so the fresh rows and their cursor replace
  // everything.
  const count = stored.firstChunkRowCount ?? 0;
  const sameSet =
    stored.rowSetVersion !== null &&
    stored.rowSetVersion === fresh.rowSetVersion &&
    count > 0 &&
    count <= stored.rows.length &&
    fresh.rows.length === count;
  return {
    rows: sameSet ? [...fresh.rows, ...stored.rows.slice(count)] : fresh.rows,
    nextCursor: sameSet ? stored.nextCursor : fresh.nextCursor,
    firstChunkRowCount: fresh.rows.length,
    replaced: !sameSet,
  };
}
