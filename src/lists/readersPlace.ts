import type { FlashListRef } from '@shopify/flash-list';

import type { CatalogListRow } from './listRows';
import { layoutOf } from './rowTops';

/**
 * What an item holds: a key for each thing, line by line from its top. Another width may part the same things into
 * other items.
 */
export type LinesOf<T> = (item: T) => readonly (readonly string[])[];

/** A line, by a thing that it holds, and how much of it is above the screen: only what is high is read by parts. */
type Place = { key: string; into: number };

/** A line of which less is in sight doesn't count. */
const BARELY_PX = 24;

/**
 * Remembers what a reader has at the top, and brings it back there when a turned phone has parted the list anew. Only
 * the reader's own scrolling changes it: there and back again is the same place.
 */
export function createReadersPlace<T>() {
  let atTop: Place | null = null;
  let offset = 0;
  let broughtTo: number | null = null;
  let moves = 0;

  return {
    scrolled(now: number, find: () => Place | null) {
      offset = now;
      if (moves > 0 || now === broughtTo) return;
      broughtTo = null;
      atTop = find();
    },
    /** Nothing moves as long as the reader is above the first row. */
    async bringBack(
      list: FlashListRef<CatalogListRow<T>> | null,
      rows: readonly CatalogListRow<T>[],
      linesOf: LinesOf<T>,
      room: number,
    ) {
      const target = atTop && partWith(atTop, rows, linesOf);
      if (!list || !target || !layoutOf(list, target.index)) return;
      const { index, part } = target;
      moves += 1;
      // This far down in the row, and no further down on the screen than the room above: the row isn't measured yet.
      const viewOffset = part * list.getWindowSize().height - room;
      await list.scrollToIndex({ index, viewPosition: part, viewOffset, animated: false });
      moves -= 1;
      broughtTo = offset;
      // Turned again meanwhile: the last move tells.
      if (moves > 0) return;
      const row = layoutOf(list, index);
      const start = list.getFirstItemOffset();
      const end = start + list.getChildContainerDimensions().height - list.getWindowSize().height;
      const put = row && Math.max(0, Math.min(end, start + row.y + row.height * part - room));
      // Somebody went on meanwhile, or the rows are others.
      if (put === undefined || Math.abs(offset - put) > BARELY_PX) atTop = null;
    },
  };
}

/** The first line below `top`; null as long as what stands above the rows is still in sight. */
export function placeAt<T>(
  list: FlashListRef<CatalogListRow<T>> | null,
  rows: readonly CatalogListRow<T>[],
  linesOf: LinesOf<T>,
  top: number,
): Place | null {
  const inRows = top - (list?.getFirstItemOffset() ?? 0);
  if (!list || inRows <= 0) return null;
  for (let index = Math.max(0, list.getFirstVisibleIndex()); index < rows.length; index += 1) {
    const row = rows[index];
    const layout = layoutOf(list, index);
    if (!layout) return null;
    const hidden = inRows + BARELY_PX - layout.y;
    if (row?.kind !== 'items' || row.items[0] === undefined || hidden >= layout.height) continue;
    const lines = linesOf(row.items[0]);
    const lineHeight = layout.height / lines.length;
    const line = Math.max(0, Math.floor(hidden / lineHeight));
    const key = lines[line]?.[0];
    if (key === undefined) return null;
    const isHigh = lineHeight > list.getWindowSize().height / 2;
    return { key, into: isHigh ? Math.max(0, (inRows - layout.y) / lineHeight - line) : 0 };
  }
  return null;
}

/** The row that holds the place, and how far down in it. */
function partWith<T>({ key, into }: Place, rows: readonly CatalogListRow<T>[], linesOf: LinesOf<T>) {
  for (const [index, row] of rows.entries()) {
    for (const item of row.kind === 'items' ? row.items : []) {
      const lines = linesOf(item);
      const line = lines.findIndex((keys) => keys.includes(key));
      if (line >= 0) return { index, part: (line + into) / lines.length };
    }
  }
  return null;
}
