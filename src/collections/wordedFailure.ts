import type { LocaleCode } from '../i18n/locales';
import { libraryWriteMessage } from '../titles/marks/libraryApi';

/** A failure that says itself what the member should read. */
export class WordedFailure extends Error {}

export function collectionWriteMessage(error: unknown, locale: LocaleCode): string {
  return error instanceof WordedFailure ? error.message : libraryWriteMessage(error, locale);
}
