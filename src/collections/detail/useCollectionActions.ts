import { useIsInFront } from '../../design/screenRoleContext';
import { confirmChoice, confirmDestructive } from '../../chrome/sheets/confirm';
import { createSendOnce } from '../../core/api/sendOnce';
import { logger } from '../../core/logger';
import { useTheme } from '../../design/theme/ThemeProvider';
import { useToast } from '../../design/toast/ToastProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { collectionShareUrl, shareLink } from '../../navigation/shareLinks';
import { LIBRARY_PAGE_SIZE_MAX } from '../../titles/marks/libraryApi';
import { markCollectionsChanged } from '../changes';
import { readable } from '../collectionAnswers';
import {
  deleteCollection,
  fetchMyCollections,
  forkCollection,
  saveCollection,
  unsaveCollection,
  updateCollection,
} from '../collectionsApi';
import { leaveDeletedCollection } from '../leaveDeletedCollection';
import type { CollectionPrivacy } from '../records';
import type { CollectionPage } from './useCollectionPage';
import type { PageWrite } from './usePageWrite';

const PRIVACY_QUESTIONS: Readonly<Record<CollectionPrivacy, string>> = {
  PRIVATE: 'confirmPrivate',
  UNLISTED: 'confirmUnlisted',
  PUBLIC: 'confirmPublic',
};

const copyOnce = createSendOnce();

/** What can be done with the whole collection, by its owner and by others. */
export function useCollectionActions({
  locale,
  collectionId,
  page: { record, copy, check, patchRecord },
  write,
}: {
  locale: LocaleCode;
  collectionId: string;
  page: CollectionPage;
  write: PageWrite;
}) {
  const { app } = useTheme();
  const toast = useToast();
  const isInFront = useIsInFront();
  const tell = (key: string) => toast.show(t(locale, `library.toast.${key}`), { tone: 'success' });
  const link = collectionShareUrl(app, locale, collectionId);

  const share = async () => {
    const text =
      app === 'lumora' && record ? t(locale, 'catalog.share.onApp', { title: record.title }) : null;
    try {
      await shareLink(text, link);
    } catch (error) {
      logger.warn('CollectionDetailScreen', 'share failed', error);
      toast.show(t(locale, 'errors.unexpected'), { tone: 'error' });
    }
  };

  return {
    link,
    share: () => void share(),
    /** Says what is wanted, not the opposite of what is: a guest may find on signing in that it was saved already. */
    setSaved: (wish: boolean) =>
      write.run(
        async () => {
          const answer = await (wish ? saveCollection : unsaveCollection)(collectionId);
          const isSaved = answer?.saved ?? wish;
          patchRecord({ isSaved, ...(answer && { saveCount: answer.saveCount }) });
          tell(isSaved ? 'collectionSavedToLibrary' : 'collectionUnsaved');
        },
        wish ? 'library.collections.save' : 'library.collections.unsave',
      ),
    saveCopy: () =>
      write.run(async () => {
        const { id } = await copyOnce(
          collectionId,
          async () => readable(await forkCollection(collectionId)),
          {
            async find(isNew) {
              const { items } = await fetchMyCollections({ size: LIBRARY_PAGE_SIZE_MAX });
              return items.find((own) => own.forkedFrom?.id === collectionId && isNew(own));
            },
            tell: markCollectionsChanged,
          },
        );
        if (isInFront()) appRouter.push(`/${locale}/collections/${id}`);
        tell('collectionForked');
      }, 'library.collections.fork'),
    async changePrivacy(privacy: CollectionPrivacy): Promise<void> {
      if (!record || !copy || privacy === record.privacy) return;
      const question = `library.collections.${PRIVACY_QUESTIONS[privacy]}`;
      const isLink = privacy === 'UNLISTED';
      const answer = await confirmChoice(locale, {
        title: t(locale, `${question}.title`),
        body: t(locale, `${question}.body`) + (isLink ? `\n\n${link}` : ''),
        confirmLabel: copy.privacyLabels[privacy]?.label ?? t(locale, 'common.confirm'),
        alternativeLabel: isLink ? t(locale, 'catalog.action.share') : undefined,
      });
      if (answer === 'cancel') return;
      write.run(async () => {
        await updateCollection(collectionId, { privacy });
        patchRecord({ privacy });
        check();
        tell('privacyUpdated');
        if (answer === 'alternative') void share();
      });
    },
    async remove(): Promise<void> {
      const agreed = await confirmDestructive(locale, 'library.collections.deleteConfirmTitle', {
        bodyKey: 'library.collections.deleteConfirmBody',
        confirmKey: 'library.collections.deleteConfirm',
      });
      if (!agreed) return;
      write.run(async () => {
        await deleteCollection(collectionId);
        tell('collectionDeleted');
        // Somebody who went on meanwhile stays where they are.
        if (isInFront()) leaveDeletedCollection(locale);
      }, 'library.collections.delete');
    },
    edit: () => appRouter.push(`/${locale}/library/collections/${collectionId}/edit`),
  };
}
