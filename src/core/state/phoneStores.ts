import type { FastStore } from '../../device/fastStore';
import { loadMMKV, prepareOptionalModules } from '../../device/optionalModules';
import { reportStorageFailure } from '../reporting/onceReports';

const ALL: readonly string[] = [''];

/**
 * Every instance of the fast store, with the beginnings of those keys that stay when a member signs out. All others go
 * with the member, also in a run that never used them.
 */
const STAYS = {
  'tavorin.ads.adapter-status': ALL,
  'tavorin.ads.fast-start': ALL,
  'tavorin.community': [
    'intro-',
    'age-gate-',
    'compose-handoff-',
    'request-handoff-',
    'push-asked:',
    // Under its writer's id: a session can end by itself, in the middle of a sentence.
    'tavorin_community_draft:',
  ],
  'tavorin.explore': ALL,
  'tavorin.follow-card': ALL,
  'tavorin.home': ['home-plan|', 'home.chipYear.'],
  'tavorin.in-app-review': ALL,
  'tavorin.phone-country': ALL,
  'tavorin.recent-searches': [] as readonly string[],
  'tavorin.updates': ALL,
} satisfies Record<string, readonly string[]>;

export type PhoneStoreId = keyof typeof STAYS;

/** A member left before these could be opened. */
const owing = new Set<PhoneStoreId>();

export function staysAtSignOut(id: PhoneStoreId, key: string): boolean {
  return STAYS[id].some((start) => key.startsWith(start));
}

/** Opens a store at its first use and keeps it. Null for now: early in a start, no store is there yet. */
export function phoneStore(id: PhoneStoreId): () => FastStore | null {
  let opened: FastStore | null = null;
  return () => (opened ??= open(id));
}

function open(id: PhoneStoreId): FastStore | null {
  const store = loadMMKV(id);
  if (store && owing.delete(id)) forgetMember(id, store);
  return store;
}

/** What can't be read counts as absent: nothing that was only remembered may hold up a screen. */
export function recalled<T>(tag: string, read: () => T): T | undefined {
  try {
    return read();
  } catch (err) {
    reportStorageFailure(tag, 'could not read what is stored', err);
    return undefined;
  }
}

export function forgetMemberOnPhone(): void {
  for (const id of Object.keys(STAYS) as PhoneStoreId[]) if (STAYS[id] !== ALL) owing.add(id);
  const forget = () => [...owing].forEach(open);
  forget();
  if (owing.size > 0) void prepareOptionalModules().then(forget);
}

function forgetMember(id: PhoneStoreId, store: FastStore): void {
  try {
    for (const key of store.getAllKeys()) if (!staysAtSignOut(id, key)) store.remove(key);
  } catch (err) {
    reportStorageFailure(id, 'could not forget what a member left', err);
  }
}
