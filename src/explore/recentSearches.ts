/*
 * Keeps a short list of phrases in memory, backed by one JSON string in a phone store. The first
 * read after the store has opened loads the list; later changes go through keep, which swaps the
 * array, writes it out and tells subscribers. A session reset empties the list in memory directly.
 */
import { logger } from '../core/logger';
import { parsedJson } from '../core/narrow';
import { registerOnSessionReset } from '../core/session/sessionReset';
import { phoneStore } from '../core/state/phoneStores';
import { createStore } from '../core/state/store';
import type { FastStore } from '../device/fastStore';

/** The last searches on this device, newest first. They leave with whoever signs out. */

export const RECENT_SEARCHES_STORE_ID = 'tavorin.recent-searches';
export const RECENT_SEARCHES_MAX = 5;

const LONGEST_PHRASE = 200;
const KEY = 'recent';
const LOG = 'RecentSearches';
const NONE: readonly string[] = [];

const openStore = phoneStore(RECENT_SEARCHES_STORE_ID);
/** Null until the store has answered. */
let phrases: readonly string[] | null = null;
/**
 * A bare counter: it says that the list has changed, and recentSearches gives the list itself.
 */
const changes = createStore(0);

export const subscribeRecentSearches = changes.subscribe;

registerOnSessionReset(() => {
  // Not null, which would send the next read back to the store.
  phrases = NONE;
  changes.set(changes.get() + 1);
});

/** The same list until it changes. */
export function recentSearches(): readonly string[] {
  const store = openStore();
  if (phrases) return phrases;
  // Not remembered in phrases, so a later call can still load the stored list.
  if (!store) return NONE;
  phrases = readStored(store);
  return phrases;
}

export function noteRecentSearch(phrase: string): void {
  const noted = phrase.trim().slice(0, LONGEST_PHRASE);
  const known = recentSearches();
  // Compared with case, so 'TWO' after 'two' still counts as a change.
  if (!noted || known[0] === noted) return;
  const others = known.filter((entry) => entry.toLocaleLowerCase() !== noted.toLocaleLowerCase());
  keep([noted, ...others].slice(0, RECENT_SEARCHES_MAX));
}

export function removeRecentSearch(phrase: string): void {
  const known = recentSearches();
  if (known.includes(phrase)) keep(known.filter((entry) => entry !== phrase));
}

export function clearRecentSearches(): void {
  if (recentSearches().length > 0) keep(NONE);
}

function keep(next: readonly string[]): void {
  // Memory comes first: the list holds for this run even if the store is missing or throws.
  phrases = next;
  const store = openStore();
  try {
    if (next.length === 0) store?.remove(KEY);
    else store?.set(KEY, JSON.stringify(next));
  } catch (error) {
    logger.warn(LOG, 'could not persist recent searches', { error });
  }
  changes.set(changes.get() + 1);
}

function readStored(store: FastStore): readonly string[] {
  try {
    const stored = parsedJson(store.getString(KEY));
    // A single entry that isn't a string rejects the whole list.
    if (Array.isArray(stored) && stored.every((entry) => typeof entry === 'string'))
      return stored.slice(0, RECENT_SEARCHES_MAX);
  } catch (error) {
    logger.warn(LOG, 'could not read the stored recent searches', { error });
  }
  return NONE;
}
