import { followWrite } from '../../core/api/writes';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { markCollectionEdited } from '../changes';
import { collectionWriteMessage } from '../wordedFailure';

export type PageWrite = {
  /** One at a time for the whole page. What doesn't edit the collection has a name of its own for its failure. */
  run: (action: () => Promise<void>, deedKey?: string) => void;
  busy: boolean;
  problem: string | null;
};

/** Every change to a collection from its page goes through here. */
export function usePageWrite(locale: LocaleCode, collectionId: string): PageWrite {
  const failureText = (error: unknown) => collectionWriteMessage(error, locale);
  const write = useWrite(
    (_action, deedKey = 'library.collections.editTitle') => t(locale, deedKey),
    // A new order shows before its write begins: the ids that aren't loaded are read first.
    (action: () => Promise<void>, _deedKey?: string) => followWrite(action()),
    {
      // The page may have been opened again before that.
      onDoneUnseen: () => markCollectionEdited(collectionId),
      failureText,
      warning: { namespace: 'CollectionDetailScreen', message: 'write failed' },
    },
  );
  return {
    run: write.run,
    busy: write.busy,
    problem: write.error === null ? null : failureText(write.error),
  };
}
