import type { CatalogRef } from '../../core/catalogRefs';
import { isAbortError } from '../../core/errors';

type SideRead = { result: Promise<unknown>; token: AbortController };

/** Reads that a page started for sections that aren't there yet. Each is handed out once. */
const started = new Map<string, SideRead>();

export function discussionSideReadKey(surface: 'title' | 'episode', ref: string): string {
  return `discussion:${surface}:${ref}`;
}

export function containingSideReadKey(ref: CatalogRef): string {
  return `containing:${ref}`;
}

/** Starts a read ahead of the section that will want it. The answer ends it, unless a section took it by then. */
export function primeSideRead(key: string, start: (signal: AbortSignal) => Promise<unknown>): () => void {
  const read = started.get(key) ?? begin(key, start);
  return () => {
    if (forget(key, read)) read.token.abort();
  };
}

function begin(key: string, start: (signal: AbortSignal) => Promise<unknown>): SideRead {
  const token = new AbortController();
  const read = { result: start(token.signal), token };
  started.set(key, read);
  read.result.catch((error) => {
    // The section reads again by itself, rather than inherit a failure that it didn't see.
    if (!isAbortError(error)) forget(key, read);
  });
  return read;
}

/** A newer read under the same key stays. */
function forget(key: string, read: SideRead): boolean {
  return started.get(key) === read && started.delete(key);
}

/** The read under way, now the taker's own, or null. Whoever primed a key knows what its taker expects. */
export function takeSideRead<T>(key: string, signal: AbortSignal): Promise<T> | null;
export function takeSideRead(key: string, signal: AbortSignal): Promise<unknown> | null {
  const read = started.get(key);
  if (!read) return null;
  started.delete(key);
  const cancel = () => read.token.abort();
  if (signal.aborted) cancel();
  else signal.addEventListener('abort', cancel, { once: true });
  return read.result;
}
