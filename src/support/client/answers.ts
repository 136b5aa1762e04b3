import { apiGet, type ApiRequestOptions } from '../../core/api/apiClient';
import { ApiError } from '../../core/errors';
import { fields, listOf, type Fields, type Reader } from '../../core/narrow';

/**
 * What the backend answers; undefined where it has nothing to say. An answer that can't be read is a failure: taken for
 * "there is none", it would hide help and the desk from people who need them.
 */
export async function readAnswer(path: string, options?: ApiRequestOptions): Promise<Fields | undefined> {
  try {
    return readable(await apiGet(path, { ...options, expectBody: true }), fields);
  } catch (error) {
    if (error instanceof ApiError && error.status === 204) return undefined;
    throw error;
  }
}

export async function readData(path: string, options?: ApiRequestOptions): Promise<unknown> {
  return (await readAnswer(path, options))?.data ?? undefined;
}

/** Null where there is none. */
export function record<T>(data: unknown, read: Reader<T>): T | null {
  return data === undefined ? null : readable(data, read);
}

/** Every entry that can be read; none where the backend names no list. */
export function entries<T>(data: unknown, read: Reader<T>): T[] {
  return readable(data ?? [], listOf(read));
}

function readable<T>(value: unknown, read: Reader<T>): T {
  const known = read(value);
  if (known === undefined) throw new TypeError('the answer is unreadable');
  return known;
}
