import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { markCollectionEdited } from '../changes';
import { collectionWriteMessage } from '../wordedFailure';

export type PageWrite = {
  /** One at a time for the whole page. */
  run: (action: () => Promise<void>) => void;
  busy: boolean;
  problem: string | null;
};

/** Every change to a collection from its page goes through here. */
export function usePageWrite(locale: LocaleCode, collectionId: string): PageWrite {
  const failureText = (error: unknown) => collectionWriteMessage(error, locale);
  const write = useWrite(
    t(locale, 'library.collections.editTitle'),
    (action: () => Promise<void>) => action(),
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
