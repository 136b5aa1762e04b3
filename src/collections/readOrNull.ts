import { isAbortError } from '../core/errors';
import { logger } from '../core/logger';

/** For a part of a page that the rest can do without. A cancelled read is nobody's failure. */
export async function readOrNull<T>(read: Promise<T>, namespace: string, warning: string): Promise<T | null> {
  try {
    return await read;
  } catch (error) {
    if (!isAbortError(error)) logger.warn(namespace, warning, error);
    return null;
  }
}
