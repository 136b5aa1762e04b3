import { createStore } from '../core/state/store';

/** Screens that show collections look here when a person comes back to them, and read again or leave. */

const edited = new Set<string>();
const deleted = new Set<string>();
let changed = false;
const version = createStore(0);
const edits = createStore(0);

export function markCollectionEdited(id: string): void {
  edited.add(id);
  edits.set(edits.get() + 1);
}

/** For a collection's page that is open again before its editor has saved everything. */
export const onCollectionEdited = edits.subscribe;

/** Whoever takes a mark clears it. */
export function takeCollectionEdited(id: string): boolean {
  return edited.delete(id);
}

export function markCollectionDeleted(id: string): void {
  deleted.add(id);
}

export function takeCollectionDeleted(id: string): boolean {
  return deleted.delete(id);
}

export function markCollectionsChanged(): void {
  changed = true;
  version.set(version.get() + 1);
}

export function takeCollectionsChanged(): boolean {
  const was = changed;
  changed = false;
  return was;
}

/** For readers that are many: each compares it with the version that it read. */
export function collectionsChangedVersion(): number {
  return version.get();
}

/** For what stays in sight while collections change, as under a sheet. */
export const onCollectionsChanged = version.subscribe;
