import type { NativeAd } from '../ads/runtime';

export type ItemsRow<T> = {
  kind: 'items';
  key: string;
  items: T[];
  first: number;
  full: boolean;
  /** Nothing parts it from the row above. */
  joined?: true;
};
export type AdRow = { kind: 'ad'; key: string; slot: number; ad: NativeAd };
export type CatalogListRow<T> = ItemsRow<T> | AdRow;

export function rowKey({ key }: { key: string }): string {
  return key;
}

export function wholeColumns(columns: number): number {
  return Math.max(1, Math.floor(columns));
}

/** The items as the list draws them: so many to a row, and those that take a whole row alone. */
export function catalogListRows<T>(
  items: readonly T[],
  columns: number,
  keyOf: (item: T) => string,
  fullWidth?: (item: T) => boolean,
  joinsPrevious?: (item: T) => boolean,
): ItemsRow<T>[] {
  const most = wholeColumns(columns);
  const rows: ItemsRow<T>[] = [];
  let open: ItemsRow<T> | null = null;
  items.forEach((item, index) => {
    const full = fullWidth?.(item) ?? false;
    if (!full && open && open.items.length < most) {
      open.items.push(item);
      return;
    }
    const row: ItemsRow<T> = { kind: 'items', key: keyOf(item), items: [item], first: index, full };
    if (joinsPrevious?.(item)) row.joined = true;
    rows.push(row);
    open = full ? null : row;
  });
  return rows;
}

/** The row that holds the item, ads counted. */
export function rowWithItem<T>(rows: readonly CatalogListRow<T>[], item: number, columns: number): number {
  const holder = rows.findIndex(
    (row) => row.kind === 'items' && row.first <= item && item < row.first + row.items.length,
  );
  return holder < 0 ? Math.floor(item / columns) : holder;
}
