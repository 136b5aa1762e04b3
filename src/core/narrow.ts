/** Unknown data becomes typed here, once. What doesn't fit is undefined, never an exception. */
export type Fields = Record<string, unknown>;

export function fields(value: unknown): Fields | undefined {
  return typeof value === 'object' && value !== null && !Array.isArray(value) ? (value as Fields) : undefined;
}

/** Half a letter, left where a text was cut inside an emoji. No address can hold one. */
const HALF_LETTERS = /[\uD800-\uDFFF]/gu;

export function text(value: unknown): string | undefined {
  return typeof value === 'string' && value !== '' ? value.replace(HALF_LETTERS, '\uFFFD') : undefined;
}

/** An address for other apps. One of any other scheme could start whatever the phone has. */
export function link(value: unknown, scheme: 'https://' | 'magnet:'): string | undefined {
  const address = text(value);
  return address?.toLowerCase().startsWith(scheme) ? address : undefined;
}

export function number(value: unknown): number | undefined {
  return typeof value === 'number' && Number.isFinite(value) ? value : undefined;
}

export function flag(value: unknown): boolean | undefined {
  return typeof value === 'boolean' ? value : undefined;
}

/** Records stay as the backend sent them; who reads a field that may be missing tests it. */
export function hasId<T extends { id: string }>(value: unknown): value is T {
  return text(fields(value)?.id) !== undefined;
}

/** The entries that `read` understands: one broken entry never costs the whole list. */
export function list<T>(value: unknown, read: (entry: unknown) => T | undefined): T[] {
  return Array.isArray(value) ? value.map(read).filter((entry) => entry !== undefined) : [];
}

/** Gives what it understands of unknown data, as the functions above do. */
export type Reader<T> = (value: unknown) => T | undefined;

/** Of a list without a single entry that can be read, nothing is known, not even that it is empty. */
export function listOf<T>(read: Reader<T>): Reader<T[]> {
  return (value) => {
    if (!Array.isArray(value)) return undefined;
    const entries = list(value, read);
    return entries.length > 0 || value.length === 0 ? entries : undefined;
  };
}

export function or<T, U>(read: Reader<T>, otherwise: U): (value: unknown) => T | U {
  return (value) => read(value) ?? otherwise;
}

/** Stands in for what is absent, but not for what can't be read. */
export function ifAbsent<T>(read: Reader<T>, otherwise: T): Reader<T> {
  return (value) => (value === undefined ? otherwise : read(value));
}

type Needed<T> = { [F in keyof T as undefined extends T[F] ? never : F]: Reader<T[F]> };
type Others<T> = { [F in keyof T as undefined extends T[F] ? F : never]-?: Reader<NonNullable<T[F]>> };

/**
 * Reads an object where it lies: a copy of every long answer would cost a phone more than it protects. Without a field that
 * it needs there is no object; any other field that doesn't fit is emptied.
 */
export function shaped<T extends object>(needed: Needed<T>, others: Others<T>): Reader<T> {
  const must = Object.entries<Reader<unknown>>(needed);
  const may = Object.entries<Reader<unknown>>(others);
  return (value) => {
    const object = fields(value);
    if (!object) return undefined;
    for (const [name, read] of must) {
      const fitting = read(object[name]);
      if (fitting === undefined) return undefined;
      object[name] = fitting;
    }
    for (const [name, read] of may) {
      const sent = object[name] ?? undefined;
      if (sent !== undefined) object[name] = read(sent);
    }
    return object as T;
  };
}

/** A JSON text as unknown data; undefined where it is absent or broken. */
export function parsedJson(value: string | null | undefined): unknown {
  if (!value) return undefined;
  try {
    return JSON.parse(value);
  } catch {
    return undefined;
  }
}

/** A table answers for its own keys only: `constructor` is no entry of any. */
export function entryOf<T>(table: Readonly<Record<string, T>>, key: string): T | undefined {
  return Object.hasOwn(table, key) ? table[key] : undefined;
}

/** The value where it is one of a fixed set. */
export function oneOf<T>(values: readonly T[], value: unknown): T | undefined {
  return values.find((candidate) => candidate === value);
}
