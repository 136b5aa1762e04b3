/** A table that every screen reads: a write to it is a fault that should show at once. */
export function frozen<const T extends object>(table: T): T {
  for (const entry of Object.values(table)) if (typeof entry === 'object' && entry !== null) frozen(entry);
  return Object.freeze(table);
}
