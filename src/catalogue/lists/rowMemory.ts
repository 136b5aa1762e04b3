import type { ItemsRow } from './listRows';

/**
 * Keeps the row objects of the last drawing where nothing in them changed, so that a longer list draws its new rows
 * only: cells are drawn again for a new row object, and the list measures again for a new array.
 */
export function createRowMemory<T>() {
  let known = new Map<string, ItemsRow<T>>();
  let last: ItemsRow<T>[] = [];
  return {
    keep(rows: ItemsRow<T>[]): ItemsRow<T>[] {
      const kept = rows.map((row) => {
        const before = known.get(row.key);
        return before && isSameRow(before, row) ? before : row;
      });
      if (kept.length === last.length && kept.every((row, index) => row === last[index])) return last;
      known = new Map(kept.map((row) => [row.key, row]));
      last = kept;
      return kept;
    },
  };
}

function isSameRow<T>(a: ItemsRow<T>, b: ItemsRow<T>): boolean {
  return (
    a.first === b.first &&
    a.full === b.full &&
    a.items.length === b.items.length &&
    a.items.every((item, index) => item === b.items[index])
  );
}
