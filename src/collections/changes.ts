import { ownPageChanged } from '../core/session/ownPage';
import { createEvent } from '../core/state/event';

/** Screens that show collections hear of changes here, also once a person comes back to them, and read again or leave. */

const edited = new Set<string>();
const deleted = new Set<string>();
let changed = false;
let version = 0;

/** The marks say which collection it was. */
export const collectionMarked = createEvent();
export const collectionsChanged = createEvent();

export function markCollectionEdited(id: string): void {
  edited.add(id);
  collectionMarked.tell();
}

/** Whoever takes a mark clears it. */
export function takeCollectionEdited(id: string): boolean {
  return edited.delete(id);
}

export function markCollectionDeleted(id: string): void {
  deleted.add(id);
  collectionMarked.tell();
}

export function takeCollectionDeleted(id: string): boolean {
  return deleted.delete(id);
}

export function markCollectionsChanged(): void {
  changed = true;
  version += 1;
  collectionsChanged.tell();
  ownPageChanged.tell('collections');
}

export function takeCollectionsChanged(): boolean {
  const was = changed;
  changed = false;
  return was;
}

/** For readers that are many: each compares it with the version that it read. */
export function collectionsChangedVersion(): number {
  return version;
}
