import { fields, list, type Fields } from '../../../core/narrow';

type Reader<T> = (value: unknown) => T | undefined;
type Shape = Record<string, Reader<unknown>>;

/**
 * Reads a record as the backend sent it, without the fields that hold something else than they should: a broken field
 * counts as missing. Null stays null. Without its `key` a record is of no use.
 */
export function record<T extends object>(shape: Shape, key?: keyof T & string): Reader<T> {
  const readers = Object.entries(shape);
  return (value) => {
    const sent = fields(value);
    if (!sent) return undefined;
    const kept: Fields = { ...sent };
    for (const [name, read] of readers) {
      const field = kept[name] ?? undefined;
      const fitting = field === undefined ? undefined : read(field);
      if (fitting !== undefined) kept[name] = fitting;
      else if (field !== undefined) delete kept[name];
    }
    return key === undefined || kept[key] ? (kept as T) : undefined;
  };
}

/** Several fields of one kind. */
export function all(names: readonly string[], read: Reader<unknown>): Shape {
  return Object.fromEntries(names.map((name) => [name, read]));
}

export function many<T>(read: Reader<T>): Reader<T[]> {
  return (value) => (Array.isArray(value) ? list(value, read) : undefined);
}

/** Also an empty one, which says something else than none. */
export function string(value: unknown): string | undefined {
  return typeof value === 'string' ? value : undefined;
}
