import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';

import { useIsOwing } from '../../auth/useIsOwing';
import type { CatalogRef } from '../../core/catalogRefs';
import { isAbortError } from '../../core/errors';
import { logger } from '../../core/logger';
import { useOnEvent } from '../../core/state/event';
import { useDoubts } from '../../core/state/inDoubt';
import { fetchLibraryOverlay, type LibraryOverlay } from './overlayApi';
import { noteMarks, titleMarked } from './titleMarked';

export type LibraryOverlays = ReadonlyMap<CatalogRef, LibraryOverlay>;

export type OverlayBatchSettings = {
  /** Somebody is signed in whose marks are worth a read. */
  enabled?: boolean;
  /** Shown until the first read has answered. */
  initial?: LibraryOverlays | null;
  onSettled?: (overlays: LibraryOverlays, fromRead: boolean) => void;
  /** A change asks for every title again. */
  reloadKey?: number;
  /** For lists that only grow: asks for new titles only. */
  appendOnly?: boolean;
};

export type OverlayBatch = {
  overlays: LibraryOverlays;
  patchOverlay: (id: CatalogRef, patch: Partial<LibraryOverlay>) => void;
};

type Held = { enabled: boolean; overlays: LibraryOverlays; fromRead: boolean };

const NO_MARKS: LibraryOverlays = new Map();

/** The marks of the titles on a screen. What a member does anywhere in the app shows in them at once. */
export function useOverlayBatch(
  ids: readonly CatalogRef[],
  {
    enabled = false,
    initial = null,
    onSettled,
    reloadKey = 0,
    appendOnly = false,
  }: OverlayBatchSettings = {},
): OverlayBatch {
  const start = (): Held => ({ enabled, overlays: (enabled && initial) || NO_MARKS, fromRead: false });
  const [stored, setHeld] = useState(start);
  let held = stored;
  // Set while drawing, so that nothing is drawn of a member who has left.
  if (stored.enabled !== enabled) {
    held = start();
    setHeld(held);
  }
  const { overlays, fromRead } = held;

  const doubts = useDoubts();
  const readFor = `${reloadKey} ${doubts}`;
  const delivered = useRef({ ids: new Set<CatalogRef>(), readFor });
  /** What changed while a read is on its way, whose answer may not know it yet. */
  const changes = useRef(new Map<CatalogRef, Partial<LibraryOverlay>>());

  const read = useEffectEvent(async (signal: AbortSignal) => {
    if (delivered.current.readFor !== readFor) delivered.current = { ids: new Set(), readFor };
    const known = delivered.current.ids;
    const asked = appendOnly ? ids.filter((id) => !known.has(id)) : ids;
    if (asked.length === 0) return;
    changes.current.clear();
    try {
      const { items } = await fetchLibraryOverlay(asked, { signal });
      if (signal.aborted) return;
      const fresh = items.map((marks) => ({ ...marks, ...changes.current.get(marks.id) }));
      for (const id of asked) known.add(id);
      for (const marks of fresh) noteMarks(marks.id, marks);
      setHeld((now) => ({
        ...now,
        overlays: new Map([...now.overlays, ...fresh.map((marks) => [marks.id, marks] as const)]),
        fromRead: true,
      }));
    } catch (error) {
      if (!signal.aborted && !isAbortError(error)) logger.warn('OverlayBatch', 'overlay read failed', error);
    }
  });
  const question = ids.join();
  const isOwing = useIsOwing();
  useEffect(() => {
    if (!enabled) {
      delivered.current.ids.clear();
      return;
    }
    const token = new AbortController();
    void read(token.signal);
    return () => token.abort();
  }, [question, enabled, isOwing, readFor, appendOnly]);

  const patchOverlay = useCallback((id: CatalogRef, patch: Partial<LibraryOverlay>) => {
    changes.current.set(id, { ...changes.current.get(id), ...patch });
    setHeld((now) => {
      const marks = now.overlays.get(id);
      if (!marks) return now;
      return { ...now, overlays: new Map(now.overlays).set(id, { ...marks, ...patch }), fromRead: false };
    });
  }, []);
  useOnEvent(titleMarked, patchOverlay);

  useEffect(() => {
    if (enabled && overlays.size > 0) onSettled?.(overlays, fromRead);
  }, [enabled, overlays, fromRead, onSettled]);

  return { overlays, patchOverlay };
}
