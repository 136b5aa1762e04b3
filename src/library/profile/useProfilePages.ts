import type { ApiRequestOptions } from '../../core/api/apiClient';
import { logger } from '../../core/logger';
import type { LocaleCode } from '../../i18n/locales';
import type { CursorPage } from '../../titles/types';
import type { CursorQuery } from './profileApi';
import { useCursorList } from '../../community/screen/useCursorList';

/** The posts or replies of one member. */
export function useProfilePages<T extends { id: string }>({
  handle,
  locale,
  pageSize,
  fetchPage,
  logScope,
  readFailureMessage,
}: {
  handle: string;
  locale: LocaleCode;
  pageSize: number;
  fetchPage: (handle: string, query: CursorQuery, options: ApiRequestOptions) => Promise<CursorPage<T>>;
  logScope: string;
  readFailureMessage: string;
}) {
  return useCursorList<T, CursorPage<T>>([handle, locale, pageSize].join('|'), {
    keyOf: ({ id }) => id,
    fetchPage: (cursor, signal) => fetchPage(handle, { cursor, size: pageSize }, { signal }),
    locale,
    logScope,
    logFailure: (error) => logger.warn(logScope, readFailureMessage, error),
  });
}
