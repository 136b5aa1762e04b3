/**
 * Keeps the rows of the last drawing, and their list, where nothing in them changed: a longer list then draws its new
 * rows only, and the same list none.
 */
export function createRowMemory<Row extends { key: string }>() {
  let last: Row[] = [];
  let lastSource: unknown;
  let known = new Map<string, Row>();
  return {
    /** Rows of another source are another list, even if it brought nothing new: its end is then reached anew. */
    keep(rows: Row[], source?: unknown): Row[] {
      const kept = rows.map((row) => {
        const before = known.get(row.key);
        return before && isSame(before, row, ROW_DEPTH) ? before : row;
      });
      const isLast = kept.length === last.length && kept.every((row, index) => row === last[index]);
      if (isLast && source === lastSource) return last;
      known = new Map(kept.map((row) => [row.key, row]));
      last = kept;
      lastSource = source;
      return kept;
    },
  };
}

/** A row, its lists, and the fields of what they hold: screens make these anew for each drawing. */
const ROW_DEPTH = 3;

function isSame(a: unknown, b: unknown, depth: number): boolean {
  if (Object.is(a, b)) return true;
  if (depth === 0 || typeof a !== 'object' || typeof b !== 'object' || !a || !b) return false;
  const before = new Map<string, unknown>(Object.entries(a));
  const now = Object.entries(b);
  return (
    now.length === before.size && now.every(([field, value]) => isSame(before.get(field), value, depth - 1))
  );
}
