import { useWrite } from '../../core/state/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { libraryWriteMessage } from '../../titles/marks/libraryApi';
import { markCollectionEdited } from '../changes';

/** A failure that says itself what the member should read. */
export class WordedFailure extends Error {}

export type PageWrite = {
  /** One at a time for the whole page. */
  run: (action: () => Promise<void>) => void;
  busy: boolean;
  problem: string | null;
};

/** Every change to a collection from its page goes through here. */
export function usePageWrite(locale: LocaleCode, collectionId: string): PageWrite {
  const write = useWrite((action: () => Promise<void>) => action(), {
    // The page may have been opened again before that.
    onDoneUnseen: () => markCollectionEdited(collectionId),
    warning: { namespace: 'CollectionDetailScreen', message: 'write failed' },
  });
  const { error } = write;
  const worded = error instanceof WordedFailure ? error.message : null;
  return {
    run: write.run,
    busy: write.busy,
    problem: error === null ? null : (worded ?? libraryWriteMessage(error, locale)),
  };
}
