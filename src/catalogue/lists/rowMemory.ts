/**
 * Keeps the rows of the last drawing, and their list, where nothing in them changed: a longer list then draws its new
 * rows only, and the same list none.
 */
export function createRowMemory<Row extends { key: string }>() {
  let last: Row[] = [];
  let known = new Map<string, Row>();
  return {
    keep(rows: Row[]): Row[] {
      const kept = rows.map((row) => {
        const before = known.get(row.key);
        return before && isSameRow(before, row) ? before : row;
      });
      if (isSameValue(last, kept)) return last;
      known = new Map(kept.map((row) => [row.key, row]));
      last = kept;
      return kept;
    },
  };
}

/** The same values in all fields; a list counts as the same when its entries are. */
function isSameRow(a: object, b: object): boolean {
  const before = new Map<string, unknown>(Object.entries(a));
  const now = Object.entries(b);
  return now.length === before.size && now.every(([field, value]) => isSameValue(before.get(field), value));
}

function isSameValue(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (!Array.isArray(a) || !Array.isArray(b)) return false;
  return a.length === b.length && a.every((entry, index) => entry === b[index]);
}
